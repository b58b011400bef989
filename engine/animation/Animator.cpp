#include "engine/animation/Animator.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include <algorithm>

REGISTER_TYPE(engine::AnimatorParameter)
REGISTER_TYPE(engine::Animator)

namespace engine
{

float Animator::GetFloat(std::string_view name) const
{
    const auto found = std::ranges::find(parameters, name, &AnimatorParameter::name);
    return found == parameters.end() ? 0 : found->value;
}

void Animator::SetFloat(std::string_view name, float value)
{
    const auto found = std::ranges::find(parameters, name, &AnimatorParameter::name);
    if (found != parameters.end()) found->value = value;
}

int Animator::GetInteger(std::string_view name) const
{
    return TruncateToInt(GetFloat(name));
}

} // namespace engine
