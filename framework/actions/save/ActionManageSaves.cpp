/*
 * Deletes or renames one save file as a scripted step. AssignValues prepares the slot number and
 * the label, and Run then picks the save by the way it was chosen: the autosave and a save ID are
 * dealt with at once, while a place in the list, fixed or read from a variable, goes on to the
 * shared code at the end of Run. The step never waits, as Run returns 0 on each path.
 */
#include "actions/save/ActionManageSaves.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "persistence/SaveSystem.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

REGISTER_TYPE(Vel::ActionManageSaves)

namespace Vel
{

std::shared_ptr<ActionManageSaves> ActionManageSaves::CreateNew_DeleteSave(const std::string& menuName,
                                                                           const std::string& savesListElementName,
                                                                           int slotIndex)
{
    const auto step = Action::CreateNew<ActionManageSaves>();
    step->manageSaveType = ManageSaveType::DeleteSave;
    // Slot 2 gives SetSlotIndex, while -1 gives Autosave; the -1 kept in saveIndex does no harm,
    // since the autosave case in Run ignores it.
    step->selectSaveType = slotIndex >= 0 ? SelectSaveType::SetSlotIndex : SelectSaveType::Autosave;
    step->saveIndex = slotIndex;
    step->menuName = menuName;
    step->elementName = savesListElementName;
    return step;
}

std::shared_ptr<ActionManageSaves> ActionManageSaves::CreateNew_RenameSave(const std::string& menuName,
                                                                           const std::string& savesListElementName,
                                                                           int labelGlobalStringVariableID,
                                                                           int slotIndex)
{
    const auto step = CreateNew_DeleteSave(menuName, savesListElementName, slotIndex);
    step->manageSaveType = ManageSaveType::RenameSave;
    // The call above picks Autosave for a negative slot, which Run refuses to rename, so the
    // choice is set back here. A slot of -1 then becomes 0 in Run.
    step->selectSaveType = SelectSaveType::SetSlotIndex;
    step->customLabel = "[var:" + std::to_string(labelGlobalStringVariableID) + "]";
    return step;
}

void ActionManageSaves::AssignValues(const ActionParameters& parameters)
{
    // The label has to be brought up to date before it is converted below.
    UpgradeLabel(customLabel, varID);
    const FieldBinder bind(parameters);
    bind(saveIndex, saveIndexParameterID);
    newSaveLabel = manageSaveType == ManageSaveType::RenameSave
                       ? AdvGame::ConvertParameterTokens(customLabel, parameters, Options::GetLanguage())
                       : "";
}

float ActionManageSaves::Run()
{
    const bool isRenaming = manageSaveType == ManageSaveType::RenameSave;
    const std::string label = isRenaming && preProcessTokens ? AdvGame::ConvertTokens(newSaveLabel) : newSaveLabel;
    SaveSystem& saves = *KickStarter::saveSystem();

    int index = std::max(saveIndex, 0);
    switch (selectSaveType)
    {
    // The autosave is deleted as save 0, whatever saveIndex holds.
    case SelectSaveType::Autosave:
        if (isRenaming) LogWarning("The Autosave file cannot be renamed.");
        else SaveSystem::DeleteSave(0);
        return 0;
    case SelectSaveType::SetSaveID:
        isRenaming ? saves.RenameSaveByID(label, index) : SaveSystem::DeleteSave(index);
        return 0;
    case SelectSaveType::SlotIndexFromVariable:
    {
        const GVar* variable = GlobalVariables::GetVariable(slotVarID);
        if (!variable)
        {
            LogWarning("Could not rename save - no variable found.");
            return 0;
        }
        index = variable->IntegerValue();
        break;
    }
    case SelectSaveType::SetSlotIndex: break;
    }

    // On a scrolled list the place on screen can differ from the place among the saves, so the
    // index is translated. Without a menu and element it is used as it stands.
    if (menuName.empty() || elementName.empty())
        LogWarning("No SavesList element referenced when trying to find save slot " + std::to_string(index));
    else index = GetListedSaveIndex(index, menuName, elementName);

    // The final false marks the index as a place in the list, unlike the call with a save ID
    // above.
    isRenaming ? saves.RenameSave(label, index) : SaveSystem::DeleteSave(index, -1, false);
    return 0;
}

} // namespace Vel
