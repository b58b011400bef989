/*
 * Changes the pictures of a stage, at once or behind a fade, and tells the caller when they are in
 * place. One sequence, built when first enabled, serves all stages: it fades out, calls
 * ChangeImages and fades in. OnEnabled must therefore run before SetStage.
 */
#include "game/minigames/maze/MazeFieldView.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenSequence.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/maze/MazeStageConfig.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeFieldView)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazeFieldView::OnEnabled()
{
    if (_sceneChangeSequence) return;

    _sceneChangeSequence = std::make_shared<engine::TweenSequence>();
    _sceneChangeSequence->Append(engine::TweenAlpha(*_canvasGroup, 0, FADE_DURATION));
    _sceneChangeSequence->Append({this, &MazeFieldView::ChangeImages});
    _sceneChangeSequence->Append(engine::TweenAlpha(*_canvasGroup, 1, FADE_DURATION));
}

void MazeFieldView::SetStage(MazeStageConfig* stageConfig, engine::Reaction onComplete, bool shouldSkipFading)
{
    // Stored before playing, since ChangeImages reads both members only when the fade out is over.
    _stageConfig = stageConfig;
    _onSceneChangeCompleted = std::move(onComplete);
    if (!shouldSkipFading)
    {
        _sceneChangeSequence->Play();
        return;
    }
    // An earlier fade may be half way, so it is stopped and the full alpha restored.
    _sceneChangeSequence->Stop();
    _canvasGroup->alpha = 1;
    ChangeImages();
}

void MazeFieldView::ChangeImages()
{
    _backgroundImage->sprite = _stageConfig->BackgroundImage;
    _beadsImage->sprite = _stageConfig->BeadsImage;
    // Last, so the caller finds the new pictures set.
    _onSceneChangeCompleted();
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
