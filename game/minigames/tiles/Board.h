#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/tiles/BoardConfig.h"
#include <memory>
#include <vector>

namespace engine
{
class CanvasGroup;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::TilesPuzzle
{

class Tile;

/// A picture made of tiles. Only one board is shown at a time.
class Board : public engine::Component
{
    REFLECT(Board, engine::Component, _tiles, _fadeDuration)
    NEEDS(_tiles, _canvasGroup)

public:
    void Initialize(const BoardModel& boardModel);
    /// With its tiles turned anew.
    void FadeIn();
    void FadeOut(engine::Reaction onComplete = {});
    void ResetTilesInteractable(bool isInteractable);
    bool IsCorrectlyAssembled() const;

private:
    static constexpr int MaxDeals = 10;

    std::vector<engine::Ref<Tile>> _tiles;
    float _fadeDuration = 0.5f; ///< seconds
    BoardModel _boardModel;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    std::shared_ptr<engine::Tween> fade;

    void ResetTilesRotations();
    void Fade(float alpha, engine::Reaction onComplete);
    void SetInteractable(bool isInteractable);
    bool HasAngles(const std::vector<float>& angles) const;
};

} // namespace Tinmoor2::MiniGames::TilesPuzzle
