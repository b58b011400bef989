/*
 * Sets up a scaled canvas with an event system and turns short calls into the input of a player.
 * Widgets are placed in units of the canvas, while touches and mouse moves take places on the
 * screen; ScreenPlaceOf leads from a widget to such a place. Input is first reported and then
 * followed by a frame, so that frame has passed when a call returns.
 */
#pragma once
#include "engine/canvas/Button.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/EventSystem.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Painter.h"
#include "engine/input/Input.h"
#include "tests/support/SceneTest.h"

/// A game with a canvas over the screen, whose player has fingers and a mouse. It is laid out for 1280x720.
class CanvasFixture : public SceneTest
{
protected:
    engine::Canvas& canvas = Add<engine::Canvas>("Canvas");

    CanvasFixture()
    {
        auto& scaler = canvas.Owner().AddComponent<engine::CanvasScaler>();
        scaler.scaling = engine::CanvasScaling::ScaleWithScreenSize;
        scaler.referenceResolution = {1280, 720};
        Add<engine::EventSystem>("EventSystem");
        RunFrame();
    }

    static void SetScreen(int width, int height) { engine::painter.OpenInMemory(width, height); }

    /// In units of the canvas, from its middle.
    template <class T>
    T& Add(engine::Vector2 place, engine::Vector2 size, engine::SceneObject* parent = nullptr)
    {
        // The object is named after the type of its component, so a test can tell the widgets
        // apart by kind.
        auto& object = AddObject(std::string(T::StaticType().GetShortName()));
        object.SetParent(parent ? parent : &canvas.Owner(), false);
        auto& rect = object.AddComponent<engine::RectTransform>();
        rect.SetSize(size);
        rect.SetAnchoredPosition(place);
        // Each widget already has its RectTransform from above, so a request for that type returns
        // it and adds no second one.
        if constexpr (std::is_same_v<T, engine::RectTransform>) return rect;
        else return object.AddComponent<T>();
    }
    using SceneTest::Add;

    engine::Button& AddButton(engine::Vector2 place, engine::Vector2 size = {100, 40},
                              engine::SceneObject* parent = nullptr)
    {
        return Add<engine::Image>(place, size, parent).Owner().template AddComponent<engine::Button>();
    }

    /// Where the player sees the middle of it.
    static engine::Vector2 ScreenPlaceOf(const engine::Component& component)
    {
        // Corners 0 and 2 lie opposite each other, so half their sum is the middle: (100, 200) and
        // (300, 240) give (200, 220).
        const auto corners = component.GetComponent<engine::RectTransform>()->GetWorldCorners();
        return engine::Vector2(corners[0] + corners[2]) / 2;
    }

    void Touch(engine::TouchPhase phase, engine::Vector2 place, int finger = 0)
    {
        engine::input.Report(engine::TouchReport{finger, phase, place});
        RunFrame();
    }
    void Tap(engine::Vector2 place)
    {
        // A tap takes four frames: one before the finger comes down, one for each phase, and one
        // after it.
        RunFrame();
        Touch(engine::TouchPhase::Began, place);
        Touch(engine::TouchPhase::Ended, place);
        RunFrame();
    }
    void Tap(const engine::Component& component) { Tap(ScreenPlaceOf(component)); }

    void MoveMouse(engine::Vector2 place)
    {
        engine::input.Report(engine::PointerMove{place});
        RunFrame();
    }
    void Press(engine::Control control)
    {
        engine::input.Report(engine::ControlChange{control});
        RunFrame();
        // The release gets a frame of its own. Reported together with the press, both changes
        // would fall into the same frame.
        engine::input.Report(engine::ControlChange{control, 0});
        RunFrame();
    }
    void Click(engine::Vector2 place, engine::Control button = engine::Control::MouseLeft)
    {
        // A change of a button carries no place, so the mouse has to be there before it is
        // pressed.
        MoveMouse(place);
        Press(button);
    }
};
