#pragma once
#include "engine/input/Input.h"
#include "tests/sample/StoryPlayer.h"

/// A player who does anything at any moment.
class RandomPlayer : public StoryPlayer
{
protected:
    std::vector<std::string> acts;

    /// From the title. What is done depends on the seed alone.
    void StartAtRandom(int seed);
    void PlayAtRandom(int seed, int count);
    void ExpectNoComplaint() const;
    void PrintActsOfFailure() const;

private:
    using enum engine::TouchPhase;
    std::vector<engine::Control> held;

    void Report(engine::InputEvent event) { engine::input.Report(std::move(event)); }
    template <class T>
    const T& Choose(const std::vector<T>& from)
    {
        return from[static_cast<std::size_t>(dice.Range(0, static_cast<int>(from.size())))];
    }

    engine::Vector2 ChoosePlace();
    engine::Control ChooseControl();
    void Act();
    void Tap(int finger, engine::Vector2 place);
    void Drag();
    void Press();
    void Click();
    void ChangeScreen();
};
