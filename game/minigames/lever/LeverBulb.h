#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Image;
class Sprite;
} // namespace engine

namespace Tinmoor2::MiniGames::LeverPuzzle
{

/// Lights when all levers stand in its row.
class LeverBulb : public engine::Component
{
    REFLECT(LeverBulb, engine::Component, _isWorking, _spriteOn, _bulbImage)
    NEEDS(_bulbImage)

public:
    void SetIsOn(bool isOn);

private:
    bool _isWorking = true; ///< else it never lights
    engine::Ref<engine::Sprite> _spriteOn;
    engine::Ref<engine::Image> _bulbImage;
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
