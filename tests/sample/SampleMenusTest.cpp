#include "engine/input/Input.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/StateHandler.h"
#include "scripting/GlobalVariables.h"
#include "tests/sample/SampleGame.h"

using namespace Vel;

/// The player opens the sample's menus, with a finger or with keys.
class SampleMenusTest : public SampleGame
{
protected:
    void StartPlaying()
    {
        Start();
        Run(1);
        Press(engine::Control::Escape); // past the beginning
        Run(0.3);
    }

    void Press(engine::Control control)
    {
        engine::input.Report(engine::ControlChange{control});
        Run(0.1);
        engine::input.Report(engine::ControlChange{control, 0});
        Run(0.6);
    }

    /// From the top left.
    void Tap(float x, float y)
    {
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Began, {x, 720 - y}});
        Run(0.1);
        engine::input.Report(engine::TouchReport{0, engine::TouchPhase::Ended, {x, 720 - y}});
        Run(0.6);
    }

    static std::string OpenMenu()
    {
        for (const Menu* menu : PlayerMenus::GetMenus())
        {
            if (menu->IsOn() && menu->IsBlocking()) return menu->title;
        }
        return {};
    }
};

TEST_F(SampleMenusTest, AFingerSavesAndLoads)
{
    StartPlaying();
    Tap(1217, 62);
    EXPECT_EQ(OpenMenu(), "Pause");
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Paused);

    Tap(640, 345);
    EXPECT_EQ(OpenMenu(), "Save");
    Tap(410, 280);
    EXPECT_EQ(OpenMenu(), "") << "the game goes on once it is saved";

    GlobalVariables::SetIntegerValue(2, 7);
    Tap(1217, 62);
    Tap(640, 435);
    EXPECT_EQ(OpenMenu(), "Load");
    Tap(410, 280);
    Run(1);
    EXPECT_EQ(GlobalVariables::GetIntegerValue(2), 0);
    EXPECT_EQ(OpenMenu(), "");
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);
}

TEST_F(SampleMenusTest, KeysFindTheirWay)
{
    StartPlaying();
    using enum engine::Control;
    Press(Tab);
    EXPECT_EQ(OpenMenu(), "Pause");
    Press(Down); // the first key selects
    Press(Up);   // from the top to nowhere
    Press(Down);
    Press(Down);
    Press(Down);
    Press(Return);
    EXPECT_EQ(OpenMenu(), "Options");
    Press(Down);
    Press(Return);
    EXPECT_EQ(OpenMenu(), "Pause");
    Press(Tab);
    EXPECT_EQ(OpenMenu(), "");
}

TEST_F(SampleMenusTest, TheGullAnswersWhatTheFingerChooses)
{
    StartPlaying();
    Tap(1131, 502);
    Run(6);
    ASSERT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);

    Tap(640, 62);
    EXPECT_EQ(seen.back(), "He has. From above. He says there is fish in her boat.");
    Run(6);
    ASSERT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions) << "there is more to ask";

    Tap(640, 326);
    EXPECT_EQ(seen.back(), "He wishes me a good fish.");
    Run(4);
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);
}
