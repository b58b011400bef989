/*
 * Asks navigation engines for ways over a solid floor and checks that they lead around a hole or a
 * wall, and checks that a random marker spreads its places through a sphere. The two tests of ways
 * build their floor first, then call Open to choose the method and get the engine, and run a
 * moment before they ask for points. ExpectWayAroundHole walks along the returned points and tests
 * places between them.
 */
#include "characters/NPC.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/bodies/MeshCollider.h"
#include "engine/bodies/SphereCollider.h"
#include "engine/graphics/Mesh.h"
#include "engine/graphics/MeshRenderer.h"
#include "engine/navigation/NavMeshSurface.h"
#include "kernel/NavigationManager.h"
#include "kernel/SceneSettings.h"
#include "navigation/NavigationEngine.h"
#include "navigation/NavigationMesh.h"
#include "navigation/RandomMarker.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;
using engine::Vector3;

/// A floor around a square hole, from -5 to 5 with the hole from -1 to 1.
class SolidNavigationTest : public FrameworkTest
{
protected:
    SolidNavigationTest()
    {
        engine::layers.SetNames({"Default", "Ignore Raycast", "NavMesh"});
        settings->cameraPerspective = CameraPerspective::ThreeD;
    }

    // The method is put into the scene settings before OnAwake, as the engine returned is the one
    // the manager holds after that call.
    NavigationEngine& Open(Vel_NavigationMethod method)
    {
        SceneSettings& scene = *KickStarter::sceneSettings();
        scene.navigationMethod = method;
        KickStarter::navigationManager()->OnAwake(scene.navMesh);
        return *KickStarter::navigationManager()->navigationEngine;
    }

    // Stopping at 0.9 instead of 1 leaves a margin, so a way that runs along the edge of the hole
    // or just clips its corner still passes.
    static bool IsOverHole(const Vector3& place) { return std::abs(place.x) < 0.9f && std::abs(place.z) < 0.9f; }

    // A way holds the points to go to but not its start, so the first stretch is measured from
    // start. Two points are the least that can lead around the hole.
    static void ExpectWayAroundHole(const Vector3& start, const std::vector<Vector3>& way, const Vector3& target)
    {
        ASSERT_GE(way.size(), 2u);
        EXPECT_LT(Distance(way.back(), target), 0.3f);
        Vector3 from = start;
        for (const Vector3& to : way)
        {
            // On a stretch of 6 the samples lie 0.3 apart, so a line straight through the middle
            // of the hole would be caught several times.
            for (int part = 0; part <= 20; ++part)
                EXPECT_FALSE(IsOverHole(Lerp(from, to, static_cast<float>(part) / 20)));
            from = to;
        }
    }
};

TEST_F(SolidNavigationTest, AWayOverAMeshLeadsAroundItsHoles)
{
    auto& mesh = engine::resources.Create<engine::Mesh>();
    mesh.vertices = {{-5, 0, -5}, {5, 0, -5}, {5, 0, 5}, {-5, 0, 5}, {-1, 0, -1}, {1, 0, -1}, {1, 0, 1}, {-1, 0, 1}};
    // Two triangles for each side of the hole make a ring. None covers the square of the vertices
    // 4, 5, 6 and 7, and that is the hole.
    mesh.triangles = {0, 4, 1, 1, 4, 5, 1, 5, 2, 2, 5, 6, 2, 6, 3, 3, 6, 7, 3, 7, 0, 0, 7, 4};
    auto& floor = Add<engine::MeshCollider>("Floor");
    // Only the renderer is given the mesh. The collider has to take it over by the time ResetHoles
    // has returned.
    floor.Owner().AddComponent<engine::MeshRenderer>().mesh = &mesh;
    auto& area = floor.Owner().AddComponent<NavigationMesh>();
    KickStarter::sceneSettings()->navMesh = &area;
    NavigationEngine& navigation = Open(Vel_NavigationMethod::meshCollider);
    area.ResetHoles();
    EXPECT_EQ(floor.mesh, &mesh) << "what is seen stands in for it";
    Run(0.1);

    const Vector3 start{-3, 0, 0.2f};
    EXPECT_EQ(navigation.GetPointsArray(start, Vector3(-3, 0, 3), nullptr), (std::vector<Vector3>{{-3, 0, 3}}));
    ExpectWayAroundHole(start, navigation.GetPointsArray(start, Vector3(3, 0, 0.2f), nullptr), {3, 0, 0.2f});
    // The place is drawn at random, so one good answer would prove little.
    for (int time = 0; time < 50; ++time)
    {
        const Vector3 near = navigation.GetPointNear(start, 1, 6);
        EXPECT_FALSE(IsOverHole(near));
        EXPECT_LE(std::max(std::abs(near.x), std::abs(near.z)), 5.01f);
    }
}

TEST_F(SolidNavigationTest, TheEnginesOwnMeshLeadsAroundWalls)
{
    auto& floor = Add<engine::BoxCollider3D>("Floor");
    floor.size = {10, 0.2f, 10};
    floor.center = {0, -0.1f, 0};
    // The wall stands on the square from -1 to 1, where the other test has its hole, so the same
    // check serves for both.
    Add<engine::BoxCollider3D>("Wall").size = {2, 4, 2};
    NavigationEngine& navigation = Open(Vel_NavigationMethod::EngineNavigation);
    Run(0.1);
    const Vector3 start{-3, 0, 0.2f};
    const Vector3 target{3, 0, 0.2f};
    EXPECT_EQ(navigation.GetPointsArray(start, target, nullptr), (std::vector<Vector3>{target})); // no surface

    // No frame runs between this and the next query, so the surface has to count at once.
    Add<engine::NavMeshSurface>();
    ExpectWayAroundHole(start, navigation.GetPointsArray(start, target, nullptr), target);
}

TEST_F(SolidNavigationTest, ARandomMarkerIsAnywhereInItsSphere)
{
    auto& marker = Add<RandomMarker>("Marker");
    marker.Owner().AddComponent<engine::SphereCollider>().radius = 2;
    int octants = 0;
    for (int time = 0; time < 300; ++time)
    {
        const Vector3 place = marker.Position();
        EXPECT_LE(place.Length(), 2.001f);
        // The three signs make a number from 0 to 7, which picks a bit. With x and z above zero
        // and y below it, 1 + 4 = 5 sets the bit worth 32. Once all eight octants have been hit,
        // the bits add up to 255.
        octants |= 1 << ((place.x > 0) + 2 * (place.y > 0) + 4 * (place.z > 0));
    }
    EXPECT_EQ(octants, 255);
}
