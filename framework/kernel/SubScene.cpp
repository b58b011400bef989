/*
 * Keeps a record of a scene that is open beside the main one. Initialise collects the scene's
 * parts, switches them off and registers the record with the SceneChanger; MakeMain switches
 * engine object and camera on again, hands them to KickStarter and destroys the record. A scene
 * that initialises itself has only an index and a name, so MakeMain passes over the parts that it
 * lacks.
 */
#include "kernel/SubScene.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/MultiSceneChecker.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::SubScene)

namespace Vel
{

void SubScene::OnCreated()
{
    SceneChanger* sceneChanger = KickStarter::sceneChanger();
    // Without selfInitialise the record stays blank until Initialise fills it.
    if (!selfInitialise || !sceneChanger) return;

    SetScene(*GetScene());
    // A loading scene gets its index and name but is not registered, so it does not count as a
    // sub-scene.
    if (!KickStarter::settingsManager()->IsLoadingScene(*GetScene())) sceneChanger->RegisterSubScene(this);
}

void SubScene::OnDestroyed()
{
    if (SceneChanger* sceneChanger = KickStarter::sceneChanger()) sceneChanger->UnregisterSubScene(this);
}

void SubScene::SetScene(const engine::Scene& scene)
{
    sceneIndex = scene.GetBuildIndex();
    sceneName = scene.name;
}

void SubScene::Initialise(MultiSceneChecker& multiSceneChecker)
{
    engine::SceneObject& engineObject = multiSceneChecker.Owner();
    // The scene comes from the checker, since this record is moved there only further down.
    engine::Scene& scene = *engineObject.GetScene();

    SetScene(scene);
    Owner().name = "SubScene " + std::to_string(sceneIndex);
    kickStarter = engineObject.GetComponent<KickStarter>();
    localVariables = engineObject.GetComponent<Vel::LocalVariables>();
    sceneSettings = engineObject.GetComponent<Vel::SceneSettings>();
    engine::scenes.Move(Owner(), scene);

    // The camera is noted before it is switched off, because MakeMain needs it again.
    engineObject.SetActive(false);
    mainCamera = EngineVersionHandler::GetSceneInstance<MainCamera>(&scene);
    if (mainCamera) mainCamera->Owner().SetActive(false);
    if (const Player* player = EngineVersionHandler::GetSceneInstance<Player>(&scene)) player->Owner().SetActive(false);

    // Only reports the conflict; the scene is registered all the same.
    if (sceneSettings && sceneSettings->OverridesCameraPerspective())
    {
        VelDebug::LogError("The added scene (" + sceneName + ", " + std::to_string(sceneIndex) +
                           ") overrides the default camera perspective - this feature should not be used in "
                           "conjunction with multiple-open scenes.");
    }
    if (SceneChanger* sceneChanger = KickStarter::sceneChanger()) sceneChanger->RegisterSubScene(this);
    else
        VelDebug::LogWarning("Cannot register " + sceneName +
                             " as a sub-scene - no SceneChanger component was found. Is the main scene an Vel scene?");
}

void SubScene::MakeMain()
{
    if (mainCamera)
    {
        mainCamera->Owner().SetActive(true);
        const SettingsManager* settings = KickStarter::settingsManager();
        if (settings->blackOutWhenInitialising) mainCamera->ForceOverlayForFrames(4);
    }
    if (kickStarter)
    {
        kickStarter->Owner().SetActive(true);
        // The engine object is active and known to KickStarter before the scene settings start up
        // below.
        KickStarter::SetGameEngine(&kickStarter->Owner());
        KickStarter::SetMainCamera(mainCamera);
        kickStarter->CountAsInitialised();
    }
    if (sceneSettings)
    {
        sceneSettings->OnInitGameEngine();
        // Passes the settings their own maps, so that the setters put them to use now that this
        // scene is in charge.
        sceneSettings->SetSortingMap(sceneSettings->sortingMap);
        sceneSettings->SetTintMap(sceneSettings->tintMap);
    }
    KickStarter::playerMenus()->CreateEventSystem(false); // the last one may have gone with the old main scene
    KickStarter::sceneChanger()->UnregisterSubScene(this);
    // Last, as the record has no more use once the scene is the main one.
    engine::Destroy(&Owner());
}

} // namespace Vel
