/*
 * Checks whether the current or previous scene, of the game or of one player, is the one asked
 * for. AssignValues settles which player is meant, GetPlace collects the name and index of the
 * scene, and CheckCondition deals with the special questions before DoSceneCheck compares. Names
 * or indices decide whether a scene is known, depending on how the project refers to scenes.
 */
#include "actions/scene/ActionSceneCheck.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionSceneCheck)

namespace Vel
{

std::shared_ptr<ActionSceneCheck> ActionSceneCheck::CreateNew(const std::string& sceneName, SceneToCheck sceneToCheck)
{
    // The -1 selects the overload that takes a number, and goes unused once the choice is by name.
    const auto step = CreateNew(-1, sceneToCheck);
    step->chooseSceneBy = ChooseSceneBy::Name;
    step->sceneName = sceneName;
    return step;
}

std::shared_ptr<ActionSceneCheck> ActionSceneCheck::CreateNew(int sceneNumber, SceneToCheck sceneToCheck)
{
    const auto step = Action::CreateNew<ActionSceneCheck>();
    step->sceneNumber = sceneNumber;
    step->sceneToCheck = sceneToCheck;
    return step;
}

void ActionSceneCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(sceneNumber, sceneNumberParameterID);
    bind(sceneName, sceneNameParameterID);
    runtimePlayerID = AssignInteger(parameters, playerParameterID, playerID);

    // A negative ID stands for no particular player. Without player switching the check therefore
    // reads the scene from the SceneChanger and not from a player's record.
    if (KickStarter::settingsManager()->playerSwitching == PlayerSwitching::DoNotAllow) runtimePlayerID = -1;
}

bool ActionSceneCheck::CheckCondition()
{
    const bool isPrevious = sceneToCheck == SceneToCheck::Previous;
    const bool isOfPlayer = runtimePlayerID >= 0;
    // The save system is asked only for an ID of 0 or more.
    const bool hasRecord = isOfPlayer && KickStarter::saveSystem()->GetPlayerData(runtimePlayerID);
    const bool isForMainScene = isOfPlayer && chooseSceneByPlayerSwitching == ChooseSceneByPlayerSwitching::CurrentMain;

    const Place place = GetPlace();
    // An empty name can't match a scene, so with Previous it becomes a question of its own: the
    // value passed to Answer is true when there was no previous scene.
    const bool asksWhetherThereIsOne = isPrevious && chooseSceneBy == ChooseSceneBy::Name && sceneName.empty();
    // A player without a record is left out, since an empty name would then only mean that nothing
    // is known. A comparison with the main scene also goes first.
    if (asksWhetherThereIsOne && (!isOfPlayer || (hasRecord && !isForMainScene))) return Answer(place.name.empty());

    if (isOfPlayer && !hasRecord) LogWarning("Could not find scene data for Player ID = " + std::to_string(playerID));
    // Asks whether the player's scene is the one open as the main scene now. The step's own
    // sceneName and sceneNumber play no part.
    if (hasRecord && isForMainScene)
    {
        return SceneInfo::ScenesGoByName() ? place.name == SceneChanger::CurrentSceneName()
                                           : place.index == SceneChanger::CurrentSceneIndex();
    }

    // Without a previous scene there is nothing to compare. Only the kind of reference in use is
    // tested: an empty name here, an index of -1 below.
    if (isPrevious && SceneInfo::ScenesGoByName() && place.name.empty())
    {
        LogWarning("The Previous scene's name is currently empty - is this the game's first scene?");
        return false;
    }
    if (isPrevious && !SceneInfo::ScenesGoByName() && place.index == -1)
    {
        LogWarning("The Previous scene's Build Index is currently -1 - is this the game's first scene?");
        return false;
    }
    return DoSceneCheck(place);
}

ActionSceneCheck::Place ActionSceneCheck::GetPlace() const
{
    const bool isPrevious = sceneToCheck == SceneToCheck::Previous;
    const SceneChanger& changer = *KickStarter::sceneChanger();
    const PlayerData* player =
        runtimePlayerID < 0 ? nullptr : KickStarter::saveSystem()->GetPlayerData(runtimePlayerID);
    // Keeps its initial values if a player was asked for who has no record, as none of the four
    // cases below applies.
    Place place;
    if (player && isPrevious) place = {player->previousSceneName, player->previousScene};
    else if (player) place = {player->currentSceneName, player->currentScene};
    else if (runtimePlayerID < 0 && isPrevious) place = {changer.PreviousSceneName(), changer.PreviousSceneIndex()};
    else if (runtimePlayerID < 0) place = {SceneChanger::CurrentSceneName(), SceneChanger::CurrentSceneIndex()};

    // Only the one by which scenes go is sure to be known.
    if (SceneInfo::ScenesGoByName()) place.index = engine::scenes.GetBuildIndex(place.name);
    else place.name = changer.IndexToName(place.index);
    return place;
}

bool ActionSceneCheck::DoSceneCheck(const Place& place) const
{
    // A player check has its own way to choose the scene, and either choice being Name is enough
    // to compare names.
    const bool isByName = chooseSceneBy == ChooseSceneBy::Name ||
                          (runtimePlayerID >= 0 && chooseSceneByPlayerSwitching == ChooseSceneByPlayerSwitching::Name);
    // Tokens in the name are converted at each check, so they stand for their present values. By
    // number, a place with index 2 matches a sceneNumber of 2.
    return Answer(isByName ? place.name == AdvGame::ConvertTokens(sceneName) : place.index == sceneNumber);
}

} // namespace Vel
