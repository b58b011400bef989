/*
 * Runs one poster: it takes tags into its places, tells whether they match its theme, and falls
 * when told to. Fall notes the position and angles that ResetPoster later restores. The finish
 * event locks the sheet and the places, and a reset followed by InitializePlaces opens them again.
 */
#include "game/minigames/bulletin/Poster.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/bulletin/TagPlace.h"
#include "game/minigames/bulletin/TearOffTag.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::Poster)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

void Poster::OnEnabled()
{
    _posterButton = _posterSheet->GetComponent<engine::Button>();
    // A sheet without a button gets one, so the code after this can rely on it.
    if (!_posterButton) _posterButton = &_posterSheet->AddComponent<engine::Button>();
    Listen(_posterButton->clicked, &Poster::OnClicked);
    Listen(EventAggregator::Event<BulletinBoardPuzzleFinishEvent>::EventCallback, &Poster::OnPuzzleFinished);
}

std::vector<engine::Ref<TearOffTag>> Poster::ResetPoster()
{
    // Fall sets both tweens together, so the first stands for the pair. They are stopped before
    // the poster is hung up again, or they would go on moving it. Clearing them makes a second
    // reset skip this part.
    if (fall[0])
    {
        for (auto& tween : fall)
            std::exchange(tween, nullptr)->Stop();
        GetTransform().SetLocalPosition(hungPosition);
        GetTransform().SetLocalEuler(hungAngles);
    }
    if (_posterButton) _posterButton->isInteractable = true; // it comes when the poster is shown

    std::vector<engine::Ref<TearOffTag>> tags;
    for (TagPlace* place : _tagPlaces)
    {
        TearOffTag* tag = place->InnerTag();
        if (!tag) continue;

        tags.push_back(tag);
        // Both sides of the link are cut, the tag's and the place's, so the caller gets tags that
        // lie nowhere.
        tag->SetCurrentPlace(nullptr);
        place->SetInnerTag(nullptr);
    }
    return tags;
}

void Poster::InitializePlaces()
{
    for (TagPlace* place : _tagPlaces)
    {
        place->SetBulletinThemeType(_bulletinThemeType);
        // Undoes the lock that the finish of the last game put on the places.
        place->SetInteractable(true, true);
    }
}

bool Poster::TryPutTag(TearOffTag& tag)
{
    // Places fill in list order. A full poster returns false and leaves the tag alone; emptying
    // the tag's former place is up to the caller.
    const auto empty = std::ranges::find_if(_tagPlaces, [](const auto& place) { return !place->InnerTag(); });
    if (empty == _tagPlaces.end()) return false;

    (*empty)->SetInnerTag(&tag);
    return true;
}

bool Poster::IsAssembled() const
{
    return std::ranges::all_of(_tagPlaces,
                               [this](const auto& place)
                               {
                                   // An empty place fails the test just as a tag of another theme
                                   // does.
                                   const TearOffTag* tag = place->InnerTag();
                                   return tag && tag->GetBulletinThemeType() == _bulletinThemeType;
                               });
}

void Poster::Fall(float height, float degrees, float seconds)
{
    // Taken before the tweens start, while the poster still hangs straight from its setup.
    hungPosition = GetTransform().GetLocalPosition();
    hungAngles = GetTransform().GetLocalEuler();
    fall = {engine::TweenPositionY(GetTransform(), height, seconds),
            engine::TweenRotation(GetTransform(), {0, 0, degrees}, seconds)};
}

void Poster::OnClicked()
{
    LogPuzzle("Poster clicked");
    EventAggregator::Post(this, PosterClickedEvent{{}, this});
}

void Poster::OnPuzzleFinished(engine::Object*, const BulletinBoardPuzzleFinishEvent&)
{
    // The button exists by now, as OnEnabled gets it before it listens for this event.
    _posterButton->isInteractable = false;
    for (TagPlace* place : _tagPlaces)
        place->SetInteractable(false, false);
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
