/*
 * Walks a capsule-shaped character over floors, walls, steps and slopes and checks where it ends
 * up. The fixture sets up the walker and its floor before each test. Walk then turns a velocity
 * into one Move per frame, always with a downward part, since the ground is only noticed by moving
 * against it.
 */
#include "engine/bodies/CharacterController.h"
#include "engine/bodies/BoxCollider3D.h"
#include "engine/scene/Transform.h"
#include "tests/support/SceneTest.h"

using namespace engine;

class CharacterControllerTest : public SceneTest
{
protected:
    CharacterController& walker = AddWalker();

    static CharacterController& AddWalker()
    {
        auto& walker = Add<CharacterController>("Walker");
        walker.radius = 0.3f;
        walker.height = 1.8f;
        walker.center = {0, 0.9f, 0};
        walker.GetTransform().SetPosition({0, 0.01f, 0});
        AddBox({0, -0.5f, 0}, {40, 1, 40});
        return walker;
    }

    static BoxCollider3D& AddBox(Vector3 position, Vector3 size, float tilt = 0)
    {
        auto& box = Add<BoxCollider3D>("Box");
        box.size = size;
        box.GetTransform().SetPosition(position);
        box.GetTransform().SetEuler({0, 0, tilt});
        return box;
    }

    /// With its weight.
    Vector3 Walk(Vector3 velocity, double seconds = 1)
    {
        // Calls Move once per frame, so a second of walking is split into many short moves.
        for (double time = 0; time < seconds; time += engine::Application::fixedFrame)
        {
            // Move takes a distance, hence the factor of the frame's length. The 2 units per
            // second downwards press the walker onto the ground.
            walker.Move((velocity - Vector3::Up * 2) * static_cast<float>(engine::Application::fixedFrame));
            RunFrame();
        }
        return walker.GetTransform().GetPosition();
    }
};

TEST_F(CharacterControllerTest, StandsOnTheGround)
{
    EXPECT_NEAR(Walk({}).y, 0, 0.02f);
    EXPECT_TRUE(walker.IsGrounded());
    EXPECT_EQ(walker.GetVelocity().y, 0);

    walker.Move({0, 3, 0});
    EXPECT_FALSE(walker.IsGrounded());
    EXPECT_NEAR(Walk({}, 3).y, 0, 0.02f);
}

TEST_F(CharacterControllerTest, SlidesAlongWalls)
{
    AddBox({2, 1, 0}, {1, 4, 10});
    const Vector3 end = Walk({2, 0, 1}, 2);
    // The wall's side is at 1.5, and the walker's centre stays its radius of 0.3 away. The way
    // along z goes on at full speed.
    EXPECT_NEAR(end.x, 1.5f - 0.3f, 0.03f);
    EXPECT_NEAR(end.z, 2, 0.1f);
}

TEST_F(CharacterControllerTest, ClimbsStepsButNotWalls)
{
    AddBox({2, 0.1f, 0}, {2, 0.2f, 4});
    Vector3 end = Walk({2, 0, 0});
    EXPECT_NEAR(end.x, 2, 0.1f);
    EXPECT_NEAR(end.y, 0.2f, 0.03f);

    AddBox({4, 0.5f, 0}, {2, 1, 4});
    end = Walk({2, 0, 0}, 2);
    // The block begins at x = 3 and is 0.8 higher than the step, too much to climb, so the walker
    // stops at 3 - 0.3 = 2.7.
    EXPECT_NEAR(end.x, 2.7f, 0.05f);
}

TEST_F(CharacterControllerTest, WalksUpGentleSlopesOnly)
{
    AddBox({5, 0, 0}, {10, 0.2f, 10}, 30);
    // Leans the other way at 70 degrees, so walking left meets a steep slope.
    AddBox({-5, 0, 0}, {10, 0.2f, 10}, -70);
    EXPECT_GT(Walk({3, 0, 0}, 2).y, 0.5f);
    EXPECT_TRUE(walker.IsGrounded());

    walker.GetTransform().SetPosition({0, 0.01f, 0});
    Walk({}, 0.2);
    EXPECT_LT(Walk({-3, 0, 0}, 2).y, 0.4f);
}
