#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "engine/scene/Transform.h"
#include <optional>
#include <string>

namespace engine
{
class Animator;
enum class Goal;
} // namespace engine

namespace Vel
{

/// A hand that reaches for something, or lets go of it.
class IKCommand
{
public:
    /// The curve says how far the hand has got after so many seconds, from 0 to 1.
    IKCommand(engine::Transform* target, const engine::Curve& curve, bool onInstantly);

    void Update(float deltaTime);
    /// On its way from what the other command reaches for, if there is another.
    void OnAnimatorIK(engine::Animator& animator, engine::Goal goal, const IKCommand* otherCommand = nullptr) const;
    /// Lets go, in the way of the curve that it was made with unless another is given.
    void Deactivate(const engine::Curve* curve = nullptr);

    bool HasTarget(const engine::Transform* transform) const { return targetTransform == transform; }
    bool IsActive() const { return isActive; }
    bool IsInTransition() const { return actualWeight < 1; }
    bool IsReadyToDestroy() const { return !isActive && actualWeight <= 0; }
    float ActualWeight() const { return actualWeight; }

    std::string GetSaveData() const;
    /// None when the text or its target is wrong.
    static std::optional<IKCommand> LoadData(const std::string& text);

private:
    engine::Ref<engine::Transform> targetTransform;
    engine::Curve transitionCurve;
    float transitionDuration = 0; ///< seconds
    float transitionTime = 0;
    float actualWeight = 0;
    bool isActive = true;

    float ProportionAlong() const;
};

} // namespace Vel
