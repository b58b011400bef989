#pragma once
#include "menus/MenuTextElement.h"

namespace engine
{
class Dropdown;
class RawImage;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class GVar;

enum class Vel_CycleType
{
    Language,
    CustomScript,
    Variable
};
ENUM_NAMES(Vel_CycleType, Language, CustomScript, Variable)

/// What the choice of a language is for, where texts and voices can have different ones.
enum class SplitLanguageType
{
    TextAndVoice,
    TextOnly,
    VoiceOnly
};
ENUM_NAMES(SplitLanguageType, TextAndVoice, TextOnly, VoiceOnly)

/// The control on a canvas.
enum class CycleUIBasis
{
    Button,
    Dropdown
};
ENUM_NAMES(CycleUIBasis, Button, Dropdown)

/// Goes through a list of options: languages, or the values of a variable.
class MenuCycle : public MenuTextElement
{
    REFLECT(MenuCycle, MenuTextElement, actionListOnClick, label, labelSuffix, selected, optionsArray, cycleType,
            splitLanguageType, varID, uiSelectableHideStyle, cycleUIBasis, optionTextures, rightClickGoesBack)

public:
    std::string label = "Cycle";
    std::string labelSuffix = " : "; ///< between the label and the option
    Vel_CycleType cycleType = Vel_CycleType::CustomScript;
    SplitLanguageType splitLanguageType = SplitLanguageType::TextAndVoice;
    int varID = 0; ///< of a global variable
    int selected = 0;
    std::vector<std::string> optionsArray; ///< unless the variable has labels of its own
    std::vector<engine::Ref<engine::Texture>> optionTextures;
    bool rightClickGoesBack = false;
    engine::Ref<ActionListAsset> actionListOnClick;
    CycleUIBasis cycleUIBasis = CycleUIBasis::Button;
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    MenuCycle();

    int GetNumOptions() const;
    std::string GetOptionLabel(int index) const;
    void CycleOption();
    void CycleOptionBack();
    /// Only shows it.
    void SetValue(int value);
    /// Takes over what it stands for.
    void CalculateValue();

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    bool SupportsRightClicks() const override { return true; }

    /// With the option, as the player reads it.
    std::string GetLabel(int slot, int language) const override;
    std::string GetLabelToTranslate() const override { return label; }
    void OverrideLabel(const std::string& newLabel, int newLineID) override;

protected:
    engine::Vector2 MeasureSlot(int slot) override;

private:
    engine::Ref<GVar> linkedVariable;
    engine::Ref<engine::RawImage> rawImage; ///< below the button, for the options' textures

    engine::Dropdown* GetDropdown() const;
    bool HasPopUps() const;
    std::string GetLabelFor(int option, int language) const;
    void LinkButton(Menu* menu, engine::Canvas* canvas, bool addEventListeners);
    void LinkDropdown(Menu* menu, engine::Canvas* canvas, bool addEventListeners);
    void FillDropdown(engine::Dropdown& dropdown) const;
    void OnChanged(int value);

    void CalculateLanguage();
    /// Sets what it stands for.
    void Apply(Menu* menu, int slot, MouseState mouseState);
    void ApplyLanguage() const;
};

} // namespace Vel
