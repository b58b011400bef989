#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::Player)

namespace Vel
{

bool Player::IsActivePlayer() const
{
    return KickStarter::player() == this;
}

void Player::RemoveFromScene(bool immediately)
{
    if (EventManager* events = KickStarter::eventManager()) events->Call_OnPlayerRemove(this);

    if (immediately) engine::DestroyNow(&Owner());
    else engine::Destroy(&Owner());
}

} // namespace Vel
