/*
 * Declares the step that opens or closes a scene next to those already open. It keeps its state
 * between calls of Run: whether a notice is still awaited, and how many polls have gone by.
 */
#pragma once
#include "kernel/ChooseSceneBy.h"
#include "scripting/Action.h"

namespace engine
{
class Scene;
}

namespace Vel
{

class SceneSettings;

/// Opens a scene beside the others, or closes one.
class ActionSceneAdd : public Action
{
public:
    enum class SceneAddRemove
    {
        Add,
        Remove
    };

private:
    REFLECT(ActionSceneAdd, Action, sceneAddRemove, runCutsceneOnStart, runCutsceneIfAlreadyOpen, chooseSceneBy,
            sceneNumber, sceneNumberParameterID, sceneName, sceneNameParameterID)
    STEP(Scene, "Add or remove", "Adds or removes a scene without affecting any other open scenes.")

public:
    SceneAddRemove sceneAddRemove = SceneAddRemove::Add;
    // Matters only when a scene is added.
    bool runCutsceneOnStart = false;       ///< the script with which that scene begins
    // Has no effect unless runCutsceneOnStart is set too.
    bool runCutsceneIfAlreadyOpen = false; ///< also then
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    // Used when the choice is by number; sceneName is used otherwise.
    int sceneNumber = 0;
    int sceneNumberParameterID = -1;
    std::string sceneName;
    int sceneNameParameterID = -1;

    static std::shared_ptr<ActionSceneAdd> CreateNew_Add(int newSceneIndex, bool runCutsceneOnStart);
    static std::shared_ptr<ActionSceneAdd> CreateNew_Add(const std::string& newSceneName, bool runCutsceneOnStart);
    static std::shared_ptr<ActionSceneAdd> CreateNew_Remove(int removeSceneIndex);
    static std::shared_ptr<ActionSceneAdd> CreateNew_Remove(const std::string& removeSceneName);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;
    float SkippedTime() const override { return defaultPauseTime; }

private:
    // The number of polls that may wait before the step goes on without a notice.
    static constexpr int maxIterations = 49;

    // UpdateScene sets it, and the handlers for loading and unloading clear it.
    bool awaitingCallback = false; ///< until the scene is open, or closed
    // Back to 0 with each new request, so a repeated step gets the full wait again.
    int numIterations = 0;

    void AddEventHooks();
    void RemoveEventHooks();
    // Defined in the source file, so it can only be used there; it takes a name or an index.
    template <class Scene>
    void UpdateScene(const Scene& scene);
    void OnSceneLoaded(engine::Scene& scene);
    void OnSceneUnloaded(const std::string& name, int buildIndex);
    static void PlayStartCutscene(SceneSettings* sceneSettings);
};
ENUM_NAMES(ActionSceneAdd::SceneAddRemove, Add, Remove)

} // namespace Vel
