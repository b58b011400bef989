/*
 * Checks what characters do without the player's input: follow, make way, keep their state in a
 * record, bear a translated name, sound their steps and reach with their hands. The tests on the
 * ground give the walker an order, let time run and compare its place, its state or the text it
 * logged. A test that changes the ground calls Open again before it goes on. The tests of hands
 * need no time to pass in the scene, as they update the commands directly or compare what is
 * saved.
 */
#include "actions/character/ActionCharFollow.h"
#include "characters/FootstepSounds.h"
#include "characters/FollowSortingMap.h"
#include "characters/Player.h"
#include "characters/SortingMap.h"
#include "characters/Surface.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Log.h"
#include "engine/core/Text.h"
#include "characters/IKLimbController.h"
#include "engine/shapes/BoxCollider.h"
#include "events/EventManager.h"
#include "persistence/remember/RememberNPC.h"
#include "tests/navigation/GroundTest.h"
#include "tests/support/WriteSound.h"

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

class NPCTest : public GroundTest
{
protected:
    NPC& walker = AddCharacter({});

    NPCTest() { Open(); }

    // Gives the object a number by which a saved record can name it and find it again on loading.
    static void Number(engine::Component& component, int id)
    {
        component.Owner().AddComponent<ConstantID>().constantID = id;
    }
};

TEST_F(NPCTest, ItFollowsAtADistance)
{
    NPC& leader = AddCharacter({6, 0});
    // The leader is 6 units off, farther than the 3 given here, so the walker runs. It ends about
    // 1 unit away, the distance given before.
    walker.FollowAssign(&leader, false, 0.2f, 1, 3, true);
    Run(1);
    EXPECT_TRUE(walker.isRunning);
    Run(8);
    EXPECT_FALSE(walker.activePath);
    EXPECT_NEAR(Distance(PlaceOf(walker), PlaceOf(leader)), 1, 0.3f);
    EXPECT_EQ(walker.GetSpriteDirectionSuffix(), "R");

    // The order isn't given again: the walker must notice by itself that the leader is elsewhere.
    leader.Teleport({-6, 0});
    Run(8);
    EXPECT_NEAR(Distance(PlaceOf(walker), PlaceOf(leader)), 1, 0.3f);

    engine::LogCapture log;
    // A frequency of zero is refused with a message, and the leader followed until now is dropped
    // as well.
    walker.FollowAssign(&leader, false, 0, 1, 3);
    EXPECT_TRUE(log.Contains("NPC Walker cannot follow because frequency was zero."));
    EXPECT_FALSE(walker.GetFollowTarget());
}

TEST_F(NPCTest, AScriptMakesItFollow)
{
    AddPlayer({3, 0});
    ActionCharFollow follow;
    follow.npcToMove = &walker;
    follow.followPlayer = true;
    // AssignValues comes before each Run, so that the action works with the fields as they were
    // last changed.
    follow.AssignValues({});
    follow.Run();
    EXPECT_EQ(walker.GetFollowTarget(), KickStarter::player());

    follow.followPlayer = false;
    // The walker is told to follow itself, which is refused.
    follow.charToFollow = &walker;
    engine::LogCapture log;
    follow.AssignValues({});
    follow.Run();
    EXPECT_TRUE(log.Contains("The character Walker cannot follow themselves!"));

    // The same action, set to the other type, ends the following, and the target is null.
    follow.followType = ActionCharFollow::FollowType::StopFollowing;
    follow.AssignValues({});
    follow.Run();
    EXPECT_FALSE(walker.GetFollowTarget());
}

TEST_F(NPCTest, ItMakesWayForThePlayer)
{
    // In a corridor that ends behind it: only the side is free.
    ground->Owner().GetComponent<engine::PolygonCollider>()->SetPath(0, Box({-3, 0}, 3.2f, 4));
    Open();
    walker.moveOutOfPlayersWay = true;
    walker.minPlayerDistance = 1.5f;
    AddPlayer({-0.5f, 0});
    Run(3);
    // The walker need not keep the full 1.5 units, as the ground leaves it little room; 1 is
    // enough.
    EXPECT_GE(Distance(PlaceOf(walker), {-0.5f, 0}), 1);
    EXPECT_EQ(walker.charState, CharState::Idle);
}

TEST_F(NPCTest, AListenerMayStopTheFollowing)
{
    // It acts in the middle of FollowAssign or EndPath, so that code must bear losing its target
    // while the event is being called.
    const auto stop = [](Char* character, Paths* /*path*/) { character->StopFollowing(); };
    NPC& leader = AddCharacter({6, 0});
    for (auto* event : {&EventManager::OnCharacterSetPath, &EventManager::OnCharacterEndPath})
    {
        // The order is given in each turn, since the listener of the turn before has ended it.
        walker.FollowAssign(&leader, false, 0.2f, 1, 3, true);
        // The plus makes a plain function pointer, which Remove can compare to find the same
        // listener again.
        event->Add(+stop);
        Run(1);
        // Ends the path by hand, so that the second event comes even if the walker is still on its
        // way.
        walker.EndPath();
        event->Remove(+stop);
        EXPECT_FALSE(walker.GetFollowTarget());
        EXPECT_FALSE(walker.activePath);
    }
}

TEST_F(NPCTest, ItMakesWayAroundHoles)
{
    // Holes above, below and behind leave the walker a narrow pocket, with the player at its open
    // side.
    AddHole(Box({0, 0.6f}, 0.2f, 0.4f));
    AddHole(Box({0, -0.6f}, 0.2f, 0.4f));
    AddHole(Box({-0.6f, 0}, 0.2f, 1));
    Open();
    walker.moveOutOfPlayersWay = true;
    walker.minPlayerDistance = 1.5f;
    AddPlayer({0.5f, 0});
    for (int frame = 0; frame < 200; ++frame)
    {
        RunFrame();
        const Vector2 place = PlaceOf(walker);
        // Inside the ground the closest point is the place itself and the distance 0. The small
        // margin allows for standing on an edge, and the check is made in each frame to catch a
        // short cut through a hole.
        ASSERT_LT(Distance(ground->PolygonCollider2Ds().front()->ClosestPoint(place), place), 0.03f);
    }
}

TEST_F(NPCTest, ItIsAsItWasWhenItsSceneIsRemembered)
{
    auto& path = Add<Paths>("Path");
    path.nodes = {{1, 0}, {3, 0}, {5, 0}};
    NPC& leader = AddCharacter({2, 2});
    auto& map = Add<SortingMap>("Map");
    walker.Owner().AddComponent<engine::SpriteRenderer>();
    auto& follower = walker.Owner().AddComponent<FollowSortingMap>();
    follower.SetSortingMap(&map);
    Number(path, 11);
    Number(map, 12);
    leader.Owner().AddComponent<RememberNPC>().constantID = 13;
    auto& recorder = walker.Owner().AddComponent<RememberNPC>();
    recorder.constantID = 14;

    walker.frameFlipping = Vel_2DFrameFlipping::LeftMirrorsRight;
    walker.SetSpriteDirection(CharDirection::UpLeft);
    walker.idleAnimSprite = "wait";
    walker.walkSpeedScale = 3;
    walker.SetName("Ferryman", 5);
    walker.SetPath(&path, 2, 1);
    Run(0.5);
    const Vector3 place = walker.GetTransform().GetPosition();
    // Saved in the middle of the way, together with the place, so both describe the same moment.
    const std::string record = recorder.SaveData();

    // The values that are checked below are changed first, so that only LoadData can have brought
    // them back.
    walker.Halt();
    walker.Teleport({-5, -3});
    walker.lockDirection = false;
    walker.idleAnimSprite = "idle";
    walker.walkSpeedScale = 1;
    walker.SetName("Nobody", -1);
    follower.SetSortingMap(nullptr);
    // The following begins after the record was made, so loading has to end it.
    walker.FollowAssign(&leader, false, 1, 1, 2);
    recorder.LoadData(record);

    EXPECT_EQ(walker.GetTransform().GetPosition(), place);
    EXPECT_EQ(walker.GetPath(), &path);
    EXPECT_EQ(walker.GetTargetNode(), 2);
    EXPECT_EQ(walker.GetSpriteDirectionSuffix(true), "UL");
    EXPECT_EQ(walker.idleAnimSprite, "wait");
    EXPECT_EQ(walker.walkSpeedScale, 3);
    EXPECT_EQ(walker.speechLabel, "Ferryman");
    EXPECT_EQ(follower.GetSortingMap(), &map);
    EXPECT_FALSE(walker.GetFollowTarget());
    // Saving again gives the same text, which also covers what isn't compared one by one.
    EXPECT_EQ(recorder.SaveData(), record);
}

TEST_F(NPCTest, ANewNameHasNoTranslationButItsOwn)
{
    AddLine(5, "Stranger", {"Forastero"}, Vel_TextType::Character);
    walker.speechLabel = "Stranger";
    walker.lineID = 5;
    auto& recorder = walker.Owner().AddComponent<RememberNPC>();
    // The record of a character that has never been renamed.
    const std::string designed = recorder.SaveData();
    // The second turn gives the name that it already has, which must not bring the old translation
    // back.
    for (int times = 0; times < 2; ++times)
    {
        walker.SetName("Bob", -1);
        EXPECT_EQ(walker.GetName(1), "Bob");
    }
    const std::string renamed = recorder.SaveData();
    recorder.LoadData(designed);
    EXPECT_EQ(walker.GetName(1), "Forastero");
    recorder.LoadData(renamed);
    EXPECT_EQ(walker.GetName(1), "Bob");
    // The first name has its translation again, although it is given with -1 instead of its line.
    walker.SetName("Stranger", -1);
    EXPECT_EQ(walker.GetName(1), "Forastero");

    // One who comes to life later has the name that it was given before.
    engine::SceneObject& sleeper = AddObject("Sleeper");
    sleeper.SetActive(false);
    auto& other = sleeper.AddComponent<NPC>();
    other.speechLabel = "Stranger";
    other.lineID = 5;
    // The name is given while the object sleeps, and waking must not replace it by the designed
    // one.
    other.SetName("Ann", -1);
    sleeper.SetActive(true);
    EXPECT_EQ(other.GetName(1), "Ann");
}

// --- Footsteps ---

TEST_F(NPCTest, ItsStepsSoundAsTheGroundDoes)
{
    // The files are written before the project is opened, so that they are there when the surfaces
    // load them by name.
    for (const char* name : {"Stone 1", "Stone 2", "Wood 1", "Wood 2"})
        WriteSound(folder.path / "game" / (std::string(name) + ".wav"), std::vector<float>(100));
    OpenProject();
    settings->cameraPerspective = CameraPerspective::TwoD;
    NPC& traveller = AddCharacter({});
    const auto addSurface = [this](const char* label)
    {
        auto& surface = *settings->surfaces.emplace_back(std::make_shared<Surface>());
        surface.label = label;
        for (const char* number : {" 1", " 2"})
            surface.walkSounds.emplace_back(engine::resources.Load<engine::AudioClip>(label + std::string(number)));
    };
    addSurface("Stone");
    addSurface("Wood");
    auto& pier = Add<engine::BoxCollider>("Pier");
    // Four units wide around 5, the pier reaches from 3 to 7, so the walk from 0 begins off it and
    // ends on it.
    pier.GetTransform().SetPosition({5, 0});
    pier.SetSize({4, 4});
    // The label of the surface is only a part of this name, and that is enough to be heard as
    // "Wood".
    pier.material = "Old_pier_Wood";

    traveller.Owner().AddComponent<engine::AudioSource>();
    auto& steps = traveller.Owner().AddComponent<FootstepSounds>();
    steps.footstepPlayMethod = FootstepPlayMethod::Automatically;
    steps.layerMask = {"Default"};

    // Static because the listener is a plain function and can't capture a local variable.
    static std::vector<std::string> heard;
    heard.clear();
    EventManager::OnPlayFootstepSound.Add(+[](Char*, FootstepSounds*, bool, engine::AudioSource*,
                                              engine::AudioClip* clip) { heard.push_back(clip->name); });
    traveller.MoveToPoint({5, 0});
    Run(4);
    // The two sounds of a surface take turns, from the second on.
    ASSERT_GE(heard.size(), 4u);
    EXPECT_EQ(heard[0], "Stone 2");
    EXPECT_EQ(heard[1], "Stone 1");
    EXPECT_EQ(heard.back().substr(0, 4), "Wood");
}

// --- Hands ---

TEST(IKLimbControllerTest, AHandReachesHoldsAndLetsGo)
{
    // The weight depends on time alone, so the commands can do without a target.
    engine::Transform* const none = nullptr;
    const engine::Curve twoSeconds = engine::Curve::Linear(0, 0, 2, 1);
    IKCommand command(none, twoSeconds, false);
    // One of two seconds gives 0.5. The next update goes far beyond the end of the curve, and the
    // weight stays at 1.
    command.Update(1);
    EXPECT_EQ(command.ActualWeight(), 0.5f);
    command.Update(5);
    EXPECT_EQ(command.ActualWeight(), 1);

    // At the pace of another curve
    const engine::Curve quick = engine::Curve::Linear(0, 0, 0.5f, 1);
    // Letting go takes the time of the given curve: after 0.25 of 0.5 seconds the weight is 1 -
    // 0.5 = 0.5, and after the other quarter the command is done.
    command.Deactivate(&quick);
    command.Update(0.25f);
    EXPECT_EQ(command.ActualWeight(), 0.5f);
    command.Update(0.25f);
    EXPECT_TRUE(command.IsReadyToDestroy());

    IKCommand atOnce(none, {{{}}}, false);
    // Here the first update, however short, already gives the full weight.
    atOnce.Update(0.1f);
    EXPECT_EQ(atOnce.ActualWeight(), 1);
    atOnce.Deactivate(&quick);
    // Letting go a second time, now without a curve, is allowed and still ends at 0.
    atOnce.Deactivate();
    atOnce.Update(1);
    EXPECT_EQ(atOnce.ActualWeight(), 0);
}

TEST_F(NPCTest, AHandGoesOnHoldingWhatItIsToldToHoldAgain)
{
    engine::SceneObject& cup = AddObject("Cup");
    cup.AddComponent<ConstantID>().constantID = 9;
    const engine::Curve curve = engine::Curve::Linear();
    IKLimbController hand;
    hand.AddTarget(&cup.transform, curve, true);
    hand.Clear(false);
    // The first hold is being let go of, and the same target is given again. The new command must
    // count as active and not be taken for the old one.
    hand.AddTarget(&cup.transform, curve, false);
    ASSERT_TRUE(hand.GetLastActiveCommand());

    const std::string saved = hand.CreateSaveData();
    EXPECT_EQ(saved, "9:0,0#1,1");
    IKLimbController other;
    // The cup is found again by its number 9, so the other controller saves the same text.
    other.LoadData(saved);
    EXPECT_EQ(other.CreateSaveData(), saved);
    // A record without readable values leaves no command behind, hence the empty text.
    other.LoadData("9:nothing");
    EXPECT_EQ(other.CreateSaveData(), "");
}
