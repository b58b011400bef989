#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

class ActionListAsset;
class SaveFile;

enum class Vel_SaveListType
{
    Save,
    Load,
    Import
};
ENUM_NAMES(Vel_SaveListType, Save, Load, Import)

enum class SaveDisplayType
{
    LabelOnly,
    ScreenshotOnly,
    LabelAndScreenshot
};
ENUM_NAMES(SaveDisplayType, LabelOnly, ScreenshotOnly, LabelAndScreenshot)

/// Lists saved games, to save into, to load or to import.
class MenuSavesList : public MenuListElement
{
    REFLECT(MenuSavesList, MenuListElement, saveListType, displayType, blankSlotTexture, allowEmptySlots, fixedOption,
            optionToShow, showNewSaveOption, newSaveText, emptySlotText, emptySlotTextLineID, hideIfNotValid,
            autoHandle, actionListOnSave, parameterID, importProductName, importSaveFilename, checkImportBool,
            checkImportVar)

public:
    Vel_SaveListType saveListType = Vel_SaveListType::Save;
    SaveDisplayType displayType = SaveDisplayType::LabelOnly;
    engine::Ref<engine::Texture> blankSlotTexture; ///< where there is no screenshot

    bool allowEmptySlots = false; ///< each save has its own place, by its ID
    bool fixedOption = false;     ///< only the save with this ID
    int optionToShow = 1;
    bool hideIfNotValid = false;   ///< when it can't be loaded
    bool showNewSaveOption = true; ///< after the others
    std::string newSaveText = "New save";
    std::string emptySlotText; ///< where there is nothing to load
    int emptySlotTextLineID = -1;

    bool autoHandle = true; ///< a click does it; otherwise it only runs the list
    engine::Ref<ActionListAsset> actionListOnSave;
    int parameterID = -1; ///< of the list, for the slot; -1 for none

    // Of another game, whose saves are imported
    std::string importProductName;
    std::string importSaveFilename;
    bool checkImportBool = false;
    int checkImportVar = 0;

    MenuSavesList();

    /// None for an empty slot.
    const SaveFile* GetSaveFile(int slot) const;
    /// The save's place in the list; where each has its own, its ID.
    int GetOptionID(int slot) const { return fixedOption ? optionToShow : offset + slot; }
    int GetMaxOffset() const;
    int GetNumFilledSlots() const;

    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    int MaxSlotsForOffset() const override { return fixedOption ? 0 : GetNumFilledSlots(); }
    std::string GetLabel(int slot, int language) const override;
    std::string GetTranslatableString(int index) const override { return index == 1 ? emptySlotText : newSaveText; }
    int GetTranslationID(int index) const override { return index == 1 ? emptySlotTextLineID : lineID; }

protected:
    bool ShowsText() const override { return displayType != SaveDisplayType::ScreenshotOnly; }
    engine::Texture* FindPicture(int slot) const override;
    ElementSource FindEntry(int slot) const override;

private:
    bool newSaveSlot = false; ///< the last one, or the only one
    int eventSlot = 0;        ///< clicked last

    bool UsesSaveID() const { return fixedOption || allowEmptySlots; }
    const std::vector<SaveFile>& ListedSaves() const;
    bool IsNewSave(int slot) const;
    engine::Texture* GetScreenshot(int slot) const;

    /// False when it can't be done now.
    bool Save(int slot);
    void Load(int slot);
    void Import(int slot);
    void RunActionList(int slot) const;
    void CompleteAction(bool doFade);

    // What came of it. They listen from a click until then.
    void OnCompleteSave(SaveFile* saveFile);
    void OnCompleteLoad(int saveID);
    void OnCompleteImport();
    void OnFailSaveLoad(int saveID);
    void OnFailImport();
    void StopListening();
};

} // namespace Vel
