/*
 * Switches to a scene or preloads one. Run turns the scene chosen by name or number into the kind
 * of reference that the settings use for saves, and SwitchTo passes it to the SceneChanger. A
 * scene that can't be resolved ends the step without a switch.
 */
#include "actions/scene/ActionScene.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionScene)

namespace Vel
{

std::shared_ptr<ActionScene> ActionScene::CreateNew_Switch(int newSceneIndex, bool forceReload,
                                                           bool overlayCurrentScreen)
{
    const auto step = Action::CreateNew<ActionScene>();
    step->sceneNumber = newSceneIndex;
    step->forceReload = forceReload;
    step->assignScreenOverlay = overlayCurrentScreen;
    return step;
}

std::shared_ptr<ActionScene> ActionScene::CreateNew_Switch(const std::string& newSceneName, bool forceReload,
                                                           bool overlayCurrentScreen)
{
    // The number -1 is a placeholder. Run reads the name instead, once the choice is set to Name.
    const auto step = CreateNew_Switch(-1, forceReload, overlayCurrentScreen);
    step->chooseSceneBy = ChooseSceneBy::Name;
    step->sceneName = newSceneName;
    return step;
}

std::shared_ptr<ActionScene> ActionScene::CreateNew_PreloadOnly(int preloadSceneIndex)
{
    const auto step = CreateNew_Switch(preloadSceneIndex);
    step->onlyPreload = true;
    return step;
}

std::shared_ptr<ActionScene> ActionScene::CreateNew_PreloadOnly(const std::string& preloadSceneName)
{
    const auto step = CreateNew_Switch(preloadSceneName);
    step->onlyPreload = true;
    return step;
}

void ActionScene::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // The number and the name are bound in place, while the marker gets a runtime copy.
    bind(sceneNumber, sceneNumberParameterID);
    bind(sceneName, sceneNameParameterID);
    bind(runtimeRelativeMarker, relativeMarker, relativeMarkerID, relativeMarkerParameterID);
}

float ActionScene::Run()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const SceneChanger* changer = KickStarter::sceneChanger();
    const bool isByName = chooseSceneBy == ChooseSceneBy::Name;
    // Ends the step on an empty name or a negative number, before anything is looked up.
    if ((isByName ? sceneName.empty() : sceneNumber < 0)) return 0;
    if (!isByName && !changer->GetSceneInfo(sceneNumber)) return 0;

    // The kind the step was set up with need not be the one in use. If the settings go by name,
    // scene number 3 is passed on as IndexToName(3); otherwise a name goes through NameToIndex. An
    // empty name or a negative index from that lookup means no switch.
    if (settings->referenceScenesInSave == ChooseSceneBy::Name)
    {
        const std::string scene = isByName ? sceneName : changer->IndexToName(sceneNumber);
        if (!scene.empty()) SwitchTo(scene);
    }
    else
    {
        const int scene = isByName ? changer->NameToIndex(sceneName) : sceneNumber;
        if (scene >= 0) SwitchTo(scene);
    }
    return 0;
}

// One body for names and numbers alike; the argument type selects the matching SceneChanger call.
template <class Scene>
void ActionScene::SwitchTo(const Scene& scene) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    SceneChanger& changer = *KickStarter::sceneChanger();
    // Preloading leaves the marker, forceReload and the overlay unused. It needs asynchronous
    // loading; without that, the step only logs a warning, whose text depends on whether a loading
    // screen is used.
    if (!onlyPreload)
    {
        // Has to be set before the change is asked for, while the player and the marker are still
        // in this scene.
        if (relativePosition && runtimeRelativeMarker) changer.SetRelativePosition(runtimeRelativeMarker);
        changer.ChangeScene(scene, true, forceReload, assignScreenOverlay);
    }
    else if (settings.useAsyncLoading) changer.PreloadScene(scene);
    else if (settings.useLoadingScreen)
        LogWarning("Scenes cannot be preloaded when loading scenes are used in the Settings Manager.");
    else LogWarning("To pre-load scenes, 'Load scenes asynchronously?' must be enabled in the Settings Manager.");
}

} // namespace Vel
