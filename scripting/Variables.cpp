/*
 * Registers Variables and finds one by ID in a linear search, giving null when none matches.
 */
#include "scripting/Variables.h"
#include "engine/reflect/Register.h"
#include "scripting/GVar.h"
#include <algorithm>

REGISTER_TYPE(Vel::Variables)

namespace Vel
{

GVar* Variables::GetVariable(int id) const
{
    const auto found = std::ranges::find(vars, id, &GVar::id);
    return found == vars.end() ? nullptr : found->get();
}

} // namespace Vel
