/*
 * Shows and hides a board of turning tiles and tells whether they form its picture. Initialize has
 * to supply the model before FadeIn, which deals random angles and checks them against it. Input
 * opens only when the fade-in is over.
 */
#include "game/minigames/tiles/Board.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/tiles/Tile.h"

REGISTER_TYPE(Tinmoor2::MiniGames::TilesPuzzle::Board)

namespace Tinmoor2::MiniGames::TilesPuzzle
{

void Board::Initialize(const BoardModel& boardModel)
{
    _boardModel = boardModel;
    ResetTilesInteractable(false);
    for (Tile* tile : _tiles)
        tile->StopTurning();
}

void Board::FadeIn()
{
    ResetTilesRotations();
    Fade(1, {this, [this] { SetInteractable(true); }});
}

void Board::FadeOut(engine::Reaction onComplete)
{
    Fade(0, {this, [this, onComplete]
             {
                 // Input is closed before the callback runs, so whatever that starts finds this
                 // board inactive.
                 SetInteractable(false);
                 onComplete();
             }});
}

void Board::Fade(float alpha, engine::Reaction onComplete)
{
    // A game that is loaded meanwhile may want another board, so what was to follow is void.
    if (fade) fade->Stop();
    fade = engine::TweenAlpha(*_canvasGroup, alpha, _fadeDuration, std::move(onComplete));
}

void Board::SetInteractable(bool isInteractable)
{
    _canvasGroup->isInteractable = isInteractable;
    _canvasGroup->blocksRaycasts = isInteractable;
    ResetTilesInteractable(isInteractable);
}

void Board::ResetTilesInteractable(bool isInteractable)
{
    for (Tile* tile : _tiles)
        tile->SetInteractable(isInteractable);
}

void Board::ResetTilesRotations()
{
    // A board that is whole from the start would wait for taps that undo it.
    for (int deals = 0; deals < MaxDeals; ++deals)
    {
        for (Tile* tile : _tiles)
            tile->ResetTileRotation();
        // Another deal follows only if this one came out solved. The limit ends the loop even
        // where each deal does, and the last deal then stays.
        if (!IsCorrectlyAssembled()) return;
    }
}

bool Board::IsCorrectlyAssembled() const
{
    // Each set must match as a whole. With 0, 90 and the alternative 180, 270, tiles at 0, 270 fit
    // neither.
    return HasAngles(_boardModel.TilesRotations) ||
           (_boardModel.IsAlternativeExists && HasAngles(_boardModel.AlternativeRotations));
}

bool Board::HasAngles(const std::vector<float>& angles) const
{
    for (std::size_t index = 0; index < _tiles.size(); ++index)
    {
        // The comparison is exact. Too few angles count as a mismatch, while surplus ones are
        // ignored.
        if (index >= angles.size() || _tiles[index]->CurrentRotation() != angles[index]) return false;
    }
    return true;
}

} // namespace Tinmoor2::MiniGames::TilesPuzzle
