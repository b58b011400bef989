/*
 * Draws the count that the controller passes in after a deal or an exchange, and remembers it to
 * tell whether it has changed.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class AudioClip;
class Image;
} // namespace engine

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::GuessPuzzle
{
class ScoreBoardConfig;
}

/// Shows how many items are right.
class ScoreBoard : public engine::Component
{
    REFLECT(ScoreBoard, engine::Component, _scoreBoardConfig, _drawScoreSound)
    NEEDS(_scoreBoardConfig, _scoreImage, _sound)

public:
    // The score must lie between 0 and the last index of ScoreSprites.
    void SetScore(int score);

protected:
    void OnEnabled() override;

private:
    engine::Ref<Tinmoor2::MiniGames::GuessPuzzle::ScoreBoardConfig> _scoreBoardConfig;
    engine::Ref<engine::AudioClip> _drawScoreSound;
    engine::Ref<engine::Image> _scoreImage;
    engine::Ref<Vel::Sound> _sound;
    int _currentScore = 0;
};
