/*
 * Checks how loud a sound is for a player at various distances from the centre of a trigger area,
 * and how events and messages change that. The fixture hangs the area with its
 * SoundVolumeController below the waterfall's own object and gives it a tiny collider as its
 * centre. The tests move the player along the x axis with HearAt and read the result from the
 * waterfall's audio source.
 */
#include "characters/Player.h"
#include "engine/bodies/Body2D.h"
#include "engine/scene/DesignerCall.h"
#include "engine/shapes/CircleCollider.h"
#include "game/services/EventAggregator.h"
#include "game/services/sound/SoundVolumeController.h"
#include "tests/sound/SoundTest.h"

using namespace Vel;
using namespace Tinmoor2::Utility::CustomSound;

/// A waterfall at (0, 0) that can be heard up to 5 units away, and a player of no size.
class SoundVolumeControllerTest : public SoundFixture
{
protected:
    Player& player = AddPlayer({20, 0});
    Sound& waterfall = AddSound(song, SoundType::Other);
    SoundVolumeController* controller = nullptr;

    SoundVolumeControllerTest()
    {
        KickStarter::options()->optionsData.sfxVolume = 1;
        player.Owner().AddComponent<engine::Body2D>();
        player.Owner().AddComponent<engine::CircleCollider>().SetRadius(0.01f);
        waterfall.smoothUpdateSpeed = 0;
        waterfall.Play(true);

        engine::SceneObject& area = AddObject("Area");
        area.SetParent(&waterfall.Owner());
        auto& circle = area.AddComponent<engine::CircleCollider>();
        circle.SetRadius(8);
        circle.isTrigger = true;
        auto& center = Add<engine::CircleCollider>("Center");
        center.SetRadius(0.01f);
        controller = &area.AddComponent<SoundVolumeController>();
        controller->Center = &center;
        Run(0.1);
    }

    float HearAt(float x)
    {
        player.GetTransform().SetPosition({x, 0, 0});
        Run(0.1);
        const engine::AudioSource& source = *waterfall.audioSource();
        // A muted source counts as silence whatever volume it still holds, so the tests need not
        // know which of the two silences it.
        return source.mute ? 0 : source.volume;
    }
};

TEST_F(SoundVolumeControllerTest, IsLouderNearItsCenter)
{
    EXPECT_EQ(HearAt(20), 0);
    EXPECT_EQ(HearAt(7), 0);
    // Halfway to the limit of 5 half the volume is left: 1 - 2.5 / 5 = 0.5.
    EXPECT_NEAR(HearAt(2.5f), 0.5f, 0.02f);
    EXPECT_NEAR(HearAt(0), 1, 0.01f);
    EXPECT_EQ(HearAt(20), 0);

    controller->bound = 0;
    EXPECT_EQ(HearAt(0), 1);
    EXPECT_EQ(HearAt(2.5f), 0);
}

TEST_F(SoundVolumeControllerTest, KeepsItsVolumeWhileItIsLocked)
{
    HearAt(2.5f);
    EventAggregator::Post(nullptr, LockEvent{});
    EXPECT_NEAR(HearAt(0), 0.5f, 0.02f);
    EXPECT_NEAR(HearAt(20), 0.5f, 0.02f);
    // Capturing starts after the first lock, so the message found must come from the second one.
    const engine::LogCapture log;
    EventAggregator::Post(nullptr, LockEvent{});
    EXPECT_TRUE(log.Contains("Locker alredy lock"));

    // He is gone.
    EventAggregator::Post(nullptr, ReleaseEvent{});
    EXPECT_EQ(HearAt(20), 0);
}

TEST_F(SoundVolumeControllerTest, AMessageSetsItsVolumeOrTakesThatOfTheOptions)
{
    KickStarter::options()->optionsData.sfxVolume = 0.5f;
    controller->Owner().SendMessage("SetRelativeVolume");
    EXPECT_EQ(waterfall.relativeVolume, 0.5f);
    // The 0 must be taken as a volume, not as a missing argument, which would give 0.5 again.
    controller->Owner().SendMessage("SetRelativeVolume", 0);
    EXPECT_EQ(waterfall.relativeVolume, 0);
    engine::DesignerCall{&controller->Owner(), "SetRelativeVolume", 0.3, ""}.Run();
    EXPECT_EQ(waterfall.relativeVolume, 0.3f);
}
