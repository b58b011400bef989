#pragma once
#include "engine/canvas/Selectable.h"
#include "engine/core/Event.h"

namespace engine
{

class Label;

/// One line of text that the player types while it is selected, on the keys or on the keyboard that a phone shows.
class InputField : public Selectable, public UpdateSelectedHandler
{
    REFLECT(InputField, Selectable, text, characterLimit, onlyDigits, label, hint, caret)

public:
    int characterLimit = 0; ///< none when 0
    bool onlyDigits = false;
    Ref<Label> label;         ///< shows the text; a child
    Ref<Graphic> hint;        ///< seen while there is no text
    Ref<RectTransform> caret; ///< a child of the label, seen while the player types
    Event<void(const std::string& text)> changed;
    Event<void(const std::string& text)> submitted; ///< by the return key

    const std::string& GetText() const { return text; }
    void SetText(const std::string& newText);
    void SetTextSilently(const std::string& newText);

    void OnPointerDown(PointerEvent& event) override;
    void OnSelect() override;
    void OnDeselect() override;
    /// Keeps the keys to itself.
    bool OnUpdateSelected() override { return CanBeUsed(); }

protected:
    void OnEnabled() override;
    void OnLateFrame() override;
    void OnGui() override;
    void OnDisabled() override;

private:
    std::string text;
    std::size_t place = 0; ///< of the caret in the text, in bytes

    void Press(std::string_view key);
    void Type(char32_t character);
    bool IsRightToLeft() const;
    std::size_t FindNext(std::size_t from) const;
    std::size_t FindPrevious(std::size_t from) const;
    void ShowText();
};

/// A field for those who ask for rich text. It does what any field does.
class RichInputField : public InputField
{
    REFLECT(RichInputField, InputField)
};

} // namespace engine
