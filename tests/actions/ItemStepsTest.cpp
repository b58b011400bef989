/*
 * Checks the steps that handle items, containers, documents, objectives and crafting by their
 * effect on the runtime inventory and its neighbours. Most steps are run directly by a small
 * helper rather than from a list, and check steps are asked for their condition or output index.
 * SetUp provides two items, a coin that stacks and a key that doesn't, and the tests add the
 * players, properties or recipes they need. Many tests change one step and run it again, so a
 * setting made early still holds further down.
 */
#include "actions/container/ActionContainerCheck.h"
#include "actions/container/ActionContainerOpen.h"
#include "actions/container/ActionContainerSet.h"
#include "actions/document/ActionDocumentCheck.h"
#include "actions/document/ActionDocumentCollection.h"
#include "actions/document/ActionDocumentOpen.h"
#include "actions/inventory/ActionInvProperty.h"
#include "actions/inventory/ActionInventoryCheck.h"
#include "actions/inventory/ActionInventoryCheckSelected.h"
#include "actions/inventory/ActionInventoryCrafting.h"
#include "actions/inventory/ActionInventoryInteraction.h"
#include "actions/inventory/ActionInventorySelect.h"
#include "actions/inventory/ActionInventorySet.h"
#include "actions/inventory/ActionInventoryTemplate.h"
#include "actions/objective/ActionObjectiveCheck.h"
#include "actions/objective/ActionObjectiveCheckType.h"
#include "actions/objective/ActionObjectiveSet.h"
#include "characters/PlayerTemplate.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "scripting/RuntimeVariables.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class ItemStepsTest : public FrameworkTest
{
protected:
    // These are item IDs. In the manager's list the coin is items[0] and the key items[1], since
    // SetUp adds them in this order.
    static constexpr int coin = 1, key = 2;

    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    void SetUp() override
    {
        FrameworkTest::SetUp();
        AddItem(coin).canCarryMultiple = true;
        AddItem(key);
        for (const auto& item : KickStarter::inventoryManager()->items)
        {
            item->maxCount = 10;
            // Gives each item an object to stand for it in the scene, which the step that moves an
            // item there needs.
            item->linkedTemplate = &AddObject("Thing");
        }
    }

    // Does what a list does for one step: assigns values, here without parameters, and runs it
    // once. A step that waits is not run again, so a test has to do that itself.
    static void Run(Action& step)
    {
        step.AssignValues({});
        step.Run();
    }

    // One number for each stack, in the order of the collection, so that a test can see how an
    // amount was divided up.
    std::vector<int> Counts() const
    {
        std::vector<int> counts;
        for (const auto& stack : inventory.playerInvCollection->invInstances)
            counts.push_back(stack->count);
        return counts;
    }
};

TEST_F(ItemStepsTest, ItemsAreAddedRemovedAndCounted)
{
    Run(*ActionInventorySet::CreateNew_Add(coin, false, 25));
    // A stack holds at most 10, so 25 coins become two full stacks and a rest of 5.
    EXPECT_EQ(Counts(), (std::vector{10, 10, 5}));
    Run(*ActionInventorySet::CreateNew_Add(coin, true, 3));
    EXPECT_EQ(inventory.GetCount(coin), 28);
    // Counts stacks and not coins. The three new coins begin a stack of their own instead of
    // joining the 5: filling up would have made 10, 10 and 8, which is only three stacks.
    EXPECT_TRUE(ActionInventoryCheck::CreateNew_NumberOfItemsCarrying(4)->CheckCondition());

    Run(*ActionInventorySelect::CreateNew_Select(coin));
    // Leaves 28 - 20 = 8 coins, but the coin that was selected must no longer be in hand.
    Run(*ActionInventorySet::CreateNew_Remove(coin, false, 20));
    EXPECT_FALSE(inventory.SelectedItem());
    EXPECT_EQ(inventory.GetCount(coin), 8);
    Run(*ActionInventorySet::CreateNew_Replace(key, coin));
    EXPECT_TRUE(ActionInventoryCheck::CreateNew_CarryingSpecificItem(key)->CheckCondition());
}

TEST_F(ItemStepsTest, WhatAScriptTakesAwayLeavesTheHand)
{
    using enum ActionInventorySet::ItemRemoveMethod;
    const auto all = ActionInventorySet::CreateNew_Remove(key);
    // Needed only by AllItemsInCategory. One step serves all four methods, each of which reads the
    // fields that concern it.
    all->categoryID = KickStarter::inventoryManager()->GetItem(key)->binID;
    for (const auto method : {SpecificItem, LastSelectedItem, AllItems, AllItemsInCategory})
    {
        all->itemRemoveMethod = method;
        // Keeps hold of the instance, so that it can still be asked whether it is valid after the
        // inventory has let it go.
        const auto held = Carry(key);
        held->Select();
        Run(*all);
        EXPECT_FALSE(inventory.selectedInstance) << "method " << static_cast<int>(method);
        EXPECT_FALSE(InvInstance::IsValid(held.get())) << "method " << static_cast<int>(method);
    }
    Carry(key)->Select();
    // The method is still AllItemsInCategory from the last round, now with a category the key
    // isn't in.
    all->categoryID = 5;
    Run(*all);
    EXPECT_TRUE(inventory.SelectedItem()) << "it is of another category";
}

TEST_F(ItemStepsTest, PropertiesOfStacksBecomeVariablesAndBack)
{
    KickStarter::inventoryManager()->items[0]->vars = {std::make_shared<InvVar>(3, VariableType::Integer)};
    KickStarter::inventoryManager()->items[0]->vars[0]->val = 4;
    inventory.Add(coin, 3);
    auto& variables = KickStarter::runtimeVariables()->globalVars;
    const auto variable = variables.emplace_back(std::make_shared<GVar>());
    variable->type = VariableType::Integer;

    const auto step = ActionInvProperty::CreateNew_ToGlobalVariable(0, 3, coin);
    step->multiplyByItemCount = true;
    Run(*step);
    // Read from the item as designed, which has no count, so the value stays 4 although
    // multiplying is switched on.
    EXPECT_EQ(variable->val, 4);
    step->itemSource = ItemSource::PlayerInventory;
    Run(*step);
    // Read from the stack that the player carries: 3 coins with 4 each.
    EXPECT_EQ(variable->val, 12);

    // The other way round the 12 is written as it is, without being divided by the count, and only
    // to the carried stack.
    step->method = ActionInvProperty::Method::VariableToProperty;
    Run(*step);
    EXPECT_EQ(inventory.GetInstance(coin)->GetProperty(3)->val, 12);
    EXPECT_EQ(KickStarter::inventoryManager()->items[0]->vars[0]->val, 4) << "other coins are as designed";
}

TEST_F(ItemStepsTest, AnItemGoesIntoTheSceneAndBackWithoutLoss)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    for (const int playerID : {0, 5})
    {
        settings->players.push_back(std::make_shared<PlayerTemplate>());
        settings->players.back()->ID = playerID;
    }
    // Given to player 5, who isn't the one being played, so the steps below must work on an
    // inventory other than the current one.
    inventory.Add(key, 1, false, 5);

    const auto toScene = ActionInventoryTemplate::CreateNew_ItemToScene(key);
    toScene->itemSource = ItemSource::PlayerInventory;
    toScene->playerID = 5;
    toScene->removeOriginal = true;
    Run(*toScene);
    EXPECT_EQ(RuntimeInventory::GetCount(key, 5), 0);
    SceneItem* object = engine::scenes.FindFirst<SceneItem>();
    ASSERT_TRUE(object && object->LinkedInvItem());

    ActionInventoryTemplate toItem;
    toItem.method = ActionInventoryTemplate::Method::SceneToItem;
    toItem.sceneItem = object;
    toItem.removeOriginal = true;
    toItem.itemSource = ItemSource::PlayerInventory;
    // The current player now has a key and can't carry a second. The object must then stay in the
    // scene despite removeOriginal, or the item would be lost.
    inventory.Add(key);
    Run(toItem);
    RunFrame();
    EXPECT_TRUE(engine::scenes.FindFirst<SceneItem>()) << "the player has one already, so it stays";

    // Player 5 gave the key away above and has room for it, so the same step succeeds this time.
    // The object is gone only after the frames that follow.
    toItem.playerID = 5;
    Run(toItem);
    RunFrame();
    RunFrame();
    EXPECT_EQ(RuntimeInventory::GetCount(key, 5), 1);
    EXPECT_FALSE(engine::scenes.FindFirst<SceneItem>());
}

TEST_F(ItemStepsTest, WhatAnybodyTakesFromTheSceneIsEverybodysWhereTheyShare)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    // With a shared inventory, what is taken for player 5 has to turn up with the player being
    // played, which is where the last line looks.
    settings->shareInventory = true;
    SceneItem& thing = Add<SceneItem>("Thing");
    thing.linkedInvInstance = std::make_shared<InvInstance>(key, 1);
    ActionInventoryTemplate take;
    take.method = ActionInventoryTemplate::Method::SceneToItem;
    take.sceneItem = &thing;
    take.removeOriginal = true;
    take.itemSource = ItemSource::PlayerInventory;
    take.playerID = 5;
    Run(take);
    EXPECT_TRUE(inventory.IsCarryingItem(key));
}

TEST_F(ItemStepsTest, ContainersGiveAsManyAsAsked)
{
    Container& chest = Add<Container>();
    chest.Add(coin, 8);
    ActionContainerSet take;
    take.container = &chest;
    take.containerAction = ActionContainerSet::ContainerAction::Remove;
    take.containerTransfer = ActionContainerSet::ContainerTransfer::TransferToPlayer;
    take.invID = coin;
    take.setAmount = true;
    take.amount = 3;
    Run(take);
    EXPECT_EQ(inventory.GetCount(coin), 3);

    ActionContainerCheck check;
    check.container = &chest;
    check.invID = coin;
    check.doCount = true;
    // 8 coins less the 3 just taken.
    check.intValue = 5;
    // The condition is asked without the Run helper, so the values have to be assigned here.
    check.AssignValues({});
    EXPECT_TRUE(check.CheckCondition());

    take.containerAction = ActionContainerSet::ContainerAction::RemoveAtIndex;
    // Index 7 doesn't exist and must take nothing. Index 0 takes 3 again, because the amount is
    // still set, which leaves 5 - 3 = 2.
    for (const int index : {7, 0})
    {
        take.indexToRemove = index;
        Run(take);
    }
    EXPECT_EQ(chest.Count(), 2);
}

TEST_F(ItemStepsTest, AllThatAContainerHasIsMoreThanWasLastInHand)
{
    Container& chest = Add<Container>();
    ActionContainerSet take;
    take.container = &chest;
    take.containerTransfer = ActionContainerSet::ContainerTransfer::TransferToPlayer;
    take.invID = coin;
    take.removeAllInstances = true;
    for (const auto action :
         {ActionContainerSet::ContainerAction::Remove, ActionContainerSet::ContainerAction::RemoveAtIndex})
    {
        // Empties the player's inventory so that the second round doesn't count the 8 coins of the
        // first.
        inventory.playerInvCollection->DeleteAll();
        chest.Add(coin, 8);
        // Stands for an amount picked by hand earlier. The step is told to remove everything, so
        // it must move all 8 coins and not just these 2.
        chest.invCollection->invInstances[0]->SetTransferCount(2);
        take.containerAction = action;
        Run(take);
        EXPECT_EQ(inventory.GetCount(coin), 8) << static_cast<int>(action);
    }
}

TEST_F(ItemStepsTest, ScriptsFollowDocumentsAndObjectives)
{
    auto& manager = *KickStarter::inventoryManager();
    manager.documents = {std::make_shared<Document>(3)};
    ActionDocumentOpen read;
    read.documentID = 3;
    read.willWait = true;
    Run(read);
    EXPECT_TRUE(read.isRunning);
    KickStarter::runtimeDocuments()->CloseDocument();
    // Run a second time, as a waiting step is. It stays running while the document is open and is
    // over once it has been closed.
    read.Run();
    EXPECT_FALSE(read.isRunning);

    manager.objectives = {std::make_shared<Objective>()};
    ActionObjectiveCheck check;
    // Output 0 belongs to an objective that hasn't begun. The others come after it, so the state
    // with ID 1 leads out at 2.
    EXPECT_EQ(check.GetNextOutputIndex(), 0);
    ActionObjectiveSet set;
    set.newStateID = 1;
    Run(set);
    EXPECT_EQ(check.GetNextOutputIndex(), 2);
}

TEST_F(ItemStepsTest, ScriptsKnowWhatIsSelected)
{
    KickStarter::inventoryManager()->bins = {InvBin(4)};
    KickStarter::inventoryManager()->items[0]->binID = 4;
    inventory.Add(coin);
    inventory.Add(key);
    const auto isCoin = ActionInventoryCheckSelected::CreateNew_SpecificItem(coin);
    const auto isTreasure = ActionInventoryCheckSelected::CreateNew_InSpecificCategory(4);
    const auto isNone = ActionInventoryCheckSelected::CreateNew_NoneSelected();
    const auto wasCoin = ActionInventoryCheckSelected::CreateNew_SpecificItem(coin, true);
    // Asks all four checks at once, in the order of their declarations above. This shows that
    // wasCoin holds while the coin is selected and goes on holding after SetNull, when isNone is
    // true as well.
    const auto answers = [&]
    {
        return std::array{isCoin->CheckCondition(), isTreasure->CheckCondition(), isNone->CheckCondition(),
                          wasCoin->CheckCondition()};
    };
    EXPECT_EQ(answers(), (std::array{false, false, true, false}));
    inventory.SelectItemByID(coin, SelectItemMode::Use);
    EXPECT_EQ(answers(), (std::array{true, true, false, true}));
    inventory.SetNull();
    EXPECT_EQ(answers(), (std::array{false, false, true, true}));
}

TEST_F(ItemStepsTest, AnInteractionIsDisabledForWhatIsCarried)
{
    InvItem& item = *KickStarter::inventoryManager()->items[0];
    item.interactions = {std::make_shared<InvInteraction>(), std::make_shared<InvInteraction>()};
    item.interactions[0]->SetID(1);
    item.interactions[1]->SetID(2);
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->inventoryInteractions = InventoryInteractions::Multiple;
    const engine::LogCapture log;
    const auto disable = ActionInventoryInteraction::CreateNew_StandardInteraction(coin, 2, ChangeType::Disable);
    // Disabling works on carried instances and not on the item's design, so with empty pockets it
    // only leaves a message.
    Run(*disable);
    EXPECT_TRUE(log.Contains("because no instances of the item are currently held by the Player!"));

    inventory.Add(coin);
    const std::shared_ptr<InvInstance> stack = inventory.playerInvCollection->invInstances[0];
    Run(*disable);
    EXPECT_EQ(stack->GetDisabledInteractionData(), "2");
    Run(*ActionInventoryInteraction::CreateNew_StandardInteraction(coin, 2, ChangeType::Enable));
    // The disabled IDs are kept as text, "2" while that interaction is off; "#" is what an empty
    // set looks like.
    EXPECT_EQ(stack->GetDisabledInteractionData(), "#");
}

TEST_F(ItemStepsTest, ClearingARecipeGivesItsIngredientsBack)
{
    inventory.Add(coin, 4);
    const auto box = inventory.GetIngredientsInvCollection("Workbench", "Ingredients");
    // Moves the whole stack out of the player's inventory, so the coins are counted in one place
    // at a time. Clearing the recipe has to bring back all 4.
    box->Add(inventory.playerInvCollection->invInstances[0]);
    EXPECT_EQ(inventory.GetCount(coin), 0);
    Run(*ActionInventoryCrafting::CreateNew(ActionInventoryCrafting::ActionCraftingMethod::ClearRecipe));
    EXPECT_EQ(inventory.GetCount(coin), 4);
}

TEST_F(ItemStepsTest, ContainersOpenForThePlayer)
{
    Container& chest = Add<Container>("Chest");
    ActionContainerOpen open;
    open.container = &chest;
    Run(open);
    EXPECT_EQ(KickStarter::playerInput()->activeContainer, &chest);
    // By itself the step ends its list, as the number of sockets tells. Assigning the container to
    // a menu element lets the list go on, unless useActive is set.
    EXPECT_EQ(open.NumSockets(), 0);

    open.setElement = true;
    EXPECT_EQ(open.NumSockets(), 1);
    open.useActive = true; // which opens it anew
    EXPECT_EQ(open.NumSockets(), 0);
    open.useActive = false;
    const engine::LogCapture log;
    // No element has been named, so the assignment finds none and says so in the log.
    Run(open);
    EXPECT_TRUE(log.Contains("Could not find InventoryBox to assign Container"));
}

TEST_F(ItemStepsTest, DocumentsAreGivenAndTaken)
{
    KickStarter::inventoryManager()->documents = {std::make_shared<Document>(3), std::make_shared<Document>(5)};
    const auto has = [](int id)
    {
        ActionDocumentCheck check;
        check.documentID = id;
        return check.CheckCondition();
    };
    ActionDocumentCollection step;
    // 3 and 5 are known to the inventory manager and 9 is not, so 9 must not get into the
    // collection.
    for (const int id : {3, 5, 9})
    {
        step.documentID = id;
        Run(step);
    }
    EXPECT_TRUE(has(3) && has(5));
    EXPECT_FALSE(has(9));

    // Removing takes this one document and leaves 3, whereas clearing further down takes whatever
    // remains.
    step.documentID = 5;
    step.documentCollectionMethod = ActionDocumentCollection::DocumentCollectionMethod::Remove;
    Run(step);
    EXPECT_TRUE(has(3));
    EXPECT_FALSE(has(5));
    step.documentCollectionMethod = ActionDocumentCollection::DocumentCollectionMethod::Clear;
    Run(step);
    EXPECT_FALSE(has(3));
}

TEST_F(ItemStepsTest, ScriptsBranchByTheKindOfAnObjectivesState)
{
    KickStarter::inventoryManager()->objectives = {std::make_shared<Objective>()};
    auto& states = KickStarter::inventoryManager()->objectives[0]->states;
    states = {std::make_shared<ObjectiveState>(4, "Begun", ObjectiveStateType::Active),
              std::make_shared<ObjectiveState>(6, "Going on", ObjectiveStateType::Active),
              std::make_shared<ObjectiveState>(7, "Lost", ObjectiveStateType::Fail)};
    ActionObjectiveCheckType check;
    EXPECT_EQ(check.GetNextOutputIndex(), 0);
    // The output follows the kind of the state and not its ID or place: 4 and 6 are both active
    // and lead to 1, while the failed 7 leads to 3. Before the first change there is no state,
    // hence 0 above.
    for (const auto& [state, output] : {std::pair(4, 1), {6, 1}, {7, 3}})
    {
        ActionObjectiveSet set;
        set.newStateID = state;
        Run(set);
        EXPECT_EQ(check.GetNextOutputIndex(), output) << state;
    }
}
