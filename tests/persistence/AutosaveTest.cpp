/*
 * Tests that a save asked for during or around a script holds the game as it was outside that
 * script. AddStory builds scripts that count their beginning and their end in the game's number,
 * with conversations, pauses and other scripts between. The tests play them, start anew, load the
 * save and read from the number how many scripts had begun and ended. Autosaves are looked for in
 * slot 0, while the last two tests save by hand to slots 1 and 2 and meanwhile change scene,
 * restart or load.
 */
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/dialogue/ActionConversation.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "scripting/DialogueOption.h"
#include "speech/Conversation.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/Rounds.h"
#include "tests/support/TestStep.h"
#include <random>

using namespace Vel;

/// Scripts that save after themselves. Each adds 1 to the game's number when it begins and 1000 at its end, so that a
/// save tells whether it lies within one.
class AutosaveTest : public SavingFixture
{
protected:
    // Keeps the two counts apart in one number as long as fewer than 1000 scripts begin. After
    // three whole scripts it is 3003, and both the remainder and the quotient are 3.
    static constexpr int end = 1000;
    std::minstd_rand random;

    // Gives 0 to count - 1, so count must be above zero. If the generator gives 100 and count is
    // 4, 100 / 7 is 14 and the result is 2.
    int Pick(int count) { return static_cast<int>(random() / 7 % static_cast<unsigned>(count)); }

    // Runs its function even when it is skipped. Otherwise a script that the player cuts short
    // would lack its count, and the sums would no longer match.
    struct AnywayStep : TestStep
    {
        void Skip() override { onRun(); }
    };

    static std::shared_ptr<TestStep> Count(int number)
    {
        const auto step = std::make_shared<AnywayStep>();
        step->onRun = [=] { SetGameNumber(GameNumber() + number); };
        return step;
    }

    // Both answers are scripts of one step, the first without a pause and the second with one of
    // 0.2, so an answer can end at once or take a while.
    static Conversation& AddConversation(bool answersSave, bool answersReturn = false)
    {
        auto& conversation = Add<Conversation>();
        for (int number = 0; number < 2; ++number)
        {
            auto& option =
                *conversation.options.emplace_back(std::make_shared<ButtonDialog>(conversation.GetIDArray()));
            auto& answer = Add<DialogueOption>();
            answer.actions = {std::make_shared<TestStep>("", number == 0 ? 0 : 0.2f)};
            answer.autosaveAfter = answersSave;
            option.dialogueOption = &answer;
            option.conversationAction =
                answersReturn ? ConversationAction::ReturnToConversation : ConversationAction::Stop;
        }
        return conversation;
    }

    static std::shared_ptr<Action> Talk(Conversation& conversation, bool overridesOptions)
    {
        const auto step = ActionConversation::CreateNew(&conversation);
        step->willWait = true;
        step->overrideOptions = overridesOptions;
        step->numSockets = 2;
        // With the options overridden the step has an output for each of the two answers,
        // otherwise a single one.
        step->SetOutputs(std::vector(overridesOptions ? 2 : 1, ActionEnd(false)));
        return step;
    }

    // The steps are taken by value because a count is put at either end. The first has to run
    // before anything else and the last after everything else, or a save in between would go
    // unnoticed.
    static Cutscene& AddStory(std::vector<std::shared_ptr<Action>> steps)
    {
        auto& story = Add<Cutscene>();
        story.autosaveAfter = true;
        steps.insert(steps.begin(), Count(1));
        steps.push_back(Count(end));
        story.actions = std::move(steps);
        return story;
    }

    /// Another script is started by one step at most, which waits for it: nothing is begun anew half-way.
    std::shared_ptr<Action> MakeStep(std::vector<Cutscene*>& others)
    {
        // With no script left to start the draw ends at 3, so case 4 can't come up and back()
        // isn't called on an empty list. 2 and 3 both lead to a conversation.
        switch (Pick(others.empty() ? 4 : 5))
        {
        case 0: return std::make_shared<TestStep>("", 0.3f);
        case 1: return std::make_shared<TestStep>();
        case 4:
        {
            const auto run = ActionRunActionList::CreateNew(others.back());
            // This shortens the caller's list, so later stories can't start the same script.
            others.pop_back();
            run->willWait = true;
            return run;
        }
        default: return Talk(AddConversation(Pick(2) == 0, Pick(3) == 0), Pick(2) == 0);
        }
    }

    // Makes one move for the player: answers or leaves an open conversation, starts a story during
    // gameplay, or else skips the cutscene one time in four.
    void Act(const std::vector<Cutscene*>& stories)
    {
        PlayerInput& input = *KickStarter::playerInput();
        if (Conversation* conversation = input.activeConversation)
        {
            // Who leaves a choice that a script needs ends that script.
            if (Pick(4) == 0 && !conversation->HasActionListOverride()) input.EndConversation();
            else conversation->RunOption(Pick(2), false);
        }
        else if (KickStarter::stateHandler()->IsInGameplay())
            stories[Pick(static_cast<int>(stories.size()))]->Interact();
        else if (Pick(4) == 0) KickStarter::actionListManager()->EndCutscene();
    }
};

TEST_F(AutosaveTest, ComesOnceTheWholeScriptIsOver)
{
    for (const bool overridesOptions : {false, true})
    {
        for (const bool answerSaves : {false, true})
        {
            SCOPED_TRACE(testing::Message() << overridesOptions << answerSaves);
            StartAnew();
            Conversation& conversation = AddConversation(answerSaves);
            AddStory({Talk(conversation, overridesOptions), std::make_shared<TestStep>("", 0.2f)}).Interact();
            Run(0.1);
            ASSERT_TRUE(KickStarter::playerInput()->activeConversation);
            EXPECT_FALSE(SaveSystem::DoesSaveExist(0));
            conversation.RunOption(0, false);
            Run(0.1);
            // The answer is over by now, but the story's last pause of 0.2 isn't. Even an answer
            // that asks for a save itself has to wait for the story.
            EXPECT_FALSE(SaveSystem::DoesSaveExist(0));
            Run(1);

            // Starting anew makes sure that the number checked below comes from the save.
            StartAnew();
            Load(0);
            EXPECT_EQ(GameNumber(), 1 + end);
            // The next pass expects to find no save in this slot at its beginning.
            SaveSystem::DeleteSave(0);
        }
    }
}

TEST_F(AutosaveTest, NeverLiesWithinAScript)
{
    const int first = FirstSeed();
    for (int seed = first; seed < first + Rounds(30); ++seed)
    {
        SCOPED_TRACE("SEED=" + std::to_string(seed));
        random.seed(seed);
        StartAnew();
        std::vector<Cutscene*> stories, unused;
        for (int count = 0; count < 3; ++count)
        {
            std::vector<std::shared_ptr<Action>> steps;
            for (int step = Pick(4); step > 0; --step)
                steps.push_back(MakeStep(unused));
            // A story is offered to others only after it has been built, so it can start earlier
            // ones but not itself, and no circle can arise.
            stories.push_back(&AddStory(steps));
            unused.push_back(stories.back());
        }
        for (int turn = Pick(30); turn > 0; --turn)
        {
            Act(stories);
            Run(static_cast<double>(Pick(6)) / 10);
        }
        const bool wasSaved = SaveSystem::DoesSaveExist(0);
        StartAnew();
        // A round may end before a story does, and then there is nothing to compare.
        if (!wasSaved) continue;

        Load(0);
        // As many scripts must have ended as have begun. A save within a second story would give
        // 1002, where 2 stands against 1.
        ASSERT_EQ(GameNumber() % end, GameNumber() / end);
        // An untouched number of 0 would pass the line above.
        ASSERT_GT(GameNumber(), 0);
        SaveSystem::DeleteSave(0);
    }
}

/// The save waited for the script, the scene for the save, and the script for the scene.
TEST_F(AutosaveTest, AScriptThatGoesOnInTheNextSceneComesBeforeASave)
{
    settings->saveScreenshots = SaveScreenshots::Always;
    auto& asset = engine::resources.Create<ActionListAsset>("Journey");
    asset.canSurviveSceneChanges = true;
    asset.isSkippable = false;
    const auto leave = std::make_shared<TestStep>();
    leave->onRun = [] { KickStarter::sceneChanger()->ChangeScene("Second", true); };
    asset.actions = {Count(1), leave, std::make_shared<TestStep>("", 0.2f), Count(end)};

    // The save is asked for before the script begins, yet it has to hold 1001, the number after
    // the script's last step in the second scene.
    SaveSystem::SaveGame(1);
    asset.Interact();
    Run(1);
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
    EXPECT_EQ(GameNumber(), 1 + end);
    StartAnew();
    Load(1);
    EXPECT_EQ(GameNumber(), 1 + end);
}

TEST_F(AutosaveTest, ASaveIsOfTheGameThatAskedForIt)
{
    settings->saveScreenshots = SaveScreenshots::Always;
    SetGameNumber(3);
    SaveSystem::SaveGame(1);
    Run(0.1);
    SetGameNumber(4);
    TakeEvents();

    // The number is 4 when this save is asked for, but the game restarts before a frame has run.
    // The save is given up, and slot 1 keeps the 3 from before.
    SaveSystem::SaveGame(1);
    KickStarter::RestartGame(true, "Empty");
    Run(0.2);
    EXPECT_EQ(TakeEvents(), std::vector<std::string>({"save 1", "not saved 1"}));
    Load(1);
    EXPECT_EQ(GameNumber(), 3);

    // A script that begins holds it up, and so the player loads another game first.
    SetGameNumber(5);
    SaveSystem::SaveGame(2);
    auto& script = Add<Cutscene>();
    // The pause of 9 is far longer than the frames run below, so the script is still going when
    // the other game is loaded.
    script.actions = {std::make_shared<TestStep>("", 9)};
    script.Interact();
    Run(0.1);
    Load(1);
    EXPECT_FALSE(SaveSystem::DoesSaveExist(2));
    EXPECT_EQ(GameNumber(), 3);
}
