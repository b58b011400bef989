/*
 * Brings the recorded state of a scene back onto its live objects, in coroutines because recorders
 * may need several frames. The scene's objects are noted first; then its record, if there is one,
 * is applied in a fixed order: action lists and settings, objects that must vanish or be spawned,
 * local variables, the recorders' own data, and last the places of objects under their parents.
 * Sub-scenes take the same path and are counted meanwhile, so that AwaitSubScenes can hold its
 * callers back. The data of players and persistent objects skips these steps and goes straight to
 * the recorders.
 */
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "characters/SortingMap.h"
#include "characters/TintMap.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "navigation/NavigationMesh.h"
#include "navigation/PlayerStart.h"
#include "persistence/LevelStorage.h"
#include "persistence/SaveSystem.h"
#include "persistence/remember/RememberMoveable.h"
#include "persistence/remember/RememberSceneItem.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/ActionListManager.h"
#include "scripting/AssetLoader.h"
#include "scripting/Cutscene.h"
#include "scripting/LocalVariables.h"
#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace Vel
{

void LevelStorage::OnEnabled()
{
    Listen(engine::scenes.loaded, &LevelStorage::OnSceneLoaded);
}

/// Before a script begins the sub-scene. When it became known, its recorders weren't there yet.
void LevelStorage::OnSceneLoaded(engine::Scene& scene)
{
    // A scene that belongs to no sub-scene in this list passes through without effect.
    for (SubScene* subScene : KickStarter::sceneChanger()->SubScenes())
    {
        if (subScene->GetScene() == &scene) return void(StartRoutine(ReturnSubSceneData(subScene)));
    }
}

engine::Routine LevelStorage::ReturnCurrentLevelData()
{
    // Noted before anything is restored, because restoring spawns copies and schedules objects for
    // deletion, while the note is to hold what the scene was designed with.
    NoteObjects(SceneChanger::CurrentScene());
    // The record is passed by value, so the routine keeps its own copy and allLevelData may grow
    // or be cleared while it waits.
    if (const SingleLevelData* levelData = GetLevelData()) co_await LoadSceneData(*levelData, nullptr);
}

engine::Routine LevelStorage::ReturnSubSceneData(engine::Ref<SubScene> subScene)
{
    if (!subScene) co_return;

    // The start states, which the main scene's recorders get when that scene is announced.
    for (ConstantID* recorder : ConstantID::GetComponents<ConstantID>(subScene->GetScene()))
    {
        // Recorders that are switched off get no start state here, and LoadSceneData leaves them
        // out as well.
        if (recorder->IsActiveAndEnabled()) recorder->OnInitialiseScene();
    }
    NoteObjects(subScene->GetScene());
    const SingleLevelData* levelData =
        SceneInfo::ScenesGoByName() ? GetLevelData(subScene->SceneName()) : GetLevelData(subScene->SceneIndex());
    // A count rather than a flag, because several sub-scenes may be restoring at once: with two
    // under way it is 2, and the first to finish must not release those who wait for both. It is
    // raised even without a record, and falls before the sub-scene is announced.
    ++subScenesBeingRestored;
    if (levelData) co_await LoadSceneData(*levelData, subScene);
    --subScenesBeingRestored;

    // Tested again, since the sub-scene may have been removed while the restoring waited.
    if (subScene) EventManager::Call_OnAddSubScene(subScene);
}

engine::Routine LevelStorage::AwaitSubScenes() const
{
    // The first condition covers scenes that are still being added, for which nothing has been
    // counted yet; the second covers those that are loaded but not yet restored.
    co_await engine::Until([this] { return !engine::scenes.IsAdding() && subScenesBeingRestored == 0; });
}

namespace
{

// --- What the scene's settings refer to ---

/// Keeps the current one when the recorded one isn't there.
template <class T>
void Refer(engine::Ref<T>& reference, int number, const engine::Scene* scene)
{
    if (T* found = ConstantID::GetComponent<T>(number, scene, false)) reference = found;
}

void RestoreSettings(const SingleLevelData& levelData, SceneSettings& settings, const engine::Scene* scene)
{
    Refer(settings.cutsceneOnLoad, levelData.onLoadCutscene, scene);
    Refer(settings.cutsceneOnStart, levelData.onStartCutscene, scene);

    auto* navMesh = ConstantID::GetComponent<NavigationMesh>(levelData.navMesh, scene, false);
    if (navMesh && settings.navigationMethod != Vel_NavigationMethod::EngineNavigation)
    {
        // The old mesh goes off before the reference changes, as the settings no longer lead to it
        // afterwards. If the recorded mesh is the current one, it is turned off and then on again,
        // so the order matters here too.
        if (settings.navMesh) settings.navMesh->TurnOff();
        settings.navMesh = navMesh;
        navMesh->TurnOn();
    }
    Refer(settings.defaultPlayerStart, levelData.playerStart, scene);

    auto* sortingMap = ConstantID::GetComponent<SortingMap>(levelData.sortingMap, scene, false);
    if (sortingMap && KickStarter::sceneSettings()) KickStarter::sceneSettings()->SetSortingMap(sortingMap);
    if (auto* tintMap = ConstantID::GetComponent<TintMap>(levelData.tintMap, scene, false))
        settings.SetTintMap(tintMap);
}

// --- Objects that come and go ---

engine::SceneObject& CopyInto(const engine::SceneObject& original, engine::Scene& scene)
{
    engine::SceneObject& copy = engine::scenes.Instantiate(original);
    copy.name = original.name;
    // Instantiate isn't told the scene, so a copy meant for a sub-scene may first land in another
    // one.
    if (copy.GetScene() != &scene) engine::scenes.Move(copy, scene);
    return copy;
}

RememberSceneItem* SpawnSceneItem(int itemID, engine::Scene& scene)
{
    const InventoryManager* inventory = KickStarter::inventoryManager();
    const InvItem* item = inventory->GetItem(itemID);
    // An item that the inventory doesn't know, or one without a linked template, yields null, and
    // the caller passes over its record.
    if (!item || !item->linkedTemplate) return nullptr;
    return CopyInto(*item->linkedTemplate, scene).GetComponent<RememberSceneItem>();
}

// Works in two passes: items that neither a record nor newObjects names are scheduled for
// deletion, then each record is applied to the item with its ID or to a spawned copy. With records
// for 5 and 7, and 9 as a new object, an item 8 in the scene goes, 9 stays as designed, and 7 is
// spawned if it isn't there.
void RestoreSceneItems(const std::vector<SceneItemSpawnData>& records, const std::vector<int>& newObjects,
                       engine::Scene& scene)
{
    std::unordered_set<int> numbers(newObjects.begin(), newObjects.end());
    for (const SceneItemSpawnData& record : records)
        numbers.insert(record.objectID);
    for (const RememberSceneItem* remember : ConstantID::GetComponents<RememberSceneItem>(&scene))
    {
        // What belongs to a player is not the scene's to delete, even when no record of the scene
        // names it.
        if (remember->IsOfPlayer() || numbers.contains(remember->constantID)) continue;

        // The scene may be stored again before the object is gone.
        if (auto* sceneItem = remember->GetComponent<SceneItem>()) sceneItem->linkedInvInstance = nullptr;
        KickStarter::sceneChanger()->ScheduleForDeletion(&remember->Owner());
    }

    for (const SceneItemSpawnData& record : records)
    {
        auto* remember = ConstantID::GetComponent<RememberSceneItem>(record.objectID, &scene, false);
        if (!remember) remember = SpawnSceneItem(record.itemID, scene);
        if (remember) remember->LoadSpawnData(record);
    }
}

/// From the template with the recorded number. The templates are looked up when they are first needed.
RememberTransform* SpawnObject(const TransformData& record, std::vector<engine::SceneObject*>& templates,
                               engine::Scene& scene)
{
    // The caller's vector is the cache, shared by all records of one restoring.
    if (templates.empty()) templates = AssetLoader::GetSaveableTemplates();

    // A record with linkedTemplateID 40 and objectID 812 is made from template 40, and the copy is
    // then renumbered to 812, so that look-ups by the recorded ID find it. With linkedTemplateID 0
    // the template's own number is the objectID already, and no renumbering is needed.
    const int wantedID = record.linkedTemplateID != 0 ? record.linkedTemplateID : record.objectID;
    for (const engine::SceneObject* original : templates)
    {
        const auto* remember = original->GetComponent<RememberTransform>();
        if (!remember || remember->constantID != wantedID) continue;

        engine::SceneObject& copy = CopyInto(*original, scene);
        if (record.linkedTemplateID != 0) ConstantID::Renumber(copy, record.objectID);
        return copy.GetComponent<RememberTransform>();
    }
    VelDebug::LogWarning("Could not find a template with the Constant ID " + std::to_string(record.objectID) +
                         " in the resources folder");
    return nullptr;
}

/// Whose record says that he holds it, if the game can switch between players.
const PlayerTemplate* FindHolder(int constantID)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (settings.playerSwitching != PlayerSwitching::Allow) return nullptr;

    for (const auto& player : settings.players)
    {
        // Empty places in the list of players, and players without a record yet, are passed over.
        const PlayerData* playerData = player ? KickStarter::saveSystem()->GetPlayerData(player->ID) : nullptr;
        if (playerData && std::ranges::count(playerData->attachmentPointDatas, constantID,
                                             &AttachmentPointData::heldSceneItemConstantID))
            return player.get();
    }
    return nullptr;
}

/// What a player holds is where he is. He may be here, and take it from the scene.
bool HasLeftWithPlayer(TransformData& record)
{
    if (const PlayerTemplate* holder = record.parentIsPlayer ? FindHolder(record.objectID) : nullptr)
    {
        record.parentPlayerID = holder->ID;
        const Player* player = holder->GetSceneInstance();
        // True drops the record: the holder isn't present, or already has the object in hand.
        // False keeps it, so that RestoreTransforms puts the object into the scene for him to
        // take.
        return !player ||
               std::ranges::any_of(
                   player->attachmentPoints, [&](const AttachmentPoint& point)
                   { return point.heldObject && ConstantID::HasNumber(*point.heldObject, record.objectID); });
    }

    // Outside a load, what the player held when leaving the scene has gone with him.
    const Player* player = KickStarter::player();
    // Reached when no player's record claims the object, which includes every game without player
    // switching. During a load this is false, so the record stays and the object is restored.
    return record.parentIsPlayer && record.parentPlayerID < 0 && player && !player->IsLocalPlayer() &&
           !KickStarter::saveSystem()->IsLoadUnderWay();
}

RememberTransform* FindRecorder(const TransformData& record, const engine::Scene& scene)
{
    auto* remember = ConstantID::GetComponent<RememberTransform>(record.objectID, &scene, false);
    // The player may be holding it already, who is in no scene.
    return remember || !record.parentIsPlayer ? remember : ConstantID::GetComponent<RememberTransform>(record.objectID);
}

// An object together with the record that placed it. The object may vanish while later routines
// wait, so they test the reference before use.
struct PlacedObject
{
    engine::Ref<RememberTransform> remember;
    TransformData record;
};

std::vector<PlacedObject> RestoreTransforms(std::vector<TransformData> records, const std::vector<int>& newObjects,
                                            engine::Scene& scene)
{
    // A record dropped here leaves no entry in isKept, so the scene's own copy of a thing that
    // went away with a player is scheduled for deletion below instead of appearing twice.
    std::erase_if(records, &HasLeftWithPlayer);
    std::unordered_map<int, bool> isKept;
    for (const int newObject : newObjects)
        isKept[newObject] = true;
    for (const TransformData& record : records)
        isKept[record.objectID] = !record.savePrevented;
    for (const RememberTransform* remember : ConstantID::GetComponents<RememberTransform>(&scene))
    {
        // Looking up an ID that was never entered yields false, just as for a record with
        // savePrevented, so both kinds of object go. Objects that don't save their presence are
        // spared whatever the records say.
        if (remember->saveScenePresence && !remember->IsOfPlayer() && !isKept[remember->constantID])
            KickStarter::sceneChanger()->ScheduleForDeletion(&remember->Owner());
    }

    // Lower loadOrder comes first, and equal values keep their recorded order: records with 2, 0,
    // 2 are handled as second, first, third.
    std::ranges::stable_sort(records, {}, &TransformData::loadOrder);
    std::vector<engine::SceneObject*> templates;
    std::vector<PlacedObject> placed;
    for (const TransformData& record : records)
    {
        RememberTransform* remember = FindRecorder(record, scene);
        // Only a record that asks to be brought back may create an object; otherwise one that is
        // missing from the scene stays missing.
        if (!remember && record.bringBack && !record.savePrevented) remember = SpawnObject(record, templates, scene);
        if (!remember) continue;

        remember->LoadTransformData(record);
        // It may have come out of the hands of a player, who is kept across scenes.
        if (!remember->Owner().GetParent()) engine::scenes.Move(remember->Owner(), scene);
        placed.push_back({remember, record});
    }
    return placed;
}

/// Players record how the things are that they hold, which have come into their hands only now.
engine::Routine RestoreHeldObjects(std::vector<PlacedObject> placed)
{
    for (const auto& [remember, record] : placed)
    {
        const Player* holder =
            record.parentIsPlayer && remember ? remember->Owner().GetComponentInParents<Player>() : nullptr;
        const PlayerData* holderData = holder ? KickStarter::saveSystem()->GetPlayerData(holder->ID()) : nullptr;
        if (!holderData) continue;
        // Only the recorders on the held object and below it are handed the holder's data, so his
        // other recorders aren't restored a second time.
        co_await Remember::RestoreAll(remember->Owner().GetComponentsInChildren<Remember>(),
                                      holderData->playerScriptData);
    }
}

/// Whoever holds or carries others has taken them along to the place that its own recorder knew.
void PlaceOnParents(std::vector<PlacedObject> placed)
{
    // An object with a RememberMoveable gets its place from that recorder's data, which the
    // transform record would overwrite.
    std::erase_if(placed, [](const PlacedObject& object)
                  { return !object.remember || object.remember->GetComponent<RememberMoveable>(); });
    // Parents come before their children. For a box on a cart on a lift, with 2, 1 and 0 parents,
    // the lift's turn is first and the box's last; placed earlier, the box would be shifted again
    // when the cart moves.
    std::ranges::stable_sort(placed, {}, [](const PlacedObject& object) { return object.remember->CountParents(); });
    for (const auto& [remember, record] : placed)
    {
        if (remember->Owner().GetParent()) remember->LoadTransformData(record);
    }
}

} // namespace

engine::Routine LevelStorage::LoadSceneData(SingleLevelData levelData, engine::Ref<SubScene> subScene)
{
    const engine::Ref<engine::Scene> scene = subScene ? subScene->GetScene() : SceneChanger::CurrentScene();
    if (ActionListManager* lists = KickStarter::actionListManager()) lists->LoadData(levelData.activeLists, subScene);

    if (SceneSettings* settings = subScene ? subScene->SceneSettings() : KickStarter::sceneSettings())
        RestoreSettings(levelData, *settings, scene);
    // Worked out before the two steps that delete, since both need it to spare objects that the
    // record can't know.
    const std::vector<int> newObjects = FindNewObjects(levelData, scene);
    RestoreSceneItems(levelData.allSceneItemSpawnData, newObjects, *scene);
    const std::vector<PlacedObject> placed = RestoreTransforms(levelData.allTransformData, newObjects, *scene);
    KickStarter::stateHandler()->IgnoreNavMeshCollisions();
    // They may refer to objects that have only come back now.
    if (LocalVariables* variables = subScene ? subScene->LocalVariables() : KickStarter::localVariables())
    {
        variables->localVars =
            SaveSystem::UnloadVariablesData(levelData.localVariablesData, true, variables->localVars, false);
    }

    // Collected only now, so that the recorders of objects spawned above are among them. Their
    // data must be in before PlaceOnParents runs, because a recorder may still move a parent and
    // its children with it.
    std::vector<Remember*> remembers = ConstantID::GetComponents<Remember>(scene);
    std::erase_if(remembers,
                  [](const Remember* remember) { return !remember->IsActiveAndEnabled() || remember->IsOfPlayer(); });
    co_await Remember::RestoreAll(std::move(remembers), std::move(levelData.allScriptData));
    co_await RestoreHeldObjects(placed);
    PlaceOnParents(placed);
}

// --- What isn't of one scene ---

engine::Routine LevelStorage::LoadPersistentData(std::vector<ScriptData> records)
{
    const StateHandler* state = KickStarter::stateHandler();
    // Recorders on players are left out, as LoadPlayerData restores those from the player's own
    // records.
    co_await Remember::RestoreAll(state->ConstantIDManager().GetPersistentButNotPlayerComponents<Remember>(),
                                  std::move(records));
}

engine::Routine LevelStorage::LoadPlayerData(engine::Ref<Player> player, std::vector<ScriptData> records)
{
    if (!player) co_return;
    co_await Remember::RestoreAll(player->Owner().GetComponentsInChildren<Remember>(), std::move(records));
    // The player is tested again because he may have gone during the wait. Advancing by zero lets
    // the animator take up the restored state without playing on.
    if (engine::Animator* animator = player ? player->GetAnimator() : nullptr) animator->Advance(0);
}

} // namespace Vel
