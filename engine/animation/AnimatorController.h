#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/animation/StateBehaviour.h"
#include "engine/reflect/EnumNames.h"
#include <memory>

namespace engine
{

enum class AnimatorParameterType
{
    Float,
    Integer,
    Boolean,
    Trigger ///< a flag that the transition which it causes takes back
};
ENUM_NAMES(AnimatorParameterType, Float, Integer, Boolean, Trigger)

struct AnimatorParameter
{
    REFLECT_VALUE(AnimatorParameter, name, type, value)

    std::string name = {};
    AnimatorParameterType type = AnimatorParameterType::Float;
    double value = 0; ///< 1 for a flag that is set
};

enum class AnimatorComparison
{
    IsTrue, ///< also of a trigger
    IsFalse,
    Above,
    Below,
    Equal,
    NotEqual
};
ENUM_NAMES(AnimatorComparison, IsTrue, IsFalse, Above, Below, Equal, NotEqual)

struct AnimatorCondition
{
    REFLECT_VALUE(AnimatorCondition, parameter, test, value)

    std::string parameter = {};
    AnimatorComparison test = AnimatorComparison::IsTrue;
    double value = 0;

    int parameterIndex = -1; ///< set by the controller
};

/// Leads to another state, once all its conditions hold.
struct AnimatorTransition
{
    REFLECT_VALUE(AnimatorTransition, to, conditions, exitTime, fade)

    std::string to = {};
    std::vector<AnimatorCondition> conditions = {};
    float exitTime = 0; ///< not before the state has been played this often
    float fade = 0;     ///< how long the states blend, as a part of the new one's length

    int target = -1; ///< set by the controller
};

struct AnimatorState
{
    REFLECT_VALUE(AnimatorState, name, clip, speed, timeParameter, behaviours, transitions)

    std::string name = {};
    Ref<AnimationClip> clip = {}; ///< a state without one lasts a second
    float speed = 1;
    std::string timeParameter = {}; ///< its value is the state's normalised time, instead of the clock
    std::vector<std::shared_ptr<StateBehaviour>> behaviours = {};
    std::vector<AnimatorTransition> transitions = {}; ///< the first that can is taken

    // Set by the controller
    int nameHash = 0;
    int timeParameterIndex = -1;
};

enum class AnimatorBlend
{
    Override,
    Additive ///< what has changed since the clip's start is added
};
ENUM_NAMES(AnimatorBlend, Override, Additive)

/// A state machine of its own. Later layers lie over the first one.
struct AnimatorLayer
{
    REFLECT_VALUE(AnimatorLayer, name, weight, blend, mask, states, transitions)

    std::string name = {};
    float weight = 1; ///< the first layer always has its full weight
    AnimatorBlend blend = AnimatorBlend::Override;
    std::vector<std::string> mask = {};     ///< the children that it moves, with all below them; empty for everything
    std::vector<AnimatorState> states = {}; ///< it begins with the first
    std::vector<AnimatorTransition> transitions = {}; ///< from any state; they come before those of the state
};

/// How an animated object goes from state to state. Many animators can share one.
class AnimatorController : public Asset
{
    REFLECT(AnimatorController, Asset, parameters, layers)

public:
    std::vector<AnimatorParameter> parameters;
    std::vector<AnimatorLayer> layers;

    /// The number by which a state is known and saved: the same in every run, and never 0.
    static int HashName(std::string_view name);

    /// Looks up once what names mean. Whoever makes a controller in code does so before the first animator uses it.
    void Prepare();
    int FindParameter(std::string_view parameterName) const; ///< -1 when there is none
    int FindState(int layer, int nameHash) const;            ///< -1 when there is none

private:
    bool isPrepared = false;

    void Prepare(AnimatorTransition& transition, int layer) const;
};

} // namespace engine
