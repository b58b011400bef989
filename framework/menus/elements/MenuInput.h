#pragma once
#include "menus/MenuTextElement.h"

namespace engine
{
class InputField;
}

namespace Vel
{

enum class Vel_InputType
{
    AlphaNumeric,
    NumbericOnly,
    AllowSpecialCharacters
};
ENUM_NAMES(Vel_InputType, AlphaNumeric, NumbericOnly, AllowSpecialCharacters)

/// A box that the player types a text into. On a canvas, its field does the typing.
class MenuInput : public MenuTextElement
{
    REFLECT(MenuInput, MenuTextElement, label, inputType, characterLimit, linkedButton, allowSpaces, allowDecimals,
            requireSelection, uiSelectableHideStyle)

public:
    std::string label = "Input"; ///< what stands in it
    Vel_InputType inputType = Vel_InputType::AlphaNumeric;
    int characterLimit = 10;       ///< at 1, each key replaces the text
    std::string linkedButton;      ///< that the return key clicks
    bool allowSpaces = false;      ///< among letters and digits
    bool allowDecimals = false;    ///< one point, among digits
    bool requireSelection = false; ///< it takes keys only while the pointer is over it
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    MenuInput();

    const std::string& GetContents() const;
    void SetLabel(const std::string& text) { OverrideLabel(text, -1); }
    /// A key was pressed, or typed something, while this is the selected one.
    void CheckForInput(const std::string& keycode, const std::string& character, bool shift,
                       const std::string& menuName);
    void Deselect() { isSelected = false; }

    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    std::string GetLabel(int /*slot*/, int language) const override { return TranslateLabel(language); }
    std::string GetLabelToTranslate() const override { return label; }
    void OverrideLabel(const std::string& newLabel, int newLineID) override;

protected:
    std::string FindText(int slot, int language) override;

private:
    bool isSelected = false; ///< shows a text cursor

    engine::InputField* GetField() const;
    bool Accepts(const std::string& input) const;
    void RemoveCharacter();
    void AddText(const std::string& text);
    void ProcessReturn(const std::string& menuName) const;
};

} // namespace Vel
