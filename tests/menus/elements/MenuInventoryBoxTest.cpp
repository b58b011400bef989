/*
 * Tries out inventory boxes as a player would: listing, scrolling, filtering, selecting, using and
 * combining. Boxes are designed first, Open brings up the menu, and the tests then work on the
 * live box through GetBox and Click. Read turns the visible slots into one string, and scripts
 * made by MakeList leave their names in TestStep::log, so a test can check both what is shown and
 * what ran. That log is static, which is why TakeLog empties it between steps.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/MousewheelScrollingUI.h"
#include "inventory/Document.h"
#include "inventory/HighlightType.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"
#include "scripting/ActionListAsset.h"
#include "tests/menus/elements/ElementFixture.h"
#include "tests/support/TestStep.h"

using namespace Vel;

class MenuInventoryBoxTest : public ElementFixture
{
protected:
    // The log outlives the fixture, so names left in it would turn up in the next test.
    ~MenuInventoryBoxTest() override { TestStep::log.clear(); }

    // Sets up the design, so it has to be called before Open. Three slots are fewer than the four
    // documents or five items that the scrolling tests supply, and TextOnly gives Read labels to
    // read.
    MenuInventoryBox& DesignBox(Vel_InventoryBoxType type, const char* title = "Box")
    {
        auto& box = Design<MenuInventoryBox>(title);
        box.inventoryBoxType = type;
        box.displayType = ConversationDisplayType::TextOnly;
        box.maxSlots = 3;
        return box;
    }
    MenuInventoryBox& GetBox() { return Get<MenuInventoryBox>("Box"); }

    // Recalculate makes the box fill its slots anew, which matters after a test has set a field
    // such as limitToCategory directly. A box without slots gives an empty string.
    std::string Read(const char* title = "Box")
    {
        menu->Recalculate();
        RunFrame();
        const auto& box = Get<MenuInventoryBox>(title);
        std::string text;
        for (int slot = 0; slot < box.numSlots; ++slot)
            text += "[" + box.GetLabel(slot, 0) + "]";
        return text;
    }

    /// A script that writes its name down.
    static ActionListAsset* MakeList(const std::string& name)
    {
        auto& list = engine::resources.Create<ActionListAsset>(name);
        list.actions = {std::make_shared<TestStep>(name)};
        return &list;
    }

    // --- Items that can be used, and combined with each other ---

    static constexpr int look = 4, use = 7;

    // Opens a box with items 1 and 2, both with a script for each verb and a combination with the
    // other item. The icons have to be in the cursor manager before the items are made, since the
    // interactions are built from that list.
    void OpenWithThings(Vel_InteractionMethod method)
    {
        for (int verb : {look, use})
        {
            const auto icon = std::make_shared<CursorIcon>();
            icon->id = verb;
            KickStarter::cursorManager()->cursorIcons.push_back(icon);
        }
        for (int id : {1, 2})
        {
            InvItem& item = AddItem(id);
            for (const auto& icon : KickStarter::cursorManager()->cursorIcons)
            {
                const auto interaction = std::make_shared<InvInteraction>(icon, item.interactions);
                interaction->actionList = MakeList((icon->id == look ? "look " : "use ") + std::to_string(id));
                item.interactions.push_back(interaction);
            }
            const auto combination = std::make_shared<InvCombineInteraction>();
            // 3 - id names the other item: 2 for item 1, and 1 for item 2. The script is called
            // after the item that holds the combination, so "combine with 2" in the log means that
            // item 2's combination ran.
            combination->combineID = 3 - id;
            combination->actionList = MakeList("combine with " + std::to_string(id));
            item.combineInteractions = {combination};
            Carry(id);
        }
        settings->interactionMethod = method;
        settings->inventoryInteractions = InventoryInteractions::Multiple;
        DesignBox(Vel_InventoryBoxType::Default);
        Open();
    }
    // Hands over the log and leaves it empty, so that the next check sees just what ran since.
    static std::vector<std::string> TakeLog() { return std::exchange(TestStep::log, {}); }
    using Log = std::vector<std::string>;
};

TEST_F(MenuInventoryBoxTest, ListsDocumentsAndOpensThem)
{
    for (int id : {0, 1})
        KickStarter::inventoryManager()->bins.emplace_back(id).forDocuments = true;
    for (int id = 1; id <= 5; ++id)
    {
        const auto document = std::make_shared<Document>(id);
        document->title = "Letter" + std::to_string(id);
        document->binID = id % 2;
        KickStarter::inventoryManager()->documents.push_back(document);
    }
    auto& design = DesignBox(Vel_InventoryBoxType::CollectedDocuments);
    design.actionListOnClick = MakeList("clicked");
    design.indexPrefixDisplay = IndexPrefixDisplay::GlobalOrder;
    // Document 4 is left out, and the box keeps the order of collection rather than that of the
    // IDs.
    for (int id : {5, 3, 2, 1})
        KickStarter::runtimeDocuments()->AddToCollection(id);
    Open();
    EXPECT_EQ(Read(), "[1. Letter5][2. Letter3][3. Letter2]");

    // Four documents in three slots leave room for one step. The prefixes count places in the
    // whole list, so they now begin at 2.
    GetBox().Shift(Vel_ShiftInventory::ShiftNext, 1);
    EXPECT_EQ(Read(), "[2. Letter3][3. Letter2][4. Letter1]");
    EXPECT_FALSE(GetBox().CanBeShifted(Vel_ShiftInventory::ShiftNext));
    // Slot 1 at offset 1 is the third document collected, which is Letter2.
    EXPECT_TRUE(Click(GetBox(), 1));
    EXPECT_EQ(KickStarter::runtimeDocuments()->ActiveDocument(), KickStarter::inventoryManager()->GetDocument(2));
    EXPECT_EQ(TakeLog(), Log{"clicked"});

    // Bin 1 holds 5, 3 and 1, which fit into three slots, so the box has to give up its offset of
    // 1. The numbers now count the filtered list.
    GetBox().limitToCategory = true;
    GetBox().categoryIDs = {1};
    EXPECT_EQ(Read(), "[1. Letter5][2. Letter3][3. Letter1]");
    KickStarter::runtimeDocuments()->RemoveFromCollection(3);
    EXPECT_EQ(Read(), "[1. Letter5][2. Letter1]");
    EXPECT_EQ(GetBox().GetDocumentSlot(1), 1);
}

TEST_F(MenuInventoryBoxTest, EachNotchOfTheWheelScrollsOneOn)
{
    engine::NamedInput wheel;
    wheel.name = "Mouse ScrollWheel";
    wheel.controls = {engine::Control::WheelUp};
    wheel.opposite = {engine::Control::WheelDown};
    engine::input.Define({wheel});
    for (int id = 1; id <= 5; ++id)
    {
        AddItem(id);
        Carry(id);
    }
    DesignBox(Vel_InventoryBoxType::Default);
    engine::SceneObject& canvas = CanvasObject();
    Open();
    auto& scroll = canvas.AddComponent<MousewheelScrollingUI>();
    scroll.SetEnabled(false);
    scroll.elementToScroll = "Box"; // which it looks for when it is enabled
    scroll.SetEnabled(true);
    RunFrame();

    // Reports a notch in each of the given frames, then lets one frame pass without any. That last
    // frame is the rest after which the next notch counts as a new turn.
    const auto turn = [&](engine::Control control, int frames)
    {
        for (int frame = 0; frame < frames; ++frame)
        {
            engine::input.Report(engine::ControlChange{control, 1});
            RunFrame();
        }
        RunFrame();
        return GetBox().offset;
    };
    EXPECT_EQ(turn(engine::Control::WheelDown, 1), 1);
    EXPECT_EQ(turn(engine::Control::WheelDown, 3), 2) << "without a rest, it is one turn";
    // Five items in three slots allow offsets from 0 to 2.
    EXPECT_EQ(turn(engine::Control::WheelDown, 1), 2) << "that was the last one";
    EXPECT_EQ(turn(engine::Control::WheelUp, 1), 1);
}

TEST_F(MenuInventoryBoxTest, ListsObjectivesAndSelectsThem)
{
    for (int id : {7, 2, 5})
    {
        const auto objective = std::make_shared<Objective>();
        objective->ID = id;
        objective->title = "Task" + std::to_string(id);
        KickStarter::inventoryManager()->objectives.push_back(objective);
    }
    // What belongs to the category of the first one's state is a part of it.
    KickStarter::inventoryManager()->GetObjective(7)->states[0]->linkedCategoryIDPlusOne = 10;
    // The link is stored as the ID plus one, so the 10 above points to category 9, where Task2 is
    // put here.
    KickStarter::inventoryManager()->GetObjective(2)->binID = 9;

    DesignBox(Vel_InventoryBoxType::Objectives).objectiveSorting = ObjectiveSorting::ByID;
    DesignBox(Vel_InventoryBoxType::SubObjectives, "Parts");
    RuntimeObjectives& objectives = *KickStarter::runtimeObjectives();
    for (int id : {7, 2, 5})
        objectives.SetObjectiveState(id, 0);
    Open();
    EXPECT_EQ(Read(), "[Task2][Task5][Task7]");
    EXPECT_EQ(Read("Parts"), "");

    // Sorted by ID, slot 2 holds Task7. Selecting it is what fills the box of parts, which was
    // empty until then.
    EXPECT_TRUE(Click(GetBox(), 2));
    ASSERT_TRUE(objectives.SelectedObjective());
    EXPECT_EQ(objectives.SelectedObjective()->ObjectiveID(), 7);
    EXPECT_EQ(Read("Parts"), "[Task2]");

    objectives.SetObjectiveState(5, ObjectiveStateType::Complete);
    GetBox().objectiveDisplayType = ObjectiveDisplayType::CompleteOnly;
    EXPECT_EQ(Read(), "[Task5]");
}

TEST_F(MenuInventoryBoxTest, TheVerbThatWasChosenMeetsTheItem)
{
    OpenWithThings(Vel_InteractionMethod::ChooseInteractionThenHotspot);
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    PlayerCursor& cursor = *KickStarter::playerCursor();

    cursor.SetCursorFromID(look);
    EXPECT_TRUE(Click(GetBox(), 0));
    cursor.SetCursorFromID(use);
    EXPECT_TRUE(Click(GetBox(), 1));
    EXPECT_EQ(TakeLog(), (Log{"look 1", "use 2"}));
    EXPECT_FALSE(Click(GetBox(), 1, MouseState::RightClick));

    // Without a verb, the item itself is what the player chooses.
    cursor.ResetSelectedCursor();
    EXPECT_TRUE(Click(GetBox(), 0));
    EXPECT_EQ(inventory.SelectedItem(), KickStarter::inventoryManager()->GetItem(1));
    RunFrame(); // the cursor becomes the item
    EXPECT_TRUE(Click(GetBox(), 1));
    EXPECT_EQ(TakeLog(), Log{"combine with 2"});
    EXPECT_FALSE(Click(GetBox(), 2)) << "there is nothing";
}

TEST_F(MenuInventoryBoxTest, AnItemOffersItsVerbs)
{
    Menu& verbs = engine::resources.Create<Menu>();
    verbs.title = "Verbs";
    verbs.appearType = AppearType::OnInteraction;
    verbs.positionType = Vel_PositionType::OnHotspot;
    verbs.sizeType = Vel_SizeType::Manual;
    verbs.manualSize = {5, 5};
    verbs.manualPosition = {50, 50};
    const auto eye = std::make_shared<MenuInteraction>();
    eye->iconID = look;
    verbs.elements = {eye};
    OpenWithThings(Vel_InteractionMethod::ChooseHotspotThenInteraction);
    KickStarter::menuManager()->menus.emplace_back(&verbs);
    // OpenWithThings has already opened the menu, so the added one needs a rebuild. The menu
    // pointer is then fetched again and turned on, as it would otherwise refer to the menu from
    // before.
    KickStarter::playerMenus()->RebuildMenus();
    menu = PlayerMenus::GetMenuWithName("Menu");
    menu->TurnOn();
    RunFrame();
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    // The first click just opens the verbs for item 2; no script runs and nothing is selected
    // until a verb is clicked.
    EXPECT_TRUE(Click(GetBox(), 1));
    Menu& shown = *PlayerMenus::GetMenuWithName("Verbs");
    EXPECT_TRUE(shown.IsEnabled());
    EXPECT_EQ(shown.forInvInstance, inventory.GetInstance(2));
    // The menu is 5 by 5 in size, so it has to be placed over the clicked slot to contain its
    // centre.
    EXPECT_TRUE(shown.IsPointInside(menu->GetSlotCentre(GetBox(), 1)));
    EXPECT_FALSE(inventory.SelectedItem());
    EXPECT_EQ(TakeLog(), Log());

    shown.elements[0]->ProcessClick(&shown, 0, MouseState::SingleClick);
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log{"look 2"});
    EXPECT_FALSE(shown.IsEnabled());

    // With item 1 selected, the same click combines instead of offering verbs, and a right click
    // lets go of the item.
    inventory.SelectItemByID(1, SelectItemMode::Use);
    KickStarter::playerMenus()->CloseInteractionMenus();
    RunFrame();
    EXPECT_TRUE(Click(GetBox(), 1));
    EXPECT_EQ(TakeLog(), Log{"combine with 2"});
    inventory.SelectItemByID(1, SelectItemMode::Use);
    EXPECT_TRUE(Click(GetBox(), 1, MouseState::RightClick));
    EXPECT_FALSE(inventory.SelectedItem());
}

TEST_F(MenuInventoryBoxTest, AnItemIsCombinedFromItsMenuAsItSaysItself)
{
    // Lists the carried items that the menu's own item has a combination for. Item 1 names item 2,
    // so Item2 is the one label.
    DesignBox(Vel_InventoryBoxType::HotspotBased).limitToDefinedInteractions = true;
    const auto combination = std::make_shared<InvCombineInteraction>();
    combination->combineID = 2;
    combination->actionList = MakeList("combine with 1");
    AddItem(1).combineInteractions = {combination};
    AddItem(2);
    const auto clicked = Carry(1);
    Carry(2);
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->inventoryInteractions = InventoryInteractions::Multiple;
    Open();
    menu->forInvInstance = clicked;
    EXPECT_EQ(Read(), "[Item2]");
    // Item 2 has no combination of its own, so the script comes from item 1, although item 2 is
    // the one clicked.
    EXPECT_TRUE(Click(GetBox(), 0));
    EXPECT_EQ(TakeLog(), Log{"combine with 1"});
}

TEST_F(MenuInventoryBoxTest, AHighlightIsSeenOnTheCanvas)
{
    InvItem& item = AddItem(1);
    item.tex = &engine::resources.Create<engine::Texture>("plain");
    item.activeTex = &engine::resources.Create<engine::Texture>("bright");
    Carry(1);
    MenuInventoryBox& box = DesignBox(Vel_InventoryBoxType::Default);
    box.displayType = ConversationDisplayType::IconOnly;
    box.uiSlots.resize(1);
    const auto& button = Tie(box.uiSlots[0].uiButtonID, engine::Controls::AddButton(CanvasObject(), {}, {50, 50}, ""));
    Open();

    // The first image is passed over as the button's own. The second counts as a highlight once it
    // exists and is enabled, so one that is merely switched off gives null.
    const auto findHighlight = [&]
    {
        const auto images = button.Owner().GetComponentsInChildren<engine::Image>();
        return images.size() >= 2 && images[1]->IsEnabled() ? images[1] : nullptr;
    };
    EXPECT_FALSE(findHighlight());

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // At speed 1, half a second brings the pulse to about half its opacity, and another two
    // seconds are enough for it to end.
    settings->inventoryPulseSpeed = 1;
    inventory.HighlightItem(1, HighlightType::PulseOnce);
    Run(0.5);
    ASSERT_TRUE(findHighlight());
    EXPECT_EQ(findHighlight()->sprite->texture, item.activeTex);
    EXPECT_NEAR(findHighlight()->color.a, 0.5, 0.1);
    Run(2);
    EXPECT_FALSE(findHighlight()) << "it was to pulse once";
}
