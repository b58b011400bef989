/*
 * Keeps a short queue of IK commands for one limb, so that it passes from one target to the next
 * without a jump. AddTarget fills the queue, Update moves the weights on, and OnAnimatorIK applies
 * them and drops a command that has finished leaving. The last element is the newest command, the
 * one that gets saved.
 */
#include "characters/IKLimbController.h"
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"

namespace Vel
{

void IKLimbController::AddTarget(engine::Transform* target, const engine::Curve& curve, bool isInstant)
{
    if (!target || curve.keys.empty()) return;

    while (ikCommands.size() >= 2)
        ikCommands.erase(ikCommands.begin());
    if (!ikCommands.empty())
    {
        IKCommand& last = ikCommands.back();
        const bool isThere = !last.IsInTransition();
        if (isThere && last.IsActive() && last.HasTarget(target)) return;

        // Both commands then run on the same curve, one backwards and one forwards, so the limb is
        // handed over evenly. If the last one hasn't fully arrived, or the change is instant, the
        // old ones are dropped instead.
        if (isThere && !isInstant) last.Deactivate(&curve);
        else ikCommands.clear();
    }
    ikCommands.emplace_back(target, curve, isInstant);
    isControlling = true;
}

void IKLimbController::Clear(bool isInstant)
{
    if (isInstant) ikCommands.clear();
    // Each goes back along its own curve. isControlling stays set, since Update and OnAnimatorIK
    // must go on until the limb is free.
    for (IKCommand& command : ikCommands)
        command.Deactivate();
}

void IKLimbController::Update()
{
    if (!isControlling) return;

    for (IKCommand& command : ikCommands)
        command.Update(engine::clock.GetFrameTime());
}

void IKLimbController::OnAnimatorIK(engine::Animator& animator, engine::Goal goal)
{
    if (!isControlling) return;

    // Only a command with a successor is removed. A lone one stays at weight 0 until something
    // replaces it.
    const bool hasLeft = ikCommands.size() > 1 && ikCommands.front().IsReadyToDestroy();
    if (hasLeft) ikCommands.erase(ikCommands.begin());

    if (ikCommands.empty()) isControlling = false;
    else if (ikCommands.size() == 1) ikCommands.front().OnAnimatorIK(animator, goal);
    else ikCommands[1].OnAnimatorIK(animator, goal, &ikCommands.front());
}

const IKCommand* IKLimbController::GetLastActiveCommand() const
{
    return ikCommands.empty() || !ikCommands.back().IsActive() ? nullptr : &ikCommands.back();
}

std::string IKLimbController::CreateSaveData() const
{
    const IKCommand* command = isControlling ? GetLastActiveCommand() : nullptr;
    return command ? command->GetSaveData() : "";
}

void IKLimbController::LoadData(const std::string& text)
{
    // Done before the text is read, so a text that gives no command leaves the limb free.
    Clear(true);
    const auto command = IKCommand::LoadData(text);
    if (!command) return;

    ikCommands.push_back(*command);
    isControlling = true;
}

} // namespace Vel
