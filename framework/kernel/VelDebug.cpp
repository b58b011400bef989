/*
 * Filters messages by type, lets listeners change them and writes them to the engine's log. The
 * public methods lead to two LogMessage overloads: one adds the step in progress, the other the
 * list and action it is given. Both get their text from Announce and pass it to Write. Other
 * threads skip settings, listeners and the step in progress, and go by the level that the main
 * thread stored last.
 */
#include "kernel/VelDebug.h"
#include "engine/core/Log.h"
#include "engine/core/Object.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StepInProgress.h"
#include "scripting/Action.h"
#include "scripting/ActionList.h"
#include <algorithm>
#include <atomic>
#include <thread>

namespace Vel
{
namespace
{

// Set during static initialisation, so it holds the thread that initialises the program's globals,
// normally the one that runs main.
const std::thread::id mainThread = std::this_thread::get_id();

/// Settings, listeners and scripts belong to the main thread; the log alone is for all.
bool IsMainThread()
{
    return std::this_thread::get_id() == mainThread;
}

/// As the main thread has read the settings last.
std::atomic<ShowDebugLogs> displayed = ShowDebugLogs::Always;

bool IsDisplayed(DebugLogType type)
{
    switch (displayed)
    {
    case ShowDebugLogs::Always: return true;
    case ShowDebugLogs::OnlyWarningsOrErrors: return type != DebugLogType::Info;
    case ShowDebugLogs::Never: return false;
    }
    // Reached only by a value outside the enum; the message is then shown rather than lost.
    return true;
}

/// Empty when the message is not to be shown; else what listeners made of it.
std::optional<std::string> Announce(DebugLogType type, const std::string& message, const engine::Object* context)
{
    // Off the main thread the text stays as it is. Until the settings have been read once, the
    // level is Always, so nothing is held back.
    if (!IsMainThread()) return IsDisplayed(type) ? std::optional(message) : std::nullopt;

    const bool isDisplayed = VelDebug::CanDisplay(type);

    // Listeners hear of hidden messages too; the flag tells them whether this one will be shown.
    std::string heard = EventManager::Call_OnDebugLog(message, type, context, isDisplayed);
    return isDisplayed ? std::optional(std::move(heard)) : std::nullopt;
}

void Write(DebugLogType type, std::string text, const engine::Object* context)
{
    // Comes after the step's suffix, which the caller has already added, and before the object's
    // name. A context named Door ends the text with " [Door]".
    text += VelDebug::hr;
    if (context && !context->GetName().empty()) text += " [" + context->GetName() + "]";

    switch (type)
    {
    case DebugLogType::Info: return engine::LogInfo(text);
    case DebugLogType::Warning: return engine::LogWarning(text);
    case DebugLogType::Error: return engine::LogError(text);
    }
}

void LogMessage(DebugLogType type, const std::string& message, const engine::Object* context)
{
    const auto text = Announce(type, message, context);
    // The chain of steps is a plain static without a lock, so only the main thread may read it.
    if (text) Write(type, IsMainThread() ? *text + StepInProgress::GetSuffix() : *text, context);
}

void LogMessage(DebugLogType type, const std::string& message, const ActionList* actionList, const Action* action,
                const engine::Object* context)
{
    const auto text = Announce(type, message, context);
    if (!text) return;

    // Without a context the list takes its place, so its name ends the message.
    Write(type, *text + VelDebug::GetActionListSuffix(actionList, action), context ? context : actionList);
}

} // namespace

void VelDebug::Log(const std::string& message, const engine::Object* context)
{
    LogMessage(DebugLogType::Info, message, context);
}

void VelDebug::LogWarning(const std::string& message, const engine::Object* context)
{
    LogMessage(DebugLogType::Warning, message, context);
}

void VelDebug::LogError(const std::string& message, const engine::Object* context)
{
    LogMessage(DebugLogType::Error, message, context);
}

void VelDebug::Log(const std::string& message, const ActionList* actionList, const Action* action,
                   const engine::Object* context)
{
    LogMessage(DebugLogType::Info, message, actionList, action, context);
}

void VelDebug::LogWarning(const std::string& message, const ActionList* actionList, const Action* action,
                          const engine::Object* context)
{
    LogMessage(DebugLogType::Warning, message, actionList, action, context);
}

void VelDebug::LogError(const std::string& message, const ActionList* actionList, const Action* action,
                        const engine::Object* context)
{
    LogMessage(DebugLogType::Error, message, actionList, action, context);
}

bool VelDebug::CanDisplay(DebugLogType type)
{
    // More than a query: it stores the level for the other threads, so it belongs on the main
    // thread.
    displayed = KickStarter::settingsManager()->showDebugLogs;
    return IsDisplayed(type);
}

std::string VelDebug::GetActionListSuffix(const ActionList* actionList, const Action* action)
{
    // Without an action there is no suffix, even if a list is given.
    if (!action) return {};

    if (actionList)
    {
        const auto& actions = actionList->actions;
        // Compares addresses, so an equal but separate action is not found.
        const auto found = std::ranges::find(actions, action, &std::shared_ptr<Action>::get);
        if (found != actions.end())
        {
            // Counts from zero: the third action of a list is reported as #2.
            return "\n(From Action #" + std::to_string(found - actions.begin()) + " in ActionList '" +
                   actionList->GetName() + "')";
        }
    }
    // For an action without a list, or one that its list does not hold, category and title have to
    // identify it.
    return "\n(From Action '" + std::string(engine::NameOf(action->Category())) + ": " + action->Title() + "')";
}

} // namespace Vel
