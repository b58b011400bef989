/*
 * Checks the values of a curve between its keys, on them and beyond them.
 */
#include "engine/math/Curve.h"

#include <gtest/gtest.h>

using namespace engine;

TEST(Curve, RunsThroughItsKeysAndStandsStillOutside)
{
    const Curve line = Curve::Linear(1, 10, 3, 20);
    EXPECT_FLOAT_EQ(line.Evaluate(0), 10);
    EXPECT_FLOAT_EQ(line.Evaluate(1.5f), 12.5f);
    EXPECT_FLOAT_EQ(line.Evaluate(4), 20);

    const Curve eased = Curve::EaseInOut();
    EXPECT_FLOAT_EQ(eased.Evaluate(0.25f), 0.15625f); // 3t^2 - 2t^3
    EXPECT_FLOAT_EQ(eased.Evaluate(0.5f), 0.5f);
    EXPECT_EQ(Curve().Evaluate(1), 0);
}

TEST(Curve, TangentsAreSlopesPerSecond)
{
    // A parabola v = t^2 over four seconds.
    const Curve parabola{{{0, 0, 0, 0}, {4, 16, 8, 8}}};
    // The slope of t^2 is 2t, hence 0 at the first key and 8 at the last.
    for (const float time : {0.5f, 1.0f, 3.0f})
        EXPECT_FLOAT_EQ(parabola.Evaluate(time), time * time);
}

TEST(Curve, KeysOfOneTimeMakeAStep)
{
    Curve curve;
    // The keys are added out of order and get sorted by time. The two at 1 stay in the order they
    // were added, so the curve arrives at 5 and goes on from 0.
    curve.AddKey({2, 0});
    curve.AddKey({1, 5});
    curve.AddKey({0, 5});
    curve.AddKey({1, 0});
    EXPECT_FLOAT_EQ(curve.Evaluate(0.999f), 5);
    EXPECT_FLOAT_EQ(curve.Evaluate(1), 0);
}
