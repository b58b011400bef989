/*
 * Checks the ways between world, screen and viewport, and the choice of the main camera. Expected
 * pixels are worked out by hand for simple cameras, while the turned and shifted ones are checked
 * by going to the screen and back. A screen point carries the distance in front of the camera as
 * its z, without which the way back would not be determined.
 */
#include "engine/graphics/Camera.h"
#include "engine/graphics/Painter.h"
#include "engine/scene/Transform.h"
#include "tests/support/SceneTest.h"

using namespace engine;

namespace
{

/// A screen of 1280 by 720.
class CameraTest : public SceneTest
{
protected:
    static void ExpectNear(const Vector3& found, const Vector3& expected, float tolerance)
    {
        EXPECT_NEAR(found.x, expected.x, tolerance);
        EXPECT_NEAR(found.y, expected.y, tolerance);
        EXPECT_NEAR(found.z, expected.z, tolerance);
    }
};

} // namespace

TEST_F(CameraTest, AnOrthographicScreenPointHasItsOriginAtTheLowerLeft)
{
    Camera& camera = Add<Camera>();
    camera.GetTransform().SetPosition({10, 20, -10});
    // Half the visible height, so 7.2 units fill 720 pixels at 100 pixels per unit. The point (11,
    // 22) is 1 right of and 2 above the camera, at 640 + 100 and 360 + 200, and its z is 5 + 10 =
    // 15.
    camera.size = 3.6f;

    ExpectNear(camera.WorldToScreen({10, 20, 0}), {640, 360, 10}, 1e-2f);
    ExpectNear(camera.WorldToScreen({11, 22, 5}), {740, 560, 15}, 1e-2f);
    ExpectNear(camera.ScreenToWorld({0, 0, 10}), {3.6f, 16.4f, 0}, 1e-3f);
}

TEST_F(CameraTest, PerspectiveSeesByItsFieldOfView)
{
    Camera& camera = Add<Camera>();
    camera.isOrthographic = false;
    // The angle is the vertical one: at distance 10 the upper edge is 10 units up, so a unit is 36
    // pixels and x = -5 lands on 640 - 180 = 460.
    camera.fieldOfView = 90;

    ExpectNear(camera.WorldToScreen({0, 10, 10}), {640, 720, 10}, 1e-2f);
    ExpectNear(camera.WorldToScreen({-5, 0, 10}), {460, 360, 10}, 1e-2f);
    EXPECT_LT(camera.WorldToScreen({0, 0, -1}).z, 0) << "behind the camera";

    camera.isPhysical = true;
    // Half a screen height moves the picture down by 360 pixels, from 720 to 360.
    camera.lensShift = {0, 0.5f};
    ExpectNear(camera.WorldToScreen({0, 10, 10}), {640, 360, 10}, 1e-2f);
}

TEST_F(CameraTest, EveryWayToTheScreenLeadsBack)
{
    Camera& camera = Add<Camera>();
    camera.SetEnabled(false); // answers all the same
    camera.GetTransform().SetPosition({3, -2, 5});
    camera.GetTransform().SetEuler({20, 130, 10});
    camera.viewport = {0.5f, 0.25f, 0.4f, 0.5f};
    // Given relative to the camera, so that it stays 12 units in front however the camera is
    // turned.
    const Vector3 point = camera.GetTransform().ToWorld({1.5f, -0.7f, 12});

    for (const bool isOrthographic : {true, false})
    {
        camera.isOrthographic = isOrthographic;
        for (const bool isShifted : {false, true})
        {
            // Drops the matrix set in the round before, which GetProjection would otherwise hand
            // back.
            camera.ResetProjection();
            if (isShifted)
            {
                Matrix4 shifted = camera.GetProjection();
                // Column 3 is a constant offset. In perspective the offset must grow with depth to
                // survive the division by it, hence column 2.
                shifted(0, isOrthographic ? 3 : 2) += 0.3f;
                camera.SetProjection(shifted);
            }
            const Vector3 onScreen = camera.WorldToScreen(point);
            ExpectNear(camera.ScreenToWorld(onScreen), point, 1e-2f);
            ExpectNear(camera.ViewportToWorld(camera.WorldToViewport(point)), point, 1e-2f);
            ExpectNear(camera.ViewportToScreen(camera.ScreenToViewport(onScreen)), onScreen, 1e-2f);

            const Ray ray = camera.GetScreenRay(Vector2(onScreen));
            // Measured from the ray's own origin, since orthographic rays do not start at one
            // common point. It holds only for a direction of length 1.
            ExpectNear(ray.At(Distance(ray.origin, point)), point, 1e-2f);
        }
    }
}

TEST_F(CameraTest, TheMainCameraIsTheFirstEnabledOneWithTheTag)
{
    EXPECT_EQ(Camera::GetMain(), nullptr);
    Add<Camera>("Other");
    Camera& first = Add<Camera>();
    Camera& second = Add<Camera>();
    first.Owner().tag = second.Owner().tag = "MainCamera";
    EXPECT_EQ(Camera::GetMain(), &first);

    first.SetEnabled(false);
    EXPECT_EQ(Camera::GetMain(), &second);
    first.SetEnabled(true);
    // Being enabled again gives the first camera its old place back, not one behind the second.
    EXPECT_EQ(Camera::GetMain(), &first);
    DestroyNow(&first.Owner());
    EXPECT_EQ(Camera::GetMain(), &second);
}
