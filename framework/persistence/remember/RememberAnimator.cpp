/*
 * Writes an animator's parameters, layer weights and states as lists of text, and sets them again
 * on loading. The lists hold no parameter names: Fill writes the entries in the animator's order,
 * and Apply matches them by position, so the controller has to be in place before the lists are
 * used. Separately, the start of the scene can give the parameters default values, which are
 * matched by position as well.
 */
#include "persistence/remember/RememberAnimator.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "scripting/AssetLoader.h"
#include <cmath>

REGISTER_TYPE(Vel::AnimatorData)
REGISTER_TYPE(Vel::DefaultAnimParameter)
REGISTER_TYPE(Vel::RememberAnimator)

namespace Vel
{

using engine::AnimatorParameterType;

void RememberAnimator::OnStarted()
{
    // Find also stores the object's own animator in animatorToSave when none was chosen, so later
    // calls start from that one.
    if (engine::Animator* animator = Find(animatorToSave))
        animator->keepStateWhenDisabled = retainParametersWhenDisabled;
    Remember::OnStarted();
}

void RememberAnimator::OnInitialiseScene()
{
    engine::Animator* animator = Find(animatorToSave);
    if (!setDefaultParameterValues || !IsActiveAndEnabled() || !animator) return;

    const auto parameters = animator->GetParameters();
    // Stops at the end of the shorter list, so parameters without a default keep their value.
    for (std::size_t index = 0; index < std::min(parameters.size(), defaultAnimParameters.size()); ++index)
    {
        const std::string& name = parameters[index].name;
        const DefaultAnimParameter& value = defaultAnimParameters[index];
        switch (parameters[index].type)
        {
        case AnimatorParameterType::Float: animator->SetFloat(name, value.floatValue); break;
        case AnimatorParameterType::Integer: animator->SetInteger(name, value.intValue); break;
        case AnimatorParameterType::Boolean: animator->SetBool(name, value.intValue == 1); break;
        // A trigger gets no default, but still takes up a place in defaultAnimParameters.
        case AnimatorParameterType::Trigger: break;
        }
    }
}

// --- Saving ---

namespace
{

std::string ToText(const engine::AnimatorParameter& parameter)
{
    switch (parameter.type)
    {
    case AnimatorParameterType::Float: return engine::ToText(static_cast<float>(parameter.value));
    case AnimatorParameterType::Integer: return engine::ToText(static_cast<int>(parameter.value));
    case AnimatorParameterType::Boolean: return parameter.value != 0 ? "1" : "0";
    // Triggers are written as 0 to keep the entries after them in place; Apply sets nothing for
    // them.
    default: return "0";
    }
}

std::string ToText(engine::AnimatorStateInfo state)
{
    // Completed rounds are dropped: 2.25 becomes 0.25 for a looping state, and 1, its end, for one
    // that doesn't loop.
    if (state.normalizedTime > 1) state.normalizedTime = state.loop ? std::fmod(state.normalizedTime, 1.0f) : 1;
    return engine::ToText(state.nameHash) + "," + engine::ToText(state.normalizedTime);
}

} // namespace

bool RememberAnimator::Fill(AnimatorData& data)
{
    engine::Animator* animator = Find(animatorToSave);
    if (!animator) return false;

    if (saveController) data.controllerID = AssetLoader::GetAssetInstanceID(animator->GetController());
    for (const engine::AnimatorParameter& parameter : animator->GetParameters())
        data.parameterData += ToText(parameter) + "|";
    for (int layer = 0; layer < animator->GetLayerCount(); ++layer)
    {
        // The first layer's weight isn't recorded, so this list has one entry fewer than the
        // states.
        if (layer > 0) data.layerWeightData += engine::ToText(animator->GetLayerWeight(layer)) + "|";
        const engine::AnimatorStateInfo next = animator->GetNextState(layer);
        // During a transition the state being entered is recorded, so loading lands there and not
        // in the one being left.
        data.stateData += ToText(next ? next : animator->GetCurrentState(layer)) + "|";
    }
    return true;
}

// --- Loading ---

void RememberAnimator::Apply(const AnimatorData& data)
{
    engine::Animator* animator = Find(animatorToSave);
    if (!animator) return;

    engine::AnimatorController* current = animator->GetController();
    engine::AnimatorController* recorded =
        saveController ? AssetLoader::RetrieveAsset(current, data.controllerID) : current;
    // Has to come before GetParameters below, so that the values meet the parameters of the
    // recorded controller.
    if (recorded != current) animator->SetController(recorded);

    const std::vector<std::string> values = engine::Split(data.parameterData, "|");
    const auto parameters = animator->GetParameters();
    for (std::size_t index = 0; index < std::min(parameters.size(), values.size()); ++index)
    {
        const std::string& name = parameters[index].name;
        const AnimatorParameterType type = parameters[index].type;
        // Each entry is parsed both ways and used according to the parameter's type; a number that
        // doesn't parse leaves its parameter as it is.
        const std::optional<float> number = engine::ParseFloat(values[index]);
        const std::optional<int> whole = engine::ParseInt(values[index]);
        if (type == AnimatorParameterType::Float && number) animator->SetFloat(name, *number);
        if (type == AnimatorParameterType::Integer && whole) animator->SetInteger(name, *whole);
        if (type == AnimatorParameterType::Boolean && !values[index].empty())
            animator->SetBool(name, values[index] == "1");
    }

    const std::vector<std::string> weights = engine::Split(data.layerWeightData, "|");
    // Entries begin with layer 1, so a layer reads the entry before its own number: layer 2 reads
    // weights[1]. Layers beyond the record keep their weight.
    for (int layer = 1; layer < animator->GetLayerCount() && layer <= std::ssize(weights); ++layer)
    {
        if (const auto weight = engine::ParseFloat(weights[layer - 1])) animator->SetLayerWeight(layer, *weight);
    }

    const std::vector<std::string> states = engine::Split(data.stateData, "|");
    for (int layer = 0; layer < animator->GetLayerCount() && layer < std::ssize(states); ++layer)
    {
        const std::vector<std::string> parts = engine::Split(states[layer], ",");
        const auto hash = engine::ParseInt(parts[0]);
        const auto time = parts.size() > 1 ? engine::ParseFloat(parts[1]) : std::nullopt;
        // Both halves of the "hash,time" pair are needed; otherwise the layer isn't told to play
        // anything.
        if (hash && time) animator->Play(*hash, layer, *time);
    }
    animator->Advance(0); // so that who plays the same state next doesn't begin it anew
}

} // namespace Vel
