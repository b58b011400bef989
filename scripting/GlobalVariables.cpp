/*
 * Reaches the global variables through KickStarter's current store; without a store, lookups give
 * null and backups do nothing.
 */
#include "scripting/GlobalVariables.h"
#include "kernel/KickStarter.h"
#include "scripting/GVar.h"
#include "scripting/RuntimeVariables.h"
#include <algorithm>

namespace Vel
{

GVar* GlobalVariables::GetVariable(int id, bool /*synchronise*/)
{
    const RuntimeVariables* store = KickStarter::runtimeVariables();
    if (!store) return nullptr;

    const auto found = std::ranges::find(store->globalVars, id, &GVar::id);
    // The first match wins. The list keeps ownership, so the pointer is good while the variable
    // stays in it.
    return found == store->globalVars.end() ? nullptr : found->get();
}

void GlobalVariables::BackupAll()
{
    const RuntimeVariables* store = KickStarter::runtimeVariables();
    if (!store) return;

    for (const auto& variable : store->globalVars) variable->BackupValue();
}

} // namespace Vel
