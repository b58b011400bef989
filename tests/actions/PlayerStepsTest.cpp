/*
 * Runs the steps that change, place and lock players, mostly from a cutscene that ends in a marker
 * step. The first tests follow two players between scenes and check who is present, who is being
 * played and what the saved records say about the absent one. A change of scene replaces the
 * player objects, so the tests ask for the current player anew after a switch. The last test stays
 * with one player and carries its locks over from step to step, so the order of its steps matters.
 */
#include "actions/player/ActionPlayerCheck.h"
#include "actions/player/ActionPlayerLock.h"
#include "actions/player/ActionPlayerLockPath.h"
#include "actions/player/ActionPlayerSwitch.h"
#include "actions/player/ActionPlayerTeleportInactive.h"
#include "inventory/InvCollection.h"
#include "inventory/InvItem.h"
#include "navigation/Paths.h"
#include "navigation/PlayerStart.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/characters/SeveralPlayersTest.h"
#include "tests/support/TestStep.h"

using namespace Vel;
using engine::Vector3;

class PlayerStepsTest : public SeveralPlayersTest
{
protected:
    // The log is static and outlives a single test, so entries of an earlier one would otherwise
    // be counted here.
    PlayerStepsTest() { TestStep::log.clear(); }

    /// By a script, until it is over or the scene has changed.
    void RunStep(const std::shared_ptr<Action>& step, bool isSkipped = false)
    {
        auto& list = Add<Cutscene>("Script");
        list.actions = {step, std::make_shared<TestStep>("after")};
        list.Interact();
        // Ends the list right after its start, before any time has passed, so the step has to
        // reach its result by the skipping route.
        if (isSkipped) KickStarter::actionListManager()->EndCutscene();
        Run(0.3);
    }
};

TEST_F(PlayerStepsTest, TheGameGoesOnWithAnotherPlayer)
{
    AllowSwitching();
    AddItem(3).canCarryMultiple = true;
    // Takes player 0 away from the scene where player 1 is recorded, so that the switch below has
    // to change scenes.
    ChangeScene("Third");
    ASSERT_TRUE(Find(0));

    // In the other one's scene
    RunStep(ActionPlayerSwitch::CreateNew(1));
    EXPECT_EQ(KickStarter::sceneChanger()->CurrentSceneName(), "Second");
    ASSERT_TRUE(KickStarter::player());
    EXPECT_EQ(KickStarter::player()->ID(), 1);
    // Player 0 stays behind in the scene that was left and has no object in this one.
    EXPECT_FALSE(Find(0));
    EXPECT_TRUE(ActionPlayerCheck::CreateNew(1)->CheckCondition());
    EXPECT_FALSE(ActionPlayerCheck::CreateNew(0)->CheckCondition());

    // In his place, with what he carries
    KickStarter::player()->Teleport({2, 1});
    Carry(3, 2);
    // Player 0 appears where player 1 stood, at (2, 1), and takes over both pieces of item 3.
    // Player 1 is removed and his record gets the scene index -1, which stands for no scene.
    RunStep(ActionPlayerSwitch::CreateNew(0, true, true), true);
    ASSERT_TRUE(KickStarter::player());
    EXPECT_EQ(KickStarter::player()->ID(), 0);
    EXPECT_EQ(KickStarter::player()->GetTransform().GetPosition(), Vector3(2, 1, 0));
    EXPECT_EQ(KickStarter::player()->Inventory()->GetCount(3), 2);
    EXPECT_FALSE(Find(1));
    EXPECT_EQ(Saves().GetPlayerSceneIndex(1), -1);

    // Nobody knows where he is, until he is sent here.
    engine::LogCapture log;
    // An index of -1 gives no scene to go to, so the step logs this and the current player stays.
    RunStep(ActionPlayerSwitch::CreateNew(1));
    EXPECT_TRUE(log.Contains("their current scene index = -1"));
    EXPECT_EQ(KickStarter::player()->ID(), 0);

    auto& start = Add<PlayerStart>("Start");
    start.GetTransform().SetPosition({5, 0});
    // The earlier runs have logged their own markers. Emptied here, the log must hold exactly one
    // entry if the list goes on after the teleport.
    TestStep::log.clear();
    RunStep(ActionPlayerTeleportInactive::CreateNew(1, &start));
    EXPECT_EQ(TestStep::log.size(), 1u);
    ASSERT_TRUE(Find(1));
    EXPECT_EQ(Find(1)->GetTransform().GetPosition(), Vector3(5, 0, 0));
    // Both players are in the open scene now, so this switch changes who is played and leaves both
    // objects where they are.
    RunStep(ActionPlayerSwitch::CreateNew(1));
    EXPECT_EQ(KickStarter::player(), Find(1));
    EXPECT_TRUE(Find(0));
}

TEST_F(PlayerStepsTest, ThePlacesOfTwoMayChangeAgainAtOnce)
{
    AllowSwitching();
    ChangeScene("Third");
    for (const bool isSkipped : {false, true})
    {
        auto& list = Add<Cutscene>("Script");
        // The second switch undoes the first from within the same list, so it has to find player 1
        // already in place. At the end player 0 is back, as the same object that a search by ID
        // finds, and no copy of player 1 remains.
        list.actions = {ActionPlayerSwitch::CreateNew(1, true), ActionPlayerSwitch::CreateNew(0, true)};
        list.Interact();
        if (isSkipped) KickStarter::actionListManager()->EndCutscene();
        Run(0.5);
        ASSERT_TRUE(KickStarter::player());
        EXPECT_EQ(KickStarter::player()->ID(), 0);
        EXPECT_EQ(KickStarter::player(), Find(0));
        EXPECT_FALSE(Find(1));
    }
}

TEST_F(PlayerStepsTest, PartsOfTheControlAreTakenAndGivenBack)
{
    Player& player = AddPlayer();
    settings->movementMethod = MovementMethod::PointAndClick;
    // With point and click, locking movement takes the four directions together, while the request
    // to lock jumping has no effect.
    RunStep(ActionPlayerLock::CreateNew(LockType::Disabled, LockType::Disabled));
    EXPECT_TRUE(player.AllDirectionsLocked());
    EXPECT_FALSE(player.jumpingLocked);

    settings->movementMethod = MovementMethod::Direct;
    // Up is given back, left keeps the lock from the step before because of NoChange, and jumping
    // goes from free to locked. Running the same step again turns jumping back to free.
    const auto toggle = ActionPlayerLock::CreateNew(LockType::Enabled, LockType::Toggle);
    toggle->doLeftLock = LockType::NoChange;
    toggle->doRunLock = PlayerMoveLock::AlwaysRun;
    RunStep(toggle);
    EXPECT_FALSE(player.upMovementLocked);
    EXPECT_TRUE(player.leftMovementLocked);
    EXPECT_TRUE(player.jumpingLocked);
    EXPECT_EQ(player.runningLocked, PlayerMoveLock::AlwaysRun);
    RunStep(toggle);
    EXPECT_FALSE(player.jumpingLocked);

    // A way that it has found is left only when the movement itself changes.
    player.MoveToPoint({9, 0});
    const auto slowDown = ActionPlayerLock::CreateNew(LockType::NoChange);
    slowDown->doRunLock = PlayerMoveLock::AlwaysWalk;
    RunStep(slowDown);
    EXPECT_TRUE(player.IsPathfinding());
    RunStep(ActionPlayerLock::CreateNew(LockType::Disabled));
    EXPECT_FALSE(player.GetPath());

    auto& path = Add<Paths>("Path");
    path.nodes = {{0, 0}, {5, 0}};
    RunStep(ActionPlayerLockPath::CreateNew(&path));
    EXPECT_TRUE(player.IsLockedToPath());
    // Giving the player back needs no path, so null is passed and the flag alone decides.
    const auto unlock = ActionPlayerLockPath::CreateNew(nullptr);
    unlock->unlock = true;
    RunStep(unlock);
    EXPECT_FALSE(player.IsLockedToPath());
}
