/*
 * Checks how pointing, clicking and touching choose a hotspot and which of its interactions then
 * runs, under the different interaction methods, menus and detection settings. The hotspots'
 * scripts write short names such as use5, item1 or look into a log, and TakeLog hands over what
 * was written so that a test can compare it with what it expects. Settings, cursor and selected
 * item are shared state, so the tests set them before the click that depends on them. Some tests
 * skip the pointer and call the interaction object or the hotspot directly.
 */
#include "interaction/cursor/PlayerCursor.h"
#include "inventory/InventoryManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInventoryBox.h"
#include "persistence/ConstantID.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;

class PlayerInteractionTest : public HotspotTest
{
protected:
    /// The only menu of the game, which a click on a hotspot opens.
    static Menu& BuildVerbMenu(std::vector<std::shared_ptr<MenuElement>> elements = {})
    {
        auto& designed = engine::resources.Create<Menu>();
        designed.title = "Verbs";
        designed.appearType = AppearType::OnInteraction;
        designed.elements = std::move(elements);
        // The designed menu replaces whatever list was there, and this must happen before
        // RebuildMenus, which works from it. The caller gets the menu that is found by title after
        // the rebuild.
        KickStarter::menuManager()->menus = {&designed};
        KickStarter::playerMenus()->RebuildMenus();
        return *PlayerMenus::GetMenuWithName("Verbs");
    }
};

TEST_F(PlayerInteractionTest, AClickOnAHotspotRunsItsInteraction)
{
    // While this object exists, selecting, deselecting and interacting are logged too. Tests
    // without it see just the scripts.
    const HotspotEvents events;
    AddHotspot("Door", {2, 1});

    PointAt({2, 1});
    // The label lags behind: it is still empty after PointAt and appears with the next frame.
    EXPECT_EQ(interaction.InteractionLabel(), "");
    RunFrame();
    EXPECT_EQ(interaction.InteractionLabel(), "Door");

    Click({2, 1});
    // The hotspot is let go before its script runs, and found again in the same frame.
    EXPECT_EQ(TakeLog(), (Log{"select Door", "interact Door", "deselect Door", "use5", "select Door"}));

    Click({-2, 1});
    EXPECT_EQ(TakeLog(), Log{"deselect Door"});
}

TEST_F(PlayerInteractionTest, OfOverlappingHotspotsTheNearestOrTheLowestCounts)
{
    // All of one depth: the first one made is the nearest.
    const std::vector<std::string> names = {"0", "1", "2", "3", "4", "5"};
    // Places 2 and 3 share the height -0.1, so the test also settles a tie: the one made first
    // counts as the lowest.
    const std::vector<float> heights = {0.1f, 0.2f, -0.1f, -0.1f, 0, -0.3f};
    for (std::size_t index = 0; index < names.size(); ++index)
        AddHotspot(names[index], {0, heights[index]});

    PointAt({0, 0});
    EXPECT_EQ(interaction.GetActiveHotspot()->ToString(), "0");

    // The sixth one is too far down to be looked at.
    settings->selectLowestOverlappingHotspot = true;
    RunFrame();
    EXPECT_EQ(interaction.GetActiveHotspot()->ToString(), "2");
}

TEST_F(PlayerInteractionTest, AClickMeansWhatTheInteractionMethodSays)
{
    using Method = Vel_InteractionMethod;
    using engine::Control;
    struct Case
    {
        const char* name;
        Method method;
        bool hasUse;
        // Item 1 has a slot on the hotspot below and item 2 has none, which leads to the unhandled
        // script.
        int item;   // -1 for none
        int cursor; // a place in the list of verbs
        Control control;
        Log result;
    };
    const std::vector<Case> cases = {
        {"use", Method::ContextSensitive, true, -1, -1, Control::MouseLeft, {"use5"}},
        {"examine", Method::ContextSensitive, true, -1, -1, Control::MouseRight, {"look"}},
        {"examine what can't be used", Method::ContextSensitive, false, -1, -1, Control::MouseLeft, {"look"}},
        {"item", Method::ContextSensitive, true, 1, -1, Control::MouseLeft, {"item1"}},
        {"item without an interaction", Method::ContextSensitive, true, 2, -1, Control::MouseLeft, {"unhandled item"}},
        {"verb", Method::ChooseInteractionThenHotspot, true, -1, 1, Control::MouseLeft, {"use3"}},
        {"no verb", Method::ChooseInteractionThenHotspot, true, -1, -1, Control::MouseLeft, {}},
        {"verb without an interaction",
         Method::ChooseInteractionThenHotspot,
         true,
         -1,
         2,
         Control::MouseLeft,
         {"unhandled verb"}},
        {"by script only", Method::CustomScript, true, -1, 1, Control::MouseLeft, {}},
    };

    // Lets a left click examine a hotspot that offers no use, as in the third case.
    cursorManager.leftClickExamine = true;
    // The list is read by the cursor's place, so the third entry answers for cursor 2. The door
    // has uses 5 and 3 but none for that verb.
    cursorManager.unhandledCursorInteractions = {nullptr, nullptr, &MakeAsset("unhandled verb")};
    KickStarter::inventoryManager()->unhandledHotspot = &MakeAsset("unhandled item");
    Hotspot& hotspot = AddHotspot("Door", {}, {5, 3});
    AddLook(hotspot);
    AddItemSlot(hotspot, 1);

    for (const Case& test : cases)
    {
        SCOPED_TRACE(test.name);
        settings->interactionMethod = test.method;
        // The use buttons stay on the hotspot; this switch alone takes them out of the game.
        hotspot.provideUseInteraction = test.hasUse;
        KickStarter::playerCursor()->SetSelectedCursor(test.cursor);
        inventory.selectedInstance = test.item < 0 ? nullptr : std::make_shared<InvInstance>(test.item, 1);

        Click({}, test.control);
        EXPECT_EQ(TakeLog(), test.result);
        // The selection is cleared after the click, also when the item had no interaction of its
        // own.
        EXPECT_FALSE(inventory.SelectedItem());
    }
}

TEST_F(PlayerInteractionTest, TapsCountAsTheSettingsSay)
{
    settings->inputMethod = InputMethod::TouchScreen;
    AddHotspot("Door");
    const engine::Vector2 door = ToScreen({});
    const auto touch = [&]
    {
        Touch(engine::TouchPhase::Began, door);
        RunFrame();
        // The finger stays down for 0.2 seconds, so that a reaction to the touch itself can be
        // told from one to letting go.
        Touch(engine::TouchPhase::Stationary, door);
        Run(0.2);
    };
    const auto letGo = [&]
    {
        Touch(engine::TouchPhase::Ended, door);
        // The wait keeps the next touch from being taken for the second half of a double click.
        Run(0.4);
    };

    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchTwice;
    touch();
    letGo();
    // The first touch just selects the door, and its empty log shows that no script ran. The
    // second touch uses it.
    EXPECT_EQ(interaction.GetActiveHotspot()->ToString(), "Door");
    EXPECT_EQ(TakeLog(), Log());
    touch();
    letGo();
    EXPECT_EQ(TakeLog(), Log{"use5"});

    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchUp;
    touch();
    EXPECT_EQ(TakeLog(), Log());
    letGo();
    EXPECT_EQ(TakeLog(), Log{"use5"});

    // A quick finger
    Touch(engine::TouchPhase::Began, door);
    RunFrame();
    EXPECT_EQ(TakeLog(), Log());
    letGo();
    EXPECT_EQ(TakeLog(), Log{"use5"});

    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchDown;
    touch();
    EXPECT_EQ(TakeLog(), Log{"use5"});
    // Lifts the finger again, so that the test does not end with a touch still down.
    letGo();
}

TEST_F(PlayerInteractionTest, AHotspotMayAskForADoubleClick)
{
    AddHotspot("Door").doubleClickingHotspot = DoubleClickingHotspot::IsRequiredToUse;
    Click({});
    EXPECT_EQ(TakeLog(), Log());

    // The presses are done by hand because their distance matters: one frame plus 0.1 seconds,
    // close enough for a double click.
    Press(engine::Control::MouseLeft);
    RunFrame();
    Release(engine::Control::MouseLeft);
    Run(0.1);
    Press(engine::Control::MouseLeft);
    RunFrame();
    EXPECT_EQ(TakeLog(), Log{"use5"});
}

TEST_F(PlayerInteractionTest, ARightClickPutsTheItemAway)
{
    AddLook(AddHotspot("Door"));
    inventory.selectedInstance = Carry(1);
    // With an item in hand the right click drops it and goes no further: the empty log shows that
    // the door was not examined.
    Click({}, engine::Control::MouseRight);
    EXPECT_FALSE(inventory.SelectedItem());
    EXPECT_EQ(TakeLog(), Log());
}

TEST_F(PlayerInteractionTest, AnItemIsGivenOnlyWhereItIsWanted)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    KickStarter::inventoryManager()->unhandledGive = &MakeAsset("no thanks");
    Hotspot& man = AddHotspot("Man");
    AddItemSlot(man, 1).selectItemMode = SelectItemMode::Give;
    // This slot is not marked for giving. Item 2 therefore has an interaction with the man, but
    // giving it still ends in the unhandled script.
    AddItemSlot(man, 2);

    const auto give = [&](int itemID)
    {
        const auto item = std::make_shared<InvInstance>(itemID, 1);
        item->SetSelectItemMode(SelectItemMode::Give);
        interaction.UseInventoryOnHotspot(&man, item, false);
    };
    give(1);
    EXPECT_EQ(TakeLog(), Log{"item1"});
    give(2);
    EXPECT_EQ(TakeLog(), Log{"no thanks"});
}

TEST_F(PlayerInteractionTest, ADisabledInteractionDoesNothing)
{
    Hotspot& door = AddHotspot("Door", {}, {5, 3});
    AddLook(door);
    door.SetButtonState(door.lookButton.get(), false);
    door.SetButtonState(door.GetUseButton(5), false);

    interaction.ExamineHotspot(&door);
    // Asking for use 5 by its icon does not fall back to another one. Without an icon, as below,
    // the disabled button is passed over and use 3 runs.
    interaction.UseHotspot(&door, 5);
    EXPECT_EQ(TakeLog(), Log());
    interaction.UseHotspot(&door);
    EXPECT_EQ(TakeLog(), Log{"use3"});
}

TEST_F(PlayerInteractionTest, AScriptIsToldTheHotspotAndTheItem)
{
    Hotspot& door = AddHotspot("Door");
    Button& slot = AddItemSlot(door, 2);
    // The numbers 0 and 1 are the parameter IDs that the slot refers to below through parameterID
    // and invParameterID; they have to match for the values to arrive.
    const auto object = std::make_shared<ActionParameter>(0);
    const auto item = std::make_shared<ActionParameter>(1);
    object->parameterType = ParameterType::SceneObject;
    item->parameterType = ParameterType::InventoryItem;
    slot.interaction->useParameters = true;
    slot.interaction->parameters = {object, item};
    slot.parameterID = 0;
    slot.invParameterID = 1;

    door.RunInventoryInteraction(2);
    EXPECT_EQ(object->sceneObject, &door.Owner());
    EXPECT_EQ(item->intValue, 2);

    // With an asset file the parameter gets the object's constant ID as well, here 77. An asset
    // lies outside the scene, where the reference by itself may not last.
    door.Owner().AddComponent<ConstantID>().constantID = 77;
    door.interactionSource = InteractionSource::AssetFile;
    ActionListAsset& asset = MakeAsset("asset");
    asset.useParameters = true;
    asset.parameters = {object, item};
    slot.assetFile = &asset;
    door.RunInventoryInteraction(2);
    EXPECT_EQ(asset.GetParameter(0)->sceneObject, &door.Owner());
    EXPECT_EQ(asset.GetParameter(0)->intValue, 77);

    door.interactionSource = InteractionSource::CustomScript;
    // For a custom script the slot names an object and a function. TurnOff is called on the door's
    // own object, so the door being off proves that the call arrived.
    slot.customScriptObject = &door.Owner();
    slot.customScriptFunction = "TurnOff";
    door.RunInventoryInteraction(2);
    EXPECT_FALSE(door.IsOn());
}

TEST_F(PlayerInteractionTest, AMenuOffersWhatCanBeDone)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    // The listener writes to the static test log, as a plain function pointer cannot capture
    // anything.
    const auto logMenu =
        +[](Hotspot* hotspot, InvItem*) { TestStep::log.push_back("menu for " + hotspot->ToString()); };
    EventManager::OnEnableInteractionMenus.Add(logMenu);
    Hotspot& door = AddHotspot("Door", {}, {5, 3});
    Click({});
    // The click offers a choice instead of making one, so no use script is in the log yet.
    EXPECT_EQ(TakeLog(), Log{"menu for Door"});

    auto& menu = engine::resources.Create<Menu>();
    menu.TurnOn();
    // Ties the menu to the door. The click on an icon is given just the menu and the icon's
    // number, and has to find the hotspot through it.
    menu.MatchInteractions(&door, false);
    interaction.ClickInteractionIcon(&menu, 3);
    EXPECT_EQ(TakeLog(), Log{"use3"});
    EXPECT_FALSE(menu.IsOn());

    // One that pauses the game makes way for what was chosen.
    settings->alwaysCloseInteractionMenus = false;
    // With closing switched off, a menu stays open after a choice unless it pauses the game, for
    // then the chosen script would have to wait.
    for (const bool pauses : {false, true})
    {
        menu.appearType = AppearType::OnInteraction;
        menu.pauseWhenEnabled = pauses;
        menu.TurnOn();
        interaction.ClickInteractionIcon(&menu, 3);
        EXPECT_EQ(TakeLog(), Log{"use3"});
        EXPECT_EQ(menu.IsOn(), !pauses);
    }
    menu.TurnOff();
    settings->alwaysCloseInteractionMenus = true;

    // With a single interaction there is nothing to choose.
    door.oneClick = true;
    Run(0.1);
    Click({});
    EXPECT_EQ(TakeLog(), Log{"use5"});
    EventManager::OnEnableInteractionMenus.Remove(logMenu);
}

TEST_F(PlayerInteractionTest, AMenuComesWhereItsHotspotIs)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->cancelInteractions = CancelInteractions::CursorLeavesMenu;
    // The hotspots share one menu, which must move to the place of the one that was clicked and
    // not stay where it first appeared.
    Menu& menu = BuildVerbMenu();
    menu.positionType = Vel_PositionType::OnHotspot;
    menu.sizeType = Vel_SizeType::Manual;
    menu.manualSize = {10, 10};
    menu.manualPosition = {50, 50};
    const engine::Vector2 places[] = {{2, 0}, {-2, 0}, {0, 2}};
    for (const engine::Vector2 place : places)
        AddHotspot("Door", place, {5, 3});
    const auto expectAt = [&](engine::Vector2 place)
    {
        Run(0.1);
        EXPECT_TRUE(menu.IsOn());
        // Menus measure from the top and the screen from the bottom, so y is turned round with the
        // screen height of 720.
        EXPECT_TRUE(menu.IsPointInside({ToScreen(place).x, 720 - ToScreen(place).y}));
        // This point is away from the three hotspots. Leaving the menu closes it under the setting
        // above, and half a second gives it time to do so.
        PointAt({4, 4});
        Run(0.5);
    };
    for (const auto seeing : {SeeInteractions::ClickOnHotspot, SeeInteractions::CursorOverHotspot})
    {
        SCOPED_TRACE(engine::NameOf(seeing));
        settings->seeInteractions = seeing;
        for (const engine::Vector2 place : places)
        {
            // The click serves both rounds, because it also brings the cursor over the hotspot.
            Click(place);
            expectAt(place);
            EXPECT_FALSE(menu.IsOn());
        }
    }
    settings->inputMethod = InputMethod::TouchScreen;
    settings->touchScreenHotspotInput = TouchScreenHotspotInput::TouchDown;
    for (const engine::Vector2 place : places)
    {
        Touch(engine::TouchPhase::Began, ToScreen(place));
        RunFrame();
        Touch(engine::TouchPhase::Ended, ToScreen(place));
        expectAt(place);
        // Closed by hand, so that the touch on the next place has to open the menu anew.
        menu.TurnOff();
    }
}

TEST_F(PlayerInteractionTest, AHotspotThatIsOffDoesNotAnswerThroughItsMenu)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->cancelInteractions = CancelInteractions::ClickOffMenu;
    const auto items = std::make_shared<MenuInventoryBox>();
    // A box of this type offers the items that the hotspot has a slot for. The door gets a slot
    // for item 2 and the player carries it, so that there is something to click.
    items->inventoryBoxType = Vel_InventoryBoxType::HotspotBased;
    Menu& menu = BuildVerbMenu({items});
    Hotspot& door = AddHotspot("Door", {}, {5, 3});
    AddItemSlot(door, 2);
    Carry(2);

    // An icon is clicked, an item in the menu is clicked, or nothing is chosen and a frame passes.
    const std::function<void()> choices[] = {[&] { interaction.ClickInteractionIcon(&menu, 3); },
                                             [&] { menu.elements[0]->ProcessClick(&menu, 0, MouseState::SingleClick); },
                                             [&] { RunFrame(); }};
    // The door can be off in three ways: the hotspot itself, the object it sits on, or the whole
    // interaction system. Together with the choices this makes nine rounds.
    const std::function<void(bool)> switches[] = {
        [&](bool isOn) { isOn ? door.TurnOn() : door.TurnOff(); }, [&](bool isOn) { door.Owner().SetActive(isOn); },
        [&](bool isOn) { KickStarter::stateHandler()->SetInteractionSystem(isOn); }};
    for (const auto& choose : choices)
    {
        for (const auto& turn : switches)
        {
            // Subtracting the start of the array from the element's address gives its index, which
            // names the round in a failure.
            SCOPED_TRACE(testing::Message() << "choice " << &choose - choices << ", switch " << &turn - switches);
            Click({});
            // Without an open menu the checks below would pass for the wrong reason, so the test
            // stops here.
            ASSERT_TRUE(menu.IsOn());
            turn(false);
            choose();
            Run(0.1);
            EXPECT_EQ(TakeLog(), Log{});
            EXPECT_FALSE(menu.IsOn());
            // Needed when the check before it has failed, since an open menu would spoil the next
            // round.
            menu.TurnOff();
            turn(true);
        }
    }
}

TEST_F(PlayerInteractionTest, AVerbWithoutAnInteractionCanBeCaughtByTheHotspot)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    Hotspot& door = AddHotspot("Door");
    door.provideUnhandledUseInteraction = true;
    door.unhandledUseButton = MakeSlot("nothing happens");

    interaction.UseHotspot(&door, 8);
    EXPECT_EQ(TakeLog(), Log{"nothing happens"});
    // The fallback button takes over the icon that was asked for, so its script can find out which
    // verb it stands in for.
    EXPECT_EQ(door.unhandledUseButton->iconID, 8);
}

TEST_F(PlayerInteractionTest, ScriptsCanChooseTheHotspot)
{
    const HotspotEvents events;
    settings->hotspotDetection = HotspotDetection::CustomScript;
    Hotspot& door = AddHotspot("Door", {3, 3});
    AddHotspot("Window", {0, 0});

    door.SetAsActive();
    PointAt({0, 0});
    // The cursor is over the window, yet the door stays active. The log at the end confirms it:
    // the window was not selected even for a moment.
    EXPECT_EQ(interaction.GetActiveHotspot(), &door);
    door.SetAsInactive();
    RunFrame();
    EXPECT_FALSE(interaction.GetActiveHotspot());
    EXPECT_EQ(TakeLog(), (Log{"select Door", "deselect Door"}));
}

TEST_F(PlayerInteractionTest, WhoHearsThatAHotspotWasLeftMaySelectAnother)
{
    settings->hotspotDetection = HotspotDetection::CustomScript;
    static engine::Ref<Hotspot> next;
    next = &AddHotspot("Window");
    // Selects another hotspot while the first is still being deselected. DeselectHotspot must not
    // clear the active hotspot after telling its listeners, or this choice would be lost.
    const auto selectNext = +[](Hotspot*) { next->SetAsActive(); };

    AddHotspot("Door").SetAsActive();
    EventManager::OnHotspotDeselect.Add(selectNext);
    interaction.DeselectHotspot();
    EventManager::OnHotspotDeselect.Remove(selectNext);
    EXPECT_EQ(interaction.GetActiveHotspot(), next);
}

TEST_F(PlayerInteractionTest, TellsWhereTheHotspotLiesFromTheTopOfTheScreen)
{
    // Screen point (0, 0) is the lower left corner. The centre is given as a fraction of the
    // screen counted from the top, so the result is (0, 1).
    const engine::Vector3 corner = KickStarter::CameraMain()->ScreenToWorld({0, 0, 0});
    AddHotspot("Door", engine::Vector2(corner)).SetAsActive();
    EXPECT_EQ(interaction.GetHotspotScreenCentre(), engine::Vector2(0, 1));
}

TEST_F(PlayerInteractionTest, GoesThroughTheInteractionsWithTheCursor)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->selectInteractions = SelectInteractions::CyclingCursorAndClickingHotspot;
    // The round has four places: uses 5, 3 and 8 at 0 to 2, and the carried item 2 at 3. The
    // disabled use keeps its place but is skipped, and item 0 gets none because the player does
    // not carry it.
    Hotspot& door = AddHotspot("Door", {}, {5, 3, 8});
    door.useButtons[1]->isDisabled = true;
    AddItemSlot(door, 0);
    AddItemSlot(door, 2);
    Carry(2);
    PointAt({});

    EXPECT_EQ(interaction.GetActiveUseButtonIconID(), 5);
    interaction.SetNextInteraction();
    EXPECT_EQ(interaction.GetActiveUseButtonIconID(), 8);

    // Then the item that the player carries, which is selected for it
    interaction.SetNextInteraction();
    // An item has no use icon, hence -1.
    EXPECT_EQ(interaction.GetActiveUseButtonIconID(), -1);
    EXPECT_EQ(inventory.SelectedItem()->id, 2);
    Click({});
    EXPECT_EQ(TakeLog(), Log{"item2"});

    // From the last place the next step wraps round to 0 and puts the item away again. The step
    // back from 0 leads to 3.
    interaction.SetInteractionIndex(3);
    interaction.SetNextInteraction();
    EXPECT_EQ(interaction.InteractionIndex(), 0);
    EXPECT_FALSE(inventory.SelectedItem());
    interaction.PreAutoCycle();
    // The first use is enabled, so preparing the automatic cycle leaves the index where it is.
    EXPECT_EQ(interaction.InteractionIndex(), 0);
    interaction.SetPreviousInteraction();
    EXPECT_EQ(interaction.InteractionIndex(), 3);
}

TEST_F(PlayerInteractionTest, AHeldStickGoesOneVerbFurther)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->selectInteractions = SelectInteractions::CyclingMenuAndClickingHotspot;
    BuildVerbMenu();
    using enum engine::Control;
    // One axis with two directions is defined, so that pushing right counts up and pushing left
    // counts down.
    engine::input.Define({Name("CycleInteractions", {LeftStickRight}, {LeftStickLeft})});
    AddHotspot("Door", {}, {5, 3, 8});
    Click({});
    ASSERT_TRUE(KickStarter::playerMenus()->interactionMenuIsOn);

    for (const int expected : {1, 2})
    {
        Push(LeftStickRight, 1);
        // The stick is held for many frames, yet the index may move by just one. It has to return
        // to rest before another push counts.
        Run(0.5);
        EXPECT_EQ(interaction.InteractionIndex(), expected);
        Push(LeftStickRight, 0);
        Run(0.1);
    }
    Push(LeftStickLeft, 1);
    Run(0.5);
    EXPECT_EQ(interaction.InteractionIndex(), 1);
}

TEST_F(PlayerInteractionTest, SaysWhatAClickWouldDo)
{
    const auto label = [&]
    {
        // Builds the label at once, where waiting for it would take a frame.
        interaction.UpdateInteractionLabel(0);
        return interaction.InteractionLabel();
    };
    const auto item = std::make_shared<InvInstance>(1, 1);
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    EXPECT_EQ(label(), "");
    cursorManager.addWalkPrefix = true;
    EXPECT_EQ(label(), "Walk to");
    KickStarter::playerCursor()->SetCursorFromID(8);
    // A chosen verb takes the place of the walk prefix.
    EXPECT_EQ(label(), "Verb8");

    inventory.selectedInstance = item;
    // An item in hand silences both the verb and the prefix, and is itself named once the
    // inventory handling below allows it.
    EXPECT_EQ(label(), "");
    cursorManager.inventoryHandling = InventoryHandling::ChangeHotspotLabel;
    EXPECT_EQ(label(), "Use Item1 on");
    // Lets the door be selected by script, so that the label gets its name without any pointing.
    settings->hotspotDetection = HotspotDetection::CustomScript;
    AddHotspot("Door").SetAsActive();
    EXPECT_EQ(label(), "Use Item1 on Door");

    KickStarter::stateHandler()->SetEnforceCutsceneMode(true);
    // Item and hotspot are still selected, but during a cutscene a click would do nothing, so the
    // label is empty.
    EXPECT_EQ(label(), "");
}
