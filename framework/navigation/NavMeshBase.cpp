#include "navigation/NavMeshBase.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"

REGISTER_TYPE(Vel::NavMeshBase)

namespace Vel
{

void NavMeshBase::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void NavMeshBase::OnStarted()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void NavMeshBase::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

} // namespace Vel
