/*
 * Gives movement tests a ready player, input and ground. The constructor names the layers and
 * controls, picks 2D point and click, and builds a polygon as navigation mesh before it hands that
 * mesh to the navigation manager. Tests then steer with the mouse or a held key, read the place,
 * and bring the player back between tries.
 */
#pragma once
#include "characters/Player.h"
#include "engine/graphics/Camera.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/NavigationMesh.h"
#include "tests/interaction/InputTest.h"

/// A player in the middle of a ground that ends four units to each side and two above and below.
class PlayerMovementTest : public InputTest
{
protected:
    Vel::Player& player = AddPlayer({});

    PlayerMovementTest()
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "NavMesh"});
        engine::input.Define({Name("Horizontal", {engine::Control::Right}, {engine::Control::Left}),
                              Name("Vertical", {engine::Control::Up}, {engine::Control::Down}),
                              Name("Run", {engine::Control::LeftShift}), Name("Jump", {engine::Control::J})});
        settings->cameraPerspective = Vel::CameraPerspective::TwoD;
        settings->movementMethod = Vel::MovementMethod::PointAndClick;
        settings->walkableClickRange = 0.1f;

        auto& polygon = Add<engine::PolygonCollider>("Ground");
        polygon.SetPathCount(1);
        // The corners span 8 by 4 units around the origin, so a click at (5, 0) falls one unit
        // outside.
        polygon.SetPath(0, {{-4, -2}, {4, -2}, {4, 2}, {-4, 2}});
        polygon.isTrigger = true;
        auto& ground = polygon.Owner().AddComponent<Vel::NavigationMesh>();
        Vel::SceneSettings& scene = *Vel::KickStarter::sceneSettings();
        scene.navigationMethod = Vel::Vel_NavigationMethod::PolygonCollider;
        scene.navMesh = &ground;
        Vel::KickStarter::navigationManager()->OnAwake(&ground);
        Run(0.2);
    }

    static void Point(engine::Vector2 place)
    {
        // The pixel holds for where the camera stands now, so a place must be pointed at again
        // once the camera has moved.
        const engine::Vector3 pixel = Vel::KickStarter::CameraMain()->WorldToScreen(place);
        MoveTo(pixel.x, pixel.y);
    }
    void Click(engine::Vector2 place)
    {
        Point(place);
        Run(0.1);
        Press(engine::Control::MouseLeft);
        // One frame passes with the button down, so the press and the release aren't seen in the
        // same frame.
        RunFrame();
        Release(engine::Control::MouseLeft);
        Run(0.1);
    }
    void Hold(engine::Control control, double seconds)
    {
        Press(control);
        Run(seconds);
        Release(control);
        Run(0.1);
    }

    engine::Vector2 Place() const { return engine::Vector2(player.GetTransform().GetPosition()); }
    void Return()
    {
        // Path and movement end before the teleport, so that nothing left over leads the player
        // away from the origin.
        player.EndPath();
        player.Halt();
        player.Teleport({});
    }
};
