#pragma once
#include "engine/core/Reaction.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/minigames/flowers/FlowersConfig.h"
#include <vector>

namespace engine
{
class Animator;
}

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

class Petal;

class Bee : public engine::Component
{
    REFLECT(Bee, engine::Component, _hiveColor, _bigFlowerFlyTime, _smallFlowerFlyTime)
    NEEDS(_beeAnimator)

public:
    HiveColor GetHiveColor() const { return _hiveColor; }
    void SetHiveColor(HiveColor color);

    /// To where it will belong, along these points of the world.
    void PlanFlight(Petal& target, std::vector<engine::Vector3> route);
    /// Into the air, where no flower turns it.
    void PrepareToFly(engine::SceneObject& air);
    void FlyAroundBigFlower(engine::Reaction onFlyComplete) { Fly(_bigFlowerFlyTime, std::move(onFlyComplete)); }
    void FlyAroundSmallFlower(engine::Reaction onFlyComplete) { Fly(_smallFlowerFlyTime, std::move(onFlyComplete)); }

    // The two ends of a flight, for one that is broken off
    void LeavePetal();
    void SitDownOnTarget();
    bool IsOnTarget() const;

protected:
    void OnEnabled() override;

private:
    static constexpr int BeeUndefinedColor = -1;

    HiveColor _hiveColor = HiveColor::Blue;
    // In seconds
    float _bigFlowerFlyTime = 0.5f;
    float _smallFlowerFlyTime = 0.5f;
    engine::Ref<engine::Animator> _beeAnimator;
    engine::Ref<Petal> _cachedParent; ///< on which it sits
    engine::Ref<Petal> _petalTarget;
    std::vector<engine::Vector3> _route;
    engine::Vector3 angles; ///< which it keeps

    void Fly(float seconds, engine::Reaction onFlyComplete);
    engine::Routine FlyRoutine(float seconds, engine::Reaction onFlyComplete);
};

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
