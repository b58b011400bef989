/*
 * Finds and backs up the variables of a scene, either in a given component or in the current one.
 */
#include "scripting/LocalVariables.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/GVar.h"
#include <algorithm>

REGISTER_TYPE(Vel::LocalVariables)

namespace Vel
{

GVar* LocalVariables::GetVariable(int id, const LocalVariables* localVariables)
{
    // A given component takes precedence; null is returned if there is no current one to fall back
    // on.
    if (!localVariables) localVariables = KickStarter::localVariables();
    if (!localVariables) return nullptr;

    const auto found = std::ranges::find(localVariables->localVars, id, &GVar::id);
    return found == localVariables->localVars.end() ? nullptr : found->get();
}

void LocalVariables::BackupAllValues()
{
    for (const auto& variable : localVars) variable->BackupValue();
}

} // namespace Vel
