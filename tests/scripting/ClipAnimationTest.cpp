/*
 * Plays clips on a hero through AdvGame and reads the x positions of the hero and its arm to see
 * how the clips are blended. Clips from MakeClip run in a straight line from x = 0 to their end
 * value in one second, so an expected position is that value scaled by the time played and the
 * clip's weight.
 */
#include "engine/animation/ClipPlayer.h"
#include "scripting/AdvGame.h"
#include "tests/support/SceneTest.h"

using namespace engine;
using Vel::AdvGame;

namespace
{

class ClipAnimationTest : public SceneTest
{
protected:
    ClipPlayer* player = nullptr;
    SceneObject* arm = nullptr;

    void SetUp() override
    {
        player = &Add<ClipPlayer>("Hero");
        arm = &player->Owner().AddChild(std::make_unique<SceneObject>("Arm"));
        RunFrame();
    }

    /// Takes the hero and its arm to x = `end` within a second.
    static AnimationClip& MakeClip(const std::string& name, float end)
    {
        auto& clip = resources.Create<AnimationClip>(name);
        // The empty child name drives the hero itself, so one clip moves both objects alike.
        for (const char* child : {"", "Arm"})
            clip.tracks.push_back({.child = child, .field = "position.x", .curve = Curve::Linear(0, 0, 1, end)});
        return clip;
    }

    float GetX() const { return player->Owner().transform.GetLocalPosition().x; }
    float GetArmX() const { return arm->transform.GetLocalPosition().x; }
};

} // namespace

TEST_F(ClipAnimationTest, PlaysOnceOrForEver)
{
    AnimationClip& walk = MakeClip("Walk", 10);
    AdvGame::PlayAnimClip(player, 0, &walk, ClipBlend::Blend, ClipWrap::Once);
    Run(0.5);
    EXPECT_NEAR(GetX(), 5, 0.01f);
    EXPECT_NEAR(GetArmX(), 5, 0.01f);
    Run(1);
    EXPECT_EQ(GetX(), 10);
    // A clip played once leaves its last pose behind and is switched off, which is what lets the
    // clean-up remove it.
    EXPECT_FALSE(player->Find("Walk")->isEnabled);
    AdvGame::CleanUnusedClips(player);
    EXPECT_FALSE(player->Find("Walk"));

    AdvGame::PlayAnimClip(player, 0, &walk, ClipBlend::Blend, ClipWrap::Loop, 0, nullptr, true);
    Run(1.25);
    // The last argument starts the clip half way: 0.5 + 1.25 = 1.75, which wraps to 0.75 and gives
    // 7.5.
    EXPECT_NEAR(GetX(), 7.5f, 0.01f);
}

TEST_F(ClipAnimationTest, FadesFromOneClipToTheNext)
{
    AdvGame::PlayAnimClipFrame(player, 0, &MakeClip("Stand", 10), ClipBlend::Blend, ClipWrap::ClampForever, nullptr, 1);
    RunFrame();
    EXPECT_EQ(GetX(), 10);

    AdvGame::PlayAnimClip(player, 0, &MakeClip("Sit", 0), ClipBlend::Blend, ClipWrap::Loop, 1);
    Run(0.5);
    // Half way through the fade both clips weigh the same: 10 * 0.5 + 0 * 0.5 = 5.
    EXPECT_NEAR(GetX(), 5, 0.01f);
    Run(0.6);
    EXPECT_EQ(GetX(), 0);
    EXPECT_FALSE(player->Find("Stand")->isEnabled);
}

TEST_F(ClipAnimationTest, AFadeCanTurnBackInItsMiddle)
{
    AnimationClip& stand = MakeClip("Stand", 10);
    stand.length = 1;
    AdvGame::PlayAnimClipFrame(player, 0, &stand, ClipBlend::Blend, ClipWrap::ClampForever, nullptr, 1);
    AdvGame::PlayAnimClip(player, 0, &MakeClip("Sit", 0), ClipBlend::Blend, ClipWrap::Loop, 1);
    Run(0.5);
    EXPECT_NEAR(GetX(), 5, 0.2f);
    player->CrossFade("Stand", 1);
    // Turning back must go on from the weights reached so far. If the fade began again from
    // nothing, x would jump from about 5 and break one of the two limits.
    for (float last = GetX(); last < 9.9f; last = GetX())
    {
        RunFrame();
        ASSERT_GT(GetX(), last - 0.01f);
        ASSERT_LT(GetX(), last + 0.3f);
    }
    EXPECT_NEAR(GetX(), 10, 0.1f);
}

TEST_F(ClipAnimationTest, AddsAndMasksClips)
{
    AdvGame::PlayAnimClipFrame(player, 0, &MakeClip("Stand", 10), ClipBlend::Blend, ClipWrap::ClampForever, nullptr, 1);
    AdvGame::PlayAnimClipFrame(player, 4, &MakeClip("Wave", 3), ClipBlend::Additive, ClipWrap::ClampForever, arm, 1);
    Run(0.1);
    EXPECT_EQ(GetX(), 10);
    // The additive clip is masked to the arm: 10 + 3 there, while the hero stays at 10.
    EXPECT_EQ(GetArmX(), 13);

    player->Find("Wave")->isEnabled = false;
    AdvGame::CleanUnusedClips(player);
    RunFrame();
    EXPECT_EQ(GetArmX(), 10);
}
