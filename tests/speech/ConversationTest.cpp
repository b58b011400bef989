/*
 * Plays conversations in a small game: the tests add options whose answers are steps that log
 * their names, open a conversation, choose options and let game time pass. Two records tell what
 * happened: the log of steps, which TakeLog empties, and the text of start, click and end events,
 * which Hear empties. Much of it is about scripts that open a conversation and wait for it: they
 * must go on once, whether it is answered, has nothing to offer, is replaced by another or is
 * destroyed.
 */
#include "kernel/SceneChanger.h"
#include "actions/actionlist/ActionRunActionList.h"
#include "actions/dialogue/ActionConversation.h"
#include "engine/core/Random.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "kernel/GameState.h"
#include "kernel/StateHandler.h"
#include "scripting/AdvGame.h"
#include "scripting/DialogueOption.h"
#include "speech/Conversation.h"
#include "tests/scripting/ScriptTest.h"
#include "tests/support/Rounds.h"

using namespace Vel;

class ConversationTest : public ScriptTest
{
protected:
    PlayerInput& input = *KickStarter::playerInput();
    Conversation& conversation = AddConversation("Chat");
    // Static, because the event handlers below are static functions without a fixture to write to.
    inline static std::string heard;

    ConversationTest()
    {
        // The text outlives the fixture, so what an earlier test left in it has to go.
        heard.clear();
        EventManager::OnStartConversation.Add(&OnStart);
        EventManager::OnClickConversation.Add(&OnClick);
        EventManager::OnEndConversation.Add(&OnEnd);
    }

    static Conversation& AddConversation(const std::string& name) { return Add<Conversation>(name); }

    /// Answered by a step of its name.
    static ButtonDialog& AddOption(Conversation& to, const std::string& label,
                                   ConversationAction then = ConversationAction::Stop, float seconds = 0)
    {
        auto& answer = Add<DialogueOption>(label);
        answer.actions = {Step(label, seconds)};
        // The ID is made from those in use before the option is added: the first two options get 1
        // and 2. RunOption counts slots from 0 instead, so slot 0 and ID 1 can be the same option.
        ButtonDialog& option = *to.options.emplace_back(std::make_shared<ButtonDialog>(to.GetIDArray()));
        option.label = label;
        option.dialogueOption = &answer;
        option.conversationAction = then;
        return option;
    }

    // Leaves the text empty, so that each check sees just the events since the one before.
    static std::string Hear() { return std::exchange(heard, {}); }

private:
    static void OnStart(Conversation* started) { heard += "start " + started->GetName() + " "; }
    static void OnClick(Conversation* /*clicked*/, int optionID) { heard += "click " + std::to_string(optionID) + " "; }
    static void OnEnd(Conversation* ended) { heard += "end " + ended->GetName() + " "; }
};

// The first option returns to the conversation and turns itself off, so on the second visit slot 0
// is "leave", with ID 2.
TEST_F(ConversationTest, AnswersAfterAMomentAndReturns)
{
    AddOption(conversation, "ask", ConversationAction::ReturnToConversation).autoTurnOff = true;
    AddOption(conversation, "leave");
    conversation.Interact();
    EXPECT_TRUE(conversation.IsActive(false));

    conversation.RunOption(0, false);
    // Between choice and answer no conversation waits for input, yet this one still counts as
    // active when asked with false.
    EXPECT_FALSE(input.activeConversation);
    EXPECT_TRUE(conversation.IsActive(false));
    Run(0.2);
    // The answer comes with a delay: nothing is logged after 0.2 s, but by 0.4 s it has run and
    // the options are back.
    EXPECT_EQ(TakeLog(), Log());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"ask"}));
    EXPECT_EQ(input.activeConversation, &conversation);
    EXPECT_EQ(conversation.GetCount(), 1);
    EXPECT_EQ(conversation.GetOptionName(0), "leave");

    conversation.RunOption(0, false);
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"leave"}));
    EXPECT_FALSE(conversation.IsActive(true));
    // Coming back raises a second start without an end before it; the end is raised once, after
    // the option that stops.
    EXPECT_EQ(Hear(), "start Chat click 1 start Chat click 2 end Chat ");
}

TEST_F(ConversationTest, ShowsOptionsForWhatThePlayerCarries)
{
    ButtonDialog& option = AddOption(conversation, "give");
    option.linkToInventory = true;
    option.linkedInventoryID = 3;
    // The item is now known to the game but not carried, so the only option is unavailable. A
    // conversation with nothing to offer doesn't open and raises no events.
    AddItem(3);
    conversation.Interact();
    EXPECT_FALSE(input.activeConversation);
    EXPECT_EQ(Hear(), "");
    Carry(3);
    conversation.Interact();
    EXPECT_TRUE(conversation.SlotIsAvailable(0));
}

TEST_F(ConversationTest, ALoneOptionNeedsNoChoiceAndDoesNotRepeatForEver)
{
    // With autoPlay and a single option the answer runs without a call of RunOption. The option
    // leads back to the conversation, which would choose it again and again, so the events must
    // show one round only.
    conversation.autoPlay = true;
    ButtonDialog& option = AddOption(conversation, "only", ConversationAction::ReturnToConversation);
    conversation.Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"only"}));
    EXPECT_EQ(Hear(), "start Chat click 1 end Chat ");

    // Without an answer to wait for, the return happens inside Interact itself, where an endless
    // repetition would never give control back.
    option.dialogueOption = nullptr;
    conversation.Interact();
    EXPECT_EQ(Hear(), "start Chat click 1 end Chat ");

    // Two that lead to each other
    Conversation& other = AddConversation("Other");
    other.autoPlay = true;
    ButtonDialog& back = AddOption(other, "back", ConversationAction::RunOtherConversation);
    back.newConversation = &conversation;
    back.dialogueOption = nullptr;
    option.conversationAction = ConversationAction::RunOtherConversation;
    option.newConversation = &other;
    // "Chat" leads to "Other" and that one back to "Chat", again all within this call. Each may
    // start once, then the chain has to end.
    conversation.Interact();
    EXPECT_EQ(Hear(), "start Chat click 1 end Chat start Other click 1 end Other ");
}

TEST_F(ConversationTest, ChoosesTheDefaultWhenTimeRunsOut)
{
    AddOption(conversation, "a");
    AddOption(conversation, "b").isOn = false;
    conversation.isTimed = true;
    conversation.timer = 1;
    // The default is an index into all options, not into the available ones: 1 is "b", although it
    // is turned off.
    conversation.defaultOption = 1;
    conversation.Interact();
    Run(0.5);
    EXPECT_NEAR(conversation.GetTimeRemaining(), 0.5f, 0.05f);
    // The timer runs out 0.5 s into this wait; the rest leaves time for the delay before the
    // answer.
    Run(1);
    EXPECT_EQ(TakeLog(), Log({"b"}));

    // With -1 there is no default, so the conversation closes without an answer when its time is
    // over.
    conversation.defaultOption = -1;
    conversation.Interact();
    Run(1.1);
    EXPECT_FALSE(input.activeConversation);
    EXPECT_EQ(TakeLog(), Log());

    // The time of one that was left is no matter of the next.
    conversation.defaultOption = 0;
    conversation.Interact();
    Conversation& next = AddConversation("Next");
    AddOption(next, "c");
    AddOption(next, "d");
    next.Interact();
    // Longer than the timer of 1 s. If that were still running, "a" would be logged or the new
    // conversation closed.
    Run(2);
    EXPECT_EQ(input.activeConversation, &next);
    EXPECT_EQ(TakeLog(), Log());
}

TEST_F(ConversationTest, TheScriptThatOpenedItGoesOnAtItsEnd)
{
    AddOption(conversation, "a");
    AddOption(conversation, "b");
    const auto step = ActionConversation::CreateNew(&conversation);
    // Holds the calling list at this step, so "after" is logged only once the conversation is
    // over.
    step->willWait = true;
    AddList({step, Step("after")}, "Caller").Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log());

    // Other scripts that end are none of its business, also when nothing is left to say.
    for (const auto& option : conversation.options)
        option->isOn = false;
    // This list starts and ends while the caller waits with every option turned off. Neither may
    // close the conversation or let the caller go on.
    AddList({Step("other")}, "Other").Interact();
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log({"other"}));

    // With true, slots count options that are turned off as well, so "a" can still be chosen. Its
    // answer comes before the caller's next step.
    conversation.RunOption(0, true);
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"a", "after"}));
}

TEST_F(ConversationTest, AScriptGoesOnAlsoWhenThereIsNothingToSay)
{
    const auto step = ActionConversation::CreateNew(&conversation);
    step->willWait = true;
    Cutscene& caller = AddList({step, Step("after")}, "Caller");
    ButtonDialog& option = AddOption(conversation, "ask", ConversationAction::ReturnToConversation);
    option.autoTurnOff = true;
    AddItem(3);

    // With no option available the conversation has nothing to wait for, and the caller reaches
    // "after" within Interact, before a frame has run.
    option.isOn = false;
    caller.Interact();
    EXPECT_EQ(TakeLog(), Log({"after"})) << "from the start";

    option.isOn = true;
    ButtonDialog& gift = AddOption(conversation, "give");
    gift.linkToInventory = true;
    // The item isn't carried, so this option stays unavailable. Once "ask" has turned itself off,
    // the return finds nothing to offer and must release the caller.
    gift.linkedInventoryID = 3;
    caller.Interact();
    conversation.RunOption(0, false);
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"ask", "after"})) << "but for what the player lacks";

    // Choosing it has turned it off, so it needs to be on again for the conversation to open.
    option.isOn = true;
    // Here the choice itself releases the caller: "after" is logged right after RunOption, without
    // the usual delay.
    conversation.interactionSource = Conversation::InteractionSource::CustomScript;
    caller.Interact();
    conversation.RunOption(0, false);
    EXPECT_EQ(TakeLog(), Log({"after"})) << "after a script of the game's own";

    // Another conversation takes the place of this one.
    option.isOn = true;
    caller.Interact();
    Conversation& other = AddConversation("Other");
    AddOption(other, "leave");
    // Opening the second conversation releases the caller of the first at once, and must leave the
    // new one active.
    other.Interact();
    EXPECT_EQ(TakeLog(), Log({"after"}));
    EXPECT_EQ(input.activeConversation, &other);
}

/// Whatever is said, and whoever ends it.
TEST_F(ConversationTest, EveryScriptThatWaitsGoesOnOnce)
{
    const auto pick = [](int count) { return engine::random.Range(0, count); };
    AddItem(3);
    for (int round = 0; round < Rounds(100); ++round)
    {
        SCOPED_TRACE(round);
        Conversation& talk = AddConversation("Talk");
        talk.autoPlay = pick(3) == 0;
        talk.isTimed = pick(3) == 0;
        talk.timer = 1;
        // Begins at -1, which is no default, so running out of time without an answer is covered
        // too.
        talk.defaultOption = pick(3) - 1;
        talk.interactionSource = static_cast<Conversation::InteractionSource>(pick(3));
        // A count of 0 gives a conversation that has nothing to say from the start.
        for (int count = pick(4); count > 0; --count)
        {
            ButtonDialog& option =
                AddOption(talk, "say", static_cast<ConversationAction>(pick(3)), static_cast<float>(pick(3)) / 5);
            option.isOn = pick(4) > 0;
            option.autoTurnOff = pick(2) == 0;
            option.linkToInventory = pick(4) == 0;
            // The item is never carried here, so an option linked to it is not available.
            option.linkedInventoryID = 3;
            // Has to come before the next line, which may clear the pointer through which the
            // actions are read.
            option.assetFile = pick(3) ? &AddAsset(option.dialogueOption->actions) : nullptr;
            if (pick(4) == 0) option.dialogueOption = nullptr;
        }
        const auto step = ActionConversation::CreateNew(&talk);
        step->willWait = true;
        const Steps steps = {step, Step("after", static_cast<float>(pick(2)))};
        // The caller is either a list of the scene or an asset, as both have to survive the wait.
        if (pick(2)) AddList(steps, "Caller").Interact();
        else AdvGame::RunActionListAsset(&AddAsset(steps, "Caller"));

        for (int turn = 0; turn < 12; ++turn)
        {
            // The slot is picked without regard to how many options there are, and now and then
            // options that are turned off count as well.
            if (input.activeConversation && pick(3) == 0) talk.RunOption(pick(3), pick(4) == 0);
            Run(0.2);
        }
        // The last answer may have led back to it.
        for (int turn = 0; turn < 4; ++turn)
        {
            // One call may not be enough: an answer still running can open the conversation again
            // afterwards. Each second gives it time to finish before the next call.
            input.EndConversation();
            Run(1);
        }
        // None would be a script that hangs, two one that was released twice, for example by the
        // timer and by the answer.
        ASSERT_EQ(std::ranges::count(TestStep::log, "after"), 1);
        // The count above reads the log without emptying it, so the entries must go before the
        // next round.
        TakeLog();
    }
}

TEST_F(ConversationTest, OptionsStandInForTheOutputsOfAStep)
{
    AddOption(conversation, "a");
    AddOption(conversation, "b");
    const auto step = ActionConversation::CreateNew(&conversation);
    // The options now choose an output of this step instead of running their own answers, so "a"
    // and "b" are never logged here.
    step->overrideOptions = true;
    step->numSockets = 2;
    // The outputs name steps by their index in the list: the first option leads to 1, "first", the
    // second to 2, "second".
    step->SetOutputs({ActionEnd(1), ActionEnd(2)});
    const auto first = Step("first");
    // Otherwise the list would run on from "first" into "second", and the log couldn't tell the
    // branches apart.
    first->SetOutput(Action::GenerateStopActionEnd());
    const Steps steps = {step, first, Step("second")};

    AddList(steps, "Caller").Interact();
    Run(0.1);
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);
    conversation.RunOption(1, false);
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"second"}));
    // With overridden options the end is raised before the click, the reverse of the usual order.
    EXPECT_EQ(Hear(), "start Chat end Chat click 2 ");

    // The same steps run once more from an asset, this time through the first output.
    AdvGame::RunActionListAsset(&AddAsset(steps));
    Run(0.1);
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);
    conversation.RunOption(0, false);
    Run(0.5);
    EXPECT_EQ(TakeLog(), Log({"first"}));

    // An option that came later stops the list until somebody links it.
    AddOption(conversation, "c");
    // Leaves the options with IDs 2 and 3, so "c" now stands in slot 1, where "b" was.
    conversation.options.erase(conversation.options.begin());
    AddList(steps, "Later").Interact();
    Run(0.1);
    conversation.RunOption(1, false);
    Run(0.5);
    // Outputs belong to option IDs, not to positions. By position, slot 1 would still lead to
    // "second"; the new ID 3 has no link yet, so the list stops.
    EXPECT_EQ(TakeLog(), Log());
    EXPECT_EQ(step->overrideOptionSocketIDs, std::vector<int>({2, 3}));
}

/// Whether they are lists of the scene or assets.
TEST_F(ConversationTest, ScriptsThatWaitForOneWithOptionsLetThePlayerChoose)
{
    AddOption(conversation, "a");
    AddOption(conversation, "b");
    // Two bits: 1 makes the list with the conversation an asset, 2 the list that waits for it. So
    // 3 is an asset waiting for an asset.
    for (const int kinds : {0, 1, 2, 3})
    {
        SCOPED_TRACE(kinds);
        const auto talk = ActionConversation::CreateNew(&conversation);
        talk->overrideOptions = true;
        talk->numSockets = 2;
        // Both options lead to the step "answer", so either choice will do.
        talk->SetOutputs({ActionEnd(1), ActionEnd(1)});
        const Steps steps = {talk, Step("answer", 1)};
        const auto run = kinds & 1 ? ActionRunActionList::CreateNew(&AddAsset(steps))
                                   : ActionRunActionList::CreateNew(&AddList(steps));
        run->willWait = true;
        const Steps waiting = {run, Step("after")};
        if (kinds & 2) AddAsset(waiting, "Caller").Interact();
        else AddList(waiting, "Caller").Interact();

        Run(0.2);
        // The outer list is still running, but it must not keep the game in a cutscene while the
        // player has to choose.
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::DialogOptions);
        conversation.RunOption(1, false);
        Run(0.8);
        // The answer is logged when it starts and lasts 1 s. After 0.8 s it is still running, so
        // the outer list has to wait and the game is back in a cutscene.
        EXPECT_EQ(TakeLog(), Log({"answer"}));
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Cutscene);
        Run(1);
        EXPECT_EQ(TakeLog(), Log({"after"}));
        EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);
    }
}

TEST_F(ConversationTest, MessagesChangeItsOptions)
{
    AddOption(conversation, "a").hasBeenChosen = true;
    AddOption(conversation, "b").hasBeenChosen = true;
    // The number sent along is the option's ID, not its slot: 1 is "a".
    conversation.Owner().SendMessage("TurnOptionOff", 1);
    EXPECT_FALSE(conversation.OptionWithIDIsActive(1));
    conversation.Owner().SendMessage("TurnOptionOn", 1);
    EXPECT_TRUE(conversation.OptionWithIDIsActive(1));

    conversation.Owner().SendMessage("UnmarkAsChosen", 1);
    EXPECT_FALSE(conversation.OptionWithIDHasBeenChosen(1));
    // Taking back the mark of one option leaves that of the other alone.
    EXPECT_TRUE(conversation.OptionWithIDHasBeenChosen(2));
    conversation.Owner().SendMessage("UnmarkAllAsChosen");
    EXPECT_FALSE(conversation.OptionWithIDHasBeenChosen(2));
}

TEST_F(ConversationTest, LockedOptionsKeepTheirState)
{
    AddOption(conversation, "a");
    // The first flag is the state, the second the lock: the option is on and stays so.
    conversation.SetOptionState(1, true, true);
    const engine::LogCapture log;
    conversation.TurnOptionOff(1);
    // Asking for no lock doesn't open an existing one; the whole call is without effect.
    conversation.SetOptionState(1, false, false);
    EXPECT_TRUE(conversation.OptionWithIDIsActive(1));
    EXPECT_TRUE(log.Contains("Chat's option 'a' cannot be turned off as it is locked."));
    // With true the locks are released as well, which is why the next call can turn the option
    // off.
    conversation.TurnAllOptionsOn(true);
    conversation.TurnOptionOff(1);
    EXPECT_FALSE(conversation.OptionWithIDIsActive(1));
    // The option was never chosen but is off: with true such options are left out, with false they
    // count.
    EXPECT_TRUE(conversation.AllOptionsBeenChosen(true));
    EXPECT_FALSE(conversation.AllOptionsBeenChosen(false));
    // A lock holds in both directions: an option locked while off can't be turned on.
    conversation.SetOptionState(1, false, true);
    conversation.TurnOptionOn(1);
    EXPECT_FALSE(conversation.OptionWithIDIsActive(1));
}

TEST_F(ConversationTest, AScriptThatWaitsGoesOnWhenTheConversationIsDestroyed)
{
    const auto begin = [](Conversation& talk)
    {
        const auto ask = ActionConversation::CreateNew(&talk);
        ask->willWait = true;
        AddList({ask, Step("after")}).Interact();
    };
    AddOption(conversation, "go away", ConversationAction::ReturnToConversation, 1);
    begin(conversation);
    // Nobody has chosen yet. The waiting list must notice within one frame and give the game back
    // its normal state.
    engine::Destroy(&conversation.Owner());
    RunFrame();
    EXPECT_EQ(TakeLog(), Log({"after"}));
    EXPECT_EQ(KickStarter::stateHandler()->gameState(), GameState::Normal);

    // Its last answer comes first.
    Conversation& last = AddConversation("Last");
    AddOption(last, "bye", ConversationAction::ReturnToConversation, 1);
    begin(last);
    last.RunOption(0, false);
    Run(0.5);
    // The answer lasts 1 s and is on an object of its own, so it goes on without the conversation.
    // The caller may follow only when it is through.
    engine::Destroy(&last.Owner());
    Run(0.2);
    EXPECT_EQ(TakeLog(), Log({"bye"}));
    Run(1);
    EXPECT_EQ(TakeLog(), Log({"after"}));

    // One that is hidden is answered as ever.
    Conversation& hidden = AddConversation("Hidden");
    AddOption(hidden, "yes");
    begin(hidden);
    // Hiding the object is not destroying it: the caller must keep waiting for the answer.
    hidden.Owner().SetActive(false);
    hidden.RunOption(0, false);
    Run(1);
    EXPECT_EQ(TakeLog(), Log({"yes", "after"}));
}

TEST_F(ConversationTest, AnAssetKeepsItsValuesOverAConversation)
{
    for (const bool overridesOptions : {false, true})
    {
        AddOption(conversation, "yes");
        const auto ask = ActionConversation::CreateNew(&conversation);
        ask->willWait = true;
        ask->overrideOptions = overridesOptions;
        // Created without steps, as those below refer to the asset itself.
        ActionListAsset& asset = AddAsset({}, overridesOptions ? "Overriding" : "Waiting");
        std::string values;
        // Reads the value from the running instance, not from the asset, since the run is what has
        // to keep it.
        const auto note = [&] { values += asset.GetRuntimeInstances().front()->parameters[0]->stringValue + " "; };
        const auto change = [&] { asset.GetRuntimeInstances().front()->parameters[0]->stringValue = "changed"; };
        asset.actions = {StepThat("", note), StepThat("", change), ask, StepThat("", note)};
        // The parameters go back to their defaults when a run ends. If waiting for the
        // conversation counted as such an end, the last step would note "given" instead of
        // "changed".
        asset.useParameters = asset.revertToDefaultParametersAfterRunning = true;
        asset.parameters = {std::make_shared<ActionParameter>(0)};
        asset.parameters[0]->parameterType = ParameterType::String;
        asset.GetParameters()[0]->stringValue = "given";
        asset.Interact();
        conversation.RunOption(0, false);
        Run(1);
        EXPECT_EQ(values, "given changed ");
        EXPECT_FALSE(assets->IsListRunning(&asset));
        RunFrame();
        // A run is an object with the name of the asset; it has to be gone a frame after the end.
        EXPECT_FALSE(engine::scenes.FindObject(asset.name)) << "the run is still there";
        // The next pass adds its own "yes", which then is slot 0 again.
        conversation.options.clear();
    }
}

TEST_F(ConversationTest, AnAssetThatOutlastsTheSceneGoesOnInTheNextOne)
{
    AddOption(conversation, "yes");
    const auto ask = ActionConversation::CreateNew(&conversation);
    ask->willWait = true;
    std::string scene;
    ActionListAsset& asset = AddAsset({ask, StepThat("after", [&] { scene = SceneChanger::CurrentSceneName(); })});
    // The list has to live on while the conversation it waits for stays behind in the old scene.
    asset.canSurviveSceneChanges = true;
    asset.isSkippable = false;
    asset.Interact();
    // No option is ever chosen: leaving the scene is what lets the list go on, and its last step
    // must already find the new scene.
    KickStarter::sceneChanger()->ChangeScene("Second", false);
    Run(1);
    EXPECT_EQ(scene, "Second");
    EXPECT_FALSE(assets->IsListRunning(&asset));
    EXPECT_FALSE(engine::scenes.FindObject(asset.name));
}
