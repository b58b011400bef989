/*
 * Registers the verb's type and builds the name of its input.
 */
#include "interaction/CursorIcon.h"
#include "engine/reflect/Register.h"
#include "engine/core/Text.h"

REGISTER_TYPE(Vel::CursorIcon)

namespace Vel
{

std::string CursorIcon::GetButtonName() const
{
    // "Icon 1" gives "Icon_Icon1"; an empty label with ID 3 gives "Icon_3".
    return "Icon_" + (label.empty() ? std::to_string(id) : engine::ReplaceAll(label, " ", ""));
}

} // namespace Vel
