#pragma once
#include "engine/app/Application.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Log.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/scene/Scenes.h"
#include "scripting/ActionList.h"
#include "tests/support/Rounds.h"
#include "tests/support/TemporaryFolder.h"
#include <functional>
#include <gtest/gtest.h>
#include <memory>

namespace Vel
{
class GVar;
}

/// Plays a scene of the game "sample". Each holds one puzzle: its "CloseUp", and the script "Play", which
/// starts it and waits until it is solved.
class PuzzleTest : public testing::Test
{
protected:
    engine::LogCapture log;
    TemporaryFolder folder;
    std::unique_ptr<engine::Application> game;
    engine::Ref<engine::SceneObject> closeUp;
    engine::Ref<Vel::ActionList> play;

    explicit PuzzleTest(std::string scene) : scene(std::move(scene)) { StartGame(); }
    ~PuzzleTest() override
    {
        for (const std::string& line : log.Lines())
            EXPECT_FALSE(line.starts_with("Warning:") || line.starts_with("Error:")) << line;
    }

    void Run(double seconds)
    {
        for (double passed = 0; passed < seconds - 1e-6; passed += engine::Application::fixedFrame)
            game->RunFrame(engine::Application::fixedFrame);
    }

    static engine::SceneObject& Find(const std::string& name)
    {
        engine::SceneObject* object = engine::scenes.FindObject(name);
        if (!object) throw std::runtime_error("There is no active object '" + name + "'");
        return *object;
    }
    template <class T>
    static T& Find(const std::string& name)
    {
        return *Find(name).GetComponent<T>();
    }

    /// With a finger, and then waits.
    void Tap(const engine::SceneObject& object, double seconds = 0)
    {
        const engine::Vector2 place(engine::Camera::GetMain()->WorldToScreen(object.transform.GetPosition()));
        CountTap();
        for (const engine::TouchPhase phase : {engine::TouchPhase::Began, engine::TouchPhase::Ended})
        {
            engine::input.Report(engine::TouchReport{0, phase, place});
            Run(engine::Application::fixedFrame);
        }
        if (taps == tapsToSolve) throw LastTap();
        Run(seconds);
    }
    void Tap(const std::string& name, double seconds = 0) { Tap(Find(name), seconds); }

    /// What the close-up remembers.
    Vel::GVar& Variable(int id) const;

    bool IsSolved() const { return !play->AreActionsRunning(); }

    virtual void Leave()
    {
        play->Kill();
        closeUp->SetActive(false);
    }
    /// From the cabinet, where what was solved before is over.
    void Enter();

    /// "Play" begins anew, and sends this event where it would send the start.
    void SendAndWait(const std::string& list, const std::string& event);

    /// The player goes back to the cabinet at this moment, right after the last move.
    void ExpectSolvedOnTheWayOut();

    /// It is solved by this in a new game, whatever the player does right after the last tap.
    void ExpectTheLastTapToCount(const std::function<void()>& solve);

    /// A careless player taps anything at any moment, leaves, comes back, and loads what was saved before. Now and then
    /// the game is saved, and goes on in another program, or the player taps before the puzzle starts. After that the
    /// puzzle has started anew.
    void Disturb(int seed);

private:
    struct LastTap
    {
    };

    std::string scene;
    int taps = 0;
    int tapsBeforeItCounts = 0;
    int tapsToSolve = 0; ///< the last of them throws; 0 plays on

    void CountTap();
    bool CountsAsSolved() const;
    void LeaveForTheTitle();

    void StartGame(bool isPaused = false);
    /// A script may fade in, pause or speak before it starts the puzzle that it has shown. This happens meanwhile.
    void StartLate(const std::function<void()>& act);
    void DecoratePlaces() const;
    void GoOnAnotherDay();
    std::string GetMemory() const;
};
