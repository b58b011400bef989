/*
 * Sets up its places from the config, finds a place for a tag by theme, and reports presses on its
 * own button as TagStashClickedEvent. The finish event locks the button, the places and their
 * tags.
 */
#include "game/minigames/bulletin/TagsStash.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/bulletin/TagPlace.h"
#include "game/minigames/bulletin/TearOffTag.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::TagsStash)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

void TagsStash::OnEnabled()
{
    Listen(_stashButton->clicked, &TagsStash::OnClicked);
    Listen(EventAggregator::Event<BulletinBoardPuzzleFinishEvent>::EventCallback, &TagsStash::OnPuzzleFinished);
}

void TagsStash::Initialize(const BulletinConfig& config)
{
    _stashButton->isInteractable = true;
    // Place and model are paired by index, so TagModels needs at least as many entries as there
    // are places.
    for (std::size_t index = 0; index < _tagPlaces.size(); ++index)
        _tagPlaces[index]->Initialize(config.TagModels[index]);
}

void TagsStash::PutTag(TearOffTag& tag)
{
    // A place of the right theme that is taken is skipped, so two tags of one theme need two
    // places.
    const auto place = std::ranges::find_if(
        _tagPlaces, [&](const auto& each)
        { return !each->InnerTag() && each->GetBulletinThemeType() == tag.GetBulletinThemeType(); });
    // When no place fits, the tag stays where it was.
    if (place != _tagPlaces.end()) (*place)->SetInnerTag(&tag);
}

void TagsStash::OnClicked()
{
    EventAggregator::Post(this, TagStashClickedEvent());
}

void TagsStash::OnPuzzleFinished(engine::Object*, const BulletinBoardPuzzleFinishEvent&)
{
    _stashButton->isInteractable = false;
    for (TagPlace* place : _tagPlaces)
        place->SetInteractable(false, false);
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
