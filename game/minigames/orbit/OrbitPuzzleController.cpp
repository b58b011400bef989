/*
 * Runs a puzzle in which the player moves balls between a stash and spinning orbits until each
 * orbit holds a ball of the type its model asks for. A start event fades the puzzle in and only
 * then sets up orbits and stash, after which `OnFrame` begins its work. Taps move balls by way of
 * `_pressedBall`, the one ball in hand, and those that touch an orbit end in `CheckForWin`. That
 * check only sets the state; `OnFrame` acts on it and finishes the game. A hide event stops play
 * at once and empties the orbits after the fade.
 */
#include "game/minigames/orbit/OrbitPuzzleController.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/ColliderRaycaster.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "game/minigames/orbit/BallStash.h"
#include "game/minigames/orbit/Orbit.h"
#include "game/minigames/orbit/OrbitBall.h"
#include "game/minigames/orbit/OrbitSpriteFader.h"
#include "game/minigames/PuzzleLists.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::OrbitPuzzle::OrbitPuzzleController)

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

namespace
{

using enum ListRule;
// `NeedLists` runs while this constant is initialised. `ResetPuzzle` and `CheckForWin` use an
// orbit's index for `OrbitModels` too, hence one model for each orbit.
const bool needsLists =
    NeedLists(&OrbitPuzzleController::StaticType,
              {
                  {"_orbits._ballPlaces", Filled},
                  {"_orbitConfig.OrbitModels", OneForEach, "_orbits"},
                  {"_ballConfig.BallModels", OneForEach, "_orbits._ballPlaces"},
                  {"_ballConfig.BallModels.OrbitBallSprites", OneForEach, "_ballConfig.BallModels.OrbitBallStates"},
                  {"_ballStash._ballConfig.StashTypeIndexes", OneForEach, "_ballStash._ballPlaces"},
                  {"_ballStash._ballConfig.StashTypeIndexes", IndexesOf, "_ballStash._ballConfig.BallModels"},
              });

} // namespace

void OrbitPuzzleController::OnEnabled()
{
    Listen(EventAggregator::Event<OrbitPuzzleStartEvent>::EventCallback, &OrbitPuzzleController::StartGame);
    Listen(EventAggregator::Event<OrbitPuzzleHideEvent>::EventCallback, &OrbitPuzzleController::HideGame);
    Listen(EventAggregator::Event<OrbitBallClickedEvent>::EventCallback, &OrbitPuzzleController::OnBallClicked);
    Listen(EventAggregator::Event<OrbitClickedEvent>::EventCallback, &OrbitPuzzleController::OnOrbitClicked);
    Listen(EventAggregator::Event<StashClickedEvent>::EventCallback, &OrbitPuzzleController::OnStashClicked);
}

// --- Start and end ---

void OrbitPuzzleController::StartGame(engine::Object*, const OrbitPuzzleStartEvent&)
{
    TestStartPuzzle();
}

void OrbitPuzzleController::TestStartPuzzle()
{
    // Ends a fade that still runs. If that was the fade-out of `HideGame`, its `ResetOrbits` is
    // lost, but `ResetPuzzle` calls it as well.
    StopAllRoutines();
    StartRoutine(WaitRoutineExecution(_orbitSpriteFader->FadeIn(false), {this, &OrbitPuzzleController::ResetPuzzle}));
}

void OrbitPuzzleController::TestHidePuzzle()
{
    EventAggregator::Post(this, OrbitPuzzleHideEvent());
}

void OrbitPuzzleController::HideGame(engine::Object*, const OrbitPuzzleHideEvent&)
{
    // Cleared first, so the orbits stand still during the fade. A start whose fade-in isn't over
    // yet is cancelled below and never reaches `ResetPuzzle`.
    _isPlaying = false;
    StopAllRoutines();
    StartRoutine(WaitRoutineExecution(_orbitSpriteFader->FadeOut(false), {this, &OrbitPuzzleController::ResetOrbits}));
}

engine::Routine OrbitPuzzleController::WaitRoutineExecution(engine::Routine routine, engine::Reaction onFinish)
{
    co_await routine;
    onFinish();
}

void OrbitPuzzleController::ResetPuzzle()
{
    for (std::size_t index = 0; index < _orbits.size(); ++index)
        _orbits[index]->Initialize(_orbitConfig->OrbitModels[index], *_ballConfig);
    AddRaycaster();
    // It must know its kinds before the balls come back.
    _ballStash->InitializeStash();
    ResetOrbits();
    _isPlaying = true;
}

// Adds a raycaster only when the main camera has none. After a hide without a win this class
// hasn't removed the earlier one, and `_physics2DRaycaster` still refers to it.
void OrbitPuzzleController::AddRaycaster()
{
    engine::SceneObject& camera = engine::Camera::GetMain()->Owner();
    if (!camera.GetComponent<engine::ColliderRaycaster>())
        _physics2DRaycaster = &camera.AddComponent<engine::ColliderRaycaster>();
}

void OrbitPuzzleController::ResetOrbits()
{
    _orbitPuzzleState = OrbitPuzzleState::Idle;
    // The ball in hand sits on no orbit, so the loop below would miss it.
    if (_pressedBall) PutPressedBallToStash();
    for (Orbit* orbit : _orbits)
    {
        if (OrbitBall* ball = orbit->GetInnerBall()) TakeOffOrbit(*orbit, ball);
        orbit->SetIsOccupied(false);
    }
}

void OrbitPuzzleController::FinishPuzzle()
{
    for (Orbit* orbit : _orbits)
    {
        if (OrbitBall* ball = orbit->GetInnerBall()) ball->SetCurrentState(OrbitBallState::OrbitOn);
    }
    engine::Destroy(_physics2DRaycaster);
    EventAggregator::Post(this, OrbitPuzzleFinishedEvent());
}

// --- Every frame ---

void OrbitPuzzleController::OnFrame()
{
    if (!_isPlaying) return;

    SpinOrbits();
    // A solved puzzle goes on spinning, but nothing is counted or finished twice.
    if (_orbitPuzzleState == OrbitPuzzleState::Finish) return;

    CountCycles();
    if (_orbitPuzzleState != OrbitPuzzleState::Win) return;

    _sound->Play(_winSound, false);
    _orbitPuzzleState = OrbitPuzzleState::Finish;
    FinishPuzzle();
}

void OrbitPuzzleController::SpinOrbits()
{
    for (Orbit* orbit : _orbits)
        orbit->Spin(engine::clock.GetFrameTime(), _orbitCentre->transform);
}

void OrbitPuzzleController::CountCycles()
{
    if (_elapsedTime == 0) LogPuzzle("Cycle started");
    _elapsedTime += engine::clock.GetFrameTime();
    // With a cycle of 10 seconds, a frame that takes the sum from 9.99 to 10.01 ends it, and the
    // next starts from 0, not from 0.01.
    if (_elapsedTime < _spinCycleTime) return;

    LogPuzzle("Cycle ended, elapsed time: " + engine::ToText(_elapsedTime));
    _elapsedTime = 0;
}

// --- The player's taps ---

void OrbitPuzzleController::OnBallClicked(engine::Object*, const OrbitBallClickedEvent& eventData)
{
    OrbitBall* ball = eventData.OrbitBall;
    // `OrbitOff` means here that the ball lies on an orbit. It goes to the stash, and a ball in
    // hand takes its place: with A on the orbit and B in hand, A ends in the stash and B on the
    // orbit.
    if (ball->CurrentState() == OrbitBallState::OrbitOff)
    {
        Orbit* orbit = GetOrbitByBall(ball);
        if (!orbit) return;

        TakeOffOrbit(*orbit, ball);
        if (_pressedBall) PutPressedBallOn(*orbit);
        else _sound->Play(_putBallToStashSound, false);
        CheckForWin();
        return;
    }
    // Read before `PutPressedBallToStash` clears `_pressedBall`. A second tap on the ball in hand
    // only puts it back, while a tap on another one puts the first back and takes the new one.
    const bool wasPressed = _pressedBall == ball;
    if (_pressedBall)
    {
        PutPressedBallToStash();
        _sound->Play(_putBallToStashSound, false);
    }
    if (wasPressed) return;

    ball->SetCurrentState(OrbitBallState::Selected);
    _pressedBall = ball;
    _ballStash->PullBall(ball);
    _sound->Play(_takeBallSound, false);
}

void OrbitPuzzleController::OnOrbitClicked(engine::Object*, const OrbitClickedEvent& eventData)
{
    Orbit& orbit = *eventData.Orbit;
    OrbitBall* ball = orbit.GetInnerBall();
    if (ball) TakeOffOrbit(orbit, ball);
    if (_pressedBall) PutPressedBallOn(orbit);
    else if (ball) _sound->Play(_putBallToStashSound, false);
    CheckForWin();
}

void OrbitPuzzleController::OnStashClicked(engine::Object*, const StashClickedEvent&)
{
    if (!_pressedBall) return;

    PutPressedBallToStash();
    _sound->Play(_putBallToStashSound, false);
}

void OrbitPuzzleController::TakeOffOrbit(Orbit& orbit, OrbitBall* ball)
{
    orbit.PullBall(ball);
    _ballStash->PutBall(ball);
}

void OrbitPuzzleController::PutPressedBallOn(Orbit& orbit)
{
    orbit.PutBall(_pressedBall);
    _sound->Play(_putBallOnOrbitSound, false);
    _pressedBall = nullptr;
}

void OrbitPuzzleController::PutPressedBallToStash()
{
    _ballStash->PutBall(_pressedBall);
    _pressedBall = nullptr;
}

// Null when the ball is on no orbit, which makes `OnBallClicked` ignore the tap.
Orbit* OrbitPuzzleController::GetOrbitByBall(const OrbitBall* ball) const
{
    Orbit* found = nullptr;
    for (Orbit* orbit : _orbits)
    {
        if (orbit->GetInnerBall() == ball) found = orbit;
    }
    return found;
}

void OrbitPuzzleController::CheckForWin()
{
    // Assumes a win until an orbit is empty or holds the wrong type. As the state is worked out
    // anew each time, taking a ball off before the next frame withdraws a win.
    _orbitPuzzleState = OrbitPuzzleState::Win;
    for (std::size_t index = 0; index < _orbits.size(); ++index)
    {
        const OrbitBall* ball = _orbits[index]->GetInnerBall();
        if (!ball || ball->BallModel().orbitBallType != _orbitConfig->OrbitModels[index].correctBallType)
            _orbitPuzzleState = OrbitPuzzleState::Idle;
    }
}

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
