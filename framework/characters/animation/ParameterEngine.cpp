/*
 * Carries out animation steps by setting animator parameters or by playing a state directly, for
 * characters and for objects. Both kinds of step go through a Process overload, which picks the
 * work by the step's method; running and skipping share it and differ by a flag. Values from a
 * parameter list are put into the step by the AssignValues methods, and Process reads them from
 * there. The names of a character's parameters live in the character, and the save and load
 * methods carry them to and from the saved data.
 */
#include "characters/animation/ParameterEngine.h"
#include "actions/character/ActionCharAnim.h"
#include "actions/object/ActionAnim.h"
#include "characters/Player.h"
#include "engine/animation/Animator.h"
#include "engine/reflect/Register.h"
#include "persistence/NPCData.h"
#include "persistence/PlayerData.h"

REGISTER_TYPE(Vel::ParameterEngine)

namespace Vel
{

namespace
{

/// The value that a parameter of the list has for the animator's.
template <class Step>
void AssignParameterValue(Step& action, const ActionParameters& parameters)
{
    // The step keeps its value in one float whatever the type, so it is converted on the way in
    // and out: an integer is cast, and a boolean becomes 1 or 0, with anything above 0 read as
    // true. A trigger has no value to assign.
    const int id = action.parameterValueParameterID;
    float& value = action.parameterValue;
    switch (action.stateMachineParameterType)
    {
    case StateMachineParameterType::Float: value = Action::AssignFloat(parameters, id, value); break;
    case StateMachineParameterType::Int:
        value = static_cast<float>(Action::AssignInteger(parameters, id, static_cast<int>(value)));
        break;
    case StateMachineParameterType::Bool: value = Action::AssignBoolean(parameters, id, value > 0) ? 1 : 0; break;
    case StateMachineParameterType::Trigger: break;
    }
}

template <class Step>
void ChangeParameter(engine::Animator& animator, const Step& action, bool isSkipping)
{
    switch (action.stateMachineParameterType)
    {
    case StateMachineParameterType::Float: animator.SetFloat(action.parameterName, action.parameterValue); break;
    case StateMachineParameterType::Int:
        animator.SetInteger(action.parameterName, static_cast<int>(action.parameterValue));
        break;
    case StateMachineParameterType::Bool: animator.SetBool(action.parameterName, action.parameterValue > 0); break;
    case StateMachineParameterType::Trigger:
        // When skipping, a trigger is set only if the value is below 1; a value of 1 or more keeps
        // it from firing. In a normal run the value doesn't matter.
        if (!isSkipping || action.parameterValue < 1) animator.SetTrigger(action.parameterName);
        break;
    }
}

} // namespace

// Needs a character, which isn't checked here. Without a lip sync object, or without expressions
// in use, the parameters for them are not written and keep their last values.
void ParameterEngine::AnimTalk(engine::Animator& animator) const
{
    animator.SetBool(character->talkParameter, character->isTalking());
    if (character->LipSyncSceneObject())
    {
        animator.SetInteger(character->phonemeParameter, character->GetLipSyncFrame());
        animator.SetFloat(character->phonemeNormalisedParameter, character->GetLipSyncNormalised());
    }
    if (character->useExpressions) animator.SetInteger(character->expressionParameter, character->GetExpressionID());
}

// --- The character step ---

std::string& ParameterEngine::ParameterOf(const ActionCharAnim& action) const
{
    switch (action.stateMachineCharParameter)
    {
    case StateMachineCharParameter::TalkBool: return character->talkParameter;
    case StateMachineCharParameter::TurnFloat: return character->turnParameter;
    case StateMachineCharParameter::MoveSpeedFloat: break;
    }
    // MoveSpeedFloat ends here, as does any value without a case of its own. The result is a
    // reference, so assigning to it renames the parameter in the character itself.
    return character->moveSpeedParameter;
}

void ParameterEngine::ActionCharAnimAssignValues(ActionCharAnim& action, const ActionParameters& parameters)
{
    if (action.methodStateMachine == AnimMethodCharStateMachine::ChangeParameterValue)
        AssignParameterValue(action, parameters);
}

float ParameterEngine::Process(ActionCharAnim& action, bool isSkipping)
{
    engine::Animator* animator = GetAnimator();
    switch (action.methodStateMachine)
    {
    case AnimMethodCharStateMachine::SetStandard:
        if (character) SetStandard(action);
        return 0;
    case AnimMethodCharStateMachine::ChangeParameterValue:
        if (animator) ChangeParameter(*animator, action, isSkipping);
        return 0;
    case AnimMethodCharStateMachine::PlayCustom: break;
    }
    return RunState(action, animator, action.clip2D, action.layerInt, isSkipping ? 0 : action.fadeTime, character);
}

void ParameterEngine::ActionCharAnimSkip(ActionCharAnim& action)
{
    // A step that had begun is skipped as one that hadn't.
    action.isRunning = false;
    Process(action, true);
    // RunState sets the flag again for a step that waits, and a skipped step must not be left
    // waiting.
    action.isRunning = false;
}

// --- The object step ---

std::string ParameterEngine::ActionAnimLabel(const ActionAnim& action) const
{
    if (!action.runtimeAnimator) return {};

    const bool namesParameter = action.methodStateMachine == AnimMethodStateMachine::ChangeParameterValue;
    // An animator named Door with the parameter Open gives "Door - Open".
    return action.runtimeAnimator->GetName() +
           (namesParameter && !action.parameterName.empty() ? " - " + action.parameterName : "");
}

void ParameterEngine::ActionAnimAssignValues(ActionAnim& action, const ActionParameters& parameters)
{
    AnimatorEngine::ActionAnimAssignValues(action, parameters);
    if (action.methodStateMachine == AnimMethodStateMachine::ChangeParameterValue)
        AssignParameterValue(action, parameters);
}

float ParameterEngine::Process(ActionAnim& action, bool isSkipping)
{
    engine::Animator* animator = action.runtimeAnimator;
    switch (action.methodStateMachine)
    {
    case AnimMethodStateMachine::ChangeParameterValue:
        if (animator) ChangeParameter(*animator, action, isSkipping);
        return 0;
    case AnimMethodStateMachine::PlayCustom:
        // The animator is passed as the user too, so a missing state is reported under its name.
        return RunState(action, animator, action.clip2D, action.layerInt, isSkipping ? 0 : action.fadeTime, animator);
    case AnimMethodStateMachine::BlendShape: break;
    }
    return 0;
}

void ParameterEngine::ActionAnimSkip(ActionAnim& action)
{
    // With the flag still set, RunState would only ask whether the state is over, and not start
    // it.
    action.isRunning = false;
    Process(action, true);
    action.isRunning = false;
}

// --- Saves: the fields for animations carry the names of parameters ---

void ParameterEngine::SavePlayerData(PlayerData& playerData, const Player& player) const
{
    // The turn parameter goes into the run field, and LoadPlayerData reads it back from there. The
    // two must change together, or saved names end up in the wrong parameters.
    playerData.playerWalkAnim = player.moveSpeedParameter;
    playerData.playerTalkAnim = player.talkParameter;
    playerData.playerRunAnim = player.turnParameter;
}

void ParameterEngine::LoadPlayerData(const PlayerData& playerData, Player& player)
{
    player.moveSpeedParameter = playerData.playerWalkAnim;
    player.talkParameter = playerData.playerTalkAnim;
    player.turnParameter = playerData.playerRunAnim;
}

void ParameterEngine::SaveNPCData(NPCData& npcData, const NPC& npc) const
{
    npcData.walkAnim = npc.moveSpeedParameter;
    npcData.talkAnim = npc.talkParameter;
    npcData.runAnim = npc.turnParameter;
}

void ParameterEngine::LoadNPCData(const NPCData& npcData, NPC& npc)
{
    // The names are taken as they are, so an empty saved field leaves the parameter without a
    // name.
    npc.moveSpeedParameter = npcData.walkAnim;
    npc.talkParameter = npcData.talkAnim;
    npc.turnParameter = npcData.runAnim;
}

} // namespace Vel
