#pragma once
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::StoryPuzzle
{

class StoryStash;
class StoryTile;
class StoryTilePlace;
struct StoryTileClickedEvent;
struct StoryTilePlaceClickedEvent;

/// A comic strip that the player puts in order.
class StoryPuzzleController : public engine::Component
{
    REFLECT(StoryPuzzleController, engine::Component, _storyStash, _tilePlaces, _tilePickSound, _tilePutSound,
            _wrongOrderSound)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_storyStash, _tilePlaces, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<StoryStash> _storyStash;
    std::vector<engine::Ref<StoryTilePlace>> _tilePlaces; ///< in the order of the story
    engine::Ref<engine::AudioClip> _tilePickSound;
    engine::Ref<engine::AudioClip> _tilePutSound;
    engine::Ref<engine::AudioClip> _wrongOrderSound;
    engine::Ref<StoryTile> _previousTile;       ///< the selected one
    engine::Ref<StoryTilePlace> _previousPlace; ///< where it comes from; none for the stash
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const StoryPuzzleStartEvent& eventData);
    void ResetPuzzle();
    void OnStoryTileClicked(engine::Object* sender, const StoryTileClickedEvent& eventData);
    void OnTilePlaceClicked(engine::Object* sender, const StoryTilePlaceClickedEvent& eventData);
    void Deselect();
    void CheckForWin();
    void ShowWrongOrder(const std::vector<StoryTile*>& misplaced);
    void SetTilesInteractable(bool isInteractable);
};

} // namespace Tinmoor2::MiniGames::StoryPuzzle
