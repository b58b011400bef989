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

    // 0 and false for a name that it doesn't have
    float GetFloat(std::string_view name) const;
    int GetInteger(std::string_view name) const;
    bool GetBool(std::string_view name) const { return GetFloat(name) != 0; }
};

} // namespace engine
