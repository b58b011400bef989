/*
 * Checks vectors, rectangles and bounds at their limits: how much noise equality allows, lengths
 * near zero, the sign of angles, and which edges belong to an area.
 */
#include "engine/math/Bounds.h"
#include "engine/math/Rect.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Vector, EqualityAllowsForRoundingNoise)
{
    // The limit lies near 0.00001: a difference of 0.000009 is equal, one of 0.00002 isn't.
    EXPECT_EQ(Vector3(1, 2, 3), Vector3(1, 2, 3.000009f));
    EXPECT_NE(Vector3(1, 2, 3), Vector3(1, 2, 3.00002f));
    EXPECT_NE(Vector2(1, 2), Vector2(1, 2.00002f));
}

TEST(Vector, NormalizingAShortVectorGivesZero)
{
    EXPECT_EQ(Vector2(3, 4).Normalized(), Vector2(0.6f, 0.8f));
    EXPECT_EQ(Vector3(0, 0, 2e-5f).Normalized(), Vector3::Forward);
    EXPECT_EQ(Vector3(0, 0, 0.9e-5f).Normalized().Length(), 0);
}

TEST(Vector, MoveTowardsStopsAtTheTarget)
{
    // The target is 5 away, so a step of 2.5 ends halfway.
    EXPECT_EQ(MoveTowards(Vector2(0, 0), Vector2(3, 4), 2.5f), Vector2(1.5f, 2));
    EXPECT_EQ(MoveTowards(Vector2(0, 0), Vector2(3, 4), 6), Vector2(3, 4));
    EXPECT_EQ(MoveTowards(Vector3::One, Vector3::One, 0), Vector3::One);
}

TEST(Vector, AnglesHaveASide)
{
    EXPECT_FLOAT_EQ(SignedAngle(Vector2::Right, Vector2::Up), 90);
    EXPECT_FLOAT_EQ(SignedAngle(Vector2::Up, Vector2::Right), -90);
    EXPECT_FLOAT_EQ(SignedAngle(Vector2::Up, -Vector2::Up), 180);
    EXPECT_EQ(SignedAngle(Vector2::Up, Vector2::Zero), 0);
    // Rounding can lift the cosine of equal directions above 1, where an arc cosine gives NaN.
    EXPECT_EQ(Angle(Vector2(0.1f, 0.3f), Vector2(0.1f, 0.3f)), 0);
    // The side is judged as seen along the axis, so turning the axis around changes the sign.
    EXPECT_FLOAT_EQ(SignedAngle(Vector3::Forward, Vector3::Right, Vector3::Up), 90);
    EXPECT_FLOAT_EQ(SignedAngle(Vector3::Forward, Vector3::Right, -Vector3::Up), -90);
}

TEST(Rect, NeighboursShareNoPoint)
{
    const Rect left{0, 0, 2, 1}, right{2, 0, 2, 1};
    // The left edge belongs to a rect and the right edge doesn't, so a point on a shared edge is
    // in just one of them.
    EXPECT_FALSE(left.Contains({2, 0.5f}));
    EXPECT_TRUE(right.Contains({2, 0.5f}));
    EXPECT_FALSE(left.Overlaps(right));
    EXPECT_TRUE(left.Overlaps({1.9f, 0.9f, 5, 5}));
}

TEST(Bounds, GrowToHoldWhatTheyEncapsulate)
{
    // The second vector is half the size, so these bounds reach from 0 to 2 in x and y.
    Bounds bounds{{1, 1, 0}, {1, 1, 0}};
    bounds.Encapsulate(Vector3(-2, 1, 4));
    EXPECT_EQ(bounds.Min(), Vector3(-2, 0, 0));
    EXPECT_EQ(bounds.Max(), Vector3(2, 2, 4));
    // Unlike a rect, bounds include their far edge.
    EXPECT_TRUE(bounds.Contains({2, 2, 4}));
    EXPECT_FALSE(bounds.Contains({2, 2.1f, 4}));
}
