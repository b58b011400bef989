/*
 * Declares the step that animates a scene object, as one wide set of fields shared by several
 * animation engines. A given engine uses only some of them, and the code that runs the step is in
 * the AnimEngine held privately at the end. The designer's references are kept apart from the
 * runtime ones, which are found anew from them and from the parameters. Factories cover the common
 * combinations of engine and method.
 */
#pragma once
#include "characters/animation/AnimChoices.h"
#include "characters/animation/AnimationEngine.h"
#include "engine/animation/ClipPlayer.h"
#include "scripting/Action.h"

namespace engine
{
class Animator;
}

namespace Vel
{

class AnimEngine;
class Shapeable;

/// Animates an object. Which fields count depends on the `AnimEngine`, which does the work.
class ActionAnim : public Action
{
    REFLECT(ActionAnim, Action, animationEngine, customClassName, _anim, animator, parameterID, constantID, shapeObject,
            isPlayer, method, methodStateMachine, clip, clipParameterID, blendMode, playMode, clip2D, clip2DParameterID,
            layerInt, fadeTime, parameterName, parameterNameID, stateMachineParameterType, parameterValue,
            parameterValueParameterID, shapeKey, shapeValue)
    STEP(Object, "Animate", "Causes a scene object to play or stop an animation, or modify a Blend Shape.")

public:
    AnimationEngine animationEngine = AnimationEngine::Legacy;
    // Needed with AnimationEngine::Custom; if it is empty then, no engine is made and Run only
    // logs a warning.
    std::string customClassName;

    // One of these, by the engine
    engine::Ref<engine::ClipPlayer> _anim;
    engine::Ref<engine::Animator> animator;
    engine::Ref<Shapeable> shapeObject; ///< with BlendShape
    // If there is no active player, shapeObject is used after all.
    bool isPlayer = false;              ///< that of the active player
    // Shared by the references above, which works because a step uses one of them at a time.
    int parameterID = -1;
    int constantID = 0;

    // There are two method fields because state machines offer other choices than the rest; each
    // has its own default.
    AnimMethod method = AnimMethod::PlayCustom;
    AnimMethodStateMachine methodStateMachine = AnimMethodStateMachine::ChangeParameterValue;

    engine::Ref<engine::AnimationClip> clip;
    // Not bound by ActionAnim::AssignValues, which leaves this parameter to the engine.
    int clipParameterID = -1;
    engine::ClipBlend blendMode = engine::ClipBlend::Blend;
    AnimPlayMode playMode = AnimPlayMode::PlayOnce;

    // Overwritten in place when a parameter supplies the name, as is parameterName below.
    std::string clip2D; ///< a state of the animator
    int clip2DParameterID = -1;
    int layerInt = 0;

    float fadeTime = 0; ///< seconds, or a part of the animator's state

    std::string parameterName;
    int parameterNameID = -1;
    // Says how parameterValue is to be understood, so the two have to be changed together.
    StateMachineParameterType stateMachineParameterType = StateMachineParameterType::Float;
    float parameterValue = 0; ///< above 0 for a flag that is set
    // Left to the engine to bind, like clipParameterID.
    int parameterValueParameterID = -1;

    // A negative index turns the blend shape into a step that does nothing and isn't waited for.
    int shapeKey = 0; ///< the index of a blend shape
    float shapeValue = 0;

    // Found by the engine for each run
    engine::Ref<engine::ClipPlayer> runtimeAnim;
    // Consulted by CanFinish only when runtimeAnim is empty. An engine that sets neither gets a
    // CanFinish that is always true.
    engine::Ref<engine::Animator> runtimeAnimator;
    // Set by AssignShapeObject, so an engine has to call that before RunBlendShape or ChangeShape.
    engine::Ref<Shapeable> runtimeShapeObject;

    using Pointer = std::shared_ptr<ActionAnim>;
    static Pointer CreateNew_SpritesEngine_PlayCustom(engine::Animator* animator, const std::string& clipName,
                                                      int layer = 0, float transitionTime = 0,
                                                      bool waitUntilFinish = false);
    static Pointer CreateNew_SpritesEngineComplex_PlayCustom(engine::Animator* animator, const std::string& clipName,
                                                             int layer = 0, float transitionTime = 0,
                                                             bool waitUntilFinish = false);
    static Pointer CreateNew_SpritesEngineComplex_ChangeParameterValue(engine::Animator* animator,
                                                                       const std::string& parameterName,
                                                                       AnimatorValue newValue = {});
    static Pointer CreateNew_StateMachine_PlayCustom(engine::Animator* animator, const std::string& clipName,
                                                     int layer = 0, float transitionTime = 0,
                                                     bool waitUntilFinish = false);
    static Pointer CreateNew_StateMachine_ChangeParameterValue(engine::Animator* animator,
                                                               const std::string& parameterName,
                                                               AnimatorValue newValue = {});
    // Fades over 1 second by default, where the other factories start without a transition.
    static Pointer CreateNew_BlendShape(Shapeable* shapeable, int shapeKey, float shapeValue, float transitionTime = 1,
                                        bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

    // For the engines that have blend shapes
    void AssignShapeObject(const ActionParameters& parameters);
    // Changes isRunning on each call and so belongs in an engine's run, once per call of Run.
    float RunBlendShape();
    // Applies the change without touching the running state, which suits a skip.
    void ChangeShape(float seconds) const;

private:
    // Empty until AssignValues has run, and also when no engine could be made; each use checks for
    // that. A shared_ptr can hold the type while it is only declared here.
    std::shared_ptr<AnimEngine> animEngine;

    // The private factories take the engine as an argument, which keeps the public ones down to a
    // single call.
    static Pointer Create(AnimationEngine engine, engine::Animator* animator);
    static Pointer CreatePlayCustom(AnimationEngine engine, engine::Animator* animator, const std::string& clipName,
                                    int layer, float transitionTime, bool waitUntilFinish);
    static Pointer CreateChangeParameterValue(AnimationEngine engine, engine::Animator* animator,
                                              const std::string& parameterName, AnimatorValue newValue);
};

} // namespace Vel
