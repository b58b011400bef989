/*
 * Runs the sticker album by pairs of taps: the first selects a sticker, the second moves it, swaps
 * it, passes the selection on or drops it. Taps arrive as events, and their handlers share
 * _previousSticker and _previousPlace. Moves end in FinishMove, which clears the selection and
 * saves the formulas; taps on stickers and places then check for a win. A start event or a
 * finished load rebuilds the layout, first by emptying the formulas into the stash and then by
 * laying out what the repository remembers.
 */
#include "game/minigames/stickers/StickersPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "game/minigames/stickers/Formula.h"
#include "game/minigames/stickers/StashPage.h"
#include "game/minigames/stickers/Sticker.h"
#include "game/minigames/stickers/StickerPlace.h"
#include "game/minigames/stickers/StickersRepository.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickersPuzzleController)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

namespace
{

using enum ListRule;
// The call runs during static initialisation, and the constant exists to make it run. The paths
// are plain strings, so renaming one of these fields means changing the text here too; the
// compiler won't notice.
const bool needsLists = NeedLists(&StickersPuzzleController::StaticType,
                                  {
                                      {"_formulas._stickerPlaces", OneForEach, "3"},
                                      {"_stickerStash._stickerPlaces", NamesEvery, "Sticker"},
                                      {"_stickerConfig.StickerModels", OneForEach, "_stickerStash._stickerPlaces"},
                                  });

} // namespace

/// The places in the stash of stickers that the player finds elsewhere.
enum AbsentStickerIndex
{
    Heart = 0,
    Piano = 3,
    Tree = 4,
    Ball = 6,
    Cactus = 14
};

void StickersPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<StickersPuzzleStartEvent>::EventCallback, &StickersPuzzleController::StartGame);
    Listen(EventAggregator::Event<AddAbsentStickerEvent>::EventCallback,
           &StickersPuzzleController::OnAbsentStickerApplied);
    Listen(EventAggregator::Event<StickerClickedEvent>::EventCallback, &StickersPuzzleController::OnStickerClicked);
    Listen(EventAggregator::Event<StickerPlaceClickedEvent>::EventCallback, &StickersPuzzleController::OnPlaceClicked);
    Listen(EventAggregator::Event<StashPageClickedEvent>::EventCallback, &StickersPuzzleController::OnStashClicked);
    Listen(Vel::EventManager::OnFinishLoading, &StickersPuzzleController::OnFinishLoading);
}

// --- The start ---

void StickersPuzzleController::StartGame(engine::Object*, const StickersPuzzleStartEvent&)
{
    TestReset();
}

void StickersPuzzleController::OnFinishLoading(int)
{
    TestReset();
}

void StickersPuzzleController::TestReset()
{
    // The reset has to come first: SetSavedStickers looks the stickers up in the stash, and
    // ResetPuzzle is what brings them back there from the formulas.
    ResetPuzzle();
    SetSavedStickers();
}

void StickersPuzzleController::ResetPuzzle()
{
    // The selected look goes off before the pointer is dropped, as afterwards nothing here would
    // know which sticker to change.
    if (_previousSticker) _previousSticker->SetIsSelected(false);
    _previousSticker = nullptr;
    _previousPlace = nullptr;

    for (Formula* formula : _formulas)
    {
        for (Sticker* sticker : formula->ResetFormula())
            _stickerStash->PutSticker(sticker);
    }
    _stickerStash->InitializeStickers(*_stickerConfig, _stickersRepository->GetAddedStickers());
}

void StickersPuzzleController::SetSavedStickers()
{
    const std::vector<int> saved = _stickersRepository->GetPlacedStickers();
    // The smaller number guards both ways: a short list is not read past its end, and a long one
    // can't lead past the last formula.
    const int count =
        std::min(static_cast<int>(saved.size()), static_cast<int>(_formulas.size()) * Formula::placesCount);
    for (int index = 0; index < count; ++index)
    {
        Sticker* sticker = _stickerStash->GetSticker(saved[static_cast<std::size_t>(index)]);
        // A skipped entry still uses up its index, so an empty place doesn't shift the stickers
        // that come after it.
        if (!sticker) continue;

        // The saved list is flat, formula after formula. With a placesCount of 3, index 4 gives 4
        // / 3 = 1 and 4 % 3 = 1, the second place of the second formula.
        Formula& formula = *_formulas[static_cast<std::size_t>(index / Formula::placesCount)];
        formula.PutStickerToPlace(sticker, index % Formula::placesCount);
    }
}

// --- Stickers that the player finds ---

void StickersPuzzleController::OnAbsentStickerApplied(engine::Object*, const AddAbsentStickerEvent&)
{
    const int index = _stickersRepository->GetNewSticker();
    // The number comes from a variable and may not match a sticker; one that is negative or beyond
    // the models is ignored, and nothing is saved.
    if (index >= 0 && index < static_cast<int>(_stickerConfig->StickerModels.size())) AddSticker(index);
}

void StickersPuzzleController::AddSticker(int stickerIndex)
{
    _stickerStash->AddAbsentSticker(stickerIndex);
    _stickersRepository->SaveStickers(stickerIndex);
}

void StickersPuzzleController::AddHeart()
{
    AddSticker(Heart);
}

void StickersPuzzleController::AddPiano()
{
    AddSticker(Piano);
}

void StickersPuzzleController::AddTree()
{
    _stickerStash->AddAbsentSticker(Tree);
}

void StickersPuzzleController::AddBall()
{
    _stickerStash->AddAbsentSticker(Ball);
}

void StickersPuzzleController::AddCactus()
{
    _stickerStash->AddAbsentSticker(Cactus);
}

// --- The player's taps ---

void StickersPuzzleController::OnStickerClicked(engine::Object*, const StickerClickedEvent& eventData)
{
    Sticker& tapped = *eventData.Sticker;
    if (!tapped.CurrentPlace()) return; // before the start

    if (!_previousSticker)
    {
        Select(tapped);
        _sound->Play(_stickerConfig->StickerPickSound, false);
        return;
    }
    // A second tap on the same sticker puts it down where it was. No place has changed, so nothing
    // is saved.
    if (_previousSticker == &tapped)
    {
        tapped.SetIsSelected(false);
        _previousSticker = nullptr;
        _sound->Play(_stickerConfig->StickerPutSound, false);
        return;
    }
    // Two stickers of the stash aren't swapped. The selection passes to the tapped one, and the
    // formulas stay as they are.
    if (!_previousPlace->IsFormulaPage() && !tapped.CurrentPlace()->IsFormulaPage())
    {
        _previousSticker->SetIsSelected(false);
        Select(tapped);
        _sound->Play(_stickerConfig->StickerPutSound, false);
        CheckForWin();
        return;
    }
    Exchange(tapped);
    FinishMove();
    CheckForWin();
}

void StickersPuzzleController::Select(Sticker& sticker)
{
    sticker.SetIsSelected(true);
    _previousSticker = &sticker;
    _previousPlace = sticker.CurrentPlace();
}

void StickersPuzzleController::Exchange(Sticker& tapped)
{
    // What comes back to the stash lies down in its first free place.
    StickerPlace* tappedPlace = tapped.CurrentPlace();
    if (!tappedPlace->IsFormulaPage())
    {
        // The tapped sticker still occupies its place during this call, so the selected one goes
        // to another place that is free. Only then is the tapped place emptied.
        _stickerStash->PutSticker(_previousSticker);
        tappedPlace->SetInnerSticker(nullptr);
        _previousPlace->SetInnerSticker(&tapped);
        return;
    }
    tappedPlace->SetInnerSticker(_previousSticker);
    // Both places belong to formulas, so the two stickers change places directly and the stash
    // isn't involved.
    if (_previousPlace->IsFormulaPage())
    {
        _previousPlace->SetInnerSticker(&tapped);
        return;
    }
    // Emptied before the stash looks for room, so the tapped sticker can land in the place that
    // has just become free.
    _previousPlace->SetInnerSticker(nullptr);
    _stickerStash->PutSticker(&tapped);
}

void StickersPuzzleController::OnPlaceClicked(engine::Object*, const StickerPlaceClickedEvent& eventData)
{
    // The edge of a place can be tapped beside its sticker.
    if (!_previousSticker || eventData.StickerPlace->InnerSticker()) return;

    // The old place differs from the tapped one, which is known to be empty here. Emptying it
    // doesn't touch the sticker; the new place takes over its parent and its link.
    _previousPlace->SetInnerSticker(nullptr);
    eventData.StickerPlace->SetInnerSticker(_previousSticker);
    FinishMove();
    CheckForWin();
}

void StickersPuzzleController::OnStashClicked(engine::Object*, const StashPageClickedEvent&)
{
    if (!_previousSticker) return;

    // This also covers a sticker selected in the stash: its own place no longer counts as taken
    // when PutSticker looks for one.
    _previousPlace->SetInnerSticker(nullptr);
    _stickerStash->PutSticker(_previousSticker);
    FinishMove();
}

void StickersPuzzleController::FinishMove()
{
    _sound->Play(_stickerConfig->StickerPutSound, false);
    // The selected look isn't cleared here. For a sticker laid in a formula, SetInnerSticker has
    // already done that.
    _previousSticker = nullptr;
    _previousPlace = nullptr;
    SaveFormulas();
}

void StickersPuzzleController::SaveFormulas()
{
    std::vector<int> types;
    for (const Formula* formula : _formulas)
    {
        const std::vector<int> placed = formula->GetPlacedStickerTypes();
        // SetSavedStickers finds the formula and the place from the index alone, so the formulas
        // must be appended in their own order, each with one entry for every place, empty ones
        // included.
        types.insert(types.end(), placed.begin(), placed.end());
    }
    _stickersRepository->SavePlacedStickers(types);
}

bool StickersPuzzleController::CheckForWin()
{
    const bool isWon =
        std::ranges::all_of(_formulas, [](const auto& formula) { return formula->IsCorrectlyAssembled(); });
    if (isWon) FinishPuzzle();
    return isWon;
}

void StickersPuzzleController::FinishPuzzle()
{
    _sound->Play(_stickerConfig->WinSound, false);
    EventAggregator::Post(this, StickersPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
