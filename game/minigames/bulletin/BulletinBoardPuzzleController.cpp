/*
 * Turns taps on tags, places, posters and the stash into moves of tags. The selected tag is the
 * state that the handlers share: without one, a tap on a poster's tag sends it back and a tap on a
 * stash tag selects it; with one, a tap says where it goes. Handlers that may have filled a poster
 * then check for the win, which drops the target poster and posts the finish event.
 */
#include "game/minigames/bulletin/BulletinBoardPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/bulletin/BulletinConfig.h"
#include "game/minigames/bulletin/Poster.h"
#include "game/minigames/bulletin/TagPlace.h"
#include "game/minigames/bulletin/TagsStash.h"
#include "game/minigames/bulletin/TearOffTag.h"
#include "game/minigames/bulletin/TreeSticker.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::BulletinBoardPuzzleController)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

namespace
{

using enum ListRule;
const bool needsLists = NeedLists(&BulletinBoardPuzzleController::StaticType,
                                  {
                                      {"_tagsStash._tagPlaces", NamesEvery, "TearOffTag"},
                                      {"_bulletinConfig.TagModels", OneForEach, "_tagsStash._tagPlaces"},
                                  });

} // namespace

void BulletinBoardPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<BulletinBoardPuzzleStartEvent>::EventCallback,
           &BulletinBoardPuzzleController::StartGame);
    Listen(EventAggregator::Event<TearOffTagClickedEvent>::EventCallback, &BulletinBoardPuzzleController::OnTagClicked);
    Listen(EventAggregator::Event<TagPlaceClickedEvent>::EventCallback, &BulletinBoardPuzzleController::OnPlaceClicked);
    Listen(EventAggregator::Event<PosterClickedEvent>::EventCallback, &BulletinBoardPuzzleController::OnPosterClicked);
    Listen(EventAggregator::Event<TagStashClickedEvent>::EventCallback, &BulletinBoardPuzzleController::OnStashClicked);
}

// --- The start ---

void BulletinBoardPuzzleController::StartGame(engine::Object*, const BulletinBoardPuzzleStartEvent&)
{
    ResetPuzzle();
}

void BulletinBoardPuzzleController::ResetPuzzle()
{
    // Deselect needs a selected tag, hence the check here.
    if (_previousTag) Deselect();
    for (Poster* poster : _posters)
    {
        // The poster has let go of these tags by the time the stash takes them, so none lies in
        // two places.
        for (TearOffTag* tag : poster->ResetPoster())
            _tagsStash->PutTag(*tag);
        poster->InitializePlaces();
    }
    // Comes after the loop, when the posters have given back their tags.
    _tagsStash->Initialize(*_bulletinConfig);
}

// --- The player's taps ---

void BulletinBoardPuzzleController::OnTagClicked(engine::Object*, const TearOffTagClickedEvent& eventData)
{
    TearOffTag& tag = *eventData.TearOffTag;
    const bool isOnPoster = tag.CurrentPlace()->GetTagPlaceType() == TagPlaceType::Poster;
    // With nothing selected, a tap on a poster's tag takes it down at once, without selecting it.
    if (!_previousTag && isOnPoster)
    {
        ReturnToStash(tag);
        _sound->Play(_bulletinConfig->TagToStashSound, false);
        return;
    }
    if (!_previousTag)
    {
        Select(tag);
        return;
    }
    // A second tap on the selected tag just drops the selection.
    if (_previousTag == &tag)
    {
        Deselect();
        _sound->Play(_bulletinConfig->TagToStashSound, false);
        return;
    }
    if (isOnPoster)
    {
        // The selected tag takes over this place, and the tapped one moves to the stash.
        PutSelectedTag(*tag.CurrentPlace());
        _sound->Play(_bulletinConfig->TagToStashSound, false);
    }
    else
    {
        Deselect();
        Select(tag);
    }
    CheckForWin();
}

void BulletinBoardPuzzleController::OnPlaceClicked(engine::Object*, const TagPlaceClickedEvent& eventData)
{
    if (!_previousTag) return;

    PutSelectedTag(*eventData.TagPlace);
    _sound->Play(_bulletinConfig->TagPutSound, false);
    CheckForWin();
}

void BulletinBoardPuzzleController::OnPosterClicked(engine::Object*, const PosterClickedEvent& eventData)
{
    if (!_previousTag) return;

    // Noted before the tag moves, because its old place is emptied afterwards, and only if the
    // poster had room. On a full poster the tag stays where it was and merely loses its selection.
    TagPlace* place = _previousTag->CurrentPlace();
    if (eventData.Poster->TryPutTag(*_previousTag))
    {
        place->SetInnerTag(nullptr);
        _sound->Play(_bulletinConfig->TagPutSound, false);
    }
    Deselect();
    CheckForWin();
}

void BulletinBoardPuzzleController::OnStashClicked(engine::Object*, const TagStashClickedEvent&)
{
    if (!_previousTag) return;

    // Must come before Deselect, which clears the reference used here.
    ReturnToStash(*_previousTag);
    Deselect();
}

void BulletinBoardPuzzleController::Select(TearOffTag& tag)
{
    _previousTag = &tag;
    tag.SetIsSelected(true);
    _sound->Play(_bulletinConfig->TagPickSound, false);
}

void BulletinBoardPuzzleController::Deselect()
{
    _previousTag->SetIsSelected(false);
    _previousTag = nullptr;
}

void BulletinBoardPuzzleController::ReturnToStash(TearOffTag& tag)
{
    // The tag must have a place. That place is emptied first, or it would still hold the tag once
    // the stash has it.
    tag.CurrentPlace()->SetInnerTag(nullptr);
    _tagsStash->PutTag(tag);
}

void BulletinBoardPuzzleController::PutSelectedTag(TagPlace& place)
{
    // Kept before the place is overwritten, and null if the place was empty. Say A is selected and
    // B lies here: A's old place is emptied, A goes in, and B goes to the stash, where A has just
    // left room.
    const engine::Ref<TearOffTag> displaced = place.InnerTag();
    _previousTag->CurrentPlace()->SetInnerTag(nullptr);
    place.SetInnerTag(_previousTag);
    if (displaced) _tagsStash->PutTag(*displaced);
    // Last, since the steps above still use the selected tag.
    Deselect();
}

// --- The end ---

void BulletinBoardPuzzleController::CheckForWin()
{
    // Full posters aren't enough: a single tag of the wrong theme on one of them holds back the
    // win.
    if (std::ranges::all_of(_posters, [](const auto& poster) { return poster->IsAssembled(); })) FinishPuzzle();
}

void BulletinBoardPuzzleController::FinishPuzzle()
{
    // The first poster marked as target falls. Without one, the puzzle still finishes.
    const auto target = std::ranges::find_if(_posters, [](const auto& poster) { return poster->IsPuzzleTarget(); });
    if (target != _posters.end())
    {
        _sound->Play(_bulletinConfig->PosterFallWinSound, false);
        (*target)->Fall(_posterFallTarget->transform.GetLocalPosition().y, _posterFallRotation, _posterFallTime);
    }
    // Posted while the poster is still falling; the posters answer it by refusing further taps.
    EventAggregator::Post(this, BulletinBoardPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
