/*
 * Builds the scene in which the 2D navigation tests run: one ground, holes in it and characters on
 * it. The constructor puts up the ground, a test may then add holes or swap the outline, and Open
 * hands the result to the navigation manager and returns the engine it has made. Holes added later
 * need a call that takes them in.
 */
#pragma once
#include "characters/NPC.h"
#include "engine/shapes/CircleCollider.h"
#include "engine/shapes/PolygonCollider.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/NavigationEngine.h"
#include "navigation/NavigationMesh.h"
#include "navigation/Paths.h"
#include "tests/support/FrameworkTest.h"

/// A 2D scene whose ground is a polygon, from (-10, -5) to (10, 5) unless a test says otherwise.
class GroundTest : public FrameworkTest
{
protected:
    using Outline = engine::Region::Path;

    Vel::NavigationMesh* ground = nullptr;

    GroundTest()
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "NavMesh"});
        settings->cameraPerspective = Vel::CameraPerspective::TwoD;
        ground = &AddGround(Box({}, 10, 5));
        ground->characterEvasion = Vel::CharacterEvasion::None;
    }

    // Corners run counter-clockwise from the lower left: Box({}, 1, 2) gives (-1, -2), (1, -2),
    // (1, 2), (-1, 2).
    static Outline Box(engine::Vector2 center, float halfWidth, float halfHeight)
    {
        return {center + engine::Vector2(-halfWidth, -halfHeight), center + engine::Vector2(halfWidth, -halfHeight),
                center + engine::Vector2(halfWidth, halfHeight), center + engine::Vector2(-halfWidth, halfHeight)};
    }

    static engine::PolygonCollider& AddPolygon(const std::string& name, Outline outline)
    {
        auto& polygon = Add<engine::PolygonCollider>(name);
        polygon.SetPathCount(1);
        polygon.SetPath(0, std::move(outline));
        polygon.isTrigger = true;
        return polygon;
    }

    static Vel::NavigationMesh& AddGround(Outline outline)
    {
        return AddPolygon("Ground", std::move(outline)).Owner().AddComponent<Vel::NavigationMesh>();
    }

    // The hole is merely put in the list. Add it before Open, or call ResetHoles afterwards, as
    // the tests do.
    void AddHole(Outline outline)
    {
        ground->polygonColliderHoles.emplace_back(&AddPolygon("Hole", std::move(outline)));
    }

    /// As at the start of the scene.
    Vel::NavigationEngine& Open(Vel::Vel_NavigationMethod method = Vel::Vel_NavigationMethod::PolygonCollider)
    {
        // Method and mesh are set before OnAwake, and the engine is read after it. A test may call
        // Open again to go on with another method.
        Vel::SceneSettings& scene = *Vel::KickStarter::sceneSettings();
        scene.navigationMethod = method;
        scene.navMesh = ground;
        Vel::KickStarter::navigationManager()->OnAwake(ground);
        return *Vel::KickStarter::navigationManager()->navigationEngine;
    }

    // With a radius of 0 the character gets no collider.
    static Vel::NPC& AddCharacter(engine::Vector2 position, float radius = 0)
    {
        engine::SceneObject& object = AddObject("Walker");
        object.transform.SetPosition(position);
        if (radius > 0) object.AddComponent<engine::CircleCollider>().SetRadius(radius);
        return object.AddComponent<Vel::NPC>();
    }

    static engine::Vector2 PlaceOf(const Vel::Char& character)
    {
        return engine::Vector2(character.GetTransform().GetPosition());
    }
};
