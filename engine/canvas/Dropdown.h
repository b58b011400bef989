#pragma once
#include "engine/canvas/Selectable.h"
#include "engine/core/Event.h"
#include <string>
#include <vector>

namespace engine
{

class Label;

/// Shows one of several options. A click opens the list of all; a click on one of them, or beside the list, closes it.
class Dropdown : public Selectable, public PointerClickHandler, public SubmitHandler
{
    REFLECT(Dropdown, Selectable, options, value, caption)

public:
    std::vector<std::string> options;
    Ref<Label> caption; ///< shows the chosen option
    Event<void(int value)> changed;

    int GetValue() const { return value; } ///< the option's place in the list
    void SetValue(int newValue);
    void SetValueSilently(int newValue);
    /// Shows the chosen option in the caption, after the options have changed.
    void Refresh();

    bool IsOpen() const { return list; }
    void Open();
    void Close();
    /// As the player does in the list.
    void Choose(int option);

    void OnPointerClick(PointerEvent& event) override;
    void OnSubmit() override;

protected:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    int value = 0;
    Ref<SceneObject> list;
};

/// A dropdown for those who ask for rich text. It does what any dropdown does.
class RichDropdown : public Dropdown
{
    REFLECT(RichDropdown, Dropdown)
};

} // namespace engine
