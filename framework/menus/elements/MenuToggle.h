#pragma once
#include "menus/MenuTextElement.h"

namespace engine
{
class Toggle;
}

namespace Vel
{

class ActionListAsset;
class GVar;

enum class Vel_ToggleType
{
    Subtitles,
    CustomScript,
    Variable
};
ENUM_NAMES(Vel_ToggleType, Subtitles, CustomScript, Variable)

/// Switches something on and off: subtitles, or a variable.
class MenuToggle : public MenuTextElement
{
    REFLECT(MenuToggle, MenuTextElement, toggleType, actionListOnClick, label, labelSuffix, isOn, varID, appendState,
            onTexture, offTexture, uiSelectableHideStyle, onText, onTextLineID, offText, offTextLineID)

public:
    std::string label = "Toggle";
    Vel_ToggleType toggleType = Vel_ToggleType::CustomScript;
    int varID = 0; ///< of a global variable
    bool isOn = false;
    engine::Ref<ActionListAsset> actionListOnClick;
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    bool appendState = true; ///< behind the label
    std::string labelSuffix = " : ";
    std::string onText = "On";
    int onTextLineID = -1;
    std::string offText = "Off";
    int offTextLineID = -1;

    // Behind it, where the framework draws it
    engine::Ref<engine::Texture> onTexture;
    engine::Ref<engine::Texture> offTexture;

    MenuToggle();

    /// Takes over what it stands for.
    void CalculateValue();

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    bool SupportsRightClicks() const override { return true; }

    /// With the state, as the player reads it.
    std::string GetLabel(int slot, int language) const override;
    std::string GetLabelToTranslate() const override { return label; }
    void OverrideLabel(const std::string& newLabel, int newLineID) override;
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

protected:
    engine::Vector2 MeasureSlot(int slot) override;

private:
    std::string GetLabelFor(bool state, int language) const;
    engine::Toggle* GetToggle() const;
    /// None, after a warning, when it isn't a flag.
    GVar* FindVariable() const;
    void OnChanged(bool isOn);
};

} // namespace Vel
