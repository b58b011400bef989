/*
 * Follows an interaction from the click on a hotspot, through the walk of the player, to the
 * script that runs on arrival. The fixture offers one door and its first use button, and each test
 * sets on that button how the player gets there before it clicks or calls UseHotspot. Progress is
 * read from the order of the log entries, from GetHotspotMovingTo and from the player's position
 * and path. Times follow from the speed: the marker at x = 3 is 1.5 s away.
 */
#include "actions/engine/ActionSystemLock.h"
#include "engine/core/Text.h"
#include "kernel/StateHandler.h"
#include "navigation/Marker.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;

/// A door at (4, 0), and a player character at (0, 0) who walks two units in a second.
class WalkToHotspotTest : public HotspotTest
{
protected:
    Player& player = AddPlayer({});
    Hotspot& door = AddHotspot("Door", {4, 0});
    // Refers into the door, so door must be declared before it, and neither may be used once the
    // door is destroyed.
    Button& slot = *door.useButtons.front();
    HotspotEvents events;

    WalkToHotspotTest() { Run(0.1); }

    float PlayerX() const { return player.GetTransform().GetPosition().x; }

    // May be called again in a test: the door then leads to the newest marker. The button has to
    // be told as well, since the marker alone doesn't choose the way of walking.
    void AddMarker(engine::Vector2 position)
    {
        door.walkToMarker = &Add<Marker>("Marker");
        door.walkToMarker->GetTransform().SetPosition(position);
        slot.playerAction = PlayerAction::WalkToMarker;
    }
};

TEST_F(WalkToHotspotTest, ThePlayerWalksToTheMarkerFirst)
{
    AddMarker({3, 0});
    // Half a turn about z makes the marker face the other way, so the check of the forward
    // direction can tell faceAfter from a player who just stays as he came.
    door.walkToMarker->GetTransform().SetEuler({0, 0, 180});
    slot.faceAfter = true;
    Click({4, 0});
    EXPECT_EQ(TakeLog(), (Log{"select Door", "interact Door"}));
    EXPECT_EQ(interaction.GetHotspotMovingTo(), &door);
    EXPECT_EQ(interaction.GetActiveHotspot(), &door);

    // Three units at two a second take 1.5 s, hence the wide tolerance for the position.
    Run(1.5);
    EXPECT_EQ(TakeLog(), (Log{"reach Door", "deselect Door", "use5", "select Door"}));
    EXPECT_NEAR(PlayerX(), 3, 0.3);
    EXPECT_NEAR(player.TransformForward().z, -1, 0.05f);
    EXPECT_FALSE(interaction.GetHotspotMovingTo());
}

TEST_F(WalkToHotspotTest, ABlockingWalkIsACutscene)
{
    AddMarker({3, 0});
    slot.isBlocking = true;
    Click({4, 0});
    EXPECT_TRUE(interaction.inPreInteractionCutscene);
    EXPECT_FALSE(interaction.GetActiveHotspot());
    // A click elsewhere during the blocking walk must not give it up. It also leaves the pointer
    // off the door, so no second "select Door" ends the log.
    Click({-3, 0});
    Run(1.5);
    EXPECT_EQ(TakeLog(), (Log{"select Door", "interact Door", "deselect Door", "reach Door", "use5"}));
    EXPECT_FALSE(interaction.inPreInteractionCutscene);
}

TEST_F(WalkToHotspotTest, ThePlayerStopsNearEnough)
{
    slot.playerAction = PlayerAction::WalkTo;
    slot.setProximity = true;
    // The door is at 4, so the player stops at 4 - 1.5 = 2.5, after about 1.25 s.
    slot.proximity = 1.5f;
    Click({4, 0});
    Run(2);
    EXPECT_NEAR(PlayerX(), 2.5, 0.1);

    // Once there, nobody walks.
    TakeLog();
    const float place = PlayerX();
    // The player is already within the distance, so everything from "interact" to the script
    // happens during the click, without a walk.
    Click({4, 0});
    EXPECT_EQ(PlayerX(), place);
    EXPECT_EQ(TakeLog(), (Log{"interact Door", "reach Door", "deselect Door", "use5", "select Door"}));
}

TEST_F(WalkToHotspotTest, WithoutADistanceTheScriptRunsSoonAndEndsTheWalk)
{
    slot.playerAction = PlayerAction::WalkTo;
    interaction.UseHotspot(&door);
    Run(0.55);
    TakeLog();
    // The script starts by time, not by place: it falls between 0.55 s and 0.65 s, when the player
    // has come about one unit and is still far from the door at 4.
    Run(0.1);
    EXPECT_EQ(TakeLog(), (Log{"reach Door", "use5"}));
    EXPECT_NEAR(PlayerX(), 1, 0.1);
    EXPECT_FALSE(player.activePath);
}

TEST_F(WalkToHotspotTest, AnotherClickGivesTheFirstOneUp)
{
    AddMarker({3, 0});
    Hotspot& window = AddHotspot("Window", {-4, 0}, {3});
    AddLook(window);
    // A disabled look button makes ExamineHotspot at the end of the test come to nothing.
    window.lookButton->isDisabled = true;

    Click({4, 0});
    Click({-4, 0});
    // Twice the time of the walk to the marker, so a walk that wasn't given up would show as
    // "use5".
    Run(3);
    EXPECT_EQ(TakeLog(), (Log{"select Door", "interact Door", "deselect Door", "select Window", "interact Window",
                              "deselect Window", "use3", "select Window"}));

    // Also one on the ground
    settings->movementMethod = MovementMethod::PointAndClick;
    Click({4, 0});
    Click({-2, 2});
    EXPECT_FALSE(interaction.GetHotspotMovingTo());
    TakeLog();
    Run(3);
    EXPECT_EQ(TakeLog(), Log());

    // And one that comes to nothing
    interaction.UseHotspot(&door);
    EXPECT_TRUE(interaction.GetHotspotMovingTo());
    // Nothing can be run for the window, yet the attempt alone must end the walk to the door.
    interaction.ExamineHotspot(&window);
    EXPECT_FALSE(interaction.GetHotspotMovingTo());
}

TEST_F(WalkToHotspotTest, WhatAFingerRestsOnIsDecidedFirst)
{
    settings->inputMethod = InputMethod::TouchScreen;
    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchUp;
    AddMarker({3, 0});
    AddHotspot("Window", {-4, 0}, {3});
    for (const engine::TouchPhase end : {engine::TouchPhase::Ended, engine::TouchPhase::Canceled})
    {
        player.Teleport({});
        interaction.UseHotspot(&door);
        Run(0.5);
        Touch(engine::TouchPhase::Began, ToScreen({-4, 0}));
        // The walk needs 1.5 s and has had 2.5 s by now, so the player has long arrived. The
        // script of the door is held back while the finger may still become a click on the window.
        Run(2);
        EXPECT_EQ(std::ranges::count(TakeLog(), "use5"), 0);
        Touch(end, ToScreen({-4, 0}));
        Run(0.5);
        const Log log = TakeLog();
        // One of the two scripts runs, once: that of the window if the finger was lifted, that of
        // the door if the touch was canceled. The bool serves as the expected count, 1 or 0.
        const bool isClick = end == engine::TouchPhase::Ended;
        EXPECT_EQ(std::ranges::count(log, "use3"), isClick) << testing::PrintToString(log);
        EXPECT_EQ(std::ranges::count(log, "use5"), !isClick) << testing::PrintToString(log);
    }
}

TEST_F(WalkToHotspotTest, AHotspotThatGoesStopsThePlayer)
{
    AddMarker({3, 0});
    interaction.UseHotspot(&door);
    Run(0.2);
    TakeLog();
    door.TurnOff();
    // Told at once, before another frame runs.
    EXPECT_EQ(TakeLog(), Log{"stop Door"});
    EXPECT_FALSE(player.activePath);

    door.TurnOn();
    interaction.UseHotspot(&door);
    Run(0.2);
    // From here on door and slot refer to something that is gone. The walk must end without a
    // script, and the player must not keep a path to it.
    engine::DestroyNow(&door.Owner());
    TakeLog();
    Run(2);
    EXPECT_EQ(TakeLog(), Log());
    EXPECT_FALSE(player.activePath);
}

TEST_F(WalkToHotspotTest, AScriptMayRunTheNextInteraction)
{
    Hotspot& window = AddHotspot("Window", {-4, 0}, {3});
    const auto step = std::make_shared<TestStep>("door");
    // Runs in the middle of the door's script. The window needs no walk, so its whole interaction
    // comes between "door" and "more" in the log.
    step->onRun = [&] { interaction.UseHotspot(&window); };
    slot.interaction->actions = {step, std::make_shared<TestStep>("more")};

    interaction.UseHotspot(&door);
    EXPECT_EQ(TakeLog(), (Log{"select Door", "interact Door", "deselect Door", "door", "select Window",
                              "interact Window", "deselect Window", "use3", "more"}));
}

TEST_F(WalkToHotspotTest, AScriptForAnUnhandledVerbMaySendThePlayerOn)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    cursorManager.unhandledCursorInteractions = {nullptr, nullptr, &MakeAsset("unhandled")};
    AddMarker({3, 0});
    // A lambda without captures can become the plain function pointer that the event takes, so the
    // target has to be static. It is set in a line of its own because a static is initialised only
    // once.
    static engine::Ref<Hotspot> next;
    next = &door;
    const auto useNext = +[](ActionList*, ActionListAsset* asset, int, bool)
    {
        // Lists that don't come from an asset pass null and are left alone. The player can
        // therefore be on the way to the door only if the list for the unhandled verb has begun.
        if (asset) KickStarter::playerInteraction()->UseHotspot(next);
    };

    EventManager::OnBeginActionList.Add(useNext);
    interaction.UseHotspot(&AddHotspot("Window"), 8);
    // Removal needs the same pointer that was added. Left in place, the handler would also act in
    // later tests.
    EventManager::OnBeginActionList.Remove(useNext);
    EXPECT_EQ(interaction.GetHotspotMovingTo(), &door);
}

TEST_F(WalkToHotspotTest, ADoubleClickHurries)
{
    const auto doubleClick = [&]
    {
        for (int click = 0; click < 2; ++click)
        {
            PointAt({4, 0});
            Press(engine::Control::MouseLeft);
            RunFrame();
            Release(engine::Control::MouseLeft);
            Run(0.1);
        }
    };
    AddMarker({3, 0});
    doubleClick();
    const float place = PlayerX();
    Run(0.1);
    // Walking covers 0.2 units in 0.1 s, so more than 0.3 can't be a walk.
    EXPECT_GT(PlayerX() - place, 0.3); // running

    Run(1);
    player.Teleport({});
    TakeLog();
    door.doubleClickingHotspot = DoubleClickingHotspot::TriggersInteractionInstantly;
    doubleClick();
    // About 0.2 s have passed, far less than the 1.5 s of the walk, so the player has been put at
    // the marker.
    EXPECT_NEAR(PlayerX(), 3, 0.01);
    EXPECT_EQ(TakeLog().back(), "select Door");
}

TEST_F(WalkToHotspotTest, ANewWayLeadsToTheHotspotAgain)
{
    AddMarker({3, 0});
    interaction.UseHotspot(&door);
    // The marker moves after the walk has begun. A handler of the event must write the new place
    // into destination, which is passed by reference and still holds the old one.
    door.walkToMarker->GetTransform().SetPosition({3, 2});

    engine::Vector3 destination = {3, 0};
    EventManager::OnCharacterRecalculatePathfind(&player, destination);
    EXPECT_EQ(destination, engine::Vector3(3, 2));
}

TEST_F(WalkToHotspotTest, AnItemFromTheInventoryEndsTheInteraction)
{
    AddMarker({3, 0});
    const auto item = Carry(1);
    interaction.UseHotspot(&door);
    KickStarter::eventManager()->Call_OnUseInventory(item.get(), 0);
    EXPECT_FALSE(interaction.GetHotspotMovingTo());
    // Using an item drops the interaction, but the player walks on to the marker unless
    // inventoryInteractionsHaltPlayer is set.
    EXPECT_TRUE(player.activePath);

    settings->inventoryInteractionsHaltPlayer = true;
    KickStarter::eventManager()->Call_OnUseInventory(item.get(), 0);
    EXPECT_FALSE(player.activePath);
}

TEST_F(WalkToHotspotTest, AScriptMaySwitchInteractionOff)
{
    slot.interaction->actionListType = ActionListType::RunInBackground;
    auto lock = std::make_shared<ActionSystemLock>();
    lock->interactionLock = LockType::Disabled;
    slot.interaction->actions = {lock};
    Click({4, 0});
    EXPECT_FALSE(KickStarter::stateHandler()->CanInteract());
    // The pointer still rests on the door, which would be selected again after its script if the
    // lock didn't prevent it.
    EXPECT_FALSE(interaction.GetActiveHotspot());
    EXPECT_EQ(interaction.InteractionLabel(), "");
}

TEST_F(WalkToHotspotTest, NobodyWaitsForAPlayerWhoCannotWalk)
{
    // The hidden player has to come second, because nothing in the loop shows him again. The
    // player system, on the other hand, is switched back on after each round.
    for (const bool isHidden : {false, true})
    {
        AddMarker({3, 0});
        slot.isBlocking = true;
        player.Teleport({});
        Click({4, 0});
        EXPECT_TRUE(interaction.inPreInteractionCutscene);
        isHidden ? player.Owner().SetActive(false) : KickStarter::stateHandler()->SetPlayerSystem(false);
        Run(0.1);
        EXPECT_TRUE(engine::Contains(engine::Join(TakeLog(), " "), "use5"));
        // Only about 0.1 s has passed, so he was set down at the marker instead of walking there.
        // The script must run and the cutscene must end, or the game would wait for ever.
        EXPECT_NEAR(PlayerX(), 3, 0.01);
        EXPECT_FALSE(interaction.inPreInteractionCutscene);
        KickStarter::stateHandler()->SetPlayerSystem(true);
    }
}
