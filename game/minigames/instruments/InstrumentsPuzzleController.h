#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/instruments/Instrument.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

class InstrumentsSoundController;
class Sailor;

enum class InstrumentsPuzzleStates
{
    Start,
    Reset, ///< the used tools are back home
    Idle,  ///< the player may tap
    InstrumentMovesToTakeout,
    HandMovesDown,
    HandMovesUp,
    CheckForCorrectSequence,
    Finish
};

/// A sailor repairs a battery with the tools that he is told to use. Their order matters.
class InstrumentsPuzzleController : public engine::Component
{
    REFLECT(InstrumentsPuzzleController, engine::Component, _instruments, _correctSequence, _sailor, _pickPlace,
            _repairPlace, _takeOutPlace)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_instruments, _sailor, _pickPlace, _repairPlace, _takeOutPlace, _soundController)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<Instrument>> _instruments; ///< the last one is the battery
    std::vector<InstrumentType> _correctSequence;
    engine::Ref<Sailor> _sailor;
    engine::Ref<engine::SceneObject> _pickPlace;    ///< in the sailor's hand
    engine::Ref<engine::SceneObject> _repairPlace;  ///< where the battery and the used tools lie
    engine::Ref<engine::SceneObject> _takeOutPlace; ///< from where the hand takes a tool
    std::vector<engine::Ref<Instrument>> _usedInstruments;
    engine::Ref<Instrument> _currentInstrument; ///< on its way
    engine::Ref<InstrumentsSoundController> _soundController;
    int visit = 0; ///< counts up with each start

    void StartGame(engine::Object* sender, const InstrumentsPuzzleStartEvent& eventData);
    void OnInstrumentClicked(engine::Object* sender, const InstrumentClickedEvent& eventData);
    void ResetPuzzle();
    void ChangeState(InstrumentsPuzzleStates state);
    /// Left undone when the player has left or begun anew by then.
    engine::Reaction Then(InstrumentsPuzzleStates state);

    void PrepareTable();
    void TakeInstrument();
    void CheckForWin();
    /// Whether those used so far are the first ones of the right order, and there are more to come.
    bool IsOrderUnderWay() const;
    void SendUsedInstrumentsHome(const engine::Reaction& onComplete);
    void SetInstrumentsInteractable(bool isInteractable);
    void FinishPuzzle();
    Instrument& Battery() const { return *_instruments.back(); }
};

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
