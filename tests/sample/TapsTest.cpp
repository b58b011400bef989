#include "engine/input/Input.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/SettingsManager.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

/// Every tap counts, and does one thing: what lies under the finger.
class TapsTest : public SampleGame
{
protected:
    using Effects = std::vector<std::string>;
    inline static Effects effects;

    static void OnUse(Hotspot* hotspot, Button* /*button*/) { effects.push_back("use " + hotspot->Owner().name); }
    static void OnWalk(std::vector<engine::Vector3>& /*points*/, bool /*run*/) { effects.emplace_back("walk"); }

    TapsTest()
    {
        EventManager::OnHotspotInteract.Add(&OnUse);
        EventManager::OnPointAndClick.Add(&OnWalk);
    }
    ~TapsTest() override
    {
        EventManager::OnHotspotInteract.Remove(&OnUse);
        EventManager::OnPointAndClick.Remove(&OnWalk);
    }

    Effects Tap(engine::Vector2 place)
    {
        effects.clear();
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, place});
        Run(0.1);
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, place});
        Run(0.1);
        return effects;
    }
};

TEST_F(TapsTest, TheGroundCountsWhateverTheLastTapWasFor)
{
    for (const InputMethod method : {InputMethod::MouseAndKeyboard, InputMethod::TouchScreen})
    {
        StartPlaying();
        KickStarter::settingsManager()->inputMethod = method;
        EXPECT_EQ(Tap({612, 250}), Effects{"use Barrel"});
        Run(5);
        EXPECT_EQ(Tap({800, 60}), Effects{"walk"});

        EXPECT_EQ(Tap({730, 280}), Effects{"use Door"});
        Run(0.2);
        EXPECT_EQ(Tap({500, 60}), Effects{"walk"}) << "on the way to the door";
    }
}
