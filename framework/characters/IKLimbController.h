#pragma once
#include "characters/IKCommand.h"
#include <vector>

namespace Vel
{

/// Leads one hand of a character from one thing to the next.
class IKLimbController
{
public:
    /// Nothing happens without a target or a curve.
    void AddTarget(engine::Transform* target, const engine::Curve& curve, bool isInstant);
    void Clear(bool isInstant);
    /// Once a frame.
    void Update();
    /// When the animator asks for it.
    void OnAnimatorIK(engine::Animator& animator, engine::Goal goal);
    /// None when the hand is free.
    const IKCommand* GetLastActiveCommand() const;

    std::string CreateSaveData() const;
    void LoadData(const std::string& text);

private:
    std::vector<IKCommand> ikCommands; ///< at most two: what it leaves, and what it goes to
    bool isControlling = false;
};

} // namespace Vel
