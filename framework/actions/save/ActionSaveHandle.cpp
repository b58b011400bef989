/*
 * Saves or loads a game and holds the step until that has ended. On its first call Run starts the
 * work through PerformSaveOrLoad, which subscribes to the events for success and failure before it
 * asks SaveSystem to act. Later calls keep returning a pause time until recievedCallback is set,
 * and then Run returns 0. Work that cannot start is completed at once, so the step does not wait
 * for an event that will not come. AssignValues must run first, since Save uses the label prepared
 * there.
 */
#include "actions/save/ActionSaveHandle.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::ActionSaveHandle)

namespace Vel
{

// --- Making steps ---

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_SaveNew(int customLabelGlobalStringVariableID)
{
    const auto step = Action::CreateNew<ActionSaveHandle>();
    step->saveHandling = SaveHandling::SaveNewGame;
    // An ID of 4 gives "[var:4]". A negative ID switches the label off, and the text built from it
    // is then not converted.
    step->customLabel = customLabelGlobalStringVariableID >= 0;
    step->customLabelText = "[var:" + std::to_string(customLabelGlobalStringVariableID) + "]";
    return step;
}

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_SaveAutosave()
{
    const auto step = Action::CreateNew<ActionSaveHandle>();
    step->saveHandling = SaveHandling::OverwriteExistingSave;
    step->selectSaveType = SelectSaveType::Autosave;
    return step;
}

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_SaveInSlot(const std::string& menuName,
                                                                         const std::string& savesListElementName,
                                                                         int saveSlotIndex)
{
    // Saving and loading choose a slot in the same way, so the load step is reused and only its
    // handling changed.
    const auto step = CreateNew_LoadFromSlot(menuName, savesListElementName, saveSlotIndex);
    step->saveHandling = SaveHandling::OverwriteExistingSave;
    return step;
}

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_LoadFromSlot(const std::string& menuName,
                                                                           const std::string& savesListElementName,
                                                                           int saveSlotIndex)
{
    const auto step = Action::CreateNew<ActionSaveHandle>();
    step->saveHandling = SaveHandling::LoadGame;
    step->selectSaveType = SelectSaveType::SetSlotIndex;
    step->saveIndex = saveSlotIndex;
    step->menuName = menuName;
    step->elementName = savesListElementName;
    return step;
}

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_LoadAutosave()
{
    const auto step = Action::CreateNew<ActionSaveHandle>();
    step->saveHandling = SaveHandling::LoadGame;
    step->selectSaveType = SelectSaveType::Autosave;
    return step;
}

std::shared_ptr<ActionSaveHandle> ActionSaveHandle::CreateNew_ContinueLast()
{
    const auto step = Action::CreateNew<ActionSaveHandle>();
    step->saveHandling = SaveHandling::ContinueFromLastSave;
    return step;
}

// --- Running ---

bool ActionSaveHandle::HasOwnLabel() const
{
    // A new save needs only customLabel. Overwriting also needs updateLabel and a save other than
    // the autosave, and loading never has a label.
    if (!customLabel) return false;
    if (saveHandling == SaveHandling::SaveNewGame) return true;
    return saveHandling == SaveHandling::OverwriteExistingSave && updateLabel &&
           selectSaveType != SelectSaveType::Autosave;
}

void ActionSaveHandle::AssignValues(const ActionParameters& parameters)
{
    // This comes first because the conversion below reads customLabelText.
    UpgradeLabel(customLabelText, varID);
    const FieldBinder bind(parameters);
    bind(saveIndex, saveIndexParameterID);
    newSaveLabel =
        HasOwnLabel() ? AdvGame::ConvertParameterTokens(customLabelText, parameters, Options::GetLanguage()) : "";
}

float ActionSaveHandle::Run()
{
    // isRunning tells the first call from the later ones, so the game is saved or loaded once
    // however often Run is called.
    if (!isRunning)
    {
        isRunning = true;
        // The flag is cleared before the work starts; clearing it afterwards would lose an event
        // raised during the call, and the step would go on waiting.
        recievedCallback = false;
        // OnComplete sets recievedCallback, so a failed start passes the test below and ends the
        // step in this same call.
        if (!PerformSaveOrLoad()) OnComplete();
    }
    if (!recievedCallback) return defaultPauseTime;

    // This lets the step start afresh the next time it is run.
    isRunning = false;
    return 0;
}

bool ActionSaveHandle::PerformSaveOrLoad()
{
    // Old subscriptions go first, so that starting again does not leave this step listening twice.
    ClearAllEvents();
    if (IsSaving())
    {
        EventManager::OnFinishSaving.Add(this, &ActionSaveHandle::OnFinishSaving);
        EventManager::OnFailSaving.Add(this, &ActionSaveHandle::OnFail);
    }
    else
    {
        EventManager::OnFinishLoading.Add(this, &ActionSaveHandle::OnFinishLoading);
        EventManager::OnFailLoading.Add(this, &ActionSaveHandle::OnFail);
        // The options have to be in place before any of the load calls below.
        if (doSelectiveLoad) KickStarter::saveSystem()->SetSelectiveLoadOptions(selectiveLoad);
    }
    // Continuing takes no slot, so it returns before a save is selected.
    if (saveHandling == SaveHandling::ContinueFromLastSave) return SaveSystem::ContinueGame();
    // The lock is tested only for saving. Returning false makes Run call OnComplete, which also
    // drops the subscriptions made above.
    if (IsSaving() && KickStarter::playerMenus()->IsSavingLocked(this, true)) return false;
    // The -1 is a filler, as Save does not use the ID for a new game.
    if (saveHandling == SaveHandling::SaveNewGame) return Save(-1);

    int index = saveIndex;
    switch (selectSaveType)
    {
    // These calls give no result to pass on, so true is returned and Run waits for an event.
    case SelectSaveType::Autosave: IsSaving() ? SaveSystem::SaveAutoSave() : SaveSystem::LoadAutoSave(); return true;
    case SelectSaveType::SetSaveID: return IsSaving() ? Save(index) : SaveSystem::LoadGame(index);
    case SelectSaveType::SlotIndexFromVariable:
    {
        const GVar* variable = GlobalVariables::GetVariable(slotVarID);
        if (!variable)
        {
            LogWarning("Could not get save slot index - no variable found.");
            return false;
        }
        index = variable->IntegerValue();
        break;
    }
    case SelectSaveType::SetSlotIndex: break;
    }
    index = GetListedSaveIndex(index, menuName, elementName);
    // The false marks the index as a place in the list, while the SetSaveID case above loads by
    // ID.
    if (!IsSaving()) return SaveSystem::LoadGame(index, -1, false);

    const std::vector<SaveFile>& slots = KickStarter::saveSystem()->FoundSaveFiles();
    // A place in the list is turned into the ID of the save there: with saves of IDs 0, 2 and 5,
    // place 1 overwrites ID 2. Place 3 lies past the end and is free as an ID, so it is used as it
    // is; place 5 would clash with the save of ID 5, so a new ID is fetched.
    if (index >= 0 && index < std::ssize(slots)) return Save(slots[index].saveID);

    // Past the end of the list the index is an ID, but not that of another save.
    return Save(SaveSystem::DoesSaveExist(index) ? KickStarter::saveSystem()->GetNewSaveID() : index);
}

// Returns true in both cases, meaning only that saving was requested; how it ended is told by the
// events.
bool ActionSaveHandle::Save(int saveID)
{
    const std::string label = HasOwnLabel() && preProcessTokens ? AdvGame::ConvertTokens(newSaveLabel) : newSaveLabel;
    // SaveNewGame is told whether there is a custom label, whereas SaveGame is told whether to
    // update the one it has.
    if (saveHandling == SaveHandling::SaveNewGame) SaveSystem::SaveNewGame(customLabel, label);
    else SaveSystem::SaveGame(saveID, updateLabel, label);
    return true;
}

void ActionSaveHandle::ClearAllEvents()
{
    // This list must match the subscriptions in PerformSaveOrLoad. It covers both saving and
    // loading, whichever of them was started.
    EventManager::OnFinishLoading.Remove(this, &ActionSaveHandle::OnFinishLoading);
    EventManager::OnFinishSaving.Remove(this, &ActionSaveHandle::OnFinishSaving);
    EventManager::OnFailLoading.Remove(this, &ActionSaveHandle::OnFail);
    EventManager::OnFailSaving.Remove(this, &ActionSaveHandle::OnFail);
}

void ActionSaveHandle::OnComplete()
{
    // Unsubscribing keeps later saves and loads, started elsewhere, from reaching this step; the
    // flag then lets Run finish.
    ClearAllEvents();
    recievedCallback = true;
}

} // namespace Vel
