#pragma once
#include "characters/animation/AnimChoices.h"
#include "engine/animation/ClipPlayer.h"
#include "scripting/Action.h"
#include "scripting/AnimLayer.h"

namespace engine
{
class AudioClip;
}

namespace Vel
{

class Char;

/// Animates a character. Which fields count depends on the `AnimEngine` of the character, which does the work.
class ActionCharAnim : public Action
{
    REFLECT(ActionCharAnim, Action, animChar, constantID, parameterID, isPlayer, playerID, method, methodStateMachine,
            clip, clipParameterID, clip2D, clip2DParameterID, standard, layer, layerInt, blendMode, playMode,
            playModeBase, fadeTime, includeDirection, idleAfter, idleAfterCustom, hideHead, changeSound, newSound,
            newSoundParameterID, changeSpeed, newSpeed, newSpeedParameterID, stateMachineCharParameter,
            stateMachineParameterType, parameterName, parameterNameID, parameterValue, parameterValueParameterID)
    STEP(Character, "Animate",
         "Affects a Character's animation. Can play or stop a custom animation, change a standard animation (idle, "
         "walk or run), change a footstep sound, or revert the Character to idle.")

public:
    engine::Ref<Char> animChar;
    int constantID = 0;
    int parameterID = -1; ///< for the character, or the player's ID
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one

    AnimMethodChar method = AnimMethodChar::PlayCustom;
    AnimMethodCharStateMachine methodStateMachine = AnimMethodCharStateMachine::ChangeParameterValue;
    AnimStandard standard = AnimStandard::Idle;

    engine::Ref<engine::AnimationClip> clip;
    int clipParameterID = -1;
    AnimLayer layer = AnimLayer::Base;
    engine::ClipBlend blendMode = engine::ClipBlend::Blend;
    AnimPlayMode playMode = AnimPlayMode::PlayOnce;
    AnimPlayMode playModeBase = AnimPlayMode::PlayOnceAndClamp; ///< on the base layer

    std::string clip2D; ///< a state of the animator
    int clip2DParameterID = -1;
    int layerInt = 0; ///< of the animator
    bool includeDirection = false;
    bool idleAfter = true;
    bool idleAfterCustom = false; ///< resets the character only when its clip is over
    bool hideHead = false;        ///< of a character whose head is animated by itself

    float fadeTime = 0; ///< seconds, or a part of the animator's state

    bool changeSound = false; ///< of its steps
    engine::Ref<engine::AudioClip> newSound;
    int newSoundParameterID = -1;
    bool changeSpeed = false;
    float newSpeed = 0;
    int newSpeedParameterID = -1;

    StateMachineCharParameter stateMachineCharParameter = StateMachineCharParameter::MoveSpeedFloat;
    StateMachineParameterType stateMachineParameterType = StateMachineParameterType::Float;
    std::string parameterName;
    int parameterNameID = -1;
    float parameterValue = 0; ///< above 0 for a flag that is set
    int parameterValueParameterID = -1;

    // While it waits
    std::string runtimeClip2D; ///< with the direction
    int startingIdleHash = 0;  ///< the state that it waits for

    using Pointer = std::shared_ptr<ActionCharAnim>;
    static Pointer CreateNew_Legacy_PlayCustom(Char* characterToAnimate, engine::AnimationClip* clip,
                                               AnimLayer layer = AnimLayer::Base, float transitionTime = 0,
                                               bool waitUntilFinish = false);
    static Pointer CreateNew_SpritesEngine_PlayCustom(Char* characterToAnimate, const std::string& clipName,
                                                      bool addDirectionalSuffix = false, int layer = 0,
                                                      float transitionTime = 0, bool waitUntilFinish = false,
                                                      bool idleAfter = true);
    static Pointer CreateNew_SpritesEngine_ResetToIdle(Char* characterToAnimate,
                                                       bool waitForCustomAnimationToFinish = false);
    static Pointer CreateNew_StateMachine_PlayCustom(Char* characterToAnimate, const std::string& clipName,
                                                     int layer = 0, float transitionTime = 0,
                                                     bool waitUntilFinish = false);
    static Pointer CreateNew_StateMachine_ChangeParameterValue(Char* characterToAnimate,
                                                               const std::string& parameterName,
                                                               AnimatorValue newValue = {});

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

    /// The part of `SetStandard` that all engines share: speed and footsteps of the walk or the run.
    void ChangePace(Char& character) const;

private:
    engine::Ref<Char> runtimeAnimChar;

    static Pointer Create(Char* character, float fadeTime = 0, bool willWait = false);
};

} // namespace Vel
