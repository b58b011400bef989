#include "actions/object/ActionAnim.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionAnim)

namespace Vel
{

void ActionAnim::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(clip2D, clip2DParameterID);
    bind(parameterName, parameterNameID);

    const bool hasEngine = animationEngine != AnimationEngine::Custom || !customClassName.empty();
    animEngine = hasEngine ? AnimEngine::Create(animationEngine, customClassName) : nullptr;
    if (animEngine) animEngine->ActionAnimAssignValues(*this, parameters);
}

float ActionAnim::Run()
{
    if (animEngine) return animEngine->ActionAnimRun(*this);

    LogWarning("Could not create animation engine!");
    return 0;
}

void ActionAnim::Skip()
{
    if (animEngine) animEngine->ActionAnimSkip(*this);
}

} // namespace Vel
