#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

/// The picture behind the tiles, which grows clearer with every pair.
class Underlay : public engine::Component
{
    REFLECT(Underlay, engine::Component, _underlayStartAlpha, _underlayAlphaStep, _fadeDuration)
    NEEDS(_underlayImage)

public:
    /// The action of an earlier call that is still fading is left out.
    void UpdateUnderlay(int guessedTilePairs, engine::Reaction onCompleteAction = {});

private:
    float _underlayStartAlpha = 0;
    float _underlayAlphaStep = 0.1f; ///< for each pair
    float _fadeDuration = 0.5f;      ///< seconds
    engine::Ref<engine::Image> _underlayImage;
    std::shared_ptr<engine::Tween> fade;
};

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
