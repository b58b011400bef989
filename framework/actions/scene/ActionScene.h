#pragma once
#include "kernel/ChooseSceneBy.h"
#include "scripting/Action.h"

namespace Vel
{

class Marker;

/// Takes the game to another scene. A list of this scene ends with it.
class ActionScene : public Action
{
    REFLECT(ActionScene, Action, chooseSceneBy, sceneNumber, sceneNumberParameterID, sceneName, sceneNameParameterID,
            assignScreenOverlay, onlyPreload, relativePosition, relativeMarker, relativeMarkerID,
            relativeMarkerParameterID, forceReload)
    STEP(Scene, "Switch", "Switches to another scene, or loads one in the background for later.")

public:
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    int sceneNumber = 0;
    int sceneNumberParameterID = -1;
    std::string sceneName;
    int sceneNameParameterID = -1;
    bool assignScreenOverlay = false; ///< what the player sees now stays until the next scene is there
    bool onlyPreload = false;
    bool relativePosition = false; ///< the player enters the next scene as far from its start as from the marker now
    engine::Ref<Marker> relativeMarker;
    int relativeMarkerID = 0;
    int relativeMarkerParameterID = -1;
    bool forceReload = false; ///< also when it is the current scene

    static std::shared_ptr<ActionScene> CreateNew_Switch(int newSceneIndex, bool forceReload = false,
                                                         bool overlayCurrentScreen = false);
    static std::shared_ptr<ActionScene> CreateNew_Switch(const std::string& newSceneName, bool forceReload = false,
                                                         bool overlayCurrentScreen = false);
    static std::shared_ptr<ActionScene> CreateNew_PreloadOnly(int preloadSceneIndex);
    static std::shared_ptr<ActionScene> CreateNew_PreloadOnly(const std::string& preloadSceneName);

    int NumSockets() const override { return onlyPreload || isAssetFile ? 1 : 0; }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    int GetNextOutputIndex() override { return NumSockets() == 0 ? -1 : 0; }

private:
    engine::Ref<Marker> runtimeRelativeMarker;

    template <class Scene>
    void SwitchTo(const Scene& scene) const;
};

} // namespace Vel
