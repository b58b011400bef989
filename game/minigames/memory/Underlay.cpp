/*
 * Fades the underlay to an opacity that follows from the number of pairs found.
 */
#include "game/minigames/memory/Underlay.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MemoryPuzzle::Underlay)

namespace Tinmoor2::MiniGames::MemoryPuzzle
{

void Underlay::UpdateUnderlay(int guessedTilePairs, engine::Reaction onCompleteAction)
{
    if (fade) fade->Stop();
    // From 0 with a step of 0.1, three pairs give 0.3.
    const float alpha = _underlayStartAlpha + _underlayAlphaStep * static_cast<float>(guessedTilePairs);
    fade = engine::TweenAlpha(*_underlayImage, alpha, _fadeDuration, std::move(onCompleteAction));
}

} // namespace Tinmoor2::MiniGames::MemoryPuzzle
