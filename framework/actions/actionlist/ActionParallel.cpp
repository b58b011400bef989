#include "actions/actionlist/ActionParallel.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::ActionParallel)

namespace Vel
{

std::shared_ptr<ActionParallel> ActionParallel::CreateNew(const std::vector<ActionEnd>& actionEnds)
{
    const auto step = Action::CreateNew<ActionParallel>();
    step->numSockets = static_cast<int>(actionEnds.size());
    step->SetOutputs(actionEnds);
    return step;
}

} // namespace Vel
