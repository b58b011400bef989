/*
 * Lets the player fill the frames of a strip by tapping a tile and then a frame, or two framed
 * tiles to swap them. The tile and place handlers share _previousTile and _previousPlace, which
 * are set together on selection and cleared together by Deselect. A swap or a placement ends in
 * CheckForWin, which compares each tile's number with the index of its frame and either posts the
 * finish event or lets play go on.
 */
#include "game/minigames/story/StoryPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/story/StoryStash.h"
#include "game/minigames/story/StoryTile.h"
#include "game/minigames/story/StoryTilePlace.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StoryPuzzle::StoryPuzzleController)

namespace Tinmoor2::MiniGames::StoryPuzzle
{

void StoryPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<StoryPuzzleStartEvent>::EventCallback, &StoryPuzzleController::StartGame);
    Listen(EventAggregator::Event<StoryTileClickedEvent>::EventCallback, &StoryPuzzleController::OnStoryTileClicked);
    Listen(EventAggregator::Event<StoryTilePlaceClickedEvent>::EventCallback,
           &StoryPuzzleController::OnTilePlaceClicked);
}

void StoryPuzzleController::StartGame(engine::Object*, const StoryPuzzleStartEvent&)
{
    ResetPuzzle();
}

void StoryPuzzleController::ResetPuzzle()
{
    SetTilesInteractable(true);
}

void StoryPuzzleController::OnStoryTileClicked(engine::Object*, const StoryTileClickedEvent& eventData)
{
    StoryTile* tile = eventData.StoryTile;
    // Tested before the swap, because a framed tile tapped twice would otherwise be exchanged with
    // itself.
    if (_previousTile == tile)
    {
        Deselect();
        _sound->Play(_tilePutSound, false);
        return;
    }
    StoryTilePlace* place = tile->CurrentPlace();
    // A swap needs both tiles in frames. If either lies in the stash, the tap only moves the
    // selection to the tapped tile.
    if (_previousTile && place && _previousPlace)
    {
        // Each call overwrites what the place held, so neither has to be emptied first.
        place->SetInnerTile(_previousTile);
        _previousPlace->SetInnerTile(tile);
        Deselect();
        _sound->Play(_tilePutSound, false);
        CheckForWin();
        return;
    }
    if (_previousTile) Deselect();
    tile->SetIsSelected(true);
    _previousTile = tile;
    _previousPlace = place;
    _sound->Play(_tilePickSound, false);
}

void StoryPuzzleController::OnTilePlaceClicked(engine::Object*, const StoryTilePlaceClickedEvent& eventData)
{
    if (!_previousTile) return;

    eventData.TilePlace->SetInnerTile(_previousTile);
    _sound->Play(_tilePutSound, false);
    // Called for tiles from frames as well; for those the stash has nothing to remove.
    _storyStash->EjectStoryTile(_previousTile);
    // Null for a tile from the stash. Otherwise this makes the old frame tappable again; the tile
    // already belongs to the new one.
    if (_previousPlace) _previousPlace->SetInnerTile(nullptr);
    Deselect();
    if (_storyStash->TilesCount() == 0) _storyStash->Owner().SetActive(false);
    CheckForWin();
}

void StoryPuzzleController::Deselect()
{
    // Needs a selected tile, so callers test _previousTile first.
    _previousTile->SetIsSelected(false);
    _previousTile = nullptr;
    _previousPlace = nullptr;
}

void StoryPuzzleController::CheckForWin()
{
    // Tiles are locked during the check and unlocked only if the game goes on. After a win they
    // stay locked.
    SetTilesInteractable(false);
    std::vector<StoryTile*> misplaced;
    bool isFull = true;
    for (std::size_t index = 0; index < _tilePlaces.size(); ++index)
    {
        StoryTile* tile = _tilePlaces[index]->InnerTile();
        // With tiles 0, 2, 1 in the frames, those in frames 1 and 2 are misplaced. An empty frame
        // rules out a win but is no mistake.
        if (!tile) isFull = false;
        else if (tile->CorrectOrderNumber() != static_cast<int>(index)) misplaced.push_back(tile);
    }
    if (!isFull || !misplaced.empty())
    {
        SetTilesInteractable(true);
        // Wrong tiles are pointed out only once every frame is filled, so a half-finished strip
        // gives no hints.
        if (isFull) ShowWrongOrder(misplaced);
        return;
    }
    LogPuzzle("Puzzle finished");
    EventAggregator::Post(this, StoryPuzzleFinishEvent());
}

void StoryPuzzleController::ShowWrongOrder(const std::vector<StoryTile*>& misplaced)
{
    _sound->Play(_wrongOrderSound, false);
    for (StoryTile* tile : misplaced)
        tile->Wobble();
}

void StoryPuzzleController::SetTilesInteractable(bool isInteractable)
{
    for (const StoryTilePlace* place : _tilePlaces)
    {
        if (StoryTile* tile = place->InnerTile()) tile->SetInteractable(isInteractable);
    }
}

} // namespace Tinmoor2::MiniGames::StoryPuzzle
