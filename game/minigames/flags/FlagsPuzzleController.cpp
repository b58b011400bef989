/*
 * Runs the flag puzzle from start to win. FlagsPuzzleStartEvent returns the flags to the stash and
 * hangs a random preset. Clicks then arrive as events and act on _previousFlag, the selected flag,
 * which stays in the stash until it is hung. Hanging it sends the occupant and neighbours that
 * don't match back to the stash, so a rope without gaps counts as solved. The win goes out as
 * FlagsPuzzleFinishEvent, on which the stash and the rope lock themselves.
 */
#include "game/minigames/flags/FlagsPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/flags/FlagPlace.h"
#include "game/minigames/flags/FlagStash.h"
#include "game/minigames/flags/Rope.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::FlagsPuzzleController)

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

namespace
{

using enum ListRule;
// Set during static initialisation. It states what the lists must fulfil, since the code indexes
// them without checks. If two entries of a preset shared a flagModelIndex, the second
// GetFlagByModel could return null, as the flag has left the stash. If they shared a
// ropePlaceIndex, the second flag would replace the first without returning it to the stash.
const bool needsLists =
    NeedLists(&FlagsPuzzleController::StaticType,
              {
                  {"_rope._flagPlaces + _flagStash._flagPlaces", NamesEvery, "FlagPlace"},
                  {"_flagStash._flagPlaces", NamesEvery, "Flag"},
                  {"_flagStash._flagPlaces", EachHolds, "Flag"},
                  {"_flagConfig.FlagModels", OneForEach, "_flagStash._flagPlaces"},
                  {"_flagConfig.RopePresets", Filled},
                  {"_flagConfig.RopePresets.PresetModels.ropePlaceIndex", DifferentIndexesOf, "_rope._flagPlaces"},
                  {"_flagConfig.RopePresets.PresetModels.flagModelIndex", DifferentIndexesOf, "_flagStash._flagPlaces"},
              });

} // namespace

void FlagsPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<FlagsPuzzleStartEvent>::EventCallback, &FlagsPuzzleController::StartGame);
    Listen(EventAggregator::Event<FlagClickedEvent>::EventCallback, &FlagsPuzzleController::OnFlagClicked);
    Listen(EventAggregator::Event<FlagPlaceClickedEvent>::EventCallback, &FlagsPuzzleController::OnFlagPlaceClicked);
    Listen(EventAggregator::Event<StashClickedEvent>::EventCallback, &FlagsPuzzleController::OnStashClicked);
}

// --- The start ---

void FlagsPuzzleController::StartGame(engine::Object*, const FlagsPuzzleStartEvent&)
{
    ResetPuzzle();
}

void FlagsPuzzleController::ResetPuzzle()
{
    if (_previousFlag) Deselect();
    // The order counts: flags go back before InitializeStash looks for them in their places, and
    // SetupPreset needs the inner flags that InitializeStash sets. On the first start the rope
    // holds no flags and the loop does nothing.
    for (Flag* flag : _rope->GetAllFlags())
    {
        _rope->PullFlag(*flag);
        _flagStash->PutFlag(*flag);
    }
    _flagStash->InitializeStash(*_flagConfig);
    SetupPreset();
    _rope->SetInteractable(true);
}

void FlagsPuzzleController::SetupPreset()
{
    const auto& presets = _flagConfig->RopePresets;
    const int drawn = engine::random.Range(0, static_cast<int>(presets.size()));
    for (const PresetModel& preset : presets[static_cast<std::size_t>(drawn)].PresetModels)
    {
        Flag* flag =
            _flagStash->GetFlagByModel(_flagConfig->FlagModels[static_cast<std::size_t>(preset.flagModelIndex)]);
        // Pulled first, so that the stash and the rope don't both hold the flag.
        _flagStash->PullFlag(*flag);
        _rope->PutFlagByIndex(static_cast<std::size_t>(preset.ropePlaceIndex), *flag);
    }
}

// --- The player's taps ---

void FlagsPuzzleController::OnFlagClicked(engine::Object*, const FlagClickedEvent& eventData)
{
    LogPuzzle("OnFlagClicked");
    LogPreviousFlag();

    Flag& flag = *eventData.Flag;
    const bool isOnRope = flag.CurrentFlagPlace == FlagPlaceType::Rope;
    // A flag can be taken down only while nothing is selected; with a selection, the same click
    // means an exchange.
    if (!_previousFlag && isOnRope)
    {
        _rope->PullFlag(flag);
        _flagStash->PutFlag(flag);
        _sound->Play(_flagConfig->FlagToStashSound, false);
        return;
    }
    if (!_previousFlag)
    {
        Select(flag);
        return;
    }
    if (_previousFlag == &flag)
    {
        Deselect();
        _sound->Play(_flagConfig->FlagToStashSound, false);
        return;
    }
    // The clicked flag is the occupant of its place, so HangSelectedFlag sends it to the stash and
    // the selected one takes over. GetPlaceByFlag finds a place as long as CurrentFlagPlace is
    // true to the rope.
    if (isOnRope) HangSelectedFlag(*_rope->GetPlaceByFlag(flag));
    else
    {
        Deselect();
        Select(flag);
    }
    CheckForWin();
}

void FlagsPuzzleController::OnFlagPlaceClicked(engine::Object*, const FlagPlaceClickedEvent& eventData)
{
    LogPuzzle("OnFlagPlaceClicked");
    LogPreviousFlag();
    if (!_previousFlag) return;

    if (eventData.FlagPlace->GetFlagPlaceType() == FlagPlaceType::Rope) HangSelectedFlag(*eventData.FlagPlace);
    CheckForWin();
}

void FlagsPuzzleController::OnStashClicked(engine::Object*, const StashClickedEvent&)
{
    LogPuzzle("OnStashClicked");
    LogPreviousFlag();
    if (_previousFlag) Deselect();
}

void FlagsPuzzleController::Select(Flag& flag)
{
    _previousFlag = &flag;
    flag.SetIsSelected(true);
    _sound->Play(_flagConfig->FlagPickSound, false);
}

void FlagsPuzzleController::Deselect()
{
    _previousFlag->SetIsSelected(false);
    _previousFlag = nullptr;
}

void FlagsPuzzleController::HangSelectedFlag(const FlagPlace& place)
{
    _flagStash->PullFlag(*_previousFlag);
    const Rope::Flags sentAway = _rope->PutFlag(place, *_previousFlag);
    _sound->Play(_flagConfig->FlagPutSound, false);
    // PutFlag has already taken these off the rope, but they belong to no place until the stash
    // takes them in.
    for (Flag* flag : sentAway)
        _flagStash->PutFlag(*flag);
    // Comes last because it clears _previousFlag, which the steps above still use.
    Deselect();
}

void FlagsPuzzleController::LogPreviousFlag() const
{
    if (!_previousFlag) return;

    const FlagModel& model = _previousFlag->FlagModel();
    LogPuzzle("previous flag: " + std::string(engine::NameOf(model.FlagColor)) + " " +
              std::string(engine::NameOf(model.FlagForm)));
}

// --- The end ---

void FlagsPuzzleController::CheckForWin()
{
    if (_rope->IsAssembled()) FinishPuzzle();
}

void FlagsPuzzleController::FinishPuzzle()
{
    _sound->Play(_flagConfig->WinSound, false);
    EventAggregator::Post(this, FlagsPuzzleFinishEvent());
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
