#pragma once
#include "actions/save/SaveSlotChoice.h"
#include "persistence/SelectiveLoad.h"
#include "scripting/Action.h"

namespace Vel
{

class SaveFile;

enum class SaveHandling
{
    LoadGame,
    ContinueFromLastSave,
    OverwriteExistingSave,
    SaveNewGame
};
ENUM_NAMES(SaveHandling, LoadGame, ContinueFromLastSave, OverwriteExistingSave, SaveNewGame)

/// Saves the game and waits until that is done, or loads one. A list ends with the load.
class ActionSaveHandle : public Action
{
    REFLECT(ActionSaveHandle, Action, saveHandling, selectSaveType, saveIndex, saveIndexParameterID, varID, slotVarID,
            menuName, elementName, updateLabel, customLabel, customLabelText, preProcessTokens, doSelectiveLoad,
            selectiveLoad)
    STEP(Save, "Save or load", "Saves and loads save-game files")

public:
    SaveHandling saveHandling = SaveHandling::LoadGame;
    SelectSaveType selectSaveType = SelectSaveType::Autosave;
    int saveIndex = 0; ///< a place in the list, or a save ID
    int saveIndexParameterID = -1;
    int varID = -1;       ///< of older data; see `UpgradeLabel`
    int slotVarID = 0;    ///< a global Integer variable
    std::string menuName; ///< where the list of saves may be scrolled
    std::string elementName;
    bool updateLabel = false; ///< of a slot that is overwritten
    bool customLabel = false;
    std::string customLabelText;  ///< may hold text tokens
    bool preProcessTokens = true; ///< the label keeps what its tokens stand for now
    bool doSelectiveLoad = false;
    SelectiveLoad selectiveLoad; ///< stays in force for later loads

    static std::shared_ptr<ActionSaveHandle> CreateNew_SaveNew(int customLabelGlobalStringVariableID = -1);
    static std::shared_ptr<ActionSaveHandle> CreateNew_SaveAutosave();
    static std::shared_ptr<ActionSaveHandle>
    CreateNew_SaveInSlot(const std::string& menuName, const std::string& savesListElementName, int saveSlotIndex);
    static std::shared_ptr<ActionSaveHandle>
    CreateNew_LoadFromSlot(const std::string& menuName, const std::string& savesListElementName, int saveSlotIndex);
    static std::shared_ptr<ActionSaveHandle> CreateNew_LoadAutosave();
    static std::shared_ptr<ActionSaveHandle> CreateNew_ContinueLast();

    int NumSockets() const override { return IsSaving() ? 1 : 0; }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    int GetNextOutputIndex() override { return IsSaving() ? 0 : -1; }

private:
    std::string newSaveLabel;
    bool recievedCallback = false; ///< the save system has reported

    bool IsSaving() const
    {
        return saveHandling == SaveHandling::OverwriteExistingSave || saveHandling == SaveHandling::SaveNewGame;
    }
    bool HasOwnLabel() const;
    /// False when there is nothing to wait for.
    bool PerformSaveOrLoad();
    bool Save(int index);
    void ClearAllEvents();
    void OnComplete();
    void OnFinishLoading(int /*saveID*/) { OnComplete(); }
    void OnFinishSaving(SaveFile* /*saveFile*/) { OnComplete(); }
    void OnFail(int /*saveID*/) { OnComplete(); }
};

} // namespace Vel
