/*
 * Sets one particle system to ever later times, from before its start up to 1e30, and expects the
 * count to level off near 20 while the time reads back exactly.
 */
#include "engine/graphics/ParticleSystem.h"
#include "tests/support/SceneTest.h"

using namespace engine;

TEST_F(SceneTest, ParticlesAreShownAsTheyAreAtAnyTime)
{
    auto& sparks = Add<ParticleSystem>();
    for (const auto& [time, count] : {std::pair(-5.0f, 0), {0.0f, 0}, {1.0f, 10}, {60.0f, 20}, {2e6f, 20}, {1e30f, 20}})
    {
        sparks.SetTime(time);
        EXPECT_NEAR(sparks.GetParticleCount(), count, 1) << time;
        EXPECT_EQ(sparks.GetTime(), time);
    }
    sparks.lifetime = 1e9f;
    sparks.SetTime(2e9f);
    EXPECT_EQ(sparks.GetParticleCount(), sparks.maxParticles);
}
