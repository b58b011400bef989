/*
 * Turns the names in a controller into the hashes and indices that animators work with in each
 * frame. The public Prepare runs once and hashes all states before it resolves transitions,
 * conditions and time parameters. Names that aren't found become -1, which the animator takes as a
 * transition or condition that can't hold, or as no time parameter.
 */
#include "engine/animation/AnimatorController.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <utility>

REGISTER_TYPE(engine::AnimatorParameter)
REGISTER_TYPE(engine::AnimatorCondition)
REGISTER_TYPE(engine::AnimatorTransition)
REGISTER_TYPE(engine::AnimatorState)
REGISTER_TYPE(engine::AnimatorLayer)
REGISTER_TYPE(engine::AnimatorController)
REGISTER_TYPE(engine::StateBehaviour)

namespace engine
{

bool AnimatorStateInfo::IsName(std::string_view name) const
{
    return nameHash == AnimatorController::HashName(name);
}

int AnimatorController::HashName(std::string_view name)
{
    std::uint32_t hash = 2166136261; // FNV-1a
    // The cast makes bytes above 127 count alike, whether `char` is signed or not.
    for (const char character : name)
        hash = (hash ^ static_cast<std::uint8_t>(character)) * 16777619;
    // A state that isn't prepared yet has the hash 0, so no name may have it.
    return hash == 0 ? 1 : static_cast<int>(hash);
}

int AnimatorController::FindParameter(std::string_view parameterName) const
{
    // Of parameters with the same name, the first is found.
    const auto found = std::ranges::find(parameters, parameterName, &AnimatorParameter::name);
    return found == parameters.end() ? -1 : static_cast<int>(found - parameters.begin());
}

int AnimatorController::FindState(int layer, int nameHash) const
{
    if (layer < 0 || layer >= static_cast<int>(layers.size())) return -1;

    const std::vector<AnimatorState>& states = layers[layer].states;
    const auto found = std::ranges::find(states, nameHash, &AnimatorState::nameHash);
    return found == states.end() ? -1 : static_cast<int>(found - states.begin());
}

void AnimatorController::Prepare()
{
    // Names changed after the first call aren't looked up again.
    if (std::exchange(isPrepared, true)) return;

    // All hashes come first, because a transition may lead to a state further down the list.
    for (AnimatorLayer& layer : layers)
    {
        for (AnimatorState& state : layer.states)
            state.nameHash = HashName(state.name);
    }
    for (int index = 0; index < static_cast<int>(layers.size()); ++index)
    {
        for (AnimatorTransition& transition : layers[index].transitions)
            Prepare(transition, index);
        for (AnimatorState& state : layers[index].states)
        {
            // An unknown name isn't logged; the state then follows the clock.
            state.timeParameterIndex = FindParameter(state.timeParameter);
            for (AnimatorTransition& transition : state.transitions)
                Prepare(transition, index);
        }
    }
}

void AnimatorController::Prepare(AnimatorTransition& transition, int layer) const
{
    // Only states of the same layer can be reached.
    transition.target = FindState(layer, HashName(transition.to));
    if (transition.target < 0)
        LogError("The animator controller '" + name + "' has a transition to an unknown state '" + transition.to + "'");

    for (AnimatorCondition& condition : transition.conditions)
    {
        condition.parameterIndex = FindParameter(condition.parameter);
        if (condition.parameterIndex < 0)
            LogError("The animator controller '" + name + "' tests an unknown parameter '" + condition.parameter + "'");
    }
}

} // namespace engine
