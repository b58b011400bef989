#include "characters/NPC.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Vel::NPC)

namespace Vel
{

void NPC::OnCreated()
{
    if (const SettingsManager* settings = KickStarter::settingsManager())
    {
        layerOn = engine::layers.Find(settings->hotspotLayer);
        layerOff = engine::layers.Find(settings->deactivatedLayer);
    }
    Char::OnCreated();
}

void NPC::TurnOn()
{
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
    if (IsMovingAlongPath())
    {
        if (!IsTurningBeforeWalking()) charState = CharState::Move;
        else if (charState == CharState::Custom) charState = CharState::Idle;
        else if (charState == CharState::Move) StartDecelerating();
    }
    BaseUpdate();
}

} // namespace Vel
