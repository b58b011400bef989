/*
 * Runs the "Animate" step by handing the work to an AnimEngine picked from the step's settings.
 * AssignValues fills in the names, makes the engine and lets it resolve what else it needs; Run
 * and Skip then pass the step itself to that engine, which reads and writes its public fields.
 * AssignValues therefore has to come before the other two. The blend shape methods at the end are
 * shared helpers for engines to call back, and the factories at the top only build steps with the
 * right fields set.
 */
#include "actions/object/ActionAnim.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "effects/Shapeable.h"
#include "engine/animation/AnimationClip.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionAnim)

namespace Vel
{

// --- Making steps ---

ActionAnim::Pointer ActionAnim::Create(AnimationEngine engine, engine::Animator* animator)
{
    // The base for the other factories; what isn't set afterwards keeps the default from the
    // class.
    const auto step = Action::CreateNew<ActionAnim>();
    step->animationEngine = engine;
    step->animator = animator;
    return step;
}

ActionAnim::Pointer ActionAnim::CreatePlayCustom(AnimationEngine engine, engine::Animator* animator,
                                                 const std::string& clipName, int layer, float transitionTime,
                                                 bool waitUntilFinish)
{
    const auto step = Create(engine, animator);
    // Both method fields are set, so the choice holds whichever of the two an engine reads.
    step->method = AnimMethod::PlayCustom;
    step->methodStateMachine = AnimMethodStateMachine::PlayCustom;
    step->clip2D = clipName;
    step->layerInt = layer;
    step->fadeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

ActionAnim::Pointer ActionAnim::CreateChangeParameterValue(AnimationEngine engine, engine::Animator* animator,
                                                           const std::string& parameterName, AnimatorValue newValue)
{
    const auto step = Create(engine, animator);
    // Only the state machine's method is set here; the plain method field stays at PlayCustom.
    step->methodStateMachine = AnimMethodStateMachine::ChangeParameterValue;
    step->parameterName = parameterName;
    // The type goes along with the number, since the value is stored as a float whatever kind of
    // parameter it is for.
    step->stateMachineParameterType = newValue.type;
    step->parameterValue = newValue.value;
    return step;
}

ActionAnim::Pointer ActionAnim::CreateNew_SpritesEngine_PlayCustom(engine::Animator* animator,
                                                                   const std::string& clipName, int layer,
                                                                   float transitionTime, bool waitUntilFinish)
{
    // The public factories differ from one another in the engine they fix; the shared ones above
    // fill in the rest.
    return CreatePlayCustom(AnimationEngine::SpritesEngine, animator, clipName, layer, transitionTime, waitUntilFinish);
}

ActionAnim::Pointer ActionAnim::CreateNew_SpritesEngineComplex_PlayCustom(engine::Animator* animator,
                                                                          const std::string& clipName, int layer,
                                                                          float transitionTime, bool waitUntilFinish)
{
    return CreatePlayCustom(AnimationEngine::SpritesEngineComplex, animator, clipName, layer, transitionTime,
                            waitUntilFinish);
}

ActionAnim::Pointer ActionAnim::CreateNew_SpritesEngineComplex_ChangeParameterValue(engine::Animator* animator,
                                                                                    const std::string& parameterName,
                                                                                    AnimatorValue newValue)
{
    return CreateChangeParameterValue(AnimationEngine::SpritesEngineComplex, animator, parameterName, newValue);
}

ActionAnim::Pointer ActionAnim::CreateNew_StateMachine_PlayCustom(engine::Animator* animator,
                                                                  const std::string& clipName, int layer,
                                                                  float transitionTime, bool waitUntilFinish)
{
    return CreatePlayCustom(AnimationEngine::StateMachine, animator, clipName, layer, transitionTime, waitUntilFinish);
}

ActionAnim::Pointer ActionAnim::CreateNew_StateMachine_ChangeParameterValue(engine::Animator* animator,
                                                                            const std::string& parameterName,
                                                                            AnimatorValue newValue)
{
    return CreateChangeParameterValue(AnimationEngine::StateMachine, animator, parameterName, newValue);
}

ActionAnim::Pointer ActionAnim::CreateNew_BlendShape(Shapeable* shapeable, int shapeKey, float shapeValue,
                                                     float transitionTime, bool waitUntilFinish)
{
    // A blend shape needs no animator, only the Shapeable set below.
    const auto step = Create(AnimationEngine::Legacy, nullptr);
    step->method = AnimMethod::BlendShape;
    step->shapeObject = shapeable;
    step->shapeKey = shapeKey;
    step->shapeValue = shapeValue;
    step->fadeTime = transitionTime;
    step->willWait = waitUntilFinish;
    return step;
}

// --- Its run ---

void ActionAnim::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    // These two names are bound before the engine is called, so that it sees their final values.
    bind(clip2D, clip2DParameterID);
    bind(parameterName, parameterNameID);

    // A custom engine can't be made without a class name; the built-in choices don't need one.
    const bool hasEngine = animationEngine != AnimationEngine::Custom || !customClassName.empty();
    // Each assignment replaces the engine object, so state held in the old one doesn't carry over
    // to the new.
    animEngine = hasEngine ? AnimEngine::Create(animationEngine, customClassName) : nullptr;
    if (animEngine) animEngine->ActionAnimAssignValues(*this, parameters);
}

float ActionAnim::Run()
{
    // The engine's return value is passed on unchanged, so the engine decides how long the step
    // waits and whether it is called again.
    if (animEngine) return animEngine->ActionAnimRun(*this);

    LogWarning("Could not create animation engine!");
    return 0;
}

bool ActionAnim::CanFinish() const
{
    // The clip player is looked at first, and the animator only if there is none.
    const engine::Component* player = runtimeAnim;
    if (!player) player = runtimeAnimator;
    return !player || IsDriven(player); // its engine notices when there is none any more
}

void ActionAnim::Skip()
{
    // Without an engine a skip does nothing, and unlike Run it gives no warning.
    if (animEngine) animEngine->ActionAnimSkip(*this);
}

// --- Blend shapes ---

void ActionAnim::AssignShapeObject(const ActionParameters& parameters)
{
    // With isPlayer set but no active player, this falls through to the step's own shapeObject. A
    // player without a Shapeable doesn't: the result is then null, which RunBlendShape reports.
    const Player* player = isPlayer ? KickStarter::player() : nullptr;
    if (player) runtimeShapeObject = player->GetShapeable();
    else runtimeShapeObject = AssignFile(parameters, parameterID, constantID, shapeObject);
}

float ActionAnim::RunBlendShape()
{
    if (isPlayer && !runtimeShapeObject)
        LogWarning("Cannot BlendShape Player since cannot find Shapeable script on Player.");

    // Works as a toggle. With a fadeTime of 2 and willWait set, the first call starts the change
    // and returns 2; the call after that finds isRunning set, clears it and returns 0. A missing
    // object or a negative key keeps it false from the start, so nothing is changed or waited for.
    isRunning = !isRunning && runtimeShapeObject && shapeKey >= 0;
    if (!isRunning) return 0;

    ChangeShape(fadeTime);
    return willWait ? fadeTime : 0;
}

void ActionAnim::ChangeShape(float seconds) const
{
    // Checked here again because this method is public and can be called without RunBlendShape. It
    // leaves isRunning alone, and a duration of 0 can be passed to drop the fade.
    if (runtimeShapeObject && shapeKey >= 0) runtimeShapeObject->Change(shapeKey, shapeValue, seconds);
}

} // namespace Vel
