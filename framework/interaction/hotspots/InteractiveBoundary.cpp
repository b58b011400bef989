/*
 * Keeps the objects with a Player component that entered the trigger, and tells whether the active
 * player is among them or its presence is forced.
 */
#include "interaction/hotspots/InteractiveBoundary.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/Collider.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::InteractiveBoundary)

namespace Vel
{

namespace
{

bool IsActivePlayer(const engine::SceneObject& object)
{
    const Player* player = KickStarter::player();
    return player && &player->Owner() == &object;
}

} // namespace

bool InteractiveBoundary::PlayerIsPresent() const
{
    if (forcePresence) return true;
    // The list may hold several players and the active one is looked up at each call, so a switch
    // of player counts without anyone entering or leaving.
    return std::ranges::any_of(playersPresent, [](const auto& object) { return object && IsActivePlayer(*object); });
}

void InteractiveBoundary::OnTriggerEntered(engine::Collider& other)
{
    engine::SceneObject* object = &other.Owner();
    const bool isListed = std::find(playersPresent.begin(), playersPresent.end(), object) != playersPresent.end();
    if (object->GetComponent<Player>() && !isListed) playersPresent.emplace_back(object);
}

void InteractiveBoundary::OnTriggerLeft(engine::Collider& other)
{
    std::erase(playersPresent, &other.Owner());
}

} // namespace Vel
