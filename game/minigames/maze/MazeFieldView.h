#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class CanvasGroup;
class Image;
class TweenSequence;
} // namespace engine

namespace Tinmoor2::MiniGames::MazePuzzle
{

class MazeStageConfig;

/// Shows the picture of a stage.
class MazeFieldView : public engine::Component
{
    REFLECT(MazeFieldView, engine::Component, _backgroundImage, _beadsImage)
    NEEDS(_backgroundImage, _beadsImage, _canvasGroup)

public:
    /// The action comes with the new pictures: at once, or when the old ones have faded.
    void SetStage(MazeStageConfig* stageConfig, engine::Reaction onComplete, bool shouldSkipFading);

protected:
    void OnEnabled() override;

private:
    static constexpr float FADE_DURATION = 0.5f; ///< seconds

    engine::Ref<engine::Image> _backgroundImage;
    engine::Ref<engine::Image> _beadsImage;
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    std::shared_ptr<engine::TweenSequence> _sceneChangeSequence;
    engine::Ref<MazeStageConfig> _stageConfig;
    engine::Reaction _onSceneChangeCompleted;

    void ChangeImages();
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
