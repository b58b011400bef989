#pragma once
#include "engine/scene/Component.h"
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

struct AnimatorParameter
{
    REFLECT_VALUE(AnimatorParameter, name, value)

    std::string name;
    float value = 0; ///< 1 for a flag that is set
};

/// What decides how an object is animated, by name.
class Animator : public Component
{
    REFLECT(Animator, Component, parameters)

public:
    std::vector<AnimatorParameter> parameters;

    // A name that it doesn't have reads as 0 and false, and can't be set.
    float GetFloat(std::string_view name) const;
    int GetInteger(std::string_view name) const;
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }

    void SetFloat(std::string_view name, float value);
    void SetInteger(std::string_view name, int value) { SetFloat(name, static_cast<float>(value)); }
    void SetBool(std::string_view name, bool value) { SetFloat(name, value ? 1 : 0); }
    /// A flag that the animator takes back when it has acted on it.
    void SetTrigger(std::string_view name) { SetBool(name, true); }
};

} // namespace engine
