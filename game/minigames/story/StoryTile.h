#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::StoryPuzzle
{

class StoryTilePlace;

/// A picture of the story.
class StoryTile : public engine::Component
{
    REFLECT(StoryTile, engine::Component, _correctOrderNumber, _selectedScaleMultiplier, _currentPlace)
    NEEDS(_tileButton)

public:
    int CorrectOrderNumber() const { return _correctOrderNumber; }

    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool isSelected);

    StoryTilePlace* CurrentPlace() const { return _currentPlace; }
    /// Puts it there.
    void SetCurrentPlace(StoryTilePlace* place);

    void SetInteractable(bool isInteractable);
    /// It doesn't belong where it is.
    void Wobble();

protected:
    void OnEnabled() override;

private:
    int _correctOrderNumber = 0; ///< the frame where it belongs, from 0
    float _selectedScaleMultiplier = 1.1f;
    engine::Ref<engine::Button> _tileButton;
    bool _isSelected = false;
    engine::Ref<StoryTilePlace> _currentPlace; ///< none in the stash

    void OnClicked();
};

struct StoryTileClickedEvent : Tinmoor2Event
{
    StoryPuzzle::StoryTile* StoryTile;
};

} // namespace Tinmoor2::MiniGames::StoryPuzzle
