/*
 * Ends the current game in one of several ways, by passing the request on to the application, the
 * save system, the scene changer or KickStarter. The factory functions build the step through
 * Create; endGameType then decides in Run which call is made, and the fields for the scene, the
 * menus and the action lists matter for RestartGame alone.
 */
#include "actions/engine/ActionEndGame.h"
#include "engine/app/Application.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "persistence/SaveSystem.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionEndGame)

namespace Vel
{

std::shared_ptr<ActionEndGame> ActionEndGame::Create(Vel_EndGameType type)
{
    const auto step = Action::CreateNew<ActionEndGame>();
    step->endGameType = type;
    return step;
}

std::shared_ptr<ActionEndGame> ActionEndGame::CreateNew_QuitGame()
{
    return Create(Vel_EndGameType::QuitGame);
}

std::shared_ptr<ActionEndGame> ActionEndGame::CreateNew_ResetScene()
{
    return Create(Vel_EndGameType::ResetScene);
}

std::shared_ptr<ActionEndGame> ActionEndGame::CreateNew_LoadAutosave()
{
    return Create(Vel_EndGameType::LoadAutosave);
}

std::shared_ptr<ActionEndGame> ActionEndGame::CreateNew_RestartGame(int newSceneBuildIndex, bool resetMenus)
{
    const auto step = Create(Vel_EndGameType::RestartGame);
    // chooseSceneBy keeps its default, Number, so Restart reads this field and ignores sceneName.
    step->sceneNumber = newSceneBuildIndex;
    step->resetMenus = resetMenus;
    return step;
}

void ActionEndGame::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // Both are bound, whichever of the two Restart will use.
    bind(sceneNumber, sceneNumberParameterID);
    bind(sceneName, sceneNameParameterID);
}

float ActionEndGame::Run()
{
    switch (endGameType)
    {
    case Vel_EndGameType::QuitGame: engine::Application::GetCurrent()->Quit(); break;
    case Vel_EndGameType::LoadAutosave: SaveSystem::LoadAutoSave(); break;
    case Vel_EndGameType::ResetScene: KickStarter::sceneChanger()->ResetCurrentScene(); break;
    case Vel_EndGameType::RestartGame: Restart(); break;
    case Vel_EndGameType::ResetData: KickStarter::ResetData(); break;
    }
    return 0;
}

void ActionEndGame::Restart() const
{
    const SceneChanger& scenes = *KickStarter::sceneChanger();
    const bool isByName = chooseSceneBy == ChooseSceneBy::Name;
    // The scene is passed on in the form that the settings ask for, whichever form the step holds.
    // With chooseSceneBy Number and sceneNumber 2, a setting of Name sends IndexToName(2), while
    // the other setting sends 2 as it is.
    if (KickStarter::settingsManager()->referenceScenesInSave == ChooseSceneBy::Name)
        KickStarter::RestartGame(resetMenus, isByName ? sceneName : scenes.IndexToName(sceneNumber), killActionLists);
    else KickStarter::RestartGame(resetMenus, isByName ? scenes.NameToIndex(sceneName) : sceneNumber, killActionLists);
}

} // namespace Vel
