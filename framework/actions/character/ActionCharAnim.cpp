/*
 * Prepares a character animation and leaves the playing to the character's AnimEngine. The factory
 * methods fill in the fields that one kind of engine or method needs. At run time AssignValues
 * finds the character and lets its engine resolve more values; Run, CanFinish and Skip then look
 * up that engine again and pass the step on. Without a character or an engine, Run warns and ends,
 * while the other methods do nothing or answer false.
 */
#include "actions/character/ActionCharAnim.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharAnim)

namespace Vel
{

// --- Making steps ---

ActionCharAnim::Pointer ActionCharAnim::Create(Char* character, float fadeTime, bool willWait)
{
    const auto step = Action::CreateNew<ActionCharAnim>();
    step->animChar = character;
    step->fadeTime = fadeTime;
    step->willWait = willWait;
    return step;
}

ActionCharAnim::Pointer ActionCharAnim::CreateNew_Legacy_PlayCustom(Char* characterToAnimate,
                                                                    engine::AnimationClip* clip, AnimLayer layer,
                                                                    float transitionTime, bool waitUntilFinish)
{
    const auto step = Create(characterToAnimate, transitionTime, waitUntilFinish);
    // The method stays at its default, PlayCustom, so only the clip and its layer are needed.
    step->clip = clip;
    step->layer = layer;
    return step;
}

ActionCharAnim::Pointer ActionCharAnim::CreateNew_SpritesEngine_PlayCustom(Char* characterToAnimate,
                                                                           const std::string& clipName,
                                                                           bool addDirectionalSuffix, int layer,
                                                                           float transitionTime, bool waitUntilFinish,
                                                                           bool idleAfter)
{
    const auto step = Create(characterToAnimate, transitionTime, waitUntilFinish);
    step->clip2D = clipName;
    // With this on, the engine is to play a variant of the clip for the character's direction, so
    // clipName is the name without the suffix.
    step->includeDirection = addDirectionalSuffix;
    step->layerInt = layer;
    step->idleAfter = idleAfter;
    return step;
}

ActionCharAnim::Pointer ActionCharAnim::CreateNew_SpritesEngine_ResetToIdle(Char* characterToAnimate,
                                                                            bool waitForCustomAnimationToFinish)
{
    const auto step = Create(characterToAnimate);
    step->method = AnimMethodChar::ResetToIdle;
    // Decides whether the reset comes at once or only after the clip that is playing.
    step->idleAfterCustom = waitForCustomAnimationToFinish;
    return step;
}

ActionCharAnim::Pointer ActionCharAnim::CreateNew_StateMachine_PlayCustom(Char* characterToAnimate,
                                                                          const std::string& clipName, int layer,
                                                                          float transitionTime, bool waitUntilFinish)
{
    const auto step = Create(characterToAnimate, transitionTime, waitUntilFinish);
    // Has to be set, because the default of this field is ChangeParameterValue, which would leave
    // the clip name unused.
    step->methodStateMachine = AnimMethodCharStateMachine::PlayCustom;
    step->clip2D = clipName;
    step->layerInt = layer;
    return step;
}

ActionCharAnim::Pointer ActionCharAnim::CreateNew_StateMachine_ChangeParameterValue(Char* characterToAnimate,
                                                                                    const std::string& parameterName,
                                                                                    AnimatorValue newValue)
{
    const auto step = Create(characterToAnimate);
    step->parameterName = parameterName;
    // The value brings its own type, and the two are stored apart. The method needs no line here,
    // as ChangeParameterValue is the default.
    step->stateMachineParameterType = newValue.type;
    step->parameterValue = newValue.value;
    return step;
}

// --- Its run ---

void ActionCharAnim::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(newSound, newSoundParameterID);
    bind(newSpeed, newSpeedParameterID);
    bind(parameterName, parameterNameID);
    bind(clip2D, clip2DParameterID);
    // The same parameterID serves both cases: it gives a player's ID for a player and the
    // character itself otherwise.
    if (isPlayer) runtimeAnimChar = AssignPlayer(playerID, parameters, parameterID);
    else bind(runtimeAnimChar, animChar, constantID, parameterID);

    // Comes last because the engine is found through the character resolved just above. It gets
    // the parameters too, so that it can bind values of its own; the IDs for clip and
    // parameterValue are not used in this method.
    AnimEngine* engine = runtimeAnimChar ? runtimeAnimChar->GetAnimEngine() : nullptr;
    if (engine) engine->ActionCharAnimAssignValues(*this, parameters);
}

float ActionCharAnim::Run()
{
    if (!runtimeAnimChar)
    {
        LogWarning("No character found!");
        return 0;
    }
    // The engine's result is returned unchanged, so the engine decides how long the step waits and
    // when it ends.
    if (AnimEngine* engine = runtimeAnimChar->GetAnimEngine()) return engine->ActionCharAnimRun(*this);

    LogWarning("Could not create animation engine for " + runtimeAnimChar->GetName(), runtimeAnimChar);
    return 0;
}

bool ActionCharAnim::CanFinish() const
{
    // The engine knows which object plays the animation; without one there is nothing to ask
    // about, and the answer is false.
    const AnimEngine* engine = runtimeAnimChar ? runtimeAnimChar->GetAnimEngine() : nullptr;
    return engine && IsDriven(engine->AnimatedBy());
}

void ActionCharAnim::Skip()
{
    AnimEngine* engine = runtimeAnimChar ? runtimeAnimChar->GetAnimEngine() : nullptr;
    if (engine) engine->ActionCharAnimSkip(*this);
}

// Does nothing for standards other than Walk and Run, as only these two have a speed and a
// footstep sound here.
void ActionCharAnim::ChangePace(Char& character) const
{
    if (standard != AnimStandard::Walk && standard != AnimStandard::Run) return;

    const bool isRun = standard == AnimStandard::Run;
    // The condition picks the member itself and not a copy, so the assignment changes the
    // character. With Run and a newSpeed of 1.5, runSpeedScale becomes 1.5 and walkSpeedScale
    // stays. Speed and sound have separate switches, so one can change without the other.
    if (changeSpeed) (isRun ? character.runSpeedScale : character.walkSpeedScale) = newSpeed;
    if (changeSound) (isRun ? character.runSound : character.walkSound) = newSound;
}

} // namespace Vel
