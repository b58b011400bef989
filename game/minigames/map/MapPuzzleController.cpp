/*
 * Runs a map puzzle whose pieces are swapped by arrows and turned by clicks. A swap or turn locks
 * the pieces and arrows, saves the state and ends in CheckForWin, which either unlocks them or
 * fades the arrows and posts the finish event. ResetPuzzle fills the places from the save, or from
 * the config if the save doesn't fit, and has to come before any move, because later steps use the
 * fragments unchecked. isLocked tells AddNewFragment that a move is under way.
 */
#include "game/minigames/map/MapPuzzleController.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "events/EventManager.h"
#include "game/minigames/map/Arrows.h"
#include "game/minigames/map/FragmentPlace.h"
#include "game/minigames/map/MapFragment.h"
#include "game/minigames/map/MapFragmentsRepository.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapPuzzleController)

namespace Tinmoor2::MiniGames::MapPuzzle
{

namespace
{

using enum ListRule;
// The code below indexes the places with these values unchecked. Start indexes must also differ,
// or two models would go to one place and leave another without any.
const bool needsLists =
    NeedLists(&MapPuzzleController::StaticType,
              {
                  {"_fragmentPlaces", Filled},
                  {"_fragmentPlaces", EachHolds, "MapFragment"},
                  {"_arrows", NamesEvery, "Arrows"},
                  {"_arrows._arrowsModel.FragmentIndexFrom", IndexesOf, "_fragmentPlaces"},
                  {"_arrows._arrowsModel.FragmentIndexTo", IndexesOf, "_fragmentPlaces"},
                  {"_mapConfig.MapFragmentModels", AsManyAs, "_fragmentPlaces"},
                  {"_mapConfig.MapFragmentModels.StartFragmentIndex", DifferentIndexesOf, "_fragmentPlaces"},
              });

} // namespace

void MapPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<MapPuzzleStartEvent>::EventCallback, &MapPuzzleController::StartGame);
    Listen(EventAggregator::Event<MapFragmentTurnsEvent>::EventCallback, &MapPuzzleController::OnFragmentTurns);
    Listen(EventAggregator::Event<MapFragmentClickedEvent>::EventCallback, &MapPuzzleController::OnFragmentClicked);
    Listen(EventAggregator::Event<ArrowsClickedEvent>::EventCallback, &MapPuzzleController::OnArrowsClicked);
    Listen(EventAggregator::Event<AddAbsentFragmentEvent>::EventCallback,
           &MapPuzzleController::OnAbsentFragmentApplied);
    Listen(Vel::EventManager::OnFinishLoading, &MapPuzzleController::OnFinishLoading);
}

// --- The start ---

void MapPuzzleController::StartGame(engine::Object*, const MapPuzzleStartEvent&)
{
    TestResetPuzzle();
}

void MapPuzzleController::TestResetPuzzle()
{
    ResetPuzzle();
    if (!isTesting) return;

    // Starts at 1, so the piece that belongs in place 0 stays as its model or save has it.
    for (int index = 1; index < static_cast<int>(_fragmentPlaces.size()); ++index)
        AddFragment(index);
}

void MapPuzzleController::OnFinishLoading(int)
{
    ResetPuzzle();
}

void MapPuzzleController::ResetPuzzle()
{
    // Only the reaction is dropped, so that an old swap can't trigger CheckForWin after the reset;
    // the tween itself goes on.
    if (swap) swap->onComplete = {};
    if (!RestoreFragments())
    {
        for (const MapFragmentModel& model : _mapConfig->MapFragmentModels)
            _fragmentPlaces[static_cast<std::size_t>(model.StartFragmentIndex)]->Initialize(model);
    }
    for (Arrows* arrows : _arrows)
        arrows->Show();
    // Show and the fragments' own setup have unlocked the elements already; the flag is set to
    // match.
    isLocked = false;
}

bool MapPuzzleController::RestoreFragments()
{
    const std::vector<MapFragmentSaveModel> saved = _mapFragmentsRepository->GetSavedFragments();
    // With nothing saved the list is empty, and a save of 9 entries doesn't fit 12 places; both
    // fall back to the config.
    if (saved.size() != _fragmentPlaces.size()) return false;

    for (std::size_t index = 0; index < saved.size(); ++index)
    {
        const auto& models = _mapConfig->MapFragmentModels;
        // The entry's position gives the place, and CorrectFragmentIndex gives the model. If entry
        // 0 holds a 3, the fragment lying in place 0 is set up as the piece that belongs in 3.
        const auto model =
            std::ranges::find(models, saved[index].CorrectFragmentIndex, &MapFragmentModel::CorrectFragmentIndex);
        // Earlier places may be loaded by now, but ResetPuzzle then initializes them all from the
        // config.
        if (model == models.end()) return false;

        _fragmentPlaces[index]->InitializeFromLoad(*model, saved[index]);
    }
    return true;
}

// --- The player's taps ---

void MapPuzzleController::OnFragmentTurns(engine::Object*, const MapFragmentTurnsEvent&)
{
    // Comes before the tween starts, so no swap or other turn can overlap with it.
    SetElementsInteractable(false);
}

void MapPuzzleController::OnFragmentClicked(engine::Object*, const MapFragmentClickedEvent&)
{
    // Needed again, because OnTurned has just unlocked the fragment's own button.
    SetElementsInteractable(false);
    _mapFragmentsRepository->SaveFragments(_fragmentPlaces);
    _sound->Play(_mapConfig->FragmentRotateSound, false);
    CheckForWin();
}

void MapPuzzleController::OnArrowsClicked(engine::Object*, const ArrowsClickedEvent& eventData)
{
    if (!_fragmentPlaces.front()->InnerFragment()) return; // before the start

    SetElementsInteractable(false);
    const ArrowsModel& model = eventData.Arrows->ArrowsModel();
    SwapFragments(model.FragmentIndexFrom, model.FragmentIndexTo, model.FragmentSwapDuration,
                  {this, &MapPuzzleController::CheckForWin});
    // The pieces are still sliding, but the places have already exchanged them, and a save holds
    // places and not positions.
    _mapFragmentsRepository->SaveFragments(_fragmentPlaces);
}

void MapPuzzleController::SwapFragments(int indexFrom, int indexTo, float swapDuration, engine::Reaction onComplete)
{
    FragmentPlace& from = *_fragmentPlaces[static_cast<std::size_t>(indexFrom)];
    FragmentPlace& to = *_fragmentPlaces[static_cast<std::size_t>(indexTo)];
    // Both pieces are read before either place changes, or the second read would return the moved
    // one.
    MapFragment* moved = from.InnerFragment();
    MapFragment* displaced = to.InnerFragment();
    to.SetInnerFragment(moved);
    from.SetInnerFragment(displaced);
    _sound->Play(_mapConfig->FragmentsSwapSound, false);
    engine::TweenPosition(moved->GetTransform(), {}, swapDuration);
    // Both tweens last equally long, so one reaction is enough. This tween is kept so that a reset
    // can clear it.
    swap = engine::TweenPosition(displaced->GetTransform(), {}, swapDuration, std::move(onComplete));
}

void MapPuzzleController::SetElementsInteractable(bool isInteractable)
{
    isLocked = !isInteractable;
    for (const FragmentPlace* place : _fragmentPlaces)
    {
        // Absent pieces are passed over, or unlocking would make them clickable.
        if (place->InnerFragment()->IsPresent()) place->InnerFragment()->SetInteractable(isInteractable);
    }
    for (Arrows* arrows : _arrows)
        arrows->SetInteractable(isInteractable);
}

void MapPuzzleController::CheckForWin()
{
    for (std::size_t index = 0; index < _fragmentPlaces.size(); ++index)
    {
        const MapFragment& fragment = *_fragmentPlaces[index]->InnerFragment();
        // Place 2 is right when it holds the piece whose CorrectFragmentIndex is 2, found and at
        // its correct angle. The first place that fails unlocks the map and ends the check.
        const bool isRight = fragment.IsPresent() && fragment.CorrectFragmentIndex() == static_cast<int>(index) &&
                             fragment.IsCorrectRotation();
        if (!isRight)
        {
            SetElementsInteractable(true);
            return;
        }
    }
    // Nothing is unlocked on this path, so the lock set before the check outlasts the win.
    for (Arrows* arrows : _arrows)
        arrows->FadeOut();
    FinishPuzzle();
}

void MapPuzzleController::FinishPuzzle()
{
    LogPuzzle("Finish Puzzle");
    EventAggregator::Post(this, MapPuzzleFinishEvent());
}

// --- Fragments that the player finds ---

void MapPuzzleController::OnAbsentFragmentApplied(engine::Object*, const AddAbsentFragmentEvent&)
{
    // The player may have it before ever looking at the map.
    if (!_fragmentPlaces.front()->InnerFragment()) ResetPuzzle();

    const int index = _mapFragmentsRepository->GetNewFragment();
    // With 6 places, 5 is accepted while 6 and negative numbers are ignored.
    if (index >= 0 && index < static_cast<int>(_fragmentPlaces.size())) AddNewFragment(index);
}

void MapPuzzleController::AddNewFragment(int absentFragmentIndex)
{
    // The piece is added before saving, so that the save has it as present.
    AddFragment(absentFragmentIndex);
    TestSaveFragments();
    _sound->Play(_mapConfig->AddFragmentSound, false);
    if (isLocked) return; // the end of the move will tell

    // It may have been all that was missing.
    SetElementsInteractable(false);
    StartRoutine(CheckOnceTheScriptWaits());
}

engine::Routine MapPuzzleController::CheckOnceTheScriptWaits()
{
    // The map stays locked for this frame, and CheckForWin lifts the lock if something is still
    // wrong.
    co_await engine::NextFrame();
    CheckForWin();
}

void MapPuzzleController::AddFragment(int absentFragmentIndex)
{
    for (const FragmentPlace* place : _fragmentPlaces)
    {
        MapFragment& fragment = *place->InnerFragment();
        // The index names a piece and not a place: swaps may have put piece 4 in place 1, so the
        // places are searched.
        if (fragment.CorrectFragmentIndex() != absentFragmentIndex) continue;

        fragment.SetIsPresent(true);
        // Must follow SetIsPresent, which unlocks the piece even in the middle of a move.
        fragment.SetInteractable(!isLocked);
        return;
    }
}

void MapPuzzleController::TestSaveFragments()
{
    _mapFragmentsRepository->SaveFragments(_fragmentPlaces);
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
