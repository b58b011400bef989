#pragma once
#include "menus/MenuTextElement.h"

namespace engine
{
class Slider;
}

namespace Vel
{

class ActionListAsset;

enum class SliderDisplayType
{
    FillBar,
    MoveableBlock
};
ENUM_NAMES(SliderDisplayType, FillBar, MoveableBlock)

enum class SliderOrientation
{
    Horizontal,
    Vertical
};
ENUM_NAMES(SliderOrientation, Horizontal, Vertical)

/// What a slider sets: the volume of a kind of sound, or something else.
enum class Vel_SliderType
{
    Speech,
    Music,
    SFX,
    CustomScript,
    FloatVariable
};
ENUM_NAMES(Vel_SliderType, Speech, Music, SFX, CustomScript, FloatVariable)

/// Shows a value between two limits, which the player can move: a volume, or a variable.
class MenuSlider : public MenuTextElement
{
    REFLECT(MenuSlider, MenuTextElement, amount, minValue, maxValue, label, sliderTexture, sliderDisplayType,
            sliderOrientation, sliderType, blockSize, useFullWidth, varID, numberOfSteps, actionListOnChange,
            uiSelectableHideStyle)

public:
    std::string label = "Slider";
    Vel_SliderType sliderType = Vel_SliderType::CustomScript;
    int varID = 0; ///< of a global variable
    engine::Ref<ActionListAsset> actionListOnChange;
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    // On a canvas, the control has limits and steps of its own.
    float amount = 1;
    float minValue = 0;
    float maxValue = 1;
    int numberOfSteps = 0; ///< between the limits; 0 for any value

    // Where the framework draws it
    engine::Ref<engine::Texture> sliderTexture; ///< of the bar, or of the block on it
    SliderDisplayType sliderDisplayType = SliderDisplayType::FillBar;
    SliderOrientation sliderOrientation = SliderOrientation::Horizontal;
    engine::Vector2 blockSize = {0.05f, 1}; ///< in parts of the bar
    bool useFullWidth = false;              ///< for the bar; otherwise the label has the left half

    MenuSlider();

    /// Takes over what it stands for.
    void CalculateValue();
    /// Sets it.
    void UpdateValue();
    /// To a place on its menu.
    void Change(engine::Vector2 mousePos);
    /// One step in this direction, where y grows downwards. False when it doesn't lie in that direction.
    bool KeyboardControl(engine::Vector2 direction);

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    bool ProcessContinuousClick(Menu* menu, MouseState mouseState) override;

    std::string GetLabel(int /*slot*/, int language) const override { return TranslateLabel(language); }
    std::string GetLabelToTranslate() const override { return label; }
    void OverrideLabel(const std::string& newLabel, int newLineID) override;

protected:
    void AutoSize() override;
    engine::Vector2 MeasureSlot(int slot) override;

private:
    float visualAmount = 0;         ///< from 0 to 1; on a canvas, the control's value
    double timeSinceStepChange = 0; ///< when keys last moved it, in real time

    engine::Slider* GetSlider() const;
    engine::Rect GetBar() const;
    void DrawBar(float zoom) const;
    void TakeVariable();
    void TakeFrom(const Menu& menu);
    void OnChanged(float value);
};

} // namespace Vel
