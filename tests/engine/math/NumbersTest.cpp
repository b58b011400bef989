/*
 * Checks the number and angle helpers where plain arithmetic goes wrong: rounding noise, values
 * beyond int, empty ranges and the jump from 360 to 0.
 */
#include "engine/math/Angles.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Numbers, ApproximatelyAllowsForRoundingNoiseOnly)
{
    EXPECT_TRUE(Approximately(0.1f + 0.2f, 0.3f));
    // The tolerance grows with the numbers: half a unit passes at a million, while 0.00001 is too
    // much at 1.
    EXPECT_TRUE(Approximately(1000000, 1000000.5f));
    EXPECT_FALSE(Approximately(1, 1.00001f));
    EXPECT_TRUE(Approximately(0, 1e-45f));
    EXPECT_FALSE(Approximately(0, 1e-30f));
}

TEST(Numbers, ConversionToIntIsDefinedForEveryNumber)
{
    constexpr int lowest = std::numeric_limits<int>::min(), highest = std::numeric_limits<int>::max();
    constexpr double infinity = std::numeric_limits<double>::infinity();

    EXPECT_EQ(TruncateToInt(2.9f), 2);
    EXPECT_EQ(TruncateToInt(-2.9), -2);
    EXPECT_EQ(TruncateToInt(std::nan("")), 0);
    // This is one more than the highest int, where a plain cast would be undefined.
    EXPECT_EQ(TruncateToInt(2147483648.0f), highest);
    EXPECT_EQ(TruncateToInt(-infinity), lowest);

    // Halves go to the even neighbour, so 0.5 becomes 0 and 1.5 becomes 2.
    EXPECT_EQ(RoundToInt(0.5), 0);
    EXPECT_EQ(RoundToInt(1.5), 2);
    EXPECT_EQ(RoundToInt(-2.5), -2);
    EXPECT_EQ(RoundToInt(infinity), highest);
}

TEST(Numbers, MoversAndBlendsEndExactlyAtTheTarget)
{
    EXPECT_EQ(Lerp(0.1f, 0.7f, 1), 0.7f);
    EXPECT_EQ(Lerp(0, 10, 1.5f), 10);
    EXPECT_EQ(LerpUnclamped(0, 10, 1.5f), 15);
    // A range may run backwards: (2.5 - 10) / (0 - 10) = 0.75.
    EXPECT_EQ(InverseLerp(10, 0, 2.5f), 0.75f);
    EXPECT_EQ(InverseLerp(3, 3, 3), 0);
    EXPECT_EQ(SmoothStep(0, 2, 0.5f), 1);
    EXPECT_EQ(MoveTowards(0, -5, 2), -2);
    EXPECT_EQ(MoveTowards(-4, -5, 2), -5);
}

TEST(Angles, WrapIntoOneTurn)
{
    EXPECT_EQ(NormalizeAngle(-90), 270);
    EXPECT_EQ(NormalizeAngle(720), 0);
    EXPECT_EQ(NormalizeAngle(-1e-9f), 0); // would round up to 360
    EXPECT_FALSE(std::signbit(NormalizeAngle(-0.0f)));
    EXPECT_FALSE(std::signbit(NormalizeAngle(-360)));
    EXPECT_EQ(Repeat(5, 0), 0);
}

TEST(Angles, TurnTheShortWayRound)
{
    EXPECT_EQ(DeltaAngle(350, 10), 20);
    EXPECT_EQ(DeltaAngle(10, 350), -20);
    EXPECT_EQ(DeltaAngle(0, 180), 180);
    // From 10 to 350 the short way is -20. A step of 15 ends at -5, which isn't wrapped, while a
    // step that arrives gives the target as it was written.
    EXPECT_EQ(MoveTowardsAngle(10, 350, 15), -5);
    EXPECT_EQ(MoveTowardsAngle(10, 350, 30), 350);
}
