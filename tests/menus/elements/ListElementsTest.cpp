/*
 * Tests how elements made of slots follow the data behind them: conversation options, cursor
 * icons, items, recipes and saved games. A typical test prepares designs, opens the menu, changes
 * the data or shifts or clicks, and then reads the labels on the canvas buttons or the state of
 * the inventory and the conversations. The buttons hold what the last refresh wrote on them, so a
 * frame has to run between a change and a look at them. Clicks go in through a canvas button or
 * straight to an element's slot.
 */
#include "engine/canvas/Button.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Image.h"
#include "engine/core/Random.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Sprite.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/Recipe.h"
#include "inventory/RuntimeInventory.h"
#include "menus/elements/MenuCrafting.h"
#include "menus/elements/MenuDialogList.h"
#include "menus/elements/MenuInteraction.h"
#include "menus/elements/MenuInventoryBox.h"
#include "menus/elements/MenuSavesList.h"
#include "menus/elements/MenuSlider.h"
#include "menus/elements/MenuTimer.h"
#include "persistence/SaveSystem.h"
#include "speech/Conversation.h"
#include "tests/menus/elements/ElementFixture.h"
#include "tests/support/Rounds.h"

using namespace Vel;

// Adds slots tied to buttons, and data to fill them. Slots count from 0 but option IDs from 1, so
// slot 1 shows option 2 as long as nothing is hidden or shifted.
class ListElementsTest : public ElementFixture
{
protected:
    /// One button for each slot, on a canvas.
    std::vector<engine::Button*> TieSlots(MenuListElement& design, int count)
    {
        std::vector<engine::Button*> buttons;
        // Sized before the loop, as Tie writes each button's ID into the slot itself.
        design.uiSlots.resize(count);
        for (UISlot& slot : design.uiSlots)
        {
            // Uses the number of buttons made so far, which gives heights of 0, -30, -60 and so on
            // and leaves a gap of 10 between buttons 20 high.
            const engine::Vector2 place(0, static_cast<float>(buttons.size()) * -30);
            buttons.push_back(&Tie(slot.uiButtonID, engine::Controls::AddButton(CanvasObject(), place, {100, 20}, "")));
        }
        return buttons;
    }

    /// What the player reads on the buttons that show.
    static std::string Read(const std::vector<engine::Button*>& buttons)
    {
        std::string text;
        for (const engine::Button* button : buttons)
        {
            // A hidden button adds nothing, while one that shows without text adds "[]". That
            // tells a hidden slot from a cleared one.
            if (button->Owner().IsActive())
                text += "[" + button->Owner().GetComponentInChildren<engine::Label>(true)->text + "]";
        }
        return text;
    }

    MenuInventoryBox& DesignBox(int maxSlots)
    {
        auto& box = Design<MenuInventoryBox>("Items");
        box.displayType = ConversationDisplayType::TextOnly;
        box.maxSlots = maxSlots;
        return box;
    }

    // The option at index 1 has the ID 2 and the label Option2. A further call replaces the active
    // conversation, but the earlier object can still be looked at.
    static Conversation& StartConversation(int options)
    {
        auto& conversation = Add<Conversation>();
        for (int id = 1; id <= options; ++id)
            conversation.options.push_back(std::make_shared<ButtonDialog>(id, "Option" + std::to_string(id), true));
        conversation.interactionSource = Conversation::InteractionSource::CustomScript;
        KickStarter::playerInput()->activeConversation = &conversation;
        return conversation;
    }
    using ElementFixture::Add;
};

// With twelve options and five slots, two shifts of five lead to offset 10, so the last page holds
// options 11 and 12 alone. The second button then stands for index 10 + 1 = 11, which is the
// option with ID 12.
TEST_F(ListElementsTest, EveryOptionOfALongConversationCanBeReached)
{
    auto& design = Design<MenuDialogList>("Options");
    design.maxSlots = 5;
    design.limitMaxScroll = false;
    design.indexPrefixDisplay = IndexPrefixDisplay::GlobalOrder;
    const auto buttons = TieSlots(design, 5);
    Conversation& conversation = StartConversation(12);
    Open();

    auto& list = Get<MenuDialogList>("Options");
    const auto turnPage = [&]
    {
        list.Shift(Vel_ShiftInventory::ShiftNext, 5);
        menu->Recalculate();
        RunFrame();
    };
    EXPECT_EQ(Read(buttons), "[1. Option1][2. Option2][3. Option3][4. Option4][5. Option5]");
    turnPage();
    turnPage();
    EXPECT_EQ(Read(buttons), "[11. Option11][12. Option12]");
    EXPECT_FALSE(list.CanBeShifted(Vel_ShiftInventory::ShiftNext));

    buttons[1]->Click();
    EXPECT_TRUE(conversation.GetOptionWithID(12)->hasBeenChosen);
}

// The second of three options is off. A slot index counts just the options that are on, so 2 finds
// Option3 and 3 finds nothing. An option ID finds option 2 itself, which then shows or not by
// showWhenDisabled.
TEST_F(ListElementsTest, AFixedOptionOnlyShowsWhenThereIsOne)
{
    const auto add = [&](ElementSlotMapping mapping, int option, bool showWhenDisabled)
    {
        // The titles are the running numbers 0 to 3, by which they are read below. The menu's
        // design needs this->, since the new reference hides it even within its own initializer.
        auto& design = Design<MenuDialogList>(std::to_string(this->design.elements.size()));
        design.elementSlotMapping = mapping;
        design.optionToShow = option;
        design.showWhenDisabled = showWhenDisabled;
    };
    add(ElementSlotMapping::FixedSlotIndex, 2, false);
    add(ElementSlotMapping::FixedSlotIndex, 3, false);
    add(ElementSlotMapping::FixedOptionID, 2, false);
    add(ElementSlotMapping::FixedOptionID, 2, true);
    StartConversation(3).options[1]->isOn = false;
    Open();
    const auto read = [&](const char* title)
    {
        const auto& list = Get<MenuDialogList>(title);
        // An element with nothing to show has no slots, so the label of slot 0 is asked for only
        // when there is one.
        return list.numSlots == 0 ? "none" : list.GetLabel(0, 0);
    };
    EXPECT_EQ(read("0"), "Option3");
    EXPECT_EQ(read("1"), "none");
    EXPECT_EQ(read("2"), "none");
    EXPECT_EQ(read("3"), "Option2");
}

TEST_F(ListElementsTest, OffersTheVerbsOfAHotspot)
{
    for (int id = 0; id < 3; ++id)
    {
        const auto icon = std::make_shared<CursorIcon>();
        icon->id = id;
        icon->label = std::vector{"Look", "Use", "Talk"}[id];
        KickStarter::cursorManager()->cursorIcons.push_back(icon);
    }
    auto& design = Design<MenuInteraction>("Verbs");
    design.fixedIcon = false;
    design.displayType = Vel_DisplayType::TextOnly;
    // One slot more than there are icons, so the one left over has to be hidden.
    const auto buttons = TieSlots(design, 4);
    auto& fixed = Design<MenuInteraction>("Use");
    fixed.iconID = 1;
    fixed.displayType = Vel_DisplayType::TextOnly;
    const std::vector single = {&Tie(fixed.linkedUiID, engine::Controls::AddButton(CanvasObject(), {}, {100, 20}, ""))};
    Open();
    // Without hiding, all three icons show although the menu has no hotspot yet.
    settings->autoHideInteractionIcons = false;
    menu->Recalculate();
    RunFrame();
    EXPECT_EQ(Read(buttons), "[Look][Use][Talk]");
    EXPECT_EQ(Read(single), "[Use]");

    auto& hotspot = Add<Hotspot>();
    for (int id = 0; id < 3; ++id)
    {
        const auto& button = hotspot.useButtons.emplace_back(std::make_shared<Vel::Button>());
        button->iconID = id;
        // Icon 1 is the disabled one. Once hiding is on, the list closes the gap: Talk moves from
        // slot 2 to slot 1, and slot 2 answers -1.
        button->isDisabled = id == 1;
    }
    menu->SetHotspot(&hotspot, nullptr);
    settings->autoHideInteractionIcons = true;
    // The element fixed to icon 1 is matched with the hotspot's buttons by a call of its own. It
    // has no other icon to show, so it disappears.
    Get<MenuInteraction>("Use").MatchInteractions(hotspot.useButtons);
    menu->Recalculate();
    RunFrame();
    EXPECT_EQ(Read(buttons), "[Look][Talk]");
    EXPECT_EQ(Read(single), "");
    EXPECT_EQ(Get<MenuInteraction>("Verbs").GetIconIDAtSlot(2), -1);
}

TEST_F(ListElementsTest, ListsWhatThePlayerCarries)
{
    auto& design = DesignBox(5);
    design.indexPrefixDisplay = IndexPrefixDisplay::DisplayOrder;
    const auto buttons = TieSlots(design, 5);
    for (int id = 1; id <= 7; ++id)
    {
        AddItem(id).canCarryMultiple = true;
        Carry(id, id == 7 ? 3 : 1);
    }
    Open();
    auto& box = Get<MenuInventoryBox>("Items");
    EXPECT_EQ(Read(buttons), "[1. Item1][2. Item2][3. Item3][4. Item4][5. Item5]");

    // Five further would leave two items on the page, so the shift stops at 7 - 5 = 2 and the page
    // stays full with items 3 to 7. The prefix numbers the slots and not the items, which is why
    // Item3 gets a 1.
    box.Shift(Vel_ShiftInventory::ShiftNext, 5);
    RunFrame();
    EXPECT_EQ(Read(buttons), "[1. Item3][2. Item4][3. Item5][4. Item6][5. Item7 (3)]");

    struct Case
    {
        bool limitMaxScroll, canBeLooped;
        int maxSlots, expected;
    };
    // The expected length of the list for seven items. Limited, it stays 7; without the limit it
    // is filled up to two whole pages, 10; looped, it gets one entry less than there are slots, 7
    // + 4 = 11. Eight slots show all seven at once, so looping adds nothing.
    for (const Case& test : {Case{true, false, 5, 7}, {false, false, 5, 10}, {true, true, 5, 11}, {true, true, 8, 7}})
    {
        box.limitMaxScroll = test.limitMaxScroll;
        box.canBeLooped = test.canBeLooped;
        box.maxSlots = test.maxSlots;
        EXPECT_EQ(box.GetItemList(true).size(), test.expected);
    }
}

TEST_F(ListElementsTest, OneClickPicksUpAnItemAndAnotherCombinesIt)
{
    DesignBox(5);
    for (int id : {1, 2})
    {
        AddItem(id);
        Carry(id);
    }
    Open();
    auto& box = Get<MenuInventoryBox>("Items");
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    // Slots count from 0, so this one holds item 2.
    EXPECT_TRUE(Click(box, 1));
    EXPECT_EQ(inventory.SelectedItem(), KickStarter::inventoryManager()->GetItem(2));
    EXPECT_EQ(inventory.lastClickedInstance, inventory.GetInstance(2));

    // Static, because a lambda that becomes a plain function pointer can't capture a local. It is
    // set to 0 separately since it keeps its value if the test runs again in the same process.
    static int combined = 0;
    combined = 0;
    EventManager::OnInventoryCombine.Add(+[](InvItem*, InvItem*) { ++combined; });
    EXPECT_TRUE(Click(box, 0));
    EXPECT_EQ(combined, 1);
    // Selected by ID, so the right click meets an item in hand whatever the combining left
    // selected.
    inventory.SelectItemByID(1, SelectItemMode::Use);
    EXPECT_TRUE(Click(box, 1, MouseState::RightClick));
    EXPECT_FALSE(inventory.SelectedItem());
}

// The same slot is clicked twice. The first click moves the whole stack of four to the player and
// selects it; the second, with the stack in hand, puts it back and ends the selection.
TEST_F(ListElementsTest, ItemsMoveBetweenAContainerAndThePlayer)
{
    auto& design = DesignBox(5);
    design.inventoryBoxType = Vel_InventoryBoxType::Container;
    design.containerSelectMode = ContainerSelectMode::MoveToInventoryAndSelect;
    AddItem(1).canCarryMultiple = true;
    auto& chest = Add<Container>();
    chest.Add(1, 4);
    Open();
    auto& box = Get<MenuInventoryBox>("Items");
    // Set on the game's element and not on the design, so it has to follow Open.
    box.SetOverrideContainer(&chest);
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    EXPECT_TRUE(Click(box));
    EXPECT_EQ(inventory.GetCount(1), 4);
    EXPECT_EQ(chest.Count(), 0);
    EXPECT_EQ(inventory.SelectedItem(), KickStarter::inventoryManager()->GetItem(1));

    EXPECT_TRUE(Click(box));
    EXPECT_EQ(inventory.GetCount(1), 0);
    EXPECT_EQ(chest.Count(), 4);
    EXPECT_FALSE(inventory.SelectedItem());
}

TEST_F(ListElementsTest, MakesAnItemOfOthers)
{
    for (int id : {1, 2, 3})
        AddItem(id);
    const auto recipe = std::make_shared<Recipe>();
    recipe->resultID = 3;
    recipe->ingredients = {{1}, {2}};
    KickStarter::inventoryManager()->recipes = {recipe};
    Design<MenuCrafting>("Ingredients");
    auto& output = Design<MenuCrafting>("Product");
    output.craftingType = CraftingElementType::Output;
    output.numSlots = 1;
    Open();

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    auto& product = Get<MenuCrafting>("Product");
    // Items 1 and 2 go into slots 0 and 1 in turn. The product is checked before each goes in,
    // while the recipe still lacks at least one of them.
    for (int id : {1, 2})
    {
        Carry(id);
        inventory.SelectItemByID(id, SelectItemMode::Use);
        EXPECT_FALSE(product.GetInstance(0));
        EXPECT_FALSE(Click(product)) << "the player holds something";
        EXPECT_TRUE(Click(Get<MenuCrafting>("Ingredients"), id - 1));
    }
    EXPECT_EQ(product.GetLabel(0, 0), "Item3");
    // A product on show is not the player's yet; it counts in the inventory once it is taken.
    EXPECT_EQ(inventory.GetCount(3), 0);

    // It is there only as long as its ingredients are, also when the player had to ask for it.
    auto& ingredients = Get<MenuCrafting>("Ingredients");
    for (const bool autoCreate : {true, false})
    {
        product.autoCreate = autoCreate;
        // This click takes item 2 out of its slot, and the next one puts it back from the hand.
        // SetOutput runs in both passes, though it is there for the one without autoCreate.
        EXPECT_TRUE(Click(ingredients, 1));
        EXPECT_FALSE(product.GetInstance(0)) << autoCreate;
        EXPECT_TRUE(Click(ingredients, 1));
        product.SetOutput();
        EXPECT_TRUE(product.GetInstance(0)) << autoCreate;
    }
    // Whatever else changes on the menu works the product out anew.
    product.autoCreate = true;
    RunFrame();
    menu->Recalculate();
    // Taking the product uses up its ingredients. There was one of each, so the slot is empty
    // afterwards and another click gets nothing.
    product.ProcessClickUI(menu, 0, MouseState::SingleClick);
    EXPECT_EQ(inventory.GetCount(3), 1);
    EXPECT_FALSE(product.GetInstance(0));
    EXPECT_FALSE(Click(product));
}

// Random clicks move four kinds of items, five of each, between the player, a chest and the
// ingredients, under settings that change from round to round. The three counts of a kind have to
// add up to 5 after each click. There is no term for an item in hand, so a selected item still has
// to count in one of the three places.
TEST_F(ListElementsTest, NoClickLosesOrDoublesAnItem)
{
    auto& box = DesignBox(4);
    box.uiHideStyle = UIHideStyle::ClearContent;
    auto& chestBox = Design<MenuInventoryBox>("Chest");
    chestBox.inventoryBoxType = Vel_InventoryBoxType::Container;
    chestBox.uiHideStyle = UIHideStyle::ClearContent;
    chestBox.maxSlots = 4;
    Design<MenuCrafting>("Ingredients");

    constexpr int kinds = 4, countOfEach = 5;
    for (int id = 1; id <= kinds; ++id)
    {
        InvItem& item = AddItem(id);
        item.canCarryMultiple = true;
        // Five of item 4 can't lie in one stack of 2; they need at least three, as 2 + 2 + 1.
        item.maxCount = id == 4 ? 2 : 999;
        item.itemStackingMode = std::vector{ItemStackingMode::All, ItemStackingMode::Single, ItemStackingMode::Stack,
                                            ItemStackingMode::All}[id - 1];
    }
    Open();
    auto& chest = Add<Container>();
    Get<MenuInventoryBox>("Chest").SetOverrideContainer(&chest);
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    for (int item = 0; item < kinds * countOfEach; ++item)
        inventory.Add(item % kinds + 1);

    // The result has to be below count, as it serves as an index: draw(3) picks one of the three
    // elements.
    const auto draw = [](int count) { return engine::random.Range(0, count); };
    for (int round = 0; round < Rounds(400); ++round)
    {
        // Changes every forty rounds: 39 / 40 gives 0 and reordering is off, round 40 turns it on,
        // and round 80 turns it off again.
        settings->canReorderItems = round / 40 % 2;
        const int mode = draw(4);
        for (const char* title : {"Items", "Chest", "Ingredients"})
            Get<MenuItemListElement>(title).containerSelectMode = static_cast<ContainerSelectMode>(mode);
        for (const char* title : {"Items", "Chest"})
        {
            Get<MenuInventoryBox>(title).preventInteractions = draw(2);
            Get<MenuInventoryBox>(title).preventSelection = draw(4) == 0;
        }
        auto& element = *menu->elements[draw(3)];
        // Drawn ahead of the click, so that the message of a failure can name the slot.
        const int slot = draw(4);
        Click(element, slot, draw(4) == 0 ? MouseState::RightClick : MouseState::SingleClick);
        RunFrame();

        auto& ingredients = *Get<MenuCrafting>("Ingredients").IngredientsInvCollection();
        // The first wrong sum ends the test, so the message names the click after which it went
        // wrong and not a later one.
        for (int id = 1; id <= kinds; ++id)
            ASSERT_EQ(inventory.GetCount(id) + chest.GetCount(id) + ingredients.GetCount(id), countOfEach)
                << "of item " << id << " in round " << round << ", after slot " << slot << " of " << element.title;
    }
}

TEST_F(ListElementsTest, AClickIsOnWhatThePlayerSees)
{
    auto& design = Design<MenuDialogList>("Options");
    const auto buttons = TieSlots(design, 3);
    Conversation& first = StartConversation(3);
    Open();
    EXPECT_EQ(Read(buttons), "[Option1][Option2][Option3]");

    // It is gone in the moment of the click.
    first.options[0]->isOn = false;
    // No frame has run since the change, so the button still reads Option1 while Option2 is now
    // the first that is on. The click may choose neither of them.
    buttons[0]->Click();
    EXPECT_FALSE(first.options[0]->hasBeenChosen || first.options[1]->hasBeenChosen);
    RunFrame();
    EXPECT_EQ(Read(buttons), "[Option2][Option3]");

    // Until now slot 0 stood for Option2 of the first conversation. After a frame the click has to
    // reach the new conversation and leave the old one as it was.
    Conversation& second = StartConversation(1);
    RunFrame();
    EXPECT_EQ(Read(buttons), "[Option1]");
    buttons[0]->Click();
    EXPECT_TRUE(second.options[0]->hasBeenChosen);
    EXPECT_FALSE(first.options[1]->hasBeenChosen);
}

// Without item 2 there are entries for two slots, so the third button, which is selected, goes
// away. The selection has to move to the last button that still shows.
TEST_F(ListElementsTest, TheSelectionStaysInAListThatGrowsShorter)
{
    const auto buttons = TieSlots(DesignBox(3), 3);
    for (int id = 1; id <= 3; ++id)
    {
        AddItem(id);
        Carry(id);
    }
    Open();
    auto& events = *KickStarter::playerMenus()->eventSystem;
    events.SetSelected(&buttons[2]->Owner());
    KickStarter::runtimeInventory()->Remove(2);
    Run(0.1);
    EXPECT_EQ(Read(buttons), "[Item1][Item3]");
    EXPECT_EQ(events.GetSelected(), &buttons[1]->Owner());
}

TEST_F(ListElementsTest, SlotsHaveRoomForTheLongestEntry)
{
    engine::painter.OpenInMemory(1280, 720);
    Design<MenuSavesList>("Saves");
    Design<MenuDialogList>("Options");
    Design<MenuTimer>("Time");
    auto& volume = Design<MenuSlider>("Volume");
    volume.label = "Volume of all voices";
    // The long label is on the second option although slot 0 gets measured: the slot has to fit
    // the longest entry and not just its own.
    StartConversation(2).options[1]->label = "Where does that long way lead to?";
    Open();

    const auto measure = [&](const char* title, const std::string& text)
    {
        // Takes the element's own font size, as the width of a text depends on it.
        engine::GuiStyle style;
        style.size = static_cast<float>(menu->GetElementWithName(title)->GetFontSize());
        return style.Measure(text);
    };
    const auto slotOf = [&](const char* title) { return menu->GetElementWithName(title)->GetSlotRectRelative(0); };
    const std::pair<const char*, std::string> longest[] = {{"Saves", "New save"},
                                                           {"Options", "Where does that long way lead to?"}};
    for (const auto& [title, text] : longest)
    {
        const engine::Vector2 size = measure(title, text);
        // Near and not merely at least, so a slot that is too wide fails as well as one that is
        // too narrow.
        EXPECT_NEAR(slotOf(title).width, size.x + 2, 0.1f) << title;
        EXPECT_NEAR(slotOf(title).height, size.y, 0.1f) << title;
    }
    EXPECT_GT(slotOf("Time").width, 50);
    // The label gets one half of the slot, so the whole has to be at least twice as wide as the
    // text.
    EXPECT_GE(slotOf("Volume").width / 2, measure("Volume", volume.label).x) << "the bar lies beside it";
}

TEST_F(ListElementsTest, AClearedSlotGetsItsPlateBack)
{
    auto& plate = engine::resources.Create<engine::Sprite>("Plate");
    auto& optionsDesign = Design<MenuDialogList>("Options");
    auto& savesDesign = Design<MenuSavesList>("Saves");
    savesDesign.displayType = SaveDisplayType::LabelOnly;
    savesDesign.saveListType = Vel_SaveListType::Load;
    // Keeps a slot without an entry on the screen and blanks what is on it, so it reads as "[]"
    // and doesn't vanish.
    optionsDesign.uiHideStyle = savesDesign.uiHideStyle = UIHideStyle::ClearContent;
    const auto options = TieSlots(optionsDesign, 2), saves = TieSlots(savesDesign, 2);
    // The return type is written out so that the image's own sprite comes back as a reference. A
    // deduced one would be a copy, and setting the plate through it would leave the button as it
    // was.
    const auto findPlate = [](const std::vector<engine::Button*>& buttons) -> engine::Ref<engine::Sprite>&
    { return buttons[1]->GetComponent<engine::Image>()->sprite; };
    // Just the saves get a plate. The options' button stays without one, so both kinds of button
    // are covered.
    findPlate(saves) = &plate;

    Conversation& conversation = StartConversation(2);
    conversation.options[1]->isOn = false;
    // Leaves the time out of the label, which would otherwise differ from run to run.
    settings->saveTimeDisplay = SaveTimeDisplay::None;
    SaveSystem::SaveGame(1);
    Open();
    EXPECT_EQ(Read(options), "[Option1][]");
    EXPECT_EQ(Read(saves), "[Save 1][]");
    EXPECT_EQ(findPlate(options), Resource::EmptySlot());
    EXPECT_EQ(findPlate(saves), Resource::EmptySlot());

    // Both second slots hold the empty sprite at this moment. Loading must not take it for their
    // own, or they would keep it once filled, where the checks below expect none for the one and
    // the plate for the other.
    menu->LoadEngineUI(true); // as for each scene
    conversation.options[1]->isOn = true;
    SaveSystem::SaveGame(2);
    Run(0.1);
    EXPECT_EQ(Read(options), "[Option1][Option2]");
    EXPECT_EQ(Read(saves), "[Save 1][Save 2]");
    EXPECT_EQ(findPlate(options), nullptr) << "it was a plain one";
    EXPECT_EQ(findPlate(saves), &plate);
}

// The text on the button changes with the count, the hand and the display type, while GetLabel
// gives the bare item name throughout.
TEST_F(ListElementsTest, ASlotIsCalledByItsItemWhateverItShows)
{
    const auto buttons = TieSlots(DesignBox(1), 1);
    AddItem(1).canCarryMultiple = true;
    const auto carried = Carry(1, 3);
    Open();
    const auto& box = Get<MenuInventoryBox>("Items");
    EXPECT_EQ(Read(buttons), "[Item1 (3)]");
    EXPECT_EQ(box.GetLabel(0, 0), "Item1");

    KickStarter::runtimeInventory()->selectedInstance = carried;
    // With all three in hand, 3 - 3 = 0 are left in the slot and the number goes away. With one in
    // hand, as further down, 3 - 1 = 2 are left, and a slot that shows icons has just that number
    // as its text.
    carried->SetTransferCount(3);
    RunFrame();
    EXPECT_EQ(Read(buttons), "[Item1]") << "the player holds all of them";

    Get<MenuInventoryBox>("Items").displayType = ConversationDisplayType::IconOnly;
    carried->SetTransferCount(1);
    RunFrame();
    EXPECT_EQ(Read(buttons), "[2]");
    EXPECT_EQ(box.GetLabel(0, 0), "Item1");
}
