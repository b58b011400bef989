#pragma once
#include "menus/MenuTextElement.h"

namespace Vel
{

enum class Vel_InputType
{
    AlphaNumeric,
    NumbericOnly,
    AllowSpecialCharacters
};
ENUM_NAMES(Vel_InputType, AlphaNumeric, NumbericOnly, AllowSpecialCharacters)

/// A box that the player types a text into.
class MenuInput : public MenuTextElement
{
    REFLECT(MenuInput, MenuTextElement, label, inputType, characterLimit, requireSelection)

public:
    std::string label = "Input"; ///< what stands in it

    Vel_InputType inputType = Vel_InputType::AlphaNumeric;
    int characterLimit = 10;
    bool requireSelection = false; ///< it takes keys only while the pointer is over it

    /// A key was pressed, or typed something, while this is the selected one.
    void CheckForInput(const std::string& /*keycode*/, const std::string& /*character*/, bool /*shift*/,
                       const std::string& /*menuName*/)
    {
    }
    void Deselect() {}
    const std::string& GetContents() const { return label; }
};

} // namespace Vel
