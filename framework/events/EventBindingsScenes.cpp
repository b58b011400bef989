/*
 * Runs configured events when the game begins, when a scene has been preloaded and when the active
 * scene changes. The first two pass their event straight on to Run. A scene change is filtered by
 * its cause, and since the events before and after it carry different data, two small handlers
 * first bring both to the same pair of loading state and scene name.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

class EventBeginGame : public EventBase
{
    REFLECT(EventBeginGame, EventBase)

    std::vector<Variant> Variants() const override { return {{"Scene/Begin game", "OnBeginGame"}}; }
    std::string ConditionHelp() const override { return "Whenever the first scene runs for the first time."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnBeginGame); }
    // Takes and passes nothing, as the event has no parameters to offer.
    void React() { Run(); }
};

class EventSceneCompletePreload : public EventBase
{
    REFLECT(EventSceneCompletePreload, EventBase)

    std::vector<Variant> Variants() const override { return {{"Scene/Complete preload", "OnCompleteScenePreload"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::String, "Scene name"}};
    }

    std::string ConditionHelp() const override { return "Whenever a scene has completed preloading."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnCompleteScenePreload); }
    void React(const std::string& sceneName) { Run({sceneName}); }
};

// Before has to stay first: the value is used as the index into Variants and matches the 0 and 1
// given to Hear.
enum class BeforeAfter
{
    Before,
    After
};
ENUM_NAMES(BeforeAfter, Before, After)

enum class DueToLoadingSave
{
    No,
    Yes,
    Either
};
ENUM_NAMES(DueToLoadingSave, No, Yes, Either)

class EventSceneSwitch : public EventBase
{
    REFLECT(EventSceneSwitch, EventBase, beforeAfter, dueToLoadingSave)

    BeforeAfter beforeAfter = BeforeAfter::Before;
    // A filter within the chosen variant, not a variant of its own, so Choice leaves it out.
    DueToLoadingSave dueToLoadingSave = DueToLoadingSave::No;

    std::vector<Variant> Variants() const override
    {
        return {{"Scene/Change/Before", "OnBeforeChangeScene"}, {"Scene/Change/After", "OnAfterChangeScene"}};
    }
    int Choice() const override { return static_cast<int>(beforeAfter); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::String, "Scene name"}};
    }

    std::string ConditionHelp() const override
    {
        std::string help = std::string(engine::NameOf(beforeAfter)) + " a change in the active scene";
        // Either sets no condition, so the sentence ends without naming a cause.
        if (dueToLoadingSave == DueToLoadingSave::Either) return help + ".";

        return help + ", due to " + (dueToLoadingSave == DueToLoadingSave::Yes ? "loading a save-file." : "gameplay.");
    }

    void Listen(bool on) override
    {
        Hear<&Self::OnBefore, 0>(on, EventManager::OnBeforeChangeScene);
        Hear<&Self::OnAfter, 1>(on, EventManager::OnAfterChangeScene);
    }

    // The scene name given here is that of the scene about to open, whereas OnAfter reports the
    // one that is then current.
    void OnBefore(const std::string& nextSceneName)
    {
        const SaveSystem* saveSystem = KickStarter::saveSystem();
        // This event does not say whether a save is being loaded, so the save system is asked.
        // Without one, the change counts as gameplay.
        React(saveSystem ? saveSystem->loadingGame() : LoadingGame::No, nextSceneName);
    }

    // Here the event brings the loading state but no name, so the name is looked up.
    void OnAfter(LoadingGame loadingGame) { React(loadingGame, EngineVersionHandler::GetCurrentSceneName()); }

    void React(LoadingGame loadingGame, const std::string& sceneName)
    {
        // Loading counts whether or not it stays in the same scene; other states are treated as
        // gameplay.
        const bool isLoading = loadingGame == LoadingGame::InSameScene || loadingGame == LoadingGame::InNewScene;
        const auto cause = isLoading ? DueToLoadingSave::Yes : DueToLoadingSave::No;
        // With Yes chosen, InNewScene gives the cause Yes and runs the event, while
        // LoadingGame::No gives No and is dropped. Either lets both through.
        if (dueToLoadingSave == DueToLoadingSave::Either || dueToLoadingSave == cause) Run({sceneName});
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventBeginGame)
REGISTER_TYPE(Vel::EventSceneCompletePreload)
REGISTER_TYPE(Vel::EventSceneSwitch)
