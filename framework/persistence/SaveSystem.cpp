#include "persistence/SaveSystem.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "persistence/FileAccessState.h"

REGISTER_TYPE(Vel::SaveSystem)

namespace Vel
{

void SaveSystem::SaveAutoSave()
{
    constexpr int autosaveSlot = 0;
    if (EventManager* events = KickStarter::eventManager())
        events->Call_OnSave(FileAccessState::Before, autosaveSlot, nullptr);
}

} // namespace Vel
