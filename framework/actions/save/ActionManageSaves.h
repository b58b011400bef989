#pragma once
#include "actions/save/SaveSlotChoice.h"
#include "scripting/Action.h"

namespace Vel
{

enum class ManageSaveType
{
    DeleteSave,
    RenameSave
};
ENUM_NAMES(ManageSaveType, DeleteSave, RenameSave)

/// Renames a save slot, or deletes it.
class ActionManageSaves : public Action
{
    REFLECT(ActionManageSaves, Action, manageSaveType, selectSaveType, saveIndex, saveIndexParameterID, varID,
            customLabel, preProcessTokens, slotVarID, menuName, elementName)
    STEP(Save, "Manage saves", "Renames and deletes save game files.")

public:
    ManageSaveType manageSaveType = ManageSaveType::DeleteSave;
    SelectSaveType selectSaveType = SelectSaveType::SetSlotIndex;
    int saveIndex = 0; ///< a place in the list, or a save ID
    int saveIndexParameterID = -1;
    int varID = -1;               ///< of older data; see `UpgradeLabel`
    std::string customLabel;      ///< the new one; may hold text tokens
    bool preProcessTokens = true; ///< the label keeps what its tokens stand for now
    int slotVarID = 0;            ///< a global Integer variable
    std::string menuName;         ///< where the list of saves may be scrolled
    std::string elementName;

    /// The autosave for a negative slot.
    static std::shared_ptr<ActionManageSaves>
    CreateNew_DeleteSave(const std::string& menuName, const std::string& savesListElementName, int slotIndex = -1);
    static std::shared_ptr<ActionManageSaves> CreateNew_RenameSave(const std::string& menuName,
                                                                   const std::string& savesListElementName,
                                                                   int labelGlobalStringVariableID, int slotIndex);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    std::string newSaveLabel;
};

} // namespace Vel
