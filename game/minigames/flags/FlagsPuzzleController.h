#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

class Flag;
class FlagConfig;
class FlagPlace;
class FlagStash;
class Rope;
struct FlagClickedEvent;
struct FlagPlaceClickedEvent;
struct StashClickedEvent;

/// A rope is filled with flags. Neighbours need the same colour or the same form.
class FlagsPuzzleController : public engine::Component
{
    REFLECT(FlagsPuzzleController, engine::Component, _flagConfig, _flagStash, _rope)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_flagConfig, _flagStash, _rope, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    engine::Ref<FlagConfig> _flagConfig;
    engine::Ref<FlagStash> _flagStash;
    engine::Ref<Rope> _rope;
    engine::Ref<Flag> _previousFlag; ///< the selected one, which lies in the stash
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const FlagsPuzzleStartEvent& eventData);
    void OnFlagClicked(engine::Object* sender, const FlagClickedEvent& eventData);
    void OnFlagPlaceClicked(engine::Object* sender, const FlagPlaceClickedEvent& eventData);
    void OnStashClicked(engine::Object* sender, const StashClickedEvent& eventData);
    void ResetPuzzle();
    void SetupPreset();

    void Select(Flag& flag);
    void Deselect();
    void HangSelectedFlag(const FlagPlace& place);
    void LogPreviousFlag() const;
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
