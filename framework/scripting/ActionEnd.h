#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ResultAction.h"

namespace Vel
{

class Action;
class ActionListAsset;
class Cutscene;

/// One output of a step, and where it leads.
class ActionEnd
{
    REFLECT_VALUE(ActionEnd, resultAction, skipAction, skipActionActual, linkedCutscene, linkedAsset)

    ResultAction resultAction = ResultAction::Continue;
    int skipAction = -1; ///< the index of the step to jump to, unless the next field names it
    engine::Ref<Action> skipActionActual;
    engine::Ref<Cutscene> linkedCutscene; ///< runs when there is no asset
    engine::Ref<ActionListAsset> linkedAsset;

    ActionEnd() = default;
    ActionEnd(ResultAction resultAction, int skipAction, const engine::Ref<Action>& skipActionActual,
              const engine::Ref<Cutscene>& linkedCutscene, const engine::Ref<ActionListAsset>& linkedAsset);
    explicit ActionEnd(bool stopAfter);
    explicit ActionEnd(int stepIndex);
    explicit ActionEnd(Action* step);
    explicit ActionEnd(Cutscene* cutscene);
    explicit ActionEnd(ActionListAsset* asset);
};

} // namespace Vel
