#pragma once
#include "interaction/input/SimulateInputType.h"
#include "menus/MenuTextElement.h"

namespace Vel
{

class ActionListAsset;

enum class Vel_ButtonClickType
{
    TurnOffMenu,
    Crossfade,         ///< to another menu
    OffsetElementSlot, ///< scrolls a list
    RunActionList,
    CustomScript,
    OffsetJournal, ///< turns its pages
    SimulateInput
};
ENUM_NAMES(Vel_ButtonClickType, TurnOffMenu, Crossfade, OffsetElementSlot, RunActionList, CustomScript, OffsetJournal,
           SimulateInput)

/// Does one thing when it is clicked.
class MenuButton : public MenuTextElement
{
    REFLECT(MenuButton, MenuTextElement, label, hotspotLabel, hotspotLabelID, buttonClickType, doFade, switchMenuTitle,
            inventoryBoxTitle, shiftInventory, shiftAmount, loopJournal, onlyShowWhenEffective, actionList, parameterID,
            parameterValue, inputAxis, simulateInput, simulateValue, allowContinuousClick, clickTexture, uiPointerState,
            uiSelectableHideStyle)

public:
    std::string label = "Button";
    std::string hotspotLabel; ///< what the hotspot label says while the pointer is over it
    int hotspotLabelID = -1;  ///< of its translations
    Vel_ButtonClickType buttonClickType = Vel_ButtonClickType::RunActionList;

    // To turn off its menu, or fade to another
    bool doFade = false;
    std::string switchMenuTitle;

    // To scroll a list or a journal of the same menu
    std::string inventoryBoxTitle;
    Vel_ShiftInventory shiftInventory = Vel_ShiftInventory::ShiftPrevious;
    int shiftAmount = 1;
    bool loopJournal = false;
    bool onlyShowWhenEffective = false; ///< hidden while there is nothing to scroll to

    // To run a list, with a value for one parameter; -1 for none
    engine::Ref<ActionListAsset> actionList;
    int parameterID = -1;
    int parameterValue = 0;

    // To stand in for a named input
    std::string inputAxis;
    SimulateInputType simulateInput = SimulateInputType::Button;
    float simulateValue = 1;

    bool allowContinuousClick = false;         ///< a script hears of it for as long as it is held
    engine::Ref<engine::Texture> clickTexture; ///< flashes over it, where the framework draws it
    UIPointerState uiPointerState = UIPointerState::PointerClick;
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    MenuButton();

    /// Scrolls or turns what is named by `inventoryBoxTitle`.
    bool ShiftsElement() const;
    void ShowClick();
    std::string GetHotspotLabel(int language) const;

    void Initialise(Menu* menu) override;
    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;

    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    bool ProcessContinuousClick(Menu* menu, MouseState mouseState) override;
    void SetUIInteractableState(bool state) override;

    bool IsVisible() const override { return isVisible && !IsIneffective(); }
    void SetIsVisible(bool value) override;

    std::string GetLabel(int /*slot*/, int language) const override { return TranslateLabel(language); }
    std::string GetLabelToTranslate() const override { return label; }
    void OverrideLabel(const std::string& newLabel, int newLineID) override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;
    std::string GetTranslatableString(int index) const override { return index == 0 ? label : hotspotLabel; }
    int GetTranslationID(int index) const override { return index == 0 ? lineID : hotspotLabelID; }

private:
    engine::Ref<MenuElement> elementToShift;
    bool disabledUI = false; ///< by its menu
    float clickAlpha = 0;    ///< of the flash

    void Click(Menu& menu, int slot);
    void ShiftElement(Menu& menu);
    void RunList();
    void SimulateInput() const;
    /// There is nothing to scroll to, and the designer wants that to be seen.
    bool IsIneffective() const;
};

} // namespace Vel
