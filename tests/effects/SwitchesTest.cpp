/*
 * Puts a light and a particle system on one object and checks that their switches keep both off
 * until a message reaches the object.
 */
#include "effects/LightSwitch.h"
#include "effects/ParticleSwitch.h"
#include "engine/graphics/Light.h"
#include "engine/graphics/ParticleSystem.h"
#include "tests/support/SceneTest.h"

using namespace Vel;

TEST_F(SceneTest, SwitchesWaitForTheirCall)
{
    engine::SceneObject& lamp = AddObject("Lamp");
    auto& light = lamp.AddComponent<engine::Light>();
    auto& sparks = lamp.AddComponent<engine::ParticleSystem>();
    lamp.AddComponent<LightSwitch>();
    auto& sparkSwitch = lamp.AddComponent<ParticleSwitch>();
    Run(0.5);
    EXPECT_FALSE(light.IsEnabled());
    EXPECT_EQ(sparks.GetParticleCount(), 0);

    lamp.SendMessage("TurnOn");
    Run(1);
    EXPECT_TRUE(light.IsEnabled());
    EXPECT_NEAR(sparks.GetParticleCount(), 10, 1);
    // Paused particles neither age nor multiply: five seconds leave the count at about 10.
    sparkSwitch.Pause();
    Run(5);
    EXPECT_NEAR(sparks.GetParticleCount(), 10, 1);
    lamp.SendMessage("TurnOff");
    Run(2.1);
    EXPECT_EQ(sparks.GetParticleCount(), 0);
    // Fills the system at once, with no frame in between.
    lamp.SendMessage("Interact");
    EXPECT_EQ(sparks.GetParticleCount(), sparks.maxParticles);
}
