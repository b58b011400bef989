/*
 * Declares the controller that joins the configs, the orbits, the stash and the fader of the orbit
 * puzzle. The tap handlers and the frame loop share the state and `_pressedBall`: handlers change
 * them, and `OnFrame` turns a win into the finish. `_isPlaying` lets the frame work run from the
 * end of the fade-in until the hide event.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class AudioClip;
class ColliderRaycaster;
} // namespace engine

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::OrbitPuzzle
{

class BallConfig;
class BallStash;
class Orbit;
class OrbitBall;
class OrbitConfig;
class OrbitSpriteFader;
struct OrbitBallClickedEvent;
struct OrbitClickedEvent;
struct StashClickedEvent;

// `CheckForWin` switches between `Idle` and `Win`, and `OnFrame` goes on from `Win` to `Finish`. A
// reset returns to `Idle`.
enum class OrbitPuzzleState
{
    Idle,
    Win, ///< noticed in the next frame
    Finish
};

/// Balls that go round a centre, each on the orbit that is right for it.
class OrbitPuzzleController : public engine::Component
{
    REFLECT(OrbitPuzzleController, engine::Component, _orbitCentre, _orbitConfig, _ballConfig, _ballStash, _orbits,
            _spinCycleTime, _putBallOnOrbitSound, _takeBallSound, _putBallToStashSound, _winSound, _orbitSpriteFader)
    REFLECT_OPERATIONS(TestStartPuzzle, TestHidePuzzle)
    NEEDS(_orbitCentre, _orbitConfig, _ballConfig, _ballStash, _orbits, _orbitSpriteFader, _sound)

public:
    // For designers who try the puzzle out
    void TestStartPuzzle();
    void TestHidePuzzle();

protected:
    void OnEnabled() override;
    void OnFrame() override;

private:
    engine::Ref<engine::SceneObject> _orbitCentre;
    engine::Ref<OrbitConfig> _orbitConfig;
    engine::Ref<BallConfig> _ballConfig;
    engine::Ref<BallStash> _ballStash;
    // The position in the list picks the model in `_orbitConfig`, so reordering one means
    // reordering the other.
    std::vector<engine::Ref<Orbit>> _orbits;
    float _spinCycleTime = 10; ///< seconds between two lines in the log
    engine::Ref<engine::AudioClip> _putBallOnOrbitSound;
    engine::Ref<engine::AudioClip> _takeBallSound;
    engine::Ref<engine::AudioClip> _putBallToStashSound;
    engine::Ref<engine::AudioClip> _winSound;
    engine::Ref<OrbitSpriteFader> _orbitSpriteFader;
    engine::Ref<OrbitBall> _pressedBall; ///< in the player's hand
    OrbitPuzzleState _orbitPuzzleState = OrbitPuzzleState::Idle;
    // Seconds in the current cycle, for the log only; 0 makes the next count log a start.
    float _elapsedTime = 0;
    engine::Ref<engine::ColliderRaycaster> _physics2DRaycaster; ///< that it has given to the camera
    engine::Ref<Vel::Sound> _sound;
    bool _isPlaying = false;

    void StartGame(engine::Object* sender, const OrbitPuzzleStartEvent& eventData);
    void HideGame(engine::Object* sender, const OrbitPuzzleHideEvent& eventData);
    // Static, with both arguments by value: the coroutine holds what it needs while it waits.
    static engine::Routine WaitRoutineExecution(engine::Routine routine, engine::Reaction onFinish);
    void ResetPuzzle();
    void ResetOrbits();
    void AddRaycaster();
    void SpinOrbits();
    void CountCycles();

    void OnBallClicked(engine::Object* sender, const OrbitBallClickedEvent& eventData);
    void OnOrbitClicked(engine::Object* sender, const OrbitClickedEvent& eventData);
    void OnStashClicked(engine::Object* sender, const StashClickedEvent& eventData);
    void TakeOffOrbit(Orbit& orbit, OrbitBall* ball);
    // Needs a ball in `_pressedBall`, and an orbit that the caller has already emptied.
    void PutPressedBallOn(Orbit& orbit);
    void PutPressedBallToStash();
    Orbit* GetOrbitByBall(const OrbitBall* ball) const;
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::OrbitPuzzle
