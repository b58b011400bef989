/*
 * Builds a step with one socket for each ending it is given, and adds a note about the type to the
 * type help during static initialisation.
 */
#include "actions/actionlist/ActionParallel.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionParallel)

namespace Vel
{

namespace
{

const bool areParallelEndingsExplained =
    engine::TypeHelp::AddNote(&ActionParallel::StaticType, "All its 'endings' are followed, side by side.");

} // namespace

std::shared_ptr<ActionParallel> ActionParallel::CreateNew(const std::vector<ActionEnd>& actionEnds)
{
    const auto step = Action::CreateNew<ActionParallel>();
    // Three endings give three sockets in place of the default two.
    step->numSockets = static_cast<int>(actionEnds.size());
    step->SetOutputs(actionEnds);
    return step;
}

} // namespace Vel
