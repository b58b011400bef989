/*
 * Keeps the record of one run of an action list, from its start through pauses to its end, and
 * turns a paused run into text and back. End stops the list and opens the follow-up conversation,
 * unless resume indices show that the run is only paused; Resume uses up those indices to go on.
 * For a list from an asset the running copy is destroyed at each stop, so the record keeps the
 * asset and the parameter text, and Resume is given a new copy. UpdateParameterData must therefore
 * be called while the copy still exists.
 */
#include "scripting/ActiveList.h"
#include "engine/core/Text.h"
#include "engine/gui/Gui.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Serializer.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "scripting/AdvGame.h"
#include "scripting/AssetLoader.h"
#include "scripting/RuntimeActionList.h"
#include "speech/Conversation.h"
#include <utility>

namespace Vel
{
namespace
{

bool IsGamePaused()
{
    const StateHandler* stateHandler = KickStarter::stateHandler();
    return stateHandler->IsPaused();
}

/// On the object with this number; only in the sub-scene, when one is given.
template <class T>
T* FindByConstantID(int constantID, const SubScene* subScene)
{
    // 0 stands for no number, as in an empty conversation field of the save data, so no search is
    // made.
    if (constantID == 0) return nullptr;
    return subScene ? ConstantID::GetComponent<T>(constantID, subScene->GetScene(), false)
                    : ConstantID::GetComponent<T>(constantID);
}

} // namespace

ActiveList::ActiveList() : gamePausedWhenStarted(IsGamePaused()) {}

// The list must not be null, as its conversation is read at once. That conversation is copied to
// the record so that it outlives the list, which may be a runtime copy.
ActiveList::ActiveList(ActionList* list, bool inSkipQueue, int startIndex)
    : actionList(list),
      startIndex(startIndex),
      inSkipQueue(inSkipQueue),
      isRunning(true),
      conversationOnEnd(list->conversation),
      gamePausedWhenStarted(IsGamePaused())
{
    // The asset behind a copy is noted while the copy exists; saving and IsFor depend on it later.
    // For a list in the scene it stays null.
    if (const auto* copy = engine::Cast<RuntimeActionList>(list)) actionListAsset = copy->assetSource;
}

bool ActiveList::PausesGameplay() const
{
    // IsRunning also checks that the list still exists, so it has to come before the list is read.
    return IsRunning() && actionList->actionListType == ActionListType::PauseGameplay;
}

bool ActiveList::CanUnfreezePauseMenus() const
{
    // The asset's own settings are read, not those of the running copy, so the answer also holds
    // while no copy exists. A list in the scene has no asset and gives false.
    return gamePausedWhenStarted && actionListAsset && actionListAsset->unfreezePauseMenus &&
           actionListAsset->actionListType == ActionListType::PauseGameplay;
}

void ActiveList::Reset(bool removeFromSkipQueue)
{
    isRunning = false;
    if (removeFromSkipQueue) inSkipQueue = false;
    // The flags above are already changed by now, so a record whose list has gone still counts as
    // stopped.
    if (!actionList) return;

    actionList->ResetList();
    // Only a runtime copy is destroyed; a list in the scene stays for its next run.
    if (auto* copy = engine::Cast<RuntimeActionList>(actionList)) copy->DestroySelf();
}

void ActiveList::End()
{
    // Keeps the place in the skip queue, whether the run is over or only paused.
    Reset(false);
    if (!resumeIndices.empty()) return; // what follows the list waits for its rest

    // The conversation is taken out of the record before it opens, so another call of End does not
    // open it again.
    Conversation* conversation = std::exchange(conversationOnEnd, nullptr);
    if (!conversation) return;

    if (ActionListManager* manager = KickStarter::actionListManager()) manager->ResetSkipVars(false);
    conversation->Interact();
}

void ActiveList::Resume(RuntimeActionList* runtimeActionList, bool rerunPausedActions)
{
    // Only a new copy replaces the list and sets isRunning here. With null the record goes on with
    // the list that it already has, which is the case for one in the scene.
    if (runtimeActionList)
    {
        actionList = runtimeActionList;
        isRunning = true;
    }
    // The place is left: once the run has ended, there is nothing more to go on from.
    const std::vector<int> indices = std::exchange(resumeIndices, {});
    // Handed back before the list resumes, because a new copy, or a list found after loading, need
    // not hold the conversation of this run.
    if (actionList && conversationOnEnd) actionList->conversation = conversationOnEnd;
    if (actionList) actionList->Resume(startIndex, indices, parameterData, rerunPausedActions);
    // The pause state is taken again, since the game may be paused now when it wasn't at the first
    // start, or the other way round.
    gamePausedWhenStarted = IsGamePaused();
}

void ActiveList::UpdateParameterData()
{
    // Without a list the text from the last call is kept, not emptied.
    if (actionList) parameterData = actionList->GetParameterData();
}

void ActiveList::ShowGUI() const
{
    // The button only displays the name; its result is ignored, so a click does nothing here.
    if (IsRunning()) engine::gui.Button(actionList->GetName());
}

// --- Saving: list, resume indices, start index, in the skip queue, running, conversation, parameters ---

std::string ActiveList::GetSaveData(const SubScene* subScene) const
{
    if (IsRunning()) return {};

    std::string list;
    if (actionListAsset)
    {
        list = AdvGame::PrepareStringForSaving(AssetLoader::GetSavedName(actionListAsset));
    }
    else if (actionList)
    {
        // Only a list in the scene is tied to one. A run from an asset is saved whichever scene is
        // asked for.
        if (!IsIn(subScene)) return {};

        const int constantID = Serializer::GetConstantID(&actionList->Owner(), false);
        // Without a number LoadData could not find the list again, so the record is dropped with a
        // warning.
        if (constantID == 0)
        {
            VelDebug::LogWarning("Data for the ActionList '" + actionList->GetName() +
                                     "' was not saved because it has no Constant ID.",
                                 &actionList->Owner());
            return {};
        }
        list = std::to_string(constantID);
    }

    std::vector<std::string> indices;
    for (int index : resumeIndices)
        indices.push_back(std::to_string(index));
    const int conversation = conversationOnEnd ? Serializer::GetConstantID(&conversationOnEnd->Owner(), false) : 0;
    // The copy of a paused asset is gone, so its values were kept here.
    const std::string parameters = parameterData.empty() && actionList ? actionList->GetParameterData() : parameterData;

    // The order is the one that LoadData reads by position. A list with ConstantID 12, paused at
    // steps 3 and 5 and started at 0, with nothing else set, gives "12:3]5:0:0:0::". The running
    // field is a fixed "0", as running lists have returned above.
    return engine::Join({list, engine::Join(indices, "]"), std::to_string(startIndex), inSkipQueue ? "1" : "0", "0",
                         conversation == 0 ? "" : std::to_string(conversation), parameters},
                        ":");
}

bool ActiveList::IsIn(const SubScene* subScene) const
{
    const engine::SceneObject& object = actionList->Owner();
    if (!subScene) return EngineVersionHandler::ObjectIsInActiveScene(&object, true);

    const SettingsManager* settings = KickStarter::settingsManager();
    // Scenes are compared by name or by index according to the settings, in line with how the
    // saved game refers to them.
    if (settings->referenceScenesInSave == ChooseSceneBy::Name)
        return EngineVersionHandler::GetSceneNameFromSceneObject(&object) == subScene->SceneName();
    return EngineVersionHandler::GetSceneIndexFromSceneObject(&object) == subScene->SceneIndex();
}

void ActiveList::LoadData(const std::string& data, const SubScene* subScene)
{
    if (data.empty()) return;

    std::vector<std::string> fields = engine::Split(data, ":");
    // Makes the seven fields below readable by index even when the text is short: missing ones
    // become empty, and further ones are dropped.
    fields.resize(7);

    const auto record = std::make_shared<ActiveList>();
    for (const std::string& piece : engine::Split(fields[1], "]"))
    {
        const auto index = engine::ParseInt(piece);
        // Pieces that are no number, or a negative one, are skipped. An empty field so gives no
        // indices, and the record has nothing to resume.
        if (index && *index >= 0) record->resumeIndices.push_back(*index);
    }
    record->startIndex = engine::ParseInt(fields[2]).value_or(0);
    record->inSkipQueue = fields[3] == "1";
    record->isRunning = fields[4] == "1";
    record->conversationOnEnd = FindByConstantID<Conversation>(engine::ParseInt(fields[5]).value_or(0), subScene);
    record->parameterData = fields[6];

    const std::string list = AdvGame::PrepareStringForLoading(fields[0]);
    // The first field tells the two kinds apart: a number is the ConstantID of a list in the
    // scene, other text is the name of an asset. Each kind goes to its own manager.
    if (const auto constantID = engine::ParseInt(list))
    {
        record->actionList = FindByConstantID<ActionList>(*constantID, subScene);
        ActionListManager* manager = KickStarter::actionListManager();
        // A record whose list isn't found is dropped here without a warning, for instance when its
        // object is not in the given sub-scene.
        if (manager && record->actionList) manager->AddToList(record);
        return;
    }

    record->actionListAsset = AssetLoader::RetrieveAsset<ActionListAsset>(nullptr, list);
    if (!record->actionListAsset)
    {
        VelDebug::LogWarning("Could not restore data related to the ActionList asset '" + list +
                             "' - to restore it correctly, the asset must be placed in a folder named Resources.");
        return;
    }
    KickStarter::actionListAssetManager()->AddToList(record);
}

} // namespace Vel
