/*
 * Blends a limb towards a target and back by moving a time along a curve whose value is the
 * weight. Update moves that time forwards while the command is active and backwards after
 * Deactivate, and OnAnimatorIK hands the resulting weight to the animator's goals. Two commands
 * can be blended, the newer one taking the older as its argument. The save text holds the target's
 * number and the curve but not the progress, so a loaded command starts fully reached.
 */
#include "characters/IKCommand.h"
#include "engine/animation/Animator.h"
#include "engine/core/Text.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include <algorithm>

namespace Vel
{

namespace
{

// Takes the time of the last key, so the keys have to be in order of time. An empty curve lasts 0
// seconds.
float GetDuration(const engine::Curve& curve)
{
    return curve.keys.empty() ? 0 : std::max(curve.keys.back().time, 0.0f);
}

} // namespace

// The time is initialised from transitionDuration, which works because that field is declared
// before it in the class.
IKCommand::IKCommand(engine::Transform* target, const engine::Curve& curve, bool onInstantly)
    : targetTransform(target),
      transitionCurve(curve),
      transitionDuration(GetDuration(curve)),
      transitionTime(onInstantly ? transitionDuration : 0),
      actualWeight(onInstantly ? 1 : 0)
{
}

float IKCommand::ProportionAlong() const
{
    // Without a duration there is no way to go and nothing to divide by: the limb is there while
    // active and away otherwise.
    if (transitionDuration <= 0) return isActive ? 1 : 0;
    return transitionTime / transitionDuration;
}

void IKCommand::Update(float deltaTime)
{
    transitionTime = std::clamp(transitionTime + (isActive ? deltaTime : -deltaTime), 0.0f, transitionDuration);
    actualWeight =
        transitionDuration > 0 ? engine::Clamp01(transitionCurve.Evaluate(transitionTime)) : ProportionAlong();
}

void IKCommand::Deactivate(const engine::Curve* curve)
{
    if (curve)
    {
        // Keeps the progress when the curve changes: 1 second into a curve of 2 is 0.5, which
        // becomes 2 seconds into a curve of 4.
        const float proportion = ProportionAlong();
        transitionCurve = *curve;
        transitionDuration = GetDuration(*curve);
        transitionTime = transitionDuration * proportion;
        // Moves no time, but takes the weight from the new curve at once. It runs while the
        // command still counts as active, so with a curve of no length the weight drops to 0 at
        // the next Update.
        Update(0);
    }
    isActive = false;
}

void IKCommand::OnAnimatorIK(engine::Animator& animator, engine::Goal goal, const IKCommand* otherCommand) const
{
    if (!targetTransform) return;

    engine::Vector3 position = targetTransform->GetPosition();
    engine::Quaternion rotation = targetTransform->GetRotation();
    float weight = actualWeight;
    if (otherCommand)
    {
        // One weight rises as the other falls: on a straight curve 0.3 here and 0.7 there keep the
        // limb fully led.
        weight += otherCommand->actualWeight;
        if (const engine::Transform* other = otherCommand->targetTransform)
        {
            // Goes by time, not by the curve's value. At 0 the limb is still at the other target,
            // at 1 it has come to this one.
            const float proportion = ProportionAlong();
            position = Lerp(other->GetPosition(), position, proportion);
            rotation = Lerp(other->GetRotation(), rotation, proportion);
        }
    }
    animator.goals.SetPosition(goal, position, weight);
    animator.goals.SetRotation(goal, rotation, weight);
}

// --- Saves: "id:time,value#time,value" ---

std::string IKCommand::GetSaveData() const
{
    const auto* number = targetTransform ? targetTransform->GetComponent<ConstantID>() : nullptr;
    const int id = number ? number->constantID : 0;
    if (targetTransform && id == 0)
    {
        VelDebug::LogWarning("Cannot save IK target " + targetTransform->GetName() +
                                 " because it has no Constant ID component.",
                             targetTransform);
    }
    std::vector<std::string> keys;
    for (const engine::CurveKey& key : transitionCurve.keys)
        keys.push_back(engine::ToText(key.time) + "," + engine::ToText(key.value));
    return engine::ToText(id) + ":" + engine::Join(keys, "#");
}

std::optional<IKCommand> IKCommand::LoadData(const std::string& text)
{
    const std::vector<std::string> pieces = engine::Split(text, ":");
    // A target saved without a number has the id 0, which loads as no command.
    const int id = pieces.size() == 2 ? engine::ParseInt(pieces[0]).value_or(0) : 0;
    if (id == 0) return {};

    const ConstantID* target = ConstantID::GetComponent(id);
    if (!target)
    {
        VelDebug::LogWarning("Could not find IK target with Constant ID = " + engine::ToText(id));
        return {};
    }
    engine::Curve curve;
    for (const std::string& part : engine::Split(pieces[1], "#"))
    {
        const std::vector<std::string> numbers = engine::Split(part, ",");
        // Skips a key that can't be read and keeps the rest; without one good key there is no
        // command.
        if (numbers.size() != 2) continue;

        const auto time = engine::ParseFloat(numbers[0]);
        const auto value = engine::ParseFloat(numbers[1]);
        if (time && value) curve.AddKey({.time = *time, .value = *value});
    }
    if (curve.keys.empty()) return {};
    return IKCommand(&target->GetTransform(), curve, true);
}

} // namespace Vel
