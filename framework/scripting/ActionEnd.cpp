/*
 * Builds the outputs of steps, one constructor for each kind of target, and leaves the fields it
 * isn't given at their defaults.
 */
#include "scripting/ActionEnd.h"
#include "engine/reflect/Register.h"
#include "scripting/Action.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"

REGISTER_TYPE(Vel::ActionEnd)

namespace Vel
{

ActionEnd::ActionEnd(ResultAction resultAction, int skipAction, const engine::Ref<Action>& skipActionActual,
                     const engine::Ref<Cutscene>& linkedCutscene, const engine::Ref<ActionListAsset>& linkedAsset)
    : resultAction(resultAction),
      skipAction(skipAction),
      skipActionActual(skipActionActual),
      linkedCutscene(linkedCutscene),
      linkedAsset(linkedAsset)
{
}

ActionEnd::ActionEnd(bool stopAfter) : resultAction(stopAfter ? ResultAction::Stop : ResultAction::Continue) {}

// The argument's type picks the meaning: ActionEnd(true) gives a Stop, while ActionEnd(1) jumps to
// step 1.
ActionEnd::ActionEnd(int stepIndex) : resultAction(ResultAction::Skip), skipAction(stepIndex) {}

ActionEnd::ActionEnd(Action* step) : resultAction(ResultAction::Skip), skipAction(0), skipActionActual(step) {}

ActionEnd::ActionEnd(Cutscene* cutscene) : resultAction(ResultAction::RunCutscene), linkedCutscene(cutscene) {}

// Shares RunCutscene with the constructor above; the filled-in linkedAsset is what tells them
// apart.
ActionEnd::ActionEnd(ActionListAsset* asset) : resultAction(ResultAction::RunCutscene), linkedAsset(asset) {}

} // namespace Vel
