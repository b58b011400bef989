#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/flowers/FlowersConfig.h"

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

class Bee;

/// A place for a bee, which should have the petal's colour.
class Petal : public engine::Component
{
    REFLECT(Petal, engine::Component, _hiveColor, _isVisible)

public:
    // These two belong to where the petal is, so they wander when the flower turns.
    HiveColor GetHiveColor() const { return _hiveColor; }
    void SetHiveColor(HiveColor color) { _hiveColor = color; }
    /// Part of the ring along which the bees fly.
    bool IsVisible() const { return _isVisible; }
    void SetIsVisible(bool isVisible) { _isVisible = isVisible; }

    Bee* InnerBee() const { return _innerBee; }
    /// None when it leaves.
    void SetInnerBee(Bee* bee);
    bool HasRightBee() const;

    /// The bee that sits on it takes this colour.
    void Initialize(HiveColor beeColor);

private:
    HiveColor _hiveColor = HiveColor::Blue;
    bool _isVisible = true;
    engine::Ref<Bee> _innerBee;
};

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
