/*
 * Checks how a Timer counts: its range and direction, looping, waiting for gameplay, its link to a
 * variable, and saving. The fixture hands the timer to the variables manager and gives it two
 * assets that log when it updates or completes. Most tests set up the timer, start it, and let
 * ValuesWhileRunning run the game second by second and gather the values for comparison.
 */
#include "kernel/StateHandler.h"
#include "persistence/Options.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Timer.h"
#include "tests/support/TestStep.h"
#include "tests/scripting/VariablesTest.h"

using namespace Vel;

class TimerTest : public VariablesTest
{
protected:
    std::shared_ptr<Timer> timer = std::make_shared<Timer>();

    TimerTest()
    {
        // With the empty entry, whatever goes through the timers has to cope with one, as
        // CreateSaveData does in the test of loading.
        KickStarter::variablesManager()->timers = {nullptr, timer};
        timer->actionListAssetOnUpdate = &ListThatLogs("update");
        timer->actionListAssetOnComplete = &ListThatLogs("complete");
        timer->SetDefaultState();
        TestStep::log.clear();
    }

    static ActionListAsset& ListThatLogs(std::string text)
    {
        auto& asset = engine::resources.Create<ActionListAsset>(text);
        asset.actionListType = ActionListType::RunInBackground;
        asset.actions = {std::make_shared<TestStep>(std::move(text))};
        return asset;
    }

    /// After the start and after each second.
    std::vector<float> ValuesWhileRunning(int seconds)
    {
        std::vector<float> values = {timer->Value()};
        for (int second = 0; second < seconds; ++second)
        {
            Run(1.02); // the timer steps with the first frame that is late enough
            values.push_back(timer->Value());
        }
        return values;
    }

    static std::size_t CountLog(const char* text) { return std::ranges::count(TestStep::log, text); }
};

TEST_F(TimerTest, CountsToItsEndOnce)
{
    timer->maxValue = 3;
    timer->Start();
    EXPECT_EQ(ValuesWhileRunning(4), (std::vector<float>{0, 1, 2, 3, 3}));
    EXPECT_FALSE(timer->IsRunning());
    EXPECT_EQ(CountLog("update"), 3u); // at the start too, but not at the end
    EXPECT_EQ(CountLog("complete"), 1u);
}

TEST_F(TimerTest, MayWaitUntilThePlayerCanActAgain)
{
    timer->onlyRunDuringGameplay = true;
    timer->Start();
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    EXPECT_EQ(ValuesWhileRunning(2).back(), 0);
    KickStarter::stateHandler()->SetEnforceCutsceneMode(false);
    // 2 and not 4: the two seconds in cutscene mode aren't made up for.
    EXPECT_EQ(ValuesWhileRunning(2).back(), 2);
}

TEST_F(TimerTest, CountsDownAndAround)
{
    timer->updateIncreaseAmount = -3;
    timer->Start();
    // Counting down begins at the upper end. From 1, a step of -3 would lead to -2, so the value
    // is held at 0 and the timer ends.
    EXPECT_EQ(ValuesWhileRunning(4), (std::vector<float>{10, 7, 4, 1, 0}));
    EXPECT_FALSE(timer->IsRunning());

    timer->updateIncreaseAmount = 5;
    timer->loops = true;
    timer->Start();
    EXPECT_EQ(ValuesWhileRunning(4), (std::vector<float>{0, 5, 10, 0, 5})); // the end itself is reached first
    EXPECT_EQ(timer->Progress(), 0.5f);
}

TEST_F(TimerTest, KeepsItsValueInAVariable)
{
    const GVar& variable = *UseGlobals({Variable(4, VariableType::Integer)}).front();
    timer->linkToVariable = true;
    timer->variableID = 4;
    timer->Start();
    EXPECT_EQ(ValuesWhileRunning(2).back(), 2);
    EXPECT_EQ(variable.val, 2);

    // Game time stands still.
    engine::clock.timeScale = 0;
    Run(2);
    EXPECT_EQ(variable.val, 2);
    engine::clock.timeScale = 1;

    // An integer can't hold what is added.
    timer->updateIncreaseAmount = 0.5f;
    // 2 and 0.5 are stored as 2 again, so the next step begins from the same value.
    Run(2);
    EXPECT_EQ(variable.val, 2);
}

TEST_F(TimerTest, GoesOnAfterLoadingFromWhereItWas)
{
    timer->updateFrequency = 2;
    timer->Start();
    Run(5);
    EXPECT_EQ(timer->Value(), 2);
    const std::string saved = Timer::CreateSaveData(KickStarter::variablesManager()->timers);
    EXPECT_TRUE(saved.starts_with("0:1:2:")) << saved;

    timer->SetDefaultState();
    TestStep::log.clear();
    // An entry that can't be read and one for a timer that doesn't exist must not keep the first
    // from loading.
    Timer::LoadSaveData(saved + "|nonsense|8:1:1:1");
    EXPECT_TRUE(timer->IsRunning());
    EXPECT_EQ(timer->Value(), 2);
    EXPECT_EQ(TestStep::log.size(), 0u);
    // With a step every 2 seconds, one second of the third step had passed when the timer was
    // saved after 5. The save keeps that second, or 1.2 more wouldn't be enough to reach 3.
    Run(1.2);
    EXPECT_EQ(timer->Value(), 3);

    timer->Stop();
    const std::string stopped = Timer::CreateSaveData({timer});
    timer->Start();
    // Start has set the value back to its beginning, so the 3 below comes from the save.
    Timer::LoadSaveData(stopped);
    EXPECT_FALSE(timer->IsRunning());
    EXPECT_EQ(timer->Value(), 3);
}
