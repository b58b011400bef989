/*
 * Checks how hotspots are found, named, labelled and stepped through under changing cameras,
 * languages and settings. The tests build hotspots with the fixture's helpers, then either ask the
 * hotspot directly or point at it and see whether PlayerInteraction has made it the active one.
 * The managers behind KickStarter are shared by everything in a test, so a setting changed halfway
 * holds for the checks after it.
 */
#include "tests/interaction/HotspotTest.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "persistence/remember/RememberHotspot.h"
#include "speech/RuntimeLanguages.h"

using namespace Vel;

TEST_F(HotspotTest, ACameraThatReturnsTurnsOnOnlyWhatIsMeantToBe)
{
    auto& camera = Add<_Camera>();
    auto& other = Add<_Camera>();
    Hotspot& door = AddHotspot("Door");
    KickStarter::mainCamera()->SetGameCamera(&camera);
    // Raises the event without a call to the main camera, so the door has to react to the event
    // itself.
    const auto switchTo = [&](_Camera& next) { EventManager::OnSwitchCamera(nullptr, &next, 0); };
    const auto isFound = [&]
    {
        // The origin, where AddHotspot puts the door by default. PointAt also runs a frame, which
        // brings the active hotspot up to date.
        PointAt({});
        return interaction.GetActiveHotspot() == &door;
    };
    EXPECT_TRUE(isFound());

    door.SetLimitToCamera(&camera);
    switchTo(other);
    EXPECT_FALSE(isFound());
    // The limit to a camera hides the door but does not count as turning it off, so IsOn still
    // says yes.
    EXPECT_TRUE(door.IsOn());
    switchTo(camera);
    EXPECT_TRUE(isFound());

    door.TurnOff();
    EXPECT_FALSE(door.IsOn());
    // The door was turned off by a call, so its own camera coming back must not bring it back.
    // That takes a TurnOn.
    switchTo(other);
    switchTo(camera);
    EXPECT_FALSE(isFound());
    door.Owner().SendMessage("TurnOn");
    EXPECT_TRUE(isFound());
}

TEST_F(HotspotTest, WhatWasHiddenFollowsTheCameraAndTheLanguage)
{
    AddLine(7, "Door", {"Tür"}, Vel_TextType::Hotspot);
    KickStarter::speechManager()->Languages = {{"English"}, {"Deutsch"}};
    KickStarter::runtimeLanguages()->TransferFromManager();
    auto& camera = Add<_Camera>();
    auto& other = Add<_Camera>();
    Hotspot& door = AddHotspot("Door");
    door.SetName("Door", 7);
    door.SetLimitToCamera(&camera);
    const auto showAfter = [&](auto change)
    {
        // The door is inactive while the change happens and has to catch up when it becomes active
        // again.
        door.Owner().SetActive(false);
        change();
        door.Owner().SetActive(true);
        PointAt({});
        return interaction.GetActiveHotspot() == &door;
    };
    MainCamera& mainCamera = *KickStarter::mainCamera();
    EXPECT_TRUE(showAfter([&] { mainCamera.SetGameCamera(&camera); }));
    EXPECT_FALSE(showAfter([&] { mainCamera.SetGameCamera(&other); }));
    EXPECT_TRUE(showAfter([&] { mainCamera.SetGameCamera(&camera); }));
    EXPECT_FALSE(showAfter([&] { door.TurnOff(); }));

    EXPECT_EQ(door.GetName(0), "Door");
    showAfter([] { Options::SetLanguage(1); });
    EXPECT_EQ(door.GetName(1), "Tür");
    Options::SetLanguage(0);
}

TEST_F(HotspotTest, DisabledInteractionsArePassedOver)
{
    Hotspot& door = AddHotspot("Door", {}, {5, 3, 8});
    // The verb in the middle, at place 1, is the one to be skipped.
    door.useButtons[1]->isDisabled = true;

    struct Case
    {
        // The place to start from, how many item interactions follow the verbs, and the places
        // expected in each direction.
        int from, items, next, previous;
    };
    // With two items the places are 0 to 2 for the verbs and 3 to 4 for the items. From 0 the next
    // is 2, as 1 is disabled, and the previous wraps round to 4. Without items 2 wraps to 0. From
    // -1, where nothing is chosen yet, the next is the first place and the previous the last one
    // that is enabled.
    for (const Case& test :
         std::vector<Case>{{0, 2, 2, 4}, {2, 2, 3, 0}, {3, 2, 4, 2}, {4, 2, 0, 3}, {2, 0, 0, 0}, {-1, 0, 0, 2}})
    {
        SCOPED_TRACE(test.from);
        EXPECT_EQ(door.GetNextInteraction(test.from, test.items), test.next);
        EXPECT_EQ(door.GetPreviousInteraction(test.from, test.items), test.previous);
    }
    // Two enabled verbs and two items; the disabled verb is not counted.
    EXPECT_EQ(door.GetNumInteractions(2), 4);

    // Leaves the enabled verb at place 0. Without items it follows itself; with two, the first of
    // them is at place 1.
    door.useButtons.resize(1);
    door.oneClick = true;
    EXPECT_EQ(door.GetNextInteraction(0, 0), 0);
    EXPECT_EQ(door.GetNextInteraction(0, 2), 1);
}

TEST_F(HotspotTest, LabelsNameWhatAClickWouldDo)
{
    Hotspot& door = AddHotspot("Door", {}, {5, 3});
    door.canBeLowerCase = true;
    AddItemSlot(door, 0);
    AddItemSlot(door, 2);

    // Without a prefix the name keeps its capital, even where lower case is allowed.
    EXPECT_EQ(door.GetFullLabel(0), "Door");
    cursorManager.addWalkPrefix = true;
    cursorManager.addHotspotPrefix = true;
    EXPECT_EQ(door.GetFullLabel(0), "Verb5 door");
    // With no verb left to use, a click would only walk, and the label says so.
    door.useButtons[0]->isDisabled = door.useButtons[1]->isDisabled = true;
    EXPECT_EQ(door.GetFullLabel(0), "Walk to door");
    door.useButtons[0]->isDisabled = door.useButtons[1]->isDisabled = false;

    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    EXPECT_EQ(door.GetFullLabel(0), "Walk to door");
    // The verb is given by its ID here, and is named although the door has no interaction for it.
    EXPECT_EQ(door.GetFullLabel(0, 8), "Verb8 door");

    inventory.selectedInstance = Carry(2);
    // A selected item takes away the walk prefix, but is itself named only once inventoryHandling
    // lets it change the label.
    EXPECT_EQ(door.GetFullLabel(0), "Door");
    cursorManager.inventoryHandling = InventoryHandling::ChangeHotspotLabel;
    EXPECT_EQ(door.GetFullLabel(0), "Use Item2 on door");
    // The item is no longer selected but still carried, which the checks of the menu below need.
    inventory.SetNull();

    // On an interaction menu, the item that the player carries follows the verbs, whatever its place on the hotspot.
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->selectInteractions = SelectInteractions::CyclingMenuAndClickingHotspot;
    KickStarter::playerMenus()->interactionMenuIsOn = true;
    interaction.SetInteractionIndex(1);
    EXPECT_EQ(door.GetFullLabel(0), "Verb3 door");
    // Places 0 and 1 are the verbs. Item 0 is not carried, so place 2 means item 2, although its
    // slot is the second on the door.
    interaction.SetInteractionIndex(2);
    EXPECT_EQ(door.GetFullLabel(0), "Use Item2 on door");
    EXPECT_EQ(door.GetActiveInvButtonID(), 2);

    // The first letter takes more than one byte in UTF-8, so making it lower case has to go by
    // characters, not bytes.
    door.SetName("Épée", -1);
    EXPECT_EQ(door.GetNameBehind("Take", 0), "Take épée");
    EXPECT_EQ(door.invButtons[1]->GetFullLabel(&door, inventory.playerInvCollection->invInstances[0].get(), 0),
              "Use Item2 on épée");
}

TEST_F(HotspotTest, ANewNameHasNoTranslationButItsOwn)
{
    AddLine(5, "Door", {"Puerta"}, Vel_TextType::Hotspot);
    AddLine(6, "Gate", {"Portal"}, Vel_TextType::Hotspot);
    Hotspot& door = AddHotspot("Door");
    door.lineID = 5;
    auto& recorder = door.Owner().AddComponent<RememberHotspot>();
    EXPECT_EQ(door.GetName(1), "Puerta");
    door.SetName("Gate", 6);
    EXPECT_EQ(door.GetName(1), "Portal");
    // The second round sets a name that is already in place, which must not bring the old
    // translation back.
    for (int times = 0; times < 2; ++times)
    {
        door.SetName("Bob's", -1);
        EXPECT_EQ(door.GetName(1), "Bob's");
    }
    const std::string record = recorder.SaveData();
    // The name the door began with finds its own line again, even when the call gives no line.
    door.SetName("Door", -1);
    EXPECT_EQ(door.GetName(1), "Puerta");
    recorder.LoadData(record);
    EXPECT_EQ(door.GetName(1), "Bob's");
}

TEST_F(HotspotTest, OlderDataBecomesAnInteractionOfItsOwn)
{
    engine::SceneObject& object = AddObject("Door");
    // Kept inactive until the old field is filled, so that the door finds it there when it starts.
    object.SetActive(false);
    auto& door = object.AddComponent<Hotspot>();
    door.useButton = MakeSlot("old");
    object.SetActive(true);

    // The single old button now stands in the list, and running the use interaction reaches its
    // script.
    ASSERT_EQ(door.useButtons.size(), 1);
    door.RunUseInteraction();
    EXPECT_EQ(TakeLog(), Log{"old"});
}

TEST_F(HotspotTest, TheIconShowsWhatTheSettingsSay)
{
    settings->hotspotIconDisplay = HotspotIconDisplay::ViaScriptOnly;
    settings->hotspotDrawing = ScreenWorld::WorldSpace;
    Hotspot& door = AddHotspot("Door", {1, 2});
    // The icon is an object of its own in the scene and is looked up by a name made from the
    // hotspot's.
    const auto findIcon = [] { return engine::scenes.FindObject("Door - icon"); };
    RunFrame();
    EXPECT_FALSE(findIcon());

    door.SetIconVisibility(true, 0);
    RunFrame();
    ASSERT_TRUE(findIcon());
    EXPECT_EQ(findIcon()->transform.GetPosition(), engine::Vector3(1, 2));

    // The icon is not part of the door, so it has to go as well once a frame has run.
    engine::DestroyNow(&door.Owner());
    RunFrame();
    EXPECT_FALSE(findIcon());
}
