/*
 * Puts items, stacks, collections, crafting, containers and scene items through their rules
 * against a live runtime inventory. A test first defines its items with AddItem or AddCoins, then
 * fills the player's collection or a container, makes one move and compares the slots with a short
 * text built by Describe. The definitions have to come first, because a stack is built from an
 * item number and takes its limits from the definition. Settings such as canReorderItems decide
 * whether gaps between slots survive, so tests that depend on gaps set it themselves.
 */
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/Recipe.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "persistence/MainData.h"
#include "persistence/Remember.h"
#include "persistence/SaveSystem.h"
#include "scripting/ActionListAsset.h"
#include "tests/support/FrameworkTest.h"
#include "tests/support/TestStep.h"

using namespace Vel;

class InventoryTest : public FrameworkTest
{
protected:
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // Bound once, when the fixture is built. After a test hands the player another collection this
    // still refers to the earlier one, whereas Carried() follows the pointer anew at each call.
    InvCollection& carried = *inventory.playerInvCollection;

    // Turns a plain item into a stackable one. With the default limit, 13 coins need two slots, 10
    // and 3.
    static InvItem& AddCoins(int id, int maxCount = 10)
    {
        InvItem& item = AddItem(id);
        item.canCarryMultiple = true;
        item.maxCount = maxCount;
        return item;
    }

    // Makes a stack that belongs to no collection yet. Its count is cut to what the item allows,
    // so the item must be defined beforehand: with a limit of 5, asking for 7 gives 5.
    static std::shared_ptr<InvInstance> Stack(int itemID, int count = 1)
    {
        return std::make_shared<InvInstance>(itemID, count);
    }

    /// "1x5 - 2x1"
    static std::string Describe(const InvCollection& collection)
    {
        // Slots are written in order, and an empty or invalid one becomes "-", so the text shows
        // positions as well as counts. A collection without slots gives an empty text.
        std::string text;
        for (const auto& slot : collection.invInstances)
        {
            const bool isValid = InvInstance::IsValid(slot.get());
            text += (text.empty() ? "" : " ") +
                    (isValid ? std::to_string(slot->itemID) + "x" + std::to_string(slot->count) : "-");
        }
        return text;
    }
    std::string Carried() const { return Describe(*inventory.playerInvCollection); }
};

// --- Slots ---

TEST_F(InventoryTest, DesignedItemsComeInStacksThatTheItemAllows)
{
    // Twelve coins at five to a stack need three slots: 5, 5 and 2. Item 2 isn't stackable, so its
    // count of 3 shrinks to 1 when the collection is built from the item list.
    AddCoins(1, 5).count = 12;
    AddItem(2).count = 3;
    std::vector<InvItem*> items;
    for (const auto& item : KickStarter::inventoryManager()->items)
        items.push_back(item.get());

    EXPECT_EQ(Describe(InvCollection(items)), "1x5 1x5 1x2 2x1");
    EXPECT_EQ(Stack(1, 7)->count, 5);

    Container& chest = Add<Container>();
    // The pairs are item number and count. -1 stands for a gap, and 99 is an item that nobody
    // defined.
    chest.items = {{1, 12}, {-1, 1}, {2, 3}, {99, 1}, {-1, 1}};
    EXPECT_EQ(Describe(InvCollection(chest)), "1x5 1x5 1x2 2x3") << "a container keeps the designer's count";
    settings->canReorderItems = true;
    // With reordering allowed the gap before item 2 stays, while the unknown item and the gap at
    // the end leave no slot behind.
    EXPECT_EQ(Describe(InvCollection(chest)), "1x5 1x5 1x2 - 2x3");
}

TEST_F(InventoryTest, ANewGameBeginsWithItsItemsAlone)
{
    for (const int id : {1, 2, 3})
        AddItem(id).carryOnStart = id == 2;
    // Item 3 is picked up before the game starts, so it must be gone after the start. Only item 2
    // has carryOnStart.
    inventory.Add(3);
    inventory.OnInitPersistentEngine();
    EXPECT_EQ(Carried(), "2x1");

    inventory.Add(1);
    // The first number is the item that comes, the second the one that goes. Item 3 takes over
    // slot 0 and item 1 stays behind it.
    inventory.Replace(3, 2);
    EXPECT_EQ(Carried(), "3x1 1x1") << "in the place of the other";
}

TEST_F(InventoryTest, AddFillsMatchingStacksFirst)
{
    AddCoins(1);
    // There is room for 2 in the first stack and for 1 in the second, 3 in all, which is one short
    // of the four coins that come.
    carried.invInstances = {Stack(1, 8), Stack(1, 9)};
    Container& chest = Add<Container>();
    const auto coins = chest.Add(1, 4);

    carried.maxSlots = 2;
    EXPECT_FALSE(carried.Add(coins)) << "no single stack has room for all four";
    EXPECT_EQ(Carried(), "1x8 1x9");
    // 0 lifts the limit on slots. The four coins are now split: 2 fill the first stack, 1 fills
    // the second and the last one opens a new slot.
    carried.maxSlots = 0;
    carried.Add(coins);
    EXPECT_EQ(Carried(), "1x10 1x10 1x1");
    EXPECT_EQ(chest.Count(), 0);

    carried.invInstances = {Stack(1, 7)};
    chest.Add(1, 10);
    // Five of the chest's ten coins move. Three of them fill the 7 up to 10 and the other two
    // start a new stack.
    carried.Transfer(1, *chest.invCollection, 5);
    EXPECT_EQ(Carried(), "1x10 1x2");
    EXPECT_EQ(chest.Count(), 5);

    // Seven coins are drawn from the front: the first stack goes whole and the second gives 2,
    // which leaves 3 and 5. On the other side the stack of 2 grows to 9.
    chest.invCollection->invInstances = {Stack(1, 5), Stack(1, 5), Stack(1, 5)};
    carried.Transfer(1, *chest.invCollection, 7);
    EXPECT_EQ(Carried(), "1x10 1x9");
    EXPECT_EQ(Describe(*chest.invCollection), "1x3 1x5");
}

TEST_F(InventoryTest, AStackThatLooksDifferentStaysApart)
{
    AddCoins(1);
    Container& chest = Add<Container>();
    carried.invInstances = {Stack(1, 2)};
    const auto gilded = chest.Add(1, 2);
    gilded->overrideLabel = "Gilded coin";
    // Without this flag the two gilded coins could join the two plain ones as 1x4. The different
    // label alone isn't what the test relies on.
    gilded->treatOverridesAsSeparate = true;

    const auto moved = carried.Add(gilded);
    EXPECT_EQ(Carried(), "1x2 1x2");
    // A plain coin waits in the chest, so a flag lost on the first move would show here as a
    // single stack of 3.
    chest.invCollection->invInstances = {Stack(1, 1)};
    chest.invCollection->Add(moved);
    EXPECT_EQ(Describe(*chest.invCollection), "1x1 1x2") << "also after a move";
}

TEST_F(InventoryTest, InsertKeepsWhatIsInTheWay)
{
    settings->canReorderItems = true;
    for (const int itemID : {1, 2, 3, 4})
        AddItem(itemID);
    Container& chest = Add<Container>();
    using enum OccupiedSlotBehaviour;
    struct Case
    {
        std::vector<int> before; ///< 0 for a gap
        // A maxSlots of 0 means no limit. The index counts from 0 and may lie beyond the last
        // slot.
        int maxSlots, index;
        OccupiedSlotBehaviour behaviour;
        // What the player holds afterwards, and what is left in the chest. The incoming item 4
        // stays in the chest when it is refused, and a swapped item lands there.
        std::string after, left;
    };
    // Shifting needs somewhere to go. With no limit, index 4 after two items opens gaps at 2 and
    // 3. With a limit of 2 and both slots taken, the insert is refused. In {1, 0, 2} item 1 moves
    // right into the gap, and in {0, 1, 2} items 1 and 2 move left so that slot 2 comes free.
    // Index 7 of 3 slots falls back to the free slot at the end. Overwrite is the one case in
    // which an item disappears: 2 is in neither collection afterwards.
    for (const auto& [before, maxSlots, index, behaviour, after, left] : std::vector<Case>{
             {{1, 2}, 0, 1, ShiftItems, "1x1 4x1 2x1", ""},
             {{1, 2}, 0, 4, ShiftItems, "1x1 2x1 - - 4x1", ""},
             {{1, 2}, 0, 1, SwapItems, "1x1 4x1", "2x1"},
             {{1, 2}, 0, 1, FailTransfer, "1x1 2x1", "4x1"},
             {{1, 2}, 0, 1, Overwrite, "1x1 4x1", ""},
             {{1, 2}, 2, 1, ShiftItems, "1x1 2x1", "4x1"},
             {{1, 0, 2}, 3, 0, ShiftItems, "4x1 1x1 2x1", ""}, // into the gap
             {{0, 1, 2}, 3, 2, ShiftItems, "1x1 2x1 4x1", ""},
             {{1, 2}, 3, 7, ShiftItems, "1x1 2x1 4x1", ""}, // there is no such slot
         })
    {
        carried.invInstances.clear();
        for (const int itemID : before)
            carried.invInstances.push_back(itemID ? Stack(itemID) : nullptr);
        carried.maxSlots = maxSlots;
        // The chest is refilled for each case, since the case before may have emptied it or left a
        // swapped item in it.
        chest.invCollection->invInstances = {Stack(4)};
        carried.Insert(chest.invCollection->invInstances[0], index, behaviour);
        EXPECT_EQ(Carried(), after);
        EXPECT_EQ(Describe(*chest.invCollection), left) << "beside " << after;
    }
}

TEST_F(InventoryTest, PickingUpLosesNothingThatHasRoomSomewhere)
{
    AddCoins(1);
    AddItem(2);
    // Both slots are taken, so the two coins fit only by merging: 8 and 2 make exactly 10.
    carried.maxSlots = 2;
    carried.invInstances = {Stack(1, 8), Stack(2)};
    inventory.Add(1, 2);
    EXPECT_EQ(Carried(), "1x10 2x1") << "merged, as there is no free slot";

    carried.invInstances = {Stack(1, 8)};
    // The arguments after the count ask for the item to be selected, give -1 for the player, and
    // ask for the front. Of 8 and 5 coins, 10 stay in the first stack and 3 go on to a new slot,
    // and the selection is the front stack.
    inventory.Add(1, 5, true, -1, true);
    EXPECT_EQ(Carried(), "1x10 1x3") << "what doesn't fit at the front goes on";
    EXPECT_EQ(inventory.selectedInstance, carried.invInstances[0]);
}

// --- Combining and selecting ---

TEST_F(InventoryTest, CombiningStacksMovesWhatFits)
{
    AddCoins(1);
    carried.invInstances = {Stack(1, 3), Stack(1, 9)};
    // The stack in the hand is combined with the other. Three coins meet room for one, so 9
    // becomes 10 and 2 stay behind. The selection is dropped even though some coins are left over.
    inventory.SelectItem(carried.invInstances[0], SelectItemMode::Use);
    carried.invInstances[0]->Combine(carried.invInstances[1].get(), false);
    EXPECT_EQ(Carried(), "1x2 1x10");
    EXPECT_FALSE(inventory.SelectedItem());

    carried.invInstances[0]->Combine(carried.invInstances[1].get(), false);
    EXPECT_EQ(Carried(), "1x2 1x10") << "into a full one, nothing";
}

TEST_F(InventoryTest, SelectingAgainTakesOneMore)
{
    // In this stacking mode, selecting the same stack again puts one more coin in the hand. The
    // displayed count is what remains in the slot, so 3 coins show 2, 1 and then 0.
    AddCoins(1).itemStackingMode = ItemStackingMode::Stack;
    const auto coins = carried.Add(Stack(1, 3));
    for (const int left : {2, 1, 0})
    {
        inventory.SelectItem(coins, SelectItemMode::Use);
        EXPECT_EQ(coins->GetInventoryDisplayCount(), left);
    }
    // With nothing left to take, another selection lets go of the stack.
    inventory.SelectItem(coins, SelectItemMode::Use);
    EXPECT_FALSE(inventory.SelectedItem());

    inventory.SelectItem(coins, SelectItemMode::Use);
    MainData saved;
    inventory.SaveMainData(saved);
    // Emptying the hand before loading makes sure that the selection really comes from the saved
    // data.
    inventory.SetNull();
    inventory.LoadMainData(saved);
    EXPECT_EQ(inventory.selectedInstance, coins);

    // The same round trip for Give, to show that the mode of the selection is restored along with
    // the stack.
    settings->interactionMethod = Vel_InteractionMethod::ChooseInteractionThenHotspot;
    inventory.SetNull();
    inventory.SelectItem(coins, SelectItemMode::Give);
    inventory.SaveMainData(saved);
    inventory.SetNull();
    inventory.LoadMainData(saved);
    EXPECT_EQ(coins->SelectItemMode(), SelectItemMode::Give);
}

TEST_F(InventoryTest, SelectingWhatThereIsNotIsReported)
{
    AddItem(1);
    // Item 1 is defined but not carried, and item 9 isn't defined at all. Ignoring the inventory
    // doesn't help with 9, because there is no item to make a stack of.
    for (const auto& [id, ignoresInventory] : {std::pair(1, false), {9, false}, {9, true}})
    {
        // Something is put in the hand first, so that the last check proves that a failed
        // selection also clears the old one.
        inventory.SelectItem(std::make_shared<InvInstance>(1, 1), SelectItemMode::Use);
        const engine::LogCapture log;
        inventory.SelectItemByID(id, SelectItemMode::Use, ignoresInventory);
        EXPECT_TRUE(log.Contains("but player is not carrying it.")) << id << ignoresInventory;
        EXPECT_FALSE(inventory.SelectedItem());
    }
}

TEST_F(InventoryTest, TwoItemsCanBeCombinedEitherWay)
{
    auto& tie = engine::resources.Create<ActionListAsset>("Tie");
    tie.actions = {std::make_shared<TestStep>("tied")};
    const auto combination = std::make_shared<InvCombineInteraction>();
    combination->combineID = 2;
    combination->actionList = &tie;
    // The combination sits on item 1 and names item 2 as its partner. Combine searches the item
    // passed to it, so the hook finds it on the rope whatever the setting says.
    AddItem(1).combineInteractions = {combination};
    AddItem(2);
    const auto rope = Carry(1), hook = Carry(2);
    for (const bool isEitherWay : {false, true})
    {
        settings->reverseInventoryCombinations = isEitherWay;
        // The log is shared by both passes and has to start empty, or the counts of the first
        // would carry over.
        TestStep::log.clear();
        hook->Combine(rope.get(), false);
        Run(0.1);
        EXPECT_EQ(TestStep::log.size(), 1u);
        // The rope finds nothing on the hook. This direction works only when the setting also
        // allows the search the other way round, which brings the log to 2.
        rope->Combine(hook.get(), false);
        Run(0.1);
        EXPECT_EQ(TestStep::log.size(), isEitherWay ? 2u : 1u);
    }
}

TEST_F(InventoryTest, WhatJoinsTheStackInTheHandLeavesItThere)
{
    AddCoins(1);
    AddItem(2);
    Carry(1, 3)->Select();
    Recipe recipe;
    // The numbers are the item, how many are needed, and a slot that matters only with
    // useSpecificSlots. One of item 2 yields one coin, which joins the selected stack of 3.
    recipe.ingredients = {{2, 1, 1}};
    recipe.resultID = 1;
    InvCollection box;
    box.Add(Stack(2));
    inventory.PerformCrafting(box, recipe, true);
    EXPECT_EQ(Describe(carried), "1x4");
    EXPECT_EQ(inventory.selectedInstance, carried.invInstances[0]);
}

TEST_F(InventoryTest, DisabledInteractionsBelongToTheStack)
{
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->inventoryInteractions = InventoryInteractions::Multiple;
    InvItem& item = AddItem(1);
    for (const int verb : {10, 11, 12})
    {
        item.interactions.push_back(std::make_shared<InvInteraction>());
        item.interactions.back()->icon = std::make_shared<CursorIcon>();
        item.interactions.back()->icon->id = verb;
    }
    // The enabled interactions are now 10 and 12, so index 1 means 12.
    item.interactions[1]->disabledOnStart = true;

    const auto stack = Stack(1), fresh = Stack(1);
    ASSERT_EQ(stack->enabledInteractions.size(), 2u);
    stack->lastInteractionIndex = 1;
    // Enabling 11 puts it between 10 and 12. The remembered index must move from 1 to 2, or the
    // stack would jump to another interaction.
    stack->SetInteractionState(11, true, true);
    EXPECT_EQ(stack->lastInteractionIndex, 2) << "still the same interaction";
    EXPECT_EQ(InvInstance::LoadData(InvInstance::GetSaveData(stack.get()))->enabledInteractions.size(), 3u);
    // The other stack of the same item keeps its two, as the state isn't stored in the item.
    EXPECT_EQ(fresh->enabledInteractions.size(), 2u);
    EXPECT_EQ(InvInstance::LoadData("1:1")->enabledInteractions.size(), 2u) << "an old save knows nothing of them";
}

// --- Saving ---

TEST_F(InventoryTest, WhatLiesAmongTheIngredientsStaysInItsGame)
{
    AddItem(1);
    inventory.GetIngredientsInvCollection("Workshop", "Table")->Add(Stack(1));
    // The ingredients were laid out under the previous inventory. RemoveRecipes gives ingredients
    // back to the player, and they must not turn up in a collection that was assigned afterwards.
    inventory.AssignPlayerInventory(std::make_shared<InvCollection>());
    inventory.RemoveRecipes();
    EXPECT_EQ(Carried(), "");
}

TEST_F(InventoryTest, StacksComeBackAsTheyWereSaved)
{
    settings->canReorderItems = true;
    InvItem& item = AddCoins(3);
    // The last property has ID 7 at position 3. Below, invVars is indexed by position, whereas
    // GetProperty takes an ID.
    item.vars = {std::make_shared<InvVar>(0, VariableType::String), std::make_shared<InvVar>(1, VariableType::Float),
                 std::make_shared<InvVar>(2, VariableType::Vector3),
                 std::make_shared<InvVar>(7, VariableType::Integer)};
    const auto stack = Stack(3, 4);
    stack->invVars[1]->floatVal = 2.5f;
    stack->invVars[2]->vector3Val = {1, 0, 4};
    stack->invVars[3]->val = 3;
    // The data contains a colon and a bar, which also separate fields and slots in the saved text.
    stack->sceneItemRememberData = R"({"a":"b|c"})";
    carried.invInstances = {stack, nullptr, Stack(3, 1)};
    // These texts are full of the format's own separators and even its closing marker, so
    // unescaped text would split a record in the wrong place. The empty one checks that nothing is
    // not mistaken for a missing field.
    for (const std::string text : {"", "5_7", "a_b_", "#1 | 2: _MAXSLOTS_9"})
    {
        stack->invVars[0]->textVal = text;
        const std::string saved = carried.GetSaveData();
        const auto loaded = InvCollection::LoadData(saved);
        // Saving the loaded collection again must give the same text, which also covers values
        // that aren't compared one by one.
        EXPECT_EQ(loaded->GetSaveData(), saved);
        EXPECT_EQ(Describe(*loaded), "3x4 - 3x1");
        EXPECT_EQ(loaded->invInstances[0]->GetProperty(0)->textVal, text);
        EXPECT_EQ(loaded->invInstances[0]->sceneItemRememberData, stack->sceneItemRememberData);
    }

    item.vars.clear();
    carried.invInstances = {Stack(3, 1), nullptr, Stack(3, 2)};
    // Pins the exact text, since existing saves depend on it. Slots are divided by bars and begin
    // with item and count, a gap is written as -1:0, and the slot limit closes the text.
    EXPECT_EQ(carried.GetSaveData(), "3:1:#:#:#:|-1:0:_:_:_:_|3:2:#:#:#:_MAXSLOTS_0");
}

TEST_F(InventoryTest, OtherPlayersKeepTheirItemsInTheirRecords)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    for (const int playerID : {0, 5})
        settings->players.push_back(std::make_shared<PlayerTemplate>()), settings->players.back()->ID = playerID;
    AddCoins(1);
    // The last argument sends the coins to player 5. Three are added and one is removed, which
    // leaves 2 in that record and the present player with nothing.
    inventory.Add(1, 3, false, 5);
    inventory.RemoveFromOtherPlayer(1, 1, 5);
    EXPECT_EQ(Carried(), "");
    EXPECT_EQ(RuntimeInventory::GetCount(1, 5), 2);
    EXPECT_EQ(RuntimeInventory::GetCountFromAllPlayers(1), 2);
}

// --- Crafting ---

TEST_F(InventoryTest, IngredientsAreUsedUpOnlyForAProductThatHasRoom)
{
    AddCoins(1);
    AddItem(2);
    AddItem(3);
    auto recipe = std::make_shared<Recipe>();
    // Two coins from slot 1 and one of item 2 from slot 3. Slots in a recipe count from 1, while
    // Insert counts from 0.
    recipe->ingredients = {{1, 2, 1}, {2, 1, 3}};
    recipe->resultID = 3;
    KickStarter::inventoryManager()->recipes = {recipe};
    InvCollection& box = *inventory.GetIngredientsInvCollection("Craft", "Box");
    EXPECT_EQ(&box, inventory.GetIngredientsInvCollection("Craft", "Box").get());
    box.invInstances = {Stack(1, 5), Stack(2)};
    EXPECT_EQ(RuntimeInventory::CalculateRecipe(box), recipe.get());

    // Item 3 can't be carried twice, so the product would be refused. Nothing may then be taken
    // from the box.
    carried.invInstances = {Stack(3)};
    inventory.PerformCrafting(box, *recipe, true);
    EXPECT_EQ(Describe(box), "1x5 2x1") << "the player has one already";

    recipe->useSpecificSlots = true;
    EXPECT_FALSE(recipe->CanBeCrafted(box));
    // Index 2 is the recipe's slot 3. Before this, item 2 lay in slot 2, which the recipe doesn't
    // accept.
    box.Insert(box.invInstances[1], 2);
    EXPECT_TRUE(recipe->CanBeCrafted(box));

    carried.invInstances.clear();
    // Of 5 coins 2 are used, and item 2 is used up. The last argument also puts the product in the
    // hand.
    inventory.PerformCrafting(box, *recipe, true);
    EXPECT_EQ(Describe(box), "1x3");
    EXPECT_EQ(inventory.SelectedItem()->id, 3);

    // The product already fills the one slot, yet the three coins left in the box come back above
    // the limit instead of being lost.
    carried.maxSlots = 1;
    inventory.RemoveRecipes();
    EXPECT_EQ(Carried(), "3x1 1x3") << "they were the player's";
}

// --- Containers and scene items ---

TEST_F(InventoryTest, OneContainerIsOpenAtMost)
{
    // Static, because the handlers are plain function pointers and can't capture a local variable.
    // For the same reason it is cleared by hand at the start.
    static std::string heard;
    heard.clear();
    EventManager::OnContainerOpen.Add(+[](Container* container) { heard += "open " + container->GetName() + " "; });
    EventManager::OnContainerClose.Add(+[](Container* container) { heard += "close " + container->GetName() + " "; });
    Container &chest = Add<Container>("chest"), &shelf = Add<Container>("shelf");
    // Opening the chest a second time is silent. Opening the shelf replaces the chest without a
    // close event for it, so closing the chest afterwards reports nothing either.
    for (Container* container : {&chest, &chest, &shelf})
        container->Open();
    chest.Close();
    shelf.Close();
    EXPECT_EQ(heard, "open chest open shelf close shelf ");
}

/// Remembers how bright the lamp is.
class RememberLamp : public Remember
{
    REFLECT(RememberLamp, Remember)

public:
    std::string brightness = "dark";

    std::string SaveData() override { return brightness; }
    engine::Routine LoadDataCo(std::string text) override
    {
        // The value arrives one frame late, so whoever loads it has to let frames pass before
        // looking at it.
        co_await engine::NextFrame();
        brightness = text;
    }
};

REGISTER_TYPE(RememberLamp)

TEST_F(InventoryTest, AnItemComesBackToTheSceneAsItWasLeft)
{
    InvItem& item = AddCoins(1);
    engine::SceneObject& lamp = AddObject("Lamp");
    lamp.AddComponent<RememberLamp>();
    item.linkedTemplate = &lamp;
    const auto stack = carried.Add(Stack(1, 3));

    // One of the three coins leaves the stack for the scene.
    SceneItem* first = stack->SpawnInScene(true, true);
    ASSERT_TRUE(first && first->LinkedInvItem());
    EXPECT_EQ(Carried(), "1x2");
    EXPECT_EQ(first->GetName(), "Lamp");
    // The spawned copy has a number of its own, although none was given to the template here.
    const int id = first->GetComponent<RememberLamp>()->constantID;
    EXPECT_NE(id, 0);

    first->GetComponent<RememberLamp>()->brightness = "bright";
    // Holding the stack keeps it alive after its scene item is destroyed. The brightness has to be
    // stored in it by then.
    const auto taken = first->linkedInvInstance;
    engine::DestroyNow(&first->Owner());
    RunFrame();

    SceneItem* second = taken->SpawnInScene(false, true);
    EXPECT_EQ(second->linkedInvInstance, taken);
    // The brightness is applied by a routine that first waits for the next frame, so it can't be
    // checked straight after spawning.
    RunFrame();
    RunFrame();
    EXPECT_EQ(second->GetComponent<RememberLamp>()->brightness, "bright");
    EXPECT_EQ(second->GetComponent<RememberLamp>()->constantID, id) << "saves know it by that";
}
