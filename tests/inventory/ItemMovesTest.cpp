/*
 * Plays long random runs of moves between the player's inventory, two containers and a box of
 * ingredients, and checks that the totals stay right. Prepare builds a world from a seed and
 * records how many of each item there are. Move then picks one action at a time, and Count
 * compares the sum over all collections with that record. Event handlers run the same count in the
 * middle of a move through the static pointer current. Only Craft and Discard may change the
 * record, and Discard switches the handlers off while it works.
 */
#include "events/EventManager.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/Recipe.h"
#include "inventory/RuntimeInventory.h"
#include "persistence/PlayerData.h"
#include "persistence/SaveSystem.h"
#include "tests/support/FrameworkTest.h"
#include <random>

using namespace Vel;

/// Moves items about at random. Every one is somewhere, and only once, whenever anybody hears of a move.
class ItemMovesTest : public FrameworkTest
{
protected:
    static constexpr int coin = 1, pearl = 2, key = 3, lamp = 4;

    // The event handlers are static and reach the running test through this. While it is null they
    // count nothing.
    inline static ItemMovesTest* current = nullptr;
    std::map<int, int> expected;
    std::mt19937 random;
    std::string lastMove;
    Container* chest = nullptr;
    Container* shelf = nullptr;
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();

    // A handler that is still registered must not reach a fixture that is gone.
    ~ItemMovesTest() override { current = nullptr; }

    // Gives 0 to count - 1, so count must be above 0. The generator's numbers are fixed by its
    // seed, which is why a failing seed is worth reporting.
    int Pick(int count) { return static_cast<int>(random() % count); }

    std::vector<InvCollection*> Collections() const
    {
        // Gathered anew at each call, because loading replaces the collections. The pointers
        // shouldn't be kept beyond the next move.
        std::vector<InvCollection*> all = {inventory.playerInvCollection.get(), chest->invCollection.get(),
                                           shelf->invCollection.get()};
        for (const auto& ingredients : inventory.ingredientCollections)
            all.push_back(ingredients.InvCollection.get());
        return all;
    }

    void Count(const std::string& when) const
    {
        for (const auto& [itemID, count] : expected)
        {
            int found = 0;
            for (const InvCollection* collection : Collections())
                found += collection->GetCount(itemID);
            // A failed assertion leaves just this function. Callers have to ask HasFatalFailure
            // before they go on.
            ASSERT_EQ(found, count) << "of item " << itemID << ", " << when << " " << lastMove;
        }
    }

    static void Hear(InvCollection*, InvInstance*, int)
    {
        // After the first failure further events stay quiet, so the report shows the move that
        // broke the totals.
        if (current && !HasFatalFailure()) current->Count("while hearing of");
    }

    Container& AddContainer(const std::string& name, int maxSlots, std::vector<ContainerItem> items)
    {
        Container& container = Add<Container>(name);
        container.maxSlots = maxSlots;
        container.items = std::move(items);
        // The collection reads the limit and the items from the container, so it is built after
        // both are set.
        container.invCollection = std::make_shared<InvCollection>(container);
        return container;
    }

    void Prepare(unsigned seed)
    {
        random.seed(seed);
        // The seed also picks the rules: even ones allow gaps, multiples of 3 lift the slot limit
        // and multiples of 5 need ingredients in their slots. Seed 30 has all three, seed 1 none.
        settings->canReorderItems = seed % 2 == 0;
        settings->maxInventorySlots = seed % 3 == 0 ? 0 : 4;
        KickStarter::inventoryManager()->items.clear();
        for (const int itemID : {coin, pearl, key, lamp})
        {
            InvItem& item = AddItem(itemID);
            // Coins and pearls stack, up to 5 and 3. Key and lamp are single items.
            item.canCarryMultiple = itemID <= pearl;
            item.maxCount = itemID == coin ? 5 : 3;
            item.itemStackingMode = static_cast<ItemStackingMode>(Pick(3));
            item.binID = itemID % 2;
            item.carryOnStart = true;
            item.count = 7;
        }
        auto recipe = std::make_shared<Recipe>();
        recipe->ingredients = {{coin, 2, 1}, {pearl, 1, 2}};
        recipe->resultID = lamp;
        recipe->useSpecificSlots = seed % 5 == 0;
        KickStarter::inventoryManager()->recipes = {recipe};

        inventory.OnInitPersistentEngine();
        // Six coins make stacks of 5 and 1, and with the key the chest's three slots are full from
        // the start.
        chest = &AddContainer("chest", 3, {{coin, 6}, {key, 1}});
        shelf = &AddContainer("shelf", 0, {{pearl, 4}, {-1, 1}, {coin, 2}});
        shelf->limitToCategory = true;
        shelf->categoryIDs = {0, 1};
        inventory.GetIngredientsInvCollection("Craft", "Box");

        // Counted from the collections rather than from the numbers above, since limits may have
        // turned some items away.
        expected.clear();
        for (const int itemID : {coin, pearl, key, lamp})
        {
            for (const InvCollection* collection : Collections())
                expected[itemID] += collection->GetCount(itemID);
        }
        // Set last, because events during the preparation would be compared with an unfinished
        // record.
        current = this;
    }

    void SaveAndLoad()
    {
        SaveSystem& saves = *KickStarter::saveSystem();
        saves.SaveCurrentPlayerData();
        // The player's items take the way through the saved player record, while the containers
        // are read back from their own text. Both end up as new collections.
        inventory.AssignPlayerInventory(InvCollection::LoadData(saves.GetCurrentPlayerData()->inventoryData));
        for (Container* container : {chest, shelf})
            container->invCollection = InvCollection::LoadData(container->invCollection->GetSaveData(), container);
    }

    void Craft()
    {
        const auto box = inventory.GetIngredientsInvCollection("Craft", "Box");
        const Recipe* recipe = RuntimeInventory::CalculateRecipe(*box);
        if (!recipe) return;

        // The record changes only if the lamp has room, as crafting is otherwise refused. It is
        // changed beforehand because handlers may count while the crafting runs.
        if (inventory.playerInvCollection->CanAccept(std::make_shared<InvInstance>(lamp, 1).get()))
        {
            expected[coin] -= 2;
            expected[pearl] -= 1;
            expected[lamp] += 1;
        }
        inventory.PerformCrafting(*box, *recipe, true);
    }

    /// Only now may there be fewer.
    template <class Change>
    void Discard(Change change)
    {
        // Items vanish during the change, so the handlers would report a loss that is meant.
        current = nullptr;
        change();
        for (auto& [itemID, count] : expected)
        {
            int left = 0;
            for (const InvCollection* collection : Collections())
                left += collection->GetCount(itemID);
            // Fewer is fine, more is not. The lower number then becomes the new record.
            ASSERT_LE(left, count);
            count = left;
        }
        current = this;
    }

    void Move()
    {
        const auto collections = Collections();
        InvCollection& from = *collections[Pick(collections.size())];
        InvCollection& to = *collections[Pick(collections.size())];
        // Both collections may be the same one, and an index past the end yields no stack. Such a
        // move ends below unless its kind needs none.
        const auto stack = from.GetInstanceAtIndex(Pick(6));
        const auto target = to.GetInstanceAtIndex(Pick(6));
        // The index runs from -1 to 5, so it also falls outside the slots. Kinds 10 to 13 have no
        // branch of their own and end in the last Insert, as does 9 with an empty hand.
        const int kind = Pick(16), index = Pick(7) - 1, amount = Pick(6);
        // Written before the move starts, since the handlers quote it while it is under way.
        lastMove = "move " + std::to_string(kind) + " at " + std::to_string(index) + " of " + std::to_string(amount);
        if (kind == 0) return SaveAndLoad();
        if (kind == 1) return Craft();
        if (kind == 2) return inventory.RemoveRecipes();
        if (kind == 3) return to.Transfer(1 + Pick(4), from, amount);
        if (kind == 4) return to.TransferAll(from);
        if (kind == 5) return Discard([&] { amount < 2 ? from.DeleteAll() : from.DeleteAllInCategory(Pick(2)); });
        if (!stack) return;

        // In half of these moves the stack gets a transfer count of 0 to 2, so part of a stack
        // travels too.
        if (amount < 3) stack->SetTransferCount(amount);
        // Overwriting destroys what lies in the slot, hence the detour through Discard.
        if (kind == 15) Discard([&] { to.Insert(stack, index, OccupiedSlotBehaviour::Overwrite); });
        else if (kind == 14) to.Add(stack, Pick(2) == 0);
        else if (kind == 6) inventory.SelectItem(stack, SelectItemMode::Use);
        else if (kind == 7) stack->Combine(target.get(), false);
        else if (kind == 8) to.Transfer(stack, from, amount);
        else if (kind == 9 && inventory.SelectedItem()) to.Insert(inventory.selectedInstance, index);
        else to.Insert(stack, index, static_cast<OccupiedSlotBehaviour>(Pick(3)), Pick(2) == 0);
    }

    void Check(unsigned seed)
    {
        SCOPED_TRACE("seed " + std::to_string(seed));
        Prepare(seed);
        for (int move = 0; move < 300 && !HasFatalFailure(); ++move)
        {
            Move();
            if (!HasFatalFailure()) Count("after");
            // A selected stack must still belong to a collection. Otherwise it would exist in the
            // hand alone, where Count can't see it.
            if (InvInstance::IsValid(inventory.selectedInstance.get()))
                ASSERT_TRUE(inventory.selectedInstance->GetSource()) << "only in the hand, after " << lastMove;
        }
        // Comes before the containers go, because a count would follow pointers to them.
        current = nullptr;
        for (Container* container : {chest, shelf})
            engine::DestroyNow(&container->Owner());
    }
};

/// ITEM_SEEDS=100000 for a long run.
TEST_F(ItemMovesTest, NothingIsEverLostOrDoubled)
{
    const engine::LogCapture log; // full collections refuse much
    EventManager::OnInventoryAdd_Alt.Add(&ItemMovesTest::Hear);
    EventManager::OnInventoryRemove_Alt.Add(&ItemMovesTest::Hear);

    // Without the variable 60 seeds run, up to 18000 moves. A value that isn't a number makes
    // stoul throw.
    const char* count = std::getenv("ITEM_SEEDS");
    const unsigned seeds = count ? std::stoul(count) : 60;
    for (unsigned seed = 1; seed <= seeds && !HasFatalFailure(); ++seed)
        Check(seed);
}
