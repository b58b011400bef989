/*
 * Lets a test play the part of keyboard, mouse, stick and fingers by reporting their changes to
 * engine::input. The constructor first ties the input names that the game asks for to controls.
 * Tests then report a change and run a frame before they look at what came of it.
 */
#pragma once
#include "engine/input/Input.h"
#include "interaction/input/PlayerInput.h"
#include "tests/support/FrameworkTest.h"

/// A running game whose player uses the devices. Named inputs lie on keys.
class InputTest : public FrameworkTest
{
protected:
    Vel::PlayerInput& input = *Vel::KickStarter::playerInput();

    InputTest()
    {
        using enum engine::Control;
        engine::input.Define({
            Name("InteractionA", {Space}),
            Name("InteractionB", {Return}),
            Name("Horizontal", {Right, LeftStickRight}, {Left, LeftStickLeft}),
            Name("Vertical", {Up, LeftStickUp}, {Down, LeftStickDown}),
            Name("CursorHorizontal", {RightStickRight}, {RightStickLeft}),
            Name("CursorVertical", {RightStickUp}, {RightStickDown}),
            Name("Journal", {J}),
            Name("CycleCursors", {N}),
            Name("CycleCursorsBack", {P}),
            Name("DialogueOption3", {F3}),
        });
        Run(0.1); // until the scene's own start lets clicks through
    }

    // The second list holds the controls for the other direction: Right and Left together make one
    // axis. Without it the input has one direction.
    static engine::NamedInput Name(std::string name, std::vector<engine::Control> controls,
                                   std::vector<engine::Control> opposite = {})
    {
        engine::NamedInput input;
        input.name = std::move(name);
        input.controls = std::move(controls);
        input.opposite = std::move(opposite);
        return input;
    }

    static void Press(engine::Control control) { engine::input.Report(engine::ControlChange{control}); }
    static void Push(engine::Control control, float value)
    {
        engine::input.Report(engine::ControlChange{control, value});
    }
    // Letting go is a push with the value 0, for keys as well as for sticks.
    static void Release(engine::Control control) { Push(control, 0); }
    static void MoveTo(float x, float y) { engine::input.Report(engine::PointerMove{{x, y}}); }
    // The finger's number tells touches apart, so two at the same time need different ones.
    static void Touch(engine::TouchPhase phase, engine::Vector2 position = {100, 100}, int finger = 0)
    {
        engine::input.Report(engine::TouchReport{finger, phase, position});
    }
};
