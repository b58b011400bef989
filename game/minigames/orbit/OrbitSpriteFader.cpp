/*
 * Fades the puzzle in or out through a sprite fader and finishes when the fade time is over, so
 * callers can wait for it.
 */
#include "game/minigames/orbit/OrbitSpriteFader.h"
#include "effects/SpriteFader.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::OrbitSpriteFader)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

void OrbitSpriteFader::OnEnabled()
{
    if (!_spriteFader) _spriteFader = GetComponent<Vel::SpriteFader>();
}

engine::Routine OrbitSpriteFader::FadeIn(bool isInstant)
{
    // Hides the sprites at once, so the fade starts from nothing whatever was shown before.
    co_await FadeOut(true);

    const float seconds = isInstant ? 0 : _fadeInTime;
    if (_spriteFader) _spriteFader->Fade(Vel::FadeType::fadeIn, seconds);
    // Waits even without a fader, which keeps the timing the same for the caller.
    if (seconds > 0) co_await engine::Seconds(seconds);
}

engine::Routine OrbitSpriteFader::FadeOut(bool isInstant)
{
    const float seconds = isInstant ? 0 : _fadeOutTime;
    if (_spriteFader) _spriteFader->Fade(Vel::FadeType::fadeOut, seconds);
    if (seconds > 0) co_await engine::Seconds(seconds);
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
