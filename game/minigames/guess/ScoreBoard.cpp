/*
 * Shows the sprite of a score and plays a sound when the score differs from the last one.
 */
#include "game/minigames/guess/ScoreBoard.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/guess/ScoreBoardConfig.h"
#include "sound/Sound.h"

REGISTER_TYPE(ScoreBoard)

void ScoreBoard::OnEnabled()
{
    _currentScore = 0;
}

void ScoreBoard::SetScore(int score)
{
    if (score != _currentScore) _sound->Play(_drawScoreSound, false);
    _currentScore = score;
    // Set for an equal score too, so a first 0 is drawn, though without a sound.
    _scoreImage->sprite = _scoreBoardConfig->ScoreSprites[static_cast<std::size_t>(score)];
}
