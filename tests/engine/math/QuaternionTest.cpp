/*
 * Checks how rotations are built, read back as angles and blended. Angles are in degrees, and
 * ToEuler gives them from 0 up to 360. Some tests compare exactly, since angles that were set must
 * come back without noise; the others allow a small tolerance.
 */
#include "engine/math/Quaternion.h"

#include <gtest/gtest.h>

using namespace engine;

namespace
{

void ExpectNear(const Vector3& actual, const Vector3& expected, float tolerance = 1e-5f)
{
    EXPECT_NEAR(actual.x, expected.x, tolerance);
    EXPECT_NEAR(actual.y, expected.y, tolerance);
    EXPECT_NEAR(actual.z, expected.z, tolerance);
}

} // namespace

TEST(Quaternion, TurnsLeftHanded)
{
    ExpectNear(Quaternion::FromEuler({0, 90, 0}) * Vector3::Forward, Vector3::Right);
    ExpectNear(Quaternion::FromEuler({90, 0, 0}) * Vector3::Forward, -Vector3::Up);
    ExpectNear(Quaternion::FromEuler({0, 0, 90}) * Vector3::Right, Vector3::Up);
}

TEST(Quaternion, EulerAnglesTurnAboutZThenXThenY)
{
    // In a product the rightmost rotation acts first, so this turns about Z, then X, then Y. The
    // -50 reads back as 310.
    const Quaternion steps = Quaternion::AngleAxis(20, Vector3::Up) * Quaternion::AngleAxis(-50, Vector3::Right) *
                             Quaternion::AngleAxis(130, Vector3::Forward);
    EXPECT_EQ(Quaternion::FromEuler({-50, 20, 130}), steps);
    ExpectNear(steps.ToEuler(), {310, 20, 130}, 1e-4f);
}

TEST(Quaternion, AnglesReadBackExactlyAsSet)
{
    // Every tenth of a degree over two turns, both ways.
    for (int tenths = -7200; tenths <= 7200; ++tenths)
    {
        // Dividing as double and rounding once gives the float nearest to each tenth, the same way
        // as for the expected value below.
        const Vector3 euler = Quaternion::FromEuler({0, 0, static_cast<float>(tenths / 10.0)}).ToEuler();
        // In C++ the remainder keeps its sign, so -900 needs the added turn: -900 + 3600 = 2700,
        // or 270 degrees.
        const int wrapped = ((tenths % 3600) + 3600) % 3600;
        ASSERT_EQ(euler.z, static_cast<float>(wrapped / 10.0)) << tenths;
        // A negative zero equals 0, so only its sign bit can show it.
        ASSERT_FALSE(std::signbit(euler.x) || std::signbit(euler.y) || std::signbit(euler.z)) << tenths;
        ASSERT_TRUE(euler.x == 0 && euler.y == 0) << tenths;
    }
}

TEST(Quaternion, ManyQuarterTurnsStayExact)
{
    Quaternion rotation;
    for (int turn = 1; turn <= 40; ++turn)
    {
        rotation = rotation * Quaternion::FromEuler({0, 0, 90});
        // Exact equality shows that errors don't pile up over ten full turns; turn 5 has to read
        // 90 again.
        ASSERT_EQ(rotation.ToEuler().z, static_cast<float>(turn % 4 * 90));
    }
}

TEST(Quaternion, EulerAnglesOfAViewStraightUpOrDownGiveTheSameRotation)
{
    for (const float x : {90.0f, -90.0f})
    {
        const Quaternion rotation = Quaternion::FromEuler({x, 70, 30});
        // Looking straight up or down, the turns about Y and Z share one axis, so many angles
        // describe the same rotation. The rotations are compared instead of the angles.
        EXPECT_NEAR(Angle(rotation, Quaternion::FromEuler(rotation.ToEuler())), 0, 0.02f);
    }
}

TEST(Quaternion, LooksAlongADirection)
{
    const Vector3 directions[] = {{0, 0, 1}, {0, 0, -1}, {1, 0, 0}, {-1, 2, -3}, {0, 1, 0}, {0, -1, 0}, {3, -1, 0.1f}};
    for (const Vector3& direction : directions)
    {
        const Quaternion rotation = Quaternion::LookRotation(direction);
        ExpectNear(rotation * Vector3::Forward, direction.Normalized());

        const bool isVertical = direction.x == 0 && direction.z == 0;
        // Straight up or down there is no level side to check; any other direction must keep its
        // right side level and its top up.
        if (isVertical) continue;
        EXPECT_NEAR((rotation * Vector3::Right).y, 0, 1e-5f);
        EXPECT_GT((rotation * Vector3::Up).y, 0);
    }
    EXPECT_EQ(Quaternion::LookRotation(Vector3::Zero), Quaternion::Identity);
    ExpectNear(Quaternion::LookRotation(Vector3::Forward, -Vector3::Up) * Vector3::Up, -Vector3::Up);
}

TEST(Quaternion, TurnsOneDirectionIntoAnother)
{
    const Vector3 from{1, 2, -1};
    // The targets are the same direction, the opposite one, where no single axis is given, and one
    // of another length, which mustn't matter.
    for (const Vector3& to : {Vector3{1, 2, -1}, Vector3{-1, -2, 1}, Vector3{0, 0, 5}})
        ExpectNear(Quaternion::FromToRotation(from, to) * from.Normalized(), to.Normalized());
}

TEST(Quaternion, BlendsTheShortWayRound)
{
    const Quaternion from = Quaternion::FromEuler({0, 350, 0});
    const Quaternion to = Quaternion::FromEuler({0, 30, 0});
    EXPECT_NEAR(Angle(from, to), 40, 1e-4f);
    // From 350 to 30 the short way is 40 degrees through 0, so half of it ends at 10 and a quarter
    // at 0.
    EXPECT_NEAR(Lerp(from, to, 0.5f).ToEuler().y, 10, 1e-3f);
    EXPECT_NEAR(Slerp(from, to, 0.25f).ToEuler().y, 0, 1e-3f);
    EXPECT_NEAR(Slerp(from, to, 2).ToEuler().y, 30, 1e-3f);
    // Twice the way goes on to 350 + 80 = 70, where the clamped Slerp stays at 30.
    EXPECT_NEAR(SlerpUnclamped(from, to, 2).ToEuler().y, 70, 1e-3f);
}
