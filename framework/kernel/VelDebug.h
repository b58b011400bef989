#pragma once
#include "kernel/DebugLogType.h"
#include <string>

namespace engine
{
class Object;
}

namespace Vel
{

class Action;
class ActionList;

/// Tells designers and testers what happens and what goes wrong. The settings can silence it; the event OnDebugLog
/// hears every message, shown or not, and may put another in its place.
class VelDebug
{
public:
    /// Ends every message that is shown.
    inline static std::string hr = "\n\n -> Vel debug logger";

    /// The context is the object that the message is about; it may be none.
    static void Log(const std::string& message, const engine::Object* context = nullptr);
    static void LogWarning(const std::string& message, const engine::Object* context = nullptr);
    static void LogError(const std::string& message, const engine::Object* context = nullptr);

    // Also say which step of which list the message comes from
    static void Log(const std::string& message, const ActionList* actionList, const Action* action,
                    const engine::Object* context = nullptr);
    static void LogWarning(const std::string& message, const ActionList* actionList, const Action* action,
                           const engine::Object* context = nullptr);
    static void LogError(const std::string& message, const ActionList* actionList, const Action* action,
                         const engine::Object* context = nullptr);

    static bool CanDisplay(DebugLogType type);
    static std::string GetActionListSuffix(const ActionList* actionList, const Action* action);
};

} // namespace Vel
