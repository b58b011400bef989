#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include <string_view>

namespace engine
{

class Animator;

/// A state that plays in a layer of an animator.
struct AnimatorStateInfo
{
    int nameHash = 0;         ///< 0 for no state
    float normalizedTime = 0; ///< how often it has been played: 1.5 is the middle of the second time
    float length = 0;         ///< in seconds
    bool loop = false;

    explicit operator bool() const { return nameHash != 0; }
    bool IsName(std::string_view name) const;
};

/// What happens while an animator is in a state. Its fields are the designers', for each state; every animator has
/// copies of its own. The calls come when the fields are animated, so what they change shows in the same frame.
class StateBehaviour : public Object
{
    REFLECT(StateBehaviour, Object)

public:
    virtual void OnCreated(Animator& /*animator*/) {} ///< before anything else
    virtual void OnStateEntered(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
    /// In every frame between the two others.
    virtual void OnStateUpdated(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
    virtual void OnStateLeft(Animator& /*animator*/, const AnimatorStateInfo& /*state*/, int /*layer*/) {}
};

} // namespace engine
