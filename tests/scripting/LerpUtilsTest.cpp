/*
 * Checks that the lerps arrive in the time their speed sets. At speed 2 the whole way takes one
 * second, so half a second is the middle of it.
 */
#include "scripting/LerpUtils.h"
#include "tests/support/SceneTest.h"

using namespace Vel::LerpUtils;

namespace
{

class LerpUtilsTest : public SceneTest
{
protected:
    template <class Lerp, class Value>
    Value Follow(Lerp& lerp, Value value, const Value& target, float speed, double seconds)
    {
        // The small allowance keeps rounding in the summed frame times from adding one frame too
        // many.
        for (double passed = 0; passed < seconds - 1e-6; passed += engine::Application::fixedFrame)
        {
            RunFrame();
            value = lerp.Update(value, target, speed);
        }
        return value;
    }
};

} // namespace

TEST_F(LerpUtilsTest, ReachesTheTargetInTime)
{
    FloatLerp eased;
    FloatLerp linear(true);
    // Easing out covers 1 - 0.5 * 0.5 = 0.75 of the way by then, the linear lerp half.
    EXPECT_NEAR(Follow(eased, 0.0f, 10.0f, 2, 0.5), 7.5f, 0.01f);
    EXPECT_NEAR(Follow(linear, 0.0f, 10.0f, 2, 0.5), 5, 0.01f);
    EXPECT_NEAR(Follow(eased, 7.5f, 10.0f, 2, 0.5), 10, 0.01f);

    QuaternionLerp turn(true, true);
    const auto right = engine::Quaternion::FromEuler({0, 90, 0});
    EXPECT_NEAR(Follow(turn, engine::Quaternion(), right, 2, 0.5).ToEuler().y, 45, 0.1);
}

TEST_F(LerpUtilsTest, BeginsAnewWithAnotherTarget)
{
    FloatLerp lerp(true);
    const float value = Follow(lerp, 0.0f, 10.0f, 2, 0.5);
    EXPECT_NEAR(Follow(lerp, value, 0.0f, 2, 0.5), value / 2, 0.01f);
    // End gives the target once; with nothing left to end, it returns the value it was handed.
    EXPECT_EQ(lerp.End(value, 0), 0);
    EXPECT_EQ(lerp.End(value, 0), value);
}
