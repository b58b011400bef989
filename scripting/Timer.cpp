/*
 * Registers Timer; reading an empty label also stores the placeholder.
 */
#include "scripting/Timer.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Timer)

namespace Vel
{

const std::string& Timer::Label()
{
    if (label.empty()) label = "(Untitled)";
    return label;
}

} // namespace Vel
