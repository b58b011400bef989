/*
 * Runs character steps on a small ground and compares where everyone ends when a script is played
 * out, skipped or left without a wait. MakeScene rebuilds the scene and refills the shared
 * references, Start begins a script, Skip ends the cutscene and RunUntilAllIsStill lets the rest
 * finish. Steps hold on to characters of the current scene, so they have to be made after
 * MakeScene. Places and facings are then compared with fixed values or with those of an earlier
 * run.
 */
#include "actions/character/ActionCharFace.h"
#include "actions/character/ActionCharFaceDirection.h"
#include "actions/character/ActionCharFollow.h"
#include "actions/character/ActionCharHold.h"
#include "actions/character/ActionCharPathFind.h"
#include "actions/character/ActionCharPortrait.h"
#include "actions/character/ActionCharRename.h"
#include "actions/engine/ActionPause.h"
#include "actions/object/ActionTransform.h"
#include "characters/Player.h"
#include "engine/core/Random.h"
#include "engine/graphics/Texture.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/dragging/Moveable.h"
#include "navigation/Marker.h"
#include "scripting/ActionListManager.h"
#include "scripting/Cutscene.h"
#include "tests/navigation/GroundTest.h"
#include "tests/support/TestStep.h"
#include <cstdlib>

using namespace Vel;
using engine::Vector2;
using engine::Vector3;

/// Two characters on a ground with a wall in its middle, and what scripts let them do.
class CharacterStepsTest : public GroundTest
{
protected:
    using Steps = std::vector<std::shared_ptr<Action>>;

    engine::Ref<NPC> guard;
    engine::Ref<Player> player;
    engine::Ref<Moveable> cart;
    engine::Ref<Marker> marker;
    engine::Ref<Paths> path;

    CharacterStepsTest()
    {
        settings->destinationAccuracy = 1;
        MakeScene();
    }

    void MakeScene()
    {
        OpenScene("Empty");
        ground = &AddGround(Box({}, 10, 5));
        // Without evasion, the route of one character isn't meant to depend on where the other
        // stands.
        ground->characterEvasion = CharacterEvasion::None;
        // The wall lies across the straight line from the guard at (-4, 1) to the marker at (4,
        // 1).
        AddHole(Box({}, 0.5f, 3));
        Open();
        guard = &AddCharacter({-4, 1});
        // The guard starts facing down. None of the cases in the table of steps ends with "D", so
        // a turn that doesn't happen is noticed.
        guard->SetRotation(180);
        player = &AddPlayer({-6, 0});
        cart = &Add<Moveable>("Cart");
        marker = &Add<Marker>("Marker");
        marker->GetTransform().SetPosition({4, 1});
        // The marker faces left, while the guard arrives walking right, so its final facing tells
        // whether it took over the marker's direction.
        marker->GetTransform().SetEuler({0, 0, 90});
        path = &Add<Paths>("Path");
        // The path goes right and then up. Forwards it ends facing up at (-2, -3), backwards
        // facing left at (-5, -4).
        path->nodes = {{-5, -4}, {-2, -4}, {-2, -3}};
        RunFrame();
    }

    static void Start(const Steps& steps)
    {
        auto& list = Add<Cutscene>("Script");
        list.actions = steps;
        list.Interact();
    }
    static void Skip() { KickStarter::actionListManager()->EndCutscene(); }

    bool IsAnythingMoving() const
    {
        // A character without a path may still be in a state other than idle, so both are asked.
        const auto moves = [](const Char& character)
        { return character.activePath || character.charState != CharState::Idle; };
        // Steps without a wait go on after the script is over, so a finished script isn't enough.
        return KickStarter::actionListManager()->IsGameplayBlocked() || moves(*guard) || moves(*player) ||
               cart->IsMoving();
    }
    void RunUntilAllIsStill()
    {
        // The limit on frames turns endless movement into a failure below instead of a hang.
        for (int frame = 0; frame < 3000 && IsAnythingMoving(); ++frame)
            RunFrame();
        EXPECT_FALSE(IsAnythingMoving());
    }

    std::vector<Vector2> Places() const
    {
        // The order is fixed, because results of two runs are compared index by index.
        return {PlaceOf(*guard), PlaceOf(*player), Vector2(cart->GetTransform().GetPosition())};
    }
};

TEST_F(CharacterStepsTest, SkippedTheyEndAsPlayed)
{
    const auto withDistance = [this]
    {
        const auto step = ActionCharPathFind::CreateNew(guard, marker);
        // The guard may stop short of the marker: the expected (3.1, 1.2) is about 0.92 from (4,
        // 1).
        step->minDistance = 1;
        return step;
    };
    const auto alongPath = [this](Vel_PathType type, bool waits)
    {
        path->pathType = type;
        const auto step = ActionCharMove::CreateNew_NewPath(guard, path);
        step->willWait = waits;
        return step;
    };
    const auto toLeft = [this](bool isOwnLeft)
    {
        const auto step = std::make_shared<ActionCharFaceDirection>();
        step->charToMove = guard;
        step->direction = ActionCharFaceDirection::Direction::Left;
        // The guard faces down, so its own left is the right of the screen, and "R" is expected
        // instead of "L".
        if (isOwnLeft) step->relativeTo = ActionCharFaceDirection::RelativeTo::Character;
        step->willWait = true;
        return step;
    };

    struct Case
    {
        const char* name;
        // A function and not a finished step, since each run has a new guard, marker and path.
        std::function<std::shared_ptr<Action>()> make;
        Vector2 end;
        const char* facing;
    };
    for (const Case& test :
         std::vector<Case>{
             {"to a marker", [&] { return ActionCharPathFind::CreateNew(guard, marker); }, {4, 1}, "R"},
             {"and turns",
              [&] { return ActionCharPathFind::CreateNew(guard, marker, PathSpeed::Run, true, true, true); },
              {4, 1},
              "L"},
             {"straight on",
              [&] { return ActionCharPathFind::CreateNew(guard, marker, PathSpeed::Walk, false); },
              {4, 1},
              "R"},
             {"without a wait",
              [&] { return ActionCharPathFind::CreateNew(guard, marker, PathSpeed::Walk, false, false); },
              {4, 1},
              "R"},
             {"near it", withDistance, {3.1f, 1.2f}, "R"},
             {"along a path", [&] { return alongPath(Vel_PathType::ForwardOnly, true); }, {-2, -3}, "U"},
             {"backwards", [&] { return alongPath(Vel_PathType::ReverseOnly, true); }, {-5, -4}, "L"},
             {"and doesn't wait", [&] { return alongPath(Vel_PathType::ForwardOnly, false); }, {-2, -3}, "U"},
             {"faces it",
              [&] { return ActionCharFace::CreateNew_BodyFace(guard, &marker->Owner(), false, false, true); },
              {-4, 1},
              "R"},
             {"as it does",
              [&] { return ActionCharFace::CreateNew_BodyFace(guard, &marker->Owner(), true, false, true); },
              {-4, 1},
              "L"},
             {"to the left", [&] { return toLeft(false); }, {-4, 1}, "L"},
             {"to its left", [&] { return toLeft(true); }, {-4, 1}, "R"}})
    {
        // 99 stands for playing to the end. 0 skips before the first frame, the others on the way.
        for (const double moment : {99.0, 0.0, 0.1, 0.9})
        {
            SCOPED_TRACE(std::string(test.name) + " after " + std::to_string(moment));
            MakeScene();
            Start({test.make()});
            if (moment < 99)
            {
                if (moment > 0) Run(moment);
                Skip();
            }
            // Needed after a skip as well, in case something still moves.
            RunUntilAllIsStill();
            // Stopping anywhere near enough is right for "near it", so it gets more room than an
            // exact destination.
            EXPECT_LT(Distance(PlaceOf(*guard), test.end), test.name == std::string("near it") ? 0.5f : 0.12f)
                << PlaceOf(*guard).x << ", " << PlaceOf(*guard).y;
            EXPECT_EQ(guard->GetSpriteDirectionSuffix(), test.facing);
        }
    }
}

/// SCRIPTS sets how many scripts are tried.
TEST_F(CharacterStepsTest, WhatNobodyWaitsForEndsAsWell)
{
    engine::Random random;
    // Draws from the shared generator in a fixed order, so the same seed gives the same script in
    // a rebuilt scene.
    const auto makeScript = [&]
    {
        Steps steps;
        for (int count = random.Range(2, 7); count > 0; --count)
        {
            Char* who = random.Range(0, 2) ? guard.Get() : player.Get();
            const bool waits = random.Range(0, 2);
            auto& place = Add<Marker>("Place");
            // The places lie in a strip low on the ground, clear of the wall in the middle.
            place.GetTransform().SetPosition({random.Range(-8.0f, 8.0f), random.Range(-4.8f, -3.3f)});
            switch (random.Range(0, 4))
            {
            case 0: steps.push_back(ActionPause::CreateNew(random.Range(0.0f, 3.0f))); break;
            case 1:
                steps.push_back(ActionTransform::CreateNew(cart, &place, true, random.Range(0.0f, 4.0f)));
                steps.back()->willWait = waits;
                break;
            // Takes the remaining numbers, so walks come up more often than pauses or cart moves.
            default: steps.push_back(ActionCharPathFind::CreateNew(who, &place, PathSpeed::Walk, true, waits)); break;
            }
        }
        return steps;
    };

    // Without the variable, 15 scripts are tried.
    const char* wanted = std::getenv("SCRIPTS");
    for (int seed = 1; seed <= (wanted ? std::atoi(wanted) : 15); ++seed)
    {
        SCOPED_TRACE("script " + std::to_string(seed));
        MakeScene();
        random.Seed(seed);
        Start(makeScript());
        RunUntilAllIsStill();
        const std::vector<Vector2> played = Places();

        MakeScene();
        // Seeding again repeats the script of the first run. The moment of the skip is drawn after
        // it and so depends on the seed too.
        random.Seed(seed);
        Start(makeScript());
        Run(random.Range(0.0f, 4.0f));
        // A script that is already over by then leaves nothing to skip.
        if (!KickStarter::actionListManager()->IsInSkippableCutscene()) continue;
        Skip();
        // Taken before another frame runs. The final places must match both the full run and
        // these, so nobody may arrive late by walking on after the skip.
        const std::vector<Vector2> atOnce = Places();
        RunUntilAllIsStill();
        for (std::size_t one = 0; one < played.size(); ++one)
        {
            EXPECT_LT(Distance(Places()[one], played[one]), 0.25f);
            EXPECT_LT(Distance(Places()[one], atOnce[one]), 0.25f) << "still on its way after the cutscene";
        }
        // Stops at the first seed that fails, which keeps its trace easy to find.
        if (HasFailure()) return;
    }
}

TEST_F(CharacterStepsTest, WhoFollowsOrGoesInCirclesWalksOn)
{
    path->pathType = Vel_PathType::Loop;
    NPC& baker = AddCharacter({-5, -4});
    engine::LogCapture log;
    const auto patrol = ActionCharMove::CreateNew_NewPath(&baker, path);
    patrol->willWait = true;
    // Neither following nor a looping path has an end to jump to. Waiting for the loop would block
    // the script for good, which is what the log warns of.
    Start({ActionCharFollow::CreateNew_Start(guard, player, 1, 3, 0.1f), patrol, ActionPause::CreateNew(9)});
    EXPECT_TRUE(log.Contains("indefinite cutscene"));
    // The player is now about 7 units from the guard, well beyond the 3 given to the follow step,
    // so the guard has to set out.
    player->Teleport({-9, -4});
    Run(0.3);
    const Vector2 before = PlaceOf(*guard);
    Skip();
    // The skip must leave the follower where it is, not put it beside the player.
    EXPECT_EQ(PlaceOf(*guard), before);
    EXPECT_EQ(baker.GetPath(), path);
    Run(5);
    EXPECT_LT(Distance(PlaceOf(*guard), PlaceOf(*player)), 1.2f);
    EXPECT_EQ(baker.GetPath(), path);

    Start({ActionCharMove::CreateNew_StopMoving(&baker, true)});
    // No frame has run since Start, so the stop has to take effect at once. The path is still
    // remembered for resuming.
    EXPECT_FALSE(baker.GetPath());
    EXPECT_EQ(baker.charState, CharState::Idle);
    Start({ActionCharMove::CreateNew_ResumeLastPath(&baker)});
    EXPECT_EQ(baker.GetPath(), path);
}

TEST_F(CharacterStepsTest, AWalkMayTakeSoLong)
{
    for (const auto limit : {ActionCharPathFind::OnReachTimeLimit::TeleportToDestination,
                             ActionCharPathFind::OnReachTimeLimit::StopMoving})
    {
        MakeScene();
        const auto step = ActionCharPathFind::CreateNew(guard, marker);
        // The destination becomes (5, 1): the offset is added to the marker's place without being
        // turned by its rotation.
        step->positionOffset = {1, 0, 0};
        step->doTimeLimit = true;
        step->maxTime = 1;
        step->onReachTimeLimit = limit;
        Start({step});
        // Just past the limit of 1 second, when the script must be free again in both modes.
        Run(1.1);
        EXPECT_FALSE(KickStarter::actionListManager()->IsGameplayBlocked());
        RunUntilAllIsStill();
        const bool isThere = Distance(PlaceOf(*guard), {5, 1}) < 0.01f;
        // Teleporting must reach the destination and stopping must not; one comparison covers
        // both.
        EXPECT_EQ(isThere, limit == ActionCharPathFind::OnReachTimeLimit::TeleportToDestination);
    }
}

TEST_F(CharacterStepsTest, ACharacterIsGivenThingsANameAndAFace)
{
    engine::SceneObject& hand = AddObject("Hand");
    hand.SetParent(&guard->Owner());
    // The lamp is held by naming the right hand and dropped by naming point 1, and both must lead
    // to this object.
    guard->attachmentPoints[1].transform = &hand.transform;
    const auto lamp = engine::Scenes::Copy(AddObject("Lamp"));

    const auto hold = std::make_shared<ActionCharHold>();
    hold->_char = guard;
    hold->objectToHold = lamp.get();
    hold->hand = Hand::Right;
    hold->localEulerAngles = {0, 0, 30};
    const auto drop = std::make_shared<ActionCharHold>();
    drop->_char = guard;
    drop->charHoldMethod = ActionCharHold::CharHoldMethod::DropObject;
    drop->attachmentPointID = 1;
    Start({hold});
    // Asserted, as the next line reads the first child.
    ASSERT_EQ(hand.GetChildren().size(), 1u);
    EXPECT_NEAR(hand.GetChildren()[0]->transform.GetLocalEuler().z, 30, 0.01f);
    Start({drop});
    EXPECT_TRUE(hand.GetChildren().empty());

    auto& picture = engine::resources.Create<engine::Texture>("Face");
    Start({ActionCharRename::CreateNew(guard, "Old Tom"), ActionCharPortrait::CreateNew(guard, &picture)});
    EXPECT_EQ(guard->GetName(0), "Old Tom");
    ASSERT_TRUE(guard->GetPortrait());
    EXPECT_EQ(guard->GetPortrait()->texture, &picture);
}

TEST_F(CharacterStepsTest, TwoWhoAreSentToEachOtherMeet)
{
    const auto goTo = [](Char* who, Char* other)
    {
        auto& place = Add<Marker>("Place");
        // The place is a child of the other character, so the destination moves along with it.
        place.Owner().SetParent(&other->Owner());
        place.GetTransform().SetLocalPosition({});
        const auto step = ActionCharPathFind::CreateNew(who, &place);
        step->minDistance = 1;
        return step;
    };
    guard->Teleport({-8, -4});
    player->Teleport({0, -4});
    Start({goTo(guard, player)});
    // A second script, so that both walk at the same time.
    Start({goTo(player, guard)});
    RunUntilAllIsStill();
    // They must end 0.5 to 1.2 apart, around the distance of 1, with the guard still on the left.
    EXPECT_LT(PlaceOf(*guard).x, PlaceOf(*player).x - 0.5f);
    EXPECT_GT(PlaceOf(*guard).x, PlaceOf(*player).x - 1.2f);

    // Who is sent elsewhere on the way passes by.
    MakeScene();
    guard->Teleport({-8, -4});
    player->Teleport({-4, -4});
    Start({goTo(guard, player)});
    Run(0.3);
    // The new order leads past the player at (-4, -4); the old minimum distance must not stop the
    // guard there.
    guard->MoveToPoint({0, -4}, false, true);
    RunUntilAllIsStill();
    EXPECT_NEAR(PlaceOf(*guard).x, 0, 0.2f);

    // Who is near enough already does nothing.
    for (const bool isSkipped : {false, true})
    {
        MakeScene();
        // The guard at (-4, 1) is 0.5 away, within the distance of 1. It must neither move nor
        // turn, although the step asks it to face as the marker does.
        marker->GetTransform().SetPosition({-4, 0.5f});
        const auto step = ActionCharPathFind::CreateNew(guard, marker, PathSpeed::Walk, true, true, true);
        step->minDistance = 1;
        // The pause keeps the walk from starting before the skip.
        Start({ActionPause::CreateNew(0.5f), step});
        if (isSkipped) Skip();
        RunUntilAllIsStill();
        EXPECT_EQ(PlaceOf(*guard), Vector2(-4, 1)) << isSkipped;
        EXPECT_EQ(guard->GetSpriteDirectionSuffix(), "D") << isSkipped;
    }
}
