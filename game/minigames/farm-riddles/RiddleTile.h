/*
 * Declares the tile, which carries its model and a link to the place it lies in, and the event
 * that announces a click on it. The formula reads the model through the tile, so the counts travel
 * with it when it moves.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/farm-riddles/RiddleBoardConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class TilePlace;

class RiddleTile : public engine::Component
{
    REFLECT(RiddleTile, engine::Component, _selectedScaleMultiplier)
    NEEDS(_tileButton, _tileImage)

public:
    const FarmRiddlesPuzzle::RiddleTileModel& RiddleTileModel() const { return _riddleTileModel; }
    void Initialize(const FarmRiddlesPuzzle::RiddleTileModel& model);

    TilePlace* CurrentPlace() const { return _currentPlace; }
    // Called from TilePlace::SetInnerTile, which sets the link in both directions; calling it
    // alone would leave the two sides at odds.
    void SetCurrentPlace(TilePlace* place) { _currentPlace = place; }

    void SetIsSelected(bool isSelected);
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    float _selectedScaleMultiplier = 1.1f;
    engine::Ref<engine::Button> _tileButton;
    engine::Ref<engine::Image> _tileImage;
    // A copy, so it doesn't depend on the board's list.
    FarmRiddlesPuzzle::RiddleTileModel _riddleTileModel;
    engine::Ref<TilePlace> _currentPlace;

    void OnClicked();
};

struct RiddleTileClickedEvent : Tinmoor2Event
{
    FarmRiddlesPuzzle::RiddleTile* RiddleTile;
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
