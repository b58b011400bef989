/*
 * Passes puzzle messages to the log only while info messages may be displayed.
 */
#include "game/services/PuzzleLog.h"
#include "engine/core/Log.h"
#include "kernel/VelDebug.h"

namespace Tinmoor2
{

void LogPuzzle(const std::string& message)
{
    if (Vel::VelDebug::CanDisplay(Vel::DebugLogType::Info)) engine::LogInfo(message);
}

} // namespace Tinmoor2
