/*
 * Presses simulated controls and checks which active inputs fire, how often, and how their IDs and
 * enabled state are saved. AddInput registers an input in the shared settings, and a listener
 * notes the ID of each one that fires. RunFrames empties these notes, steps the game and returns
 * what was added, so a test sees only the frames it asked for.
 */
#include "interaction/input/ActiveInput.h"
#include "events/EventManager.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "tests/interaction/InputTest.h"

using namespace Vel;
using engine::Control;

class ActiveInputTest : public InputTest
{
protected:
    // Static, because the listener is a static function without access to the fixture.
    inline static std::vector<int> fired;

    ActiveInputTest()
    {
        fired.clear();
        EventManager::OnActiveInputFire.Add(&Log);
    }

    static void Log(ActiveInput* activeInput) { fired.push_back(activeInput->ID); }

    ActiveInput& AddInput(const std::string& name)
    {
        std::vector<int> usedIDs;
        // The constructor picks an ID that isn't in this list, so a test's inputs get 1, 2 and so
        // on. Entries must not be null here.
        for (const auto& other : settings->activeInputs)
            usedIDs.push_back(other->ID);
        // The reference stays good when the list grows, since the list holds pointers and the
        // input itself doesn't move.
        auto& added = *settings->activeInputs.emplace_back(std::make_shared<ActiveInput>(usedIDs));
        added.inputName = name;
        added.SetIsEnabled(true);
        return added;
    }

    std::vector<int> RunFrames(int count = 1)
    {
        fired.clear();
        for (int frame = 0; frame < count; ++frame)
            RunFrame();
        return fired;
    }
};

TEST_F(ActiveInputTest, TheFirstThatFitsTheStateOfTheGameFires)
{
    AddInput("Journal").gameStateFlags = {GameState::Normal, GameState::Paused};
    AddInput("Journal").gameStateFlags = {GameState::Cutscene, GameState::Normal};
    Press(Control::J);
    // Both inputs allow the normal state, but only the first fires, and once although the button
    // is held for three frames.
    EXPECT_EQ(RunFrames(3), std::vector{1});

    Release(Control::J);
    // A frame without the button, so that the next press counts as a new one.
    RunFrame();
    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    Press(Control::J);
    EXPECT_EQ(RunFrames(3), std::vector{2});
}

TEST_F(ActiveInputTest, FiresOnAReleaseOrWhileAnAxisIsPushed)
{
    AddInput("Journal").buttonType = ActiveInputButtonType::OnButtonUp;
    ActiveInput& axis = AddInput("Horizontal");
    axis.inputType = SimulateInputType::Axis;
    // Negative, so it asks for a push to the left: 0.4 falls short of it and 0.8 goes past. Unlike
    // a button, the axis fires in each frame.
    axis.axisThreshold = -0.5f;

    Press(Control::J);
    EXPECT_TRUE(RunFrames().empty());
    Release(Control::J);
    EXPECT_EQ(RunFrames(3), std::vector{1});

    Push(Control::LeftStickLeft, 0.4f);
    EXPECT_TRUE(RunFrames(2).empty());
    Push(Control::LeftStickLeft, 0.8f);
    EXPECT_EQ(RunFrames(2), (std::vector{2, 2}));
}

TEST_F(ActiveInputTest, KeepsItsStateInSavedGames)
{
    ActiveInput& first = AddInput("Journal");
    ActiveInput& second = AddInput("Map");
    second.SetIsEnabled(false);
    const std::string saved = ActiveInput::CreateSaveData(settings->activeInputs);
    EXPECT_EQ(saved, "1:1|2:0");
    EXPECT_EQ(ActiveInput::CreateSaveData({}), "");

    // The broken entry and the unknown ID 7 are skipped, and input 1, which isn't mentioned, keeps
    // its state.
    ActiveInput::LoadSaveData("2:1|x|7:1");
    EXPECT_TRUE(first.IsEnabled());
    EXPECT_TRUE(second.IsEnabled());
    ActiveInput::LoadSaveData(saved);
    EXPECT_FALSE(second.IsEnabled());

    ActiveInput unnamed;
    // An input without a name can't be enabled.
    unnamed.SetIsEnabled(true);
    EXPECT_FALSE(unnamed.IsEnabled());
    EXPECT_EQ(ActiveInput({2, 1}).ID, 3);
}

TEST_F(ActiveInputTest, OnesWithoutAnIDGetOneEach)
{
    auto& list = settings->activeInputs;
    list = {std::make_shared<ActiveInput>(), std::make_shared<ActiveInput>(1), nullptr,
            std::make_shared<ActiveInput>()};
    list[0]->enabledOnStart = false;
    ActiveInput::Upgrade();
    // The ID 1 is taken, so the two without one get 2 and 3 in the order of the list, and the null
    // entry is passed over.
    EXPECT_EQ(ActiveInput::CreateSaveData(list), "2:0|1:0|3:0");
    EXPECT_FALSE(list[0]->enabledOnStart);

    list = {std::make_shared<ActiveInput>()};
    ActiveInput::Upgrade();
    EXPECT_EQ(list[0]->ID, 1) << "as saved games know it";
}
