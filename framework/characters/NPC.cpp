/*
 * Runs an NPC's frame: it makes way for the player, follows its target, sets its movement state
 * and then hands over to BaseUpdate. The order matters, since the state is chosen from the path
 * that the first two steps may have started or ended. Besides that, it moves the object between
 * the layers for clickable and switched-off characters.
 */
#include "characters/NPC.h"
#include "characters/Player.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::NPC)

namespace Vel
{

void NPC::OnCreated()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    layerOn = engine::layers.Find(settings->hotspotLayer);
    layerOff = engine::layers.Find(settings->deactivatedLayer);
    Char::OnCreated();
}

void NPC::TurnOn()
{
    // A negative number means that the layer wasn't found, and the object then stays on its
    // present one.
    if (layerOn >= 0) Owner().layer = layerOn;
}

void NPC::TurnOff()
{
    if (layerOff >= 0) Owner().layer = layerOff;
}

std::string NPC::ToString() const
{
    return "NPC " + (speechLabel.empty() ? GetName() : speechLabel);
}

void NPC::_Update()
{
    if (moveOutOfPlayersWay && charState == CharState::Idle)
    {
        isEvadingPlayer = false;
        if (!IsMovingAlongPath()) StayAwayFromPlayer();
    }
    // Read again in each frame, so the NPC goes on to the new player when the active one changes.
    if (followTargetIsPlayer) followTarget = KickStarter::player();
    if (followTarget)
    {
        followUpdateTimer -= engine::clock.GetFrameTime();
        if (followUpdateTimer <= 0) FollowUpdate();
        // Asked again because FollowUpdate can end a path, and whoever hears of that may have
        // stopped the following.
        if (followTarget && activePath) FollowCheckDistanceMax();
    }
    if (IsMovingAlongPath())
    {
        // While it still turns on the spot it mustn't count as moving, so a walk is slowed down
        // and a custom state gives way to Idle.
        if (!IsTurningBeforeWalking()) charState = CharState::Move;
        else if (charState == CharState::Custom) charState = CharState::Idle;
        else if (charState == CharState::Move) StartDecelerating();
    }
    BaseUpdate();
}

void NPC::HideFromView(Player* player)
{
    Halt(true);
    // Relative to where it stands, so a second call moves it further still.
    Teleport(GetTransform().GetPosition() + engine::Vector3(100, -100, 100));
    if (!player) return;

    VelDebug::Log("NPC '" + GetName(0) + "' was moved out of the way to make way for the associated Player '" +
                      player->GetName(0) + "'.",
                  this);
}

} // namespace Vel
