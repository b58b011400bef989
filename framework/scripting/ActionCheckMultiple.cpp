/*
 * Registers the step with a free number of outputs and, while static objects are initialised, adds
 * a note about them.
 */
#include "scripting/ActionCheckMultiple.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionCheckMultiple)

namespace Vel
{

namespace
{

const bool areMultipleEndingsExplained = engine::TypeHelp::AddNote(
    &ActionCheckMultiple::StaticType,
    "It has as many 'endings' as 'numSockets' says, and goes on by one of them, counted from 0.");

} // namespace

} // namespace Vel
