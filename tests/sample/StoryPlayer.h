#pragma once
#include "engine/core/Random.h"
#include "tests/sample/SampleGame.h"

namespace Vel
{
class Hotspot;
} // namespace Vel

/// Plays the sample's story from wherever the game is: looks at what is on the screen, and does what comes next with a
/// finger.
class StoryPlayer : public SampleGame
{
protected:
    engine::Random dice;

    /// Until the boat is home. A player who is stuck fails the test.
    void PlayToTheEnd();
    /// What leads on from here. It may take more than one.
    void DoNext();
    static int GetStory();

    /// In frames as fast or slow as a machine may be.
    void Wait(double seconds);
    void Touch(engine::Vector2 place);

    // In pixels from the lower left
    static engine::Vector2 FindPlace(const engine::SceneObject& onCanvas);
    static engine::Vector2 FindPlace(const Vel::Hotspot& hotspot);

    /// He carries what the story has given him, no more and no less.
    void ExpectTheRightThings();

private:
    void PutAway();
    void LeaveMenu();
    void Answer();
    void GoTo(const Vel::Hotspot& thing);
    void WaitForWick();
};
