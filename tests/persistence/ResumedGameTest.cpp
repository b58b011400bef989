/*
 * Checks that a gate somebody stands in, a timed choice, a fade and a paused script are as they
 * were once a freshly started game has loaded the save. The constructor writes the scene and
 * begins a game; each test gets something under way, calls GoOnAnotherDay and looks at what
 * happens next. Steps report through the static TestStep::log, which outlives the restart, so
 * Begin empties it and TakeSteps takes out what has gathered since.
 */
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/bodies/Body2D.h"
#include "engine/shapes/BoxCollider.h"
#include "interaction/input/PlayerInput.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListManager.h"
#include "speech/Conversation.h"
#include "tests/persistence/SavingFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

/// What is under way when the game is saved, and goes on in another program.
class ResumedGameTest : public SavingFixture
{
protected:
    ResumedGameTest()
    {
        // Counting from 0, the endings of "part" lead to steps 1 and 3, so "left" and "right" run
        // side by side. The Stop after "left again" keeps that branch from running on into
        // "right".
        WriteScene("Empty", R"(
            {"name": "Watched gate", "components": [{"type": "BoxCollider", "isTrigger": true},
                {"type": "Vel_Trigger", "detectionMethod": "TransformPosition", "actionListType": "RunInBackground",
                 "actions": [{"type": "TestStep", "name": "watched"}]}]},
            {"name": "Touched gate", "components": [{"type": "BoxCollider", "isTrigger": true},
                {"type": "Vel_Trigger", "actionListType": "RunInBackground",
                 "actions": [{"type": "TestStep", "name": "touched"}]}]},
            {"name": "Talk", "components": [{"type": "ConstantID", "constantID": 7},
                {"type": "Conversation", "isTimed": true, "timer": 3, "defaultOption": -1,
                 "options": [{"ID": 1, "label": "Yes"}, {"ID": 2, "label": "No"}]}]},
            {"name": "Script", "components": [{"type": "ConstantID", "constantID": 8},
                {"type": "ActionList", "actions": [
                    {"type": "TestStep", "name": "part", "isParallel": true, "endings": [
                        {"resultAction": "Skip", "skipAction": 1}, {"resultAction": "Skip", "skipAction": 3}]},
                    {"type": "TestStep", "name": "left", "wait": 0.2, "runs": 2},
                    {"type": "TestStep", "name": "left again", "endings": [{"resultAction": "Stop"}]},
                    {"type": "TestStep", "name": "right", "wait": 0.4, "runs": 2},
                    {"type": "TestStep", "name": "right again"}]}]})");
        Begin();
    }

    void Begin()
    {
        // The player starts at x = 5, clear of the gates, which it enters at x = 0.
        StartAnew();
        engine::SceneObject& player = AddPlayer({5, 0}).Owner();
        player.AddComponent<engine::BoxCollider>();
        player.AddComponent<engine::Body2D>();
        Run(0.1);
        TestStep::log.clear();
    }

    void GoOnAnotherDay()
    {
        SaveSystem::SaveGame(1);
        Begin();
        ASSERT_TRUE(SaveSystem::LoadGame(1));
        // Frames of no length finish the load without moving any clock on, or the time left would
        // be short by as long as the load took.
        do
            application->RunFrame(0);
        while (Saves().IsLoadUnderWay());
    }

    static std::vector<std::string> TakeSteps()
    {
        // Two gates or two branches may report in either order, so the names are sorted before
        // they are compared.
        std::ranges::sort(TestStep::log);
        return std::exchange(TestStep::log, {});
    }
};

TEST_F(ResumedGameTest, WhoStandsInAGateDoesNotEnterItOnceMore)
{
    using Steps = std::vector<std::string>;
    const auto moveTo = [this](float x)
    {
        KickStarter::player()->GetTransform().SetPosition({x, 0, 0});
        Run(0.1);
    };
    moveTo(0);
    EXPECT_EQ(TakeSteps(), (Steps{"touched", "watched"}));

    // The new player stands at 5 until the load puts it back at 0. That jump must not count as
    // entering; walking out and in again must.
    GoOnAnotherDay();
    Run(0.1);
    EXPECT_EQ(TakeSteps(), Steps());
    moveTo(5);
    moveTo(0);
    EXPECT_EQ(TakeSteps(), (Steps{"touched", "watched"}));
}

TEST_F(ResumedGameTest, APlayerWhoHasToChooseHasTheSameTimeLeft)
{
    const auto isTalking = [] { return KickStarter::playerInput()->IsInConversation(false); };
    engine::scenes.FindObject("Talk")->GetComponent<Conversation>()->Interact();
    Run(2);
    GoOnAnotherDay();
    EXPECT_TRUE(isTalking());
    // Two of three seconds are gone, which leaves 1/3. With 0.9 more it is 2.9, still in time;
    // another 0.2 makes 3.1, and the choice is over.
    EXPECT_NEAR(engine::scenes.FindObject("Talk")->GetComponent<Conversation>()->GetTimeRemaining(), 1 / 3.0, 1e-3);
    Run(0.9);
    EXPECT_TRUE(isTalking());
    Run(0.2);
    EXPECT_FALSE(isTalking());
}

TEST_F(ResumedGameTest, AFadeGoesOn)
{
    KickStarter::mainCamera()->FadeOut(2);
    Run(1.5);
    const float alpha = KickStarter::mainCamera()->GetFadeAlpha();
    GoOnAnotherDay();
    EXPECT_NEAR(KickStarter::mainCamera()->GetFadeAlpha(), alpha, 1e-4);
    // 1.5 and 0.6 seconds are more than the 2 of the fade, so it must have ended. One begun afresh
    // by the load would not be through yet.
    Run(0.6);
    EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 1);

    KickStarter::mainCamera()->FadeIn(2);
    Run(1.5);
    GoOnAnotherDay();
    EXPECT_NEAR(KickStarter::mainCamera()->GetFadeAlpha(), 0.25, 0.05);

    // What a script has covered, nobody would uncover.
    engine::scenes.FindObject("Script")->GetComponent<ActionList>()->Interact();
    KickStarter::mainCamera()->FadeOut(0);
    GoOnAnotherDay();
    EXPECT_EQ(KickStarter::mainCamera()->GetFadeAlpha(), 0);
}

TEST_F(ResumedGameTest, APausedScriptGoesOnWithBothOfItsBranches)
{
    const auto script = [] { return engine::scenes.FindObject("Script")->GetComponent<ActionList>(); };
    script()->Interact();
    script()->Pause();
    // A second is longer than either wait, yet the steps behind them don't start: the pause holds
    // until Resume, in the next program too.
    Run(1);
    EXPECT_EQ(TakeSteps(), (std::vector<std::string>{"left", "part", "right"}));

    GoOnAnotherDay();
    Run(1);
    EXPECT_EQ(TakeSteps(), std::vector<std::string>());
    KickStarter::actionListManager()->Resume(script(), false);
    Run(0.1);
    EXPECT_EQ(TakeSteps(), (std::vector<std::string>{"left again", "right again"}));
}
