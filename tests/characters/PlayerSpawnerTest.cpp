/*
 * Tests which player stands in which scene, and what each brings along when the scene changes,
 * another player is led or a record is loaded. Tests with two players first call AllowSwitching,
 * which makes Anna player 0 and Ben player 1, and then change scenes to have them spawned.
 * Whatever a template should pass on has to be set before that scene change. The last two tests
 * load a PlayerData record directly instead.
 */
#include "characters/FollowSortingMap.h"
#include "characters/PlayerSpawner.h"
#include "inventory/Document.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "navigation/Paths.h"
#include "navigation/PlayerStart.h"
#include "persistence/ConstantID.h"
#include "persistence/PlayerData.h"
#include "scripting/CharDirection.h"
#include "tests/characters/SeveralPlayersTest.h"

using namespace Vel;
using engine::Vector3;

class PlayerSpawnerTest : public SeveralPlayersTest
{
protected:
    /// Anna begins with item 0 and a letter, Ben with item 1. The game begins in his scene.
    void BeginWithThings()
    {
        for (const int id : {0, 1})
        {
            InvItem& item = AddItem(id);
            item.carryOnStart = item.carryOnStartNotDefault = true;
            item.carryOnStartIDs = {id};
        }
        KickStarter::inventoryManager()->documents.emplace_back(std::make_shared<Document>())->carryOnStart = true;
        // Things to carry are handed out when a game begins, so they have to be set up before this
        // restart.
        KickStarter::RestartGame(true, "Second");
        Run(0.2);
    }

    /// Of the one who is led.
    static std::string DescribeThings()
    {
        std::string things = KickStarter::player()->GetName();
        for (const InvItem* item : KickStarter::runtimeInventory()->localItems())
            things += " " + item->label;
        return things + (KickStarter::runtimeDocuments()->DocumentIsInCollection(0) ? " letter" : "");
    }

    // Without a target and with true after it, he follows whoever is led; the tests then expect
    // him to come along into the next scene.
    void AskBenAlong() const { Find(1)->FollowAssign(nullptr, true, 1, 1, 2, false, false, true); }
};

// The ID is -2 minus the scene's index: Second has index 1 and gives -3, Third has index 2 and
// gives -4. Being negative, it can't clash with the IDs of switchable players, which count up from
// 0.
TEST_F(PlayerSpawnerTest, APlayerPlacedInASceneIsKnownByThatScene)
{
    const std::string hero = R"({"name": "Hero", "components": [{"type": "Player"}]})";
    WriteScene("Second", hero);
    WriteScene("Third", hero);
    ChangeScene("Second");
    ASSERT_TRUE(KickStarter::player());
    EXPECT_EQ(KickStarter::player()->ID(), -3);

    KickStarter::player()->jumpingLocked = true;
    KickStarter::player()->MoveToPoint({50, 0});
    ChangeScene("Third");
    EXPECT_EQ(KickStarter::player()->ID(), -4);
    EXPECT_FALSE(KickStarter::player()->jumpingLocked);

    // It is as it was left, but doesn't walk on.
    ChangeScene("Second");
    EXPECT_EQ(KickStarter::player()->ID(), -3);
    EXPECT_TRUE(KickStarter::player()->jumpingLocked);
    EXPECT_FALSE(KickStarter::player()->activePath);

    settings->referenceScenesInSave = ChooseSceneBy::Name;
    WriteFile("project.json", R"({"name": "Test", "scenes": ["Empty", "abc"]})");
    WriteScene("abc", hero);
    Start();
    OpenProject();
    // The choice must stand when the scene opens, so it is made again after the new start. By
    // index, abc would get -2 - 1 = -3; by name, the ID doesn't depend on the order of the list.
    settings->referenceScenesInSave = ChooseSceneBy::Name;
    OpenScene("abc");
    EXPECT_EQ(KickStarter::player()->ID(), -1099313836);
}

TEST_F(PlayerSpawnerTest, EachPlayerIsWhereItsRecordSays)
{
    AllowSwitching();
    ChangeScene("Third");
    ASSERT_TRUE(KickStarter::player());
    EXPECT_EQ(KickStarter::player()->GetName(), "Anna");
    EXPECT_FALSE(settings->players[1]->GetSceneInstance());

    ChangeScene("Second");
    Player* ben = settings->players[1]->GetSceneInstance();
    ASSERT_TRUE(ben);
    EXPECT_FALSE(ben->IsActivePlayer());
    EXPECT_EQ(KickStarter::player()->GetName(), "Anna");

    // Ben stays there, and the game can go on with him.
    ben->Teleport({2, 0});
    // Leaving the scene is what puts Ben's new place in his record; his object is gone afterwards.
    ChangeScene("Third");
    EXPECT_FALSE(settings->players[1]->GetSceneInstance());
    EXPECT_EQ(Saves().GetPlayerSceneIndex(1), 1);
    Saves().SaveCurrentPlayerData();
    EXPECT_TRUE(Saves().SwitchToPlayerInDifferentScene(1, "Second", false));
    Run(0.2);
    ASSERT_TRUE(KickStarter::player());
    EXPECT_EQ(KickStarter::player()->GetName(), "Ben");
    EXPECT_EQ(KickStarter::player()->GetTransform().GetPosition(), Vector3(2, 0, 0));
    EXPECT_FALSE(settings->players[0]->GetSceneInstance());

    // Anna is sent to him.
    auto& start = Add<PlayerStart>("Start");
    start.GetTransform().SetPosition({5, 0});
    bool isThere = false;
    Saves().MoveInactivePlayerToCurrentScene(0, TeleportPlayerStartMethod::EnteredHere, &start,
                                             [&] { isThere = true; });
    Run(0.1);
    ASSERT_TRUE(isThere);
    ASSERT_TRUE(settings->players[0]->GetSceneInstance());
    EXPECT_EQ(settings->players[0]->GetSceneInstance()->GetTransform().GetPosition(), Vector3(5, 0, 0));
}

TEST_F(PlayerSpawnerTest, EachPlayerBeginsAsItsTemplateSays)
{
    AllowSwitching();
    // The template is changed before the scene opens, since the player there is spawned from it.
    Player& ben = *settings->players[1]->playerOb;
    ben.idleAnimSprite = "rests";
    ben.walkAnimSprite = "strolls";
    ChangeScene("Second");
    ASSERT_TRUE(Find(1));
    EXPECT_EQ(Find(1)->idleAnimSprite, "rests");
    EXPECT_EQ(Find(1)->walkAnimSprite, "strolls");
}

TEST_F(PlayerSpawnerTest, WhoFollowsThePlayerFollowsTheOneWhoPlays)
{
    AllowSwitching();
    ChangeScene("Second");
    auto& dog = Add<NPC>("Dog");
    // Null with true stands for the player instead of a fixed character. Both players are in
    // Second, so SetPlayer alone changes who is led, and the dog has one frame to take notice.
    dog.FollowAssign(nullptr, true, 1, 1, 2, false, false, false);
    KickStarter::SetPlayer(Find(1));
    RunFrame();
    EXPECT_EQ(dog.GetFollowTarget(), Find(1));
}

// The letter names no owner, and the game begins in Ben's scene, yet Anna as player 0 gets it.
// Switching there and back shows that the things don't pass from one to the other.
TEST_F(PlayerSpawnerTest, TheFirstPlayerBeginsWithTheDocuments)
{
    AllowSwitching();
    BeginWithThings();
    EXPECT_EQ(DescribeThings(), "Anna Item0 letter");
    SwitchTo(1);
    EXPECT_EQ(DescribeThings(), "Ben Item1");
    SwitchTo(0);
    EXPECT_EQ(DescribeThings(), "Anna Item0 letter");
}

TEST_F(PlayerSpawnerTest, AfterTheDataIsResetEachHasWhatHeBeganWith)
{
    AllowSwitching();
    BeginWithThings();
    const char* const things[] = {"Anna Item0 letter", "Ben Item1"};
    // Item 2 belongs to nobody at the start, so carrying it makes a difference that the reset has
    // to undo.
    AddItem(2);
    for (const bool areApart : {false, true})
    {
        for (const int led : {1, 0})
        {
            SCOPED_TRACE(testing::Message() << things[led] << (areApart ? ", apart" : ""));
            SwitchTo(led);
            // Anna goes to Empty and Ben to Third, so that the reset happens while the other one
            // is absent from the scene.
            if (areApart) ChangeScene(led == 0 ? "Empty" : "Third");
            Carry(2);
            KickStarter::ResetData();
            EXPECT_EQ(Saves().CurrentPlayerID(), led);
            EXPECT_EQ(Saves().GetCurrentPlayerData()->tempPlayerStart, 0) << "a load would take him there";
            EXPECT_EQ(DescribeThings(), things[led]);
            SwitchTo(1 - led);
            EXPECT_EQ(DescribeThings(), things[1 - led]);
            SwitchTo(led);
            EXPECT_EQ(DescribeThings(), things[led]);
        }
    }
}

TEST_F(PlayerSpawnerTest, ACopyStaysInTheHandOfWhoIsNotLed)
{
    WriteFile("templates/Stick.json", R"({"name": "Stick", "components": [{"type": "RememberTransform",
        "constantID": 70, "linkedTemplateID": 70, "retainInTemplate": true, "saveParent": true,
        "saveScenePresence": true}]})");
    OpenProject();
    AllowSwitching();
    Player& designed = *settings->players[1]->playerOb;
    designed.attachmentPoints[0].transform = &designed.GetTransform();
    ChangeScene("Second");

    engine::SceneObject& copy = engine::scenes.Instantiate(*engine::resources.LoadTemplate("Stick"));
    copy.GetComponent<ConstantID>()->OnSpawn();
    // Read only after OnSpawn, as the number may differ from the template's 70 by then.
    const int number = copy.GetComponent<ConstantID>()->constantID;
    Find(1)->HoldObject(&copy, 0);
    // A new copy from the template would have neither this turn nor this scale, so finding them
    // later shows that they were kept.
    copy.transform.SetLocalEuler({0, 0, 30});
    copy.transform.SetLocalScale({2, 2, 2});
    // ASSERT leaves only this lambda, so a failure in one step still lets the later steps run. The
    // copy is sought by its number, because the object itself may be a new one after a scene
    // change.
    const auto expectHeld = [&](const char* when)
    {
        SCOPED_TRACE(when);
        ASSERT_TRUE(Find(1));
        const engine::SceneObject* held = Find(1)->attachmentPoints[0].heldObject;
        ASSERT_TRUE(held);
        EXPECT_TRUE(ConstantID::HasNumber(*held, number));
        EXPECT_NEAR(held->transform.GetLocalEuler().z, 30, 0.01f);
        EXPECT_EQ(held->transform.GetLocalScale(), Vector3(2, 2, 2));
        // Just one may exist: a second would be a copy left behind or made twice.
        EXPECT_EQ(engine::scenes.FindAll<ConstantID>().size(), 1u);
    };

    Saves().MoveInactivePlayer(1, 2, TeleportPlayerStartMethod::SceneDefault, 0);
    RunFrame();
    ChangeScene("Third");
    expectHeld("sent ahead");
    AskBenAlong();
    ChangeScene("Second");
    expectHeld("following");
    ChangeScene("Third");
    expectHeld("following back");
}

TEST_F(PlayerSpawnerTest, WhoComesIntoASceneLeavesTheLocksOfHisLookBehind)
{
    AllowSwitching();
    for (const auto& player : settings->players)
    {
        player->playerOb->spriteChild = &player->playerOb->GetTransform();
        player->playerOb->Owner().AddComponent<FollowSortingMap>();
    }
    ChangeScene("Second");
    for (const int playerID : {0, 1})
    {
        Find(playerID)->SetSpriteDirection(CharDirection::Left);
        Find(playerID)->lockScale = true;
        Find(playerID)->SetSorting(4);
    }
    // Adds three flags as 0 or 1, so 3 means that direction, scale and sorting are all locked. The
    // player must be in the open scene.
    const auto countLocks = [this](int playerID)
    {
        const Player& player = *Find(playerID);
        return player.lockDirection + player.lockScale + player.GetComponent<FollowSortingMap>()->lockSorting;
    };
    ASSERT_EQ(countLocks(0), 3);
    ChangeScene("Third");
    EXPECT_EQ(countLocks(0), 0);

    // Ben has stayed where he was, until he follows.
    SwitchTo(1);
    EXPECT_EQ(countLocks(1), 3);
    SwitchTo(0);
    ChangeScene("Second");
    EXPECT_EQ(countLocks(1), 3);
    AskBenAlong();
    ChangeScene("Third");
    EXPECT_EQ(countLocks(1), 0);
}

TEST_F(PlayerSpawnerTest, WithoutATemplateNobodyComes)
{
    bool isCalled = false;
    PlayerTemplate empty;
    // The flag is true below only if the callback has come at once and has brought null.
    KickStarter::playerSpawner()->SpawnPlayer(&empty, [&](Player* player) { isCalled = !player; });
    EXPECT_TRUE(isCalled);
}

TEST_F(PlayerSpawnerTest, ARecordBringsThePlayerBackAsItWas)
{
    settings->cameraPerspective = CameraPerspective::TwoD;
    settings->movementMethod = MovementMethod::Direct;
    auto& path = Add<Paths>("Path");
    path.Owner().AddComponent<ConstantID>().SetManualID(77);
    path.nodes = {{0, 0}, {5, 0}, {5, 5}};

    Player& player = AddPlayer({1, 2}, "Anna");
    player.doDiagonals = true;
    player.frameFlipping = Vel_2DFrameFlipping::LeftMirrorsRight;
    player.SetSpriteDirection(CharDirection::UpLeft);
    player.leftMovementLocked = player.freeAimLocked = player.jumpingLocked = true;
    player.runningLocked = PlayerMoveLock::AlwaysRun;
    player.walkSpeedScale = 3;
    // The player jumps from (1, 2) to the first node at (0, 0) and makes for node 1, which is what
    // the record has to bring back.
    player.SetLockedPath(&path, true, PathSnapping::SnapToStart, 0);
    Run(0.1);

    PlayerData record;
    player.SaveData(record);
    Player& other = AddPlayer({}, "Other");
    other.frameFlipping = Vel_2DFrameFlipping::LeftMirrorsRight;
    player.EndPath();
    // Twice, as when a scene starts and a saved game follows
    for (int time = 0; time < 2; ++time)
        other.StartRoutine(other.LoadData(record));

    // No frame has run since the load, so it must have finished within StartRoutine. The name
    // comes from the record as well: the object itself is called Other.
    EXPECT_EQ(other.GetTransform().GetPosition(), Vector3(0, 0, 0));
    EXPECT_EQ(other.GetSpriteDirectionSuffix(true), "UL");
    EXPECT_TRUE(other.leftMovementLocked && other.freeAimLocked && other.jumpingLocked);
    EXPECT_FALSE(other.rightMovementLocked);
    EXPECT_EQ(other.runningLocked, PlayerMoveLock::AlwaysRun);
    EXPECT_EQ(other.walkSpeedScale, 3);
    EXPECT_TRUE(other.IsLockedToPath());
    EXPECT_EQ(other.GetPath(), &path);
    EXPECT_EQ(other.GetTargetNode(), 1);
    EXPECT_EQ(other.GetName(0), "Anna");

    // A way that it has found
    other.EndPath();
    // The short run leaves the player on its way, so the record has to hold the points still ahead
    // and the fact that it runs.
    other.MoveAlongPoints({{3, 0}, {3, 3}}, true);
    Run(0.2);
    other.SaveData(record);
    other.Halt();
    other.StartRoutine(other.LoadData(record));
    EXPECT_TRUE(other.IsPathfinding());
    EXPECT_TRUE(other.isRunning);
    EXPECT_EQ(other.GetTargetPosition(true), Vector3(3, 3, 0));
}

TEST_F(PlayerSpawnerTest, APauseOnItsPathGoesOnAfterALoad)
{
    settings->cameraPerspective = CameraPerspective::TwoD;
    auto& path = Add<Paths>("Path");
    path.Owner().AddComponent<ConstantID>().SetManualID(77);
    path.nodes = {{0, 0}, {5, 0}};
    path.nodePause = 4;
    Player& player = AddPlayer({}, "Anna");
    player.SetPath(&path);
    // Three of the four seconds at the first node pass, which leaves about 1 in the record. After
    // the load, 0.8 seconds aren't enough to end the pause and 1.2 are.
    Run(3);
    PlayerData record;
    player.SaveData(record);
    EXPECT_NEAR(record.playerPathPause, 1, 0.1f);

    player.Halt();
    // The record was made without a last path, so loading must clear this one.
    player.SetLastPath(&path, 1, 0);
    player.StartRoutine(player.LoadData(record));
    EXPECT_FALSE(player.GetLastPath());
    Run(0.8);
    EXPECT_FALSE(player.IsMovingAlongPath());
    Run(0.4);
    EXPECT_TRUE(player.IsMovingAlongPath());

    // It comes to a stand where it would have done.
    while (player.IsMovingAlongPath())
        RunFrame();
    // The second after this record is played twice, once straight on and once after the load, and
    // both must end at the same place.
    player.SaveData(record);
    Run(1);
    const float place = player.GetTransform().GetPosition().x;
    player.StartRoutine(player.LoadData(record));
    Run(1);
    EXPECT_NEAR(player.GetTransform().GetPosition().x, place, 0.01f);
}
