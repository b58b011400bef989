#include "actions/container/ActionContainerCheck.h"
#include "actions/container/ActionContainerSet.h"
#include "actions/document/ActionDocumentOpen.h"
#include "actions/inventory/ActionInvProperty.h"
#include "actions/inventory/ActionInventoryCheck.h"
#include "actions/inventory/ActionInventorySelect.h"
#include "actions/inventory/ActionInventorySet.h"
#include "actions/inventory/ActionInventoryTemplate.h"
#include "actions/objective/ActionObjectiveCheck.h"
#include "actions/objective/ActionObjectiveSet.h"
#include "characters/PlayerTemplate.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "scripting/RuntimeVariables.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class ItemStepsTest : public FrameworkTest
{
protected:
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
            item->linkedTemplate = &AddObject("Thing");
        }
    }

    static void Run(Action& step)
    {
        step.AssignValues({});
        step.Run();
    }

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
    EXPECT_EQ(Counts(), (std::vector{10, 10, 5}));
    Run(*ActionInventorySet::CreateNew_Add(coin, true, 3));
    EXPECT_EQ(inventory.GetCount(coin), 28);
    EXPECT_TRUE(ActionInventoryCheck::CreateNew_NumberOfItemsCarrying(4)->CheckCondition());

    Run(*ActionInventorySelect::CreateNew_Select(coin));
    Run(*ActionInventorySet::CreateNew_Remove(coin, false, 20));
    EXPECT_FALSE(inventory.SelectedItem());
    EXPECT_EQ(inventory.GetCount(coin), 8);
    Run(*ActionInventorySet::CreateNew_Replace(key, coin));
    EXPECT_TRUE(ActionInventoryCheck::CreateNew_CarryingSpecificItem(key)->CheckCondition());
}

TEST_F(ItemStepsTest, PropertiesOfStacksBecomeVariables)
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
    EXPECT_EQ(variable->val, 4);
    step->itemSource = ItemSource::PlayerInventory;
    Run(*step);
    EXPECT_EQ(variable->val, 12);
}

TEST_F(ItemStepsTest, AnItemGoesIntoTheSceneAndBackWithoutLoss)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    for (const int playerID : {0, 5})
    {
        settings->players.push_back(std::make_shared<PlayerTemplate>());
        settings->players.back()->ID = playerID;
    }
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
    inventory.Add(key);
    Run(toItem);
    RunFrame();
    EXPECT_TRUE(engine::scenes.FindFirst<SceneItem>()) << "the player has one already, so it stays";

    toItem.playerID = 5;
    Run(toItem);
    RunFrame();
    RunFrame();
    EXPECT_EQ(RuntimeInventory::GetCount(key, 5), 1);
    EXPECT_FALSE(engine::scenes.FindFirst<SceneItem>());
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
    check.intValue = 5;
    check.AssignValues({});
    EXPECT_TRUE(check.CheckCondition());

    take.containerAction = ActionContainerSet::ContainerAction::RemoveAtIndex;
    for (const int index : {7, 0})
    {
        take.indexToRemove = index;
        Run(take);
    }
    EXPECT_EQ(chest.Count(), 2);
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
    read.Run();
    EXPECT_FALSE(read.isRunning);

    manager.objectives = {std::make_shared<Objective>()};
    ActionObjectiveCheck check;
    EXPECT_EQ(check.GetNextOutputIndex(), 0);
    ActionObjectiveSet set;
    set.newStateID = 1;
    Run(set);
    EXPECT_EQ(check.GetNextOutputIndex(), 2);
}
