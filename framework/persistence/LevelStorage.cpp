/*
 * Keeps a record of each stored scene in allLevelData and fills it from the live components of an
 * open scene. SaveSceneData gathers places, spawned items, script data, action lists, settings and
 * local variables, then replaces the scene's earlier record or adds a new one. NoteObjects has to
 * run before a scene is stored, as its list goes into the record and FindNewObjects later compares
 * against it. What travels between scenes, and what lies on the player, goes into other records
 * through SavePersistentData and SavePlayerData.
 */
#include "persistence/LevelStorage.h"
#include "characters/Player.h"
#include "characters/SortingMap.h"
#include "characters/TintMap.h"
#include "engine/reflect/Register.h"
#include "interaction/dragging/Moveable.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "persistence/MainData.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberSceneItem.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "scripting/LocalVariables.h"
#include "scripting/VariableLocation.h"
#include <algorithm>

REGISTER_TYPE(Vel::LevelStorage)

namespace Vel
{

// --- The records ---

SingleLevelData* LevelStorage::GetLevelData()
{
    // ClearCurrentLevelData makes the same choice between name and number. The two must agree, or
    // a record could be found here and yet not be cleared there.
    return SceneInfo::ScenesGoByName() ? GetLevelData(SceneChanger::CurrentSceneName())
                                       : GetLevelData(SceneChanger::CurrentSceneIndex());
}

SingleLevelData* LevelStorage::GetLevelData(const std::string& sceneName)
{
    // The result points into allLevelData itself, so don't keep it while records are added or
    // erased. It is null for a scene that was not stored.
    const auto found = std::ranges::find(allLevelData, sceneName, &SingleLevelData::sceneName);
    return found == allLevelData.end() ? nullptr : &*found;
}

SingleLevelData* LevelStorage::GetLevelData(int sceneNumber)
{
    const auto found = std::ranges::find(allLevelData, sceneNumber, &SingleLevelData::sceneNumber);
    return found == allLevelData.end() ? nullptr : &*found;
}

void LevelStorage::ClearCurrentLevelData()
{
    if (SceneInfo::ScenesGoByName()) ClearLevelData(SceneChanger::CurrentSceneName());
    else ClearLevelData(SceneChanger::CurrentSceneIndex());
}

void LevelStorage::ClearLevelData(int sceneIndex)
{
    const auto found = std::ranges::find(allLevelData, sceneIndex, &SingleLevelData::sceneNumber);
    if (found != allLevelData.end()) allLevelData.erase(found);
}

void LevelStorage::ClearLevelData(const std::string& sceneName)
{
    const auto found = std::ranges::find(allLevelData, sceneName, &SingleLevelData::sceneName);
    if (found != allLevelData.end()) allLevelData.erase(found);
}

void LevelStorage::RemoveDataFromCurrentLevelData(int constantID)
{
    if (SingleLevelData* levelData = GetLevelData()) levelData->RemoveDataForID(constantID);
}

// --- What each scene began with ---

void LevelStorage::NoteObjects(const engine::Scene* scene)
{
    // Entries whose scene is gone go first, so that they don't pile up as scenes open and close.
    std::erase_if(openedScenes, [](const OpenedScene& opened) { return !opened.scene; });
    // A second call for the same scene changes nothing: the list must show what was there at the
    // beginning, not what was added during play.
    if (HasBegun(scene)) return;

    std::vector<int>& objects = openedScenes.emplace_back(OpenedScene{scene, {}}).objects;
    for (const RememberSceneItem* remember : ConstantID::GetComponents<RememberSceneItem>(scene))
        objects.push_back(remember->constantID);
    for (const RememberTransform* remember : ConstantID::GetComponents<RememberTransform>(scene))
    {
        if (remember->saveScenePresence && !remember->IsOfPlayer()) objects.push_back(remember->constantID);
    }
}

bool LevelStorage::HasBegun(const engine::Scene* scene) const
{
    return std::ranges::any_of(openedScenes, [=](const OpenedScene& opened) { return opened.scene == scene; });
}

std::vector<int> LevelStorage::KnownObjectsOf(const engine::Scene* scene) const
{
    for (const OpenedScene& opened : openedScenes)
    {
        if (opened.scene == scene) return opened.objects;
    }
    return {};
}

std::vector<int> LevelStorage::FindNewObjects(const SingleLevelData& levelData, const engine::Scene* scene) const
{
    // A record without a list can't tell old objects from new ones, so none is reported; otherwise
    // every object would look new.
    if (!levelData.listsKnownObjects) return {};

    const std::vector<int> known = ConstantID::StringToIntArray(levelData.knownObjects);
    std::vector<int> objects = KnownObjectsOf(scene);
    // With "3|8" in the record and 3, 8 and 12 noted in the open scene, 12 remains as new.
    std::erase_if(objects, [&](int constantID) { return std::ranges::count(known, constantID) > 0; });
    return objects;
}

// --- Storing ---

namespace
{

bool HasNumber(const ConstantID& id)
{
    if (id.constantID != 0) return true;

    VelDebug::LogWarning("'" + id.GetName() + "' was not saved because its ConstantID has not been set.", &id);
    return false;
}

/// What goes from scene to scene must keep its number.
bool CanTravel(const ConstantID& id)
{
    if (!HasNumber(id)) return false;
    if (id.retainInTemplate) return true;

    VelDebug::LogWarning("'" + id.GetName() + "' could not be saved because its 'Retain in template?' is not checked.",
                         &id);
    return false;
}

/// The stack of a scene item keeps what the object's other recorders know.
bool IsInStack(const Remember& remember)
{
    // The cast leaves out the scene item itself, or its own data would be skipped along with that
    // of the recorders beside it.
    return !engine::Cast<RememberSceneItem>(&remember) && remember.GetComponent<RememberSceneItem>();
}

std::vector<ScriptData> RecordTravellers(const std::vector<Remember*>& remembers)
{
    std::vector<ScriptData> records;
    for (Remember* remember : remembers)
    {
        // IsInStack is asked first because CanTravel logs warnings, which would be misleading for
        // a recorder that isn't stored here anyway.
        if (!IsInStack(*remember) && CanTravel(*remember))
            records.push_back({remember->constantID, remember->SaveData()});
    }
    return records;
}

/// Also what the player holds, who is in no scene: a saved game gives it back to whoever is the player then.
std::vector<RememberTransform*> FindTransforms(const engine::Scene* scene, bool isMainScene)
{
    std::vector<RememberTransform*> found = ConstantID::GetComponents<RememberTransform>(scene);
    // Only the main scene takes these, so that a held object isn't recorded again for each open
    // sub-scene.
    const Player* player = isMainScene ? KickStarter::player() : nullptr;
    if (!player || player->GetScene() == scene) return found;

    for (RememberTransform* remember : player->Owner().GetComponentsInChildren<RememberTransform>())
    {
        if (remember->saveParent && remember->IsHeldBy(*player)) found.push_back(remember);
    }
    return found;
}

/// For as long as a scene is stored, all that moves is where its moves lead, with whatever lies on it: nothing would
/// move it on when the scene opens again.
class EndedMoves
{
public:
    explicit EndedMoves(const engine::Scene* scene)
    {
        for (Moveable* moveable : engine::scenes.FindAll<Moveable>())
        {
            if (!moveable->IsMoving() || moveable->GetScene() != scene) continue;
            const engine::Transform& place = moveable->GetTransform();
            places.push_back({moveable, place.GetLocalPosition(), place.GetLocalEuler(), place.GetLocalScale()});
        }
        // Moving starts only after every place is noted, so that no noted place can already show
        // the effect of another object's jump.
        for (const Place& place : places)
            place.moveable->PlaceAtEnd();
    }
    // Runs when SaveSceneData ends, even by an exception, so the jump is undone once the scene is
    // stored. The pointers are plain ones, so the objects must live at least that long.
    ~EndedMoves()
    {
        for (const Place& place : places)
        {
            engine::Transform& transform = place.moveable->GetTransform();
            transform.SetLocalPosition(place.position);
            transform.SetLocalEuler(place.angles);
            transform.SetLocalScale(place.scale);
        }
    }
    // A copy would put the objects back a second time, at its own end.
    EndedMoves(const EndedMoves&) = delete;
    EndedMoves& operator=(const EndedMoves&) = delete;

private:
    struct Place
    {
        Moveable* moveable;
        engine::Vector3 position, angles, scale;
    };
    std::vector<Place> places;
};

// 0 stands for a setting that is left empty.
template <class T>
int NumberOf(const engine::Ref<T>& component)
{
    return component ? Serializer::GetConstantID(&component->Owner(), false) : 0;
}

} // namespace

void LevelStorage::StoreAllOpenLevelData()
{
    StoreCurrentLevelData();
    for (const SubScene* subScene : KickStarter::sceneChanger()->SubScenes())
    {
        // A sub-scene that hasn't been noted has no list of known objects. Its record would
        // replace any earlier one, and FindNewObjects would later take all of its noted objects
        // for new.
        if (HasBegun(subScene->GetScene())) StoreSubSceneData(*subScene);
    }
}

void LevelStorage::SaveSceneData(const SubScene* subScene)
{
    // A null subScene stands for the main scene, here and in each choice below.
    const engine::Scene* scene = subScene ? subScene->GetScene() : SceneChanger::CurrentScene();
    // This must come before the first record is taken, and it needs a name: a temporary would be
    // destroyed at once, with everything back in mid-move before it is recorded.
    const EndedMoves moves(scene);
    SingleLevelData levelData;
    levelData.sceneNumber = subScene ? subScene->SceneIndex() : SceneChanger::CurrentSceneIndex();
    levelData.sceneName = subScene ? subScene->SceneName() : SceneChanger::CurrentSceneName();

    for (RememberTransform* remember : FindTransforms(scene, !subScene))
    {
        if (HasNumber(*remember)) levelData.allTransformData.push_back(remember->SaveTransformData());
    }
    for (RememberSceneItem* remember : ConstantID::GetComponents<RememberSceneItem>(scene))
    {
        if (!remember->IsOfPlayer() && HasNumber(*remember))
            levelData.allSceneItemSpawnData.push_back(remember->SaveSpawnData());
    }
    for (Remember* remember : ConstantID::GetComponents<Remember>(scene))
    {
        // Recorders that are disabled, in a stack or the player's are passed over before HasNumber
        // is asked, so it warns only about data that would really be lost.
        if (!remember->IsActiveAndEnabled() || IsInStack(*remember) || remember->IsOfPlayer()) continue;
        if (HasNumber(*remember)) levelData.allScriptData.push_back({remember->constantID, remember->SaveData()});
    }
    if (ActionListManager* lists = KickStarter::actionListManager())
        levelData.activeLists = lists->GetSaveData(subScene);

    if (const SceneSettings* settings = subScene ? subScene->SceneSettings() : KickStarter::sceneSettings())
    {
        levelData.navMesh = NumberOf(settings->navMesh);
        levelData.playerStart = NumberOf(settings->defaultPlayerStart);
        levelData.sortingMap = NumberOf(settings->sortingMap);
        levelData.tintMap = NumberOf(settings->tintMap);
        levelData.onLoadCutscene = NumberOf(settings->cutsceneOnLoad);
        levelData.onStartCutscene = NumberOf(settings->cutsceneOnStart);
    }
    if (const LocalVariables* variables = subScene ? subScene->LocalVariables() : KickStarter::localVariables())
    {
        levelData.localVariablesData =
            SaveSystem::CreateVariablesData(variables->localVars, false, VariableLocation::Local);
    }

    // Set even when the list is empty, so that FindNewObjects can tell a scene that began with no
    // such objects from a record without a list.
    levelData.listsKnownObjects = true;
    levelData.knownObjects = ConstantID::ArrayToString(KnownObjectsOf(scene));

    // Storing a scene again overwrites its record in place, so there is no second one for it. The
    // search has to come before the move, as it compares against levelData.
    const auto known = std::ranges::find_if(allLevelData, [&](const SingleLevelData& other)
                                            { return other.DataMatchesScene(levelData); });
    if (known == allLevelData.end()) allLevelData.push_back(std::move(levelData));
    else *known = std::move(levelData);
}

void LevelStorage::SavePersistentData(MainData& mainData) const
{
    const StateHandler* state = KickStarter::stateHandler();
    // These objects belong to no single scene, so their data goes into the main record.
    // RecordTravellers drops, with a warning, any whose number is unset or not retained in the
    // template.
    mainData.persistentScriptData =
        RecordTravellers(state->ConstantIDManager().GetPersistentButNotPlayerComponents<Remember>());
}

void LevelStorage::SavePlayerData(const Player& player, PlayerData& playerData) const
{
    // The search includes the player's children, so the recorders of carried objects are stored
    // with the player.
    playerData.playerScriptData = RecordTravellers(player.Owner().GetComponentsInChildren<Remember>());
}

} // namespace Vel
