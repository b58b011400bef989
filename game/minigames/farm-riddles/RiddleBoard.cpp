/*
 * Hands a board's data to the formula and the stash, and fades the whole board in or out. One list
 * of tile models feeds both: the formula takes the first ones and the stash the rest. Fade locks
 * the tiles at once, and sets the canvas group and the tiles to the shown or hidden state when the
 * tween ends.
 */
#include "game/minigames/farm-riddles/RiddleBoard.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/farm-riddles/RiddleFormula.h"
#include "game/minigames/farm-riddles/RiddleStash.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FarmRiddlesPuzzle::RiddleBoard)

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

void RiddleBoard::Initialize(const RiddleBoardModel& model)
{
    const std::span<const RiddleTileModel> tiles = model.RiddleTileModels;
    _riddleFormula->Initialize(model, tiles);
    // With 3 places in the formula and 5 models, the stash gets models 3 and 4. The list must hold
    // at least as many models as the formula has places.
    _riddleStash->Initialize(tiles.subspan(_riddleFormula->PlacesCount()));
}

void RiddleBoard::Fade(bool isShown, engine::Reaction onComplete)
{
    // No tile can be picked while the board is half visible; the end of the tween unlocks them if
    // it is shown.
    SetTilesInteractable(false);
    // A game that is loaded meanwhile may want another board, so what was to follow is void.
    if (fade) fade->Stop();
    fade = engine::TweenAlpha(*_canvasGroup, isShown ? 1.0f : 0.0f, _fadeDuration,
                              {this, [this, isShown, onComplete = std::move(onComplete)]
                               {
                                   // The group changes only now, so a board that fades out goes on
                                   // blocking raycasts until it is gone.
                                   _canvasGroup->isInteractable = isShown;
                                   _canvasGroup->blocksRaycasts = isShown;
                                   SetTilesInteractable(isShown);
                                   onComplete();
                               }});
}

void RiddleBoard::SetTilesInteractable(bool isInteractable)
{
    _riddleFormula->SetTilesInteractable(isInteractable);
    _riddleStash->SetTilesInteractable(isInteractable);
}

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
