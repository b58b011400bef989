/*
 * Declares a stash that spreads tags over its places, and the event it posts when its button is
 * pressed. Initialize hands each place its theme, which PutTag then matches, so it has to run
 * first.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class BulletinConfig;
class TagPlace;
class TearOffTag;

class TagsStash : public engine::Component
{
    REFLECT(TagsStash, engine::Component, _tagPlaces, _stashButton)
    NEEDS(_tagPlaces, _stashButton)

public:
    void Initialize(const BulletinConfig& config);
    /// Into the first empty place of its theme.
    void PutTag(TearOffTag& tag);

protected:
    void OnEnabled() override;

private:
    // The order pairs places with the config's models and decides which empty place PutTag fills
    // first.
    std::vector<engine::Ref<TagPlace>> _tagPlaces;
    engine::Ref<engine::Button> _stashButton;

    void OnClicked();
    void OnPuzzleFinished(engine::Object* sender, const BulletinBoardPuzzleFinishEvent& eventData);
};

struct TagStashClickedEvent : Tinmoor2Event
{
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
