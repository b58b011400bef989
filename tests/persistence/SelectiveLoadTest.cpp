/*
 * Checks loads that leave out the inventory, the player or the scene in a game with two playable
 * characters. The tests save one state, change it, load with some parts switched off, and then
 * look for the saved state in what was loaded and the changed one in what was left out. The
 * options are handed to the save system before LoadGame, and the frames run afterwards let the
 * load finish.
 */
#include "engine/shapes/BoxCollider.h"
#include "inventory/Document.h"
#include "inventory/InvCollection.h"
#include "inventory/RuntimeDocuments.h"
#include "persistence/remember/RememberCollider.h"
#include "tests/characters/SeveralPlayersTest.h"

using namespace Vel;
using engine::Vector3;

class SelectiveLoadTest : public SeveralPlayersTest
{
protected:
    void Load(const SelectiveLoad& parts)
    {
        Saves().SetSelectiveLoadOptions(parts);
        ASSERT_TRUE(SaveSystem::LoadGame(1));
        Run(0.3);
    }

    /// Anna and Ben stand at that distance from the middle, and have items and a document with that number.
    void Arrange(int number)
    {
        AddItem(number);
        KickStarter::inventoryManager()->documents.emplace_back(std::make_shared<Document>())->ID = number;
        // Player 0 comes last and so leads when this is done, which is also the state that gets
        // saved.
        for (const int playerID : {1, 0})
        {
            // The calls for items and documents name no player, so the right one has to lead
            // first.
            SwitchTo(playerID);
            Carry(number);
            KickStarter::runtimeDocuments()->AddToCollection(number);
            Find(playerID)->Teleport(PlaceOf(playerID, number));
        }
    }

    static Vector3 PlaceOf(int playerID, int number)
    {
        // The number is on the x axis and the player on the y axis: player 1 arranged with 2
        // stands at (2, 1, 0).
        return {static_cast<float>(number), static_cast<float>(playerID), 0};
    }
};

TEST_F(SelectiveLoadTest, SeveralPlayersKeepWhatALoadLeavesOut)
{
    const SelectiveLoad cases[] = {{.loadInventory = false},
                                   {.loadPlayer = false},
                                   {.loadInventory = false, .loadPlayer = false},
                                   {.loadPlayer = false, .loadScene = false}};
    for (const SelectiveLoad& parts : cases)
    {
        for (const int led : {0, 1})
        {
            // parts refers to an element of the array, so subtracting the array's start gives the
            // number of the case.
            SCOPED_TRACE("case " + std::to_string(&parts - cases) + ", player " + std::to_string(led));
            templates.clear();
            Start();
            OpenProject();
            AllowSwitching();
            ChangeScene("Second");
            Arrange(1);
            SaveSystem::SaveGame(1);
            // Comes on top of the saved state: both players now have the items and documents 1 and
            // 2, and stand at x = 2.
            Arrange(2);
            SwitchTo(led);
            Load(parts);

            ASSERT_TRUE(Find(0) && Find(1));
            // A loaded player is the one who led when saving, 0. Otherwise the one chosen just
            // before the load goes on leading.
            EXPECT_EQ(KickStarter::player(), Find(parts.loadPlayer ? 0 : led));
            for (const int playerID : {0, 1})
            {
                EXPECT_EQ(Find(playerID)->GetTransform().GetPosition(), PlaceOf(playerID, parts.loadPlayer ? 1 : 2));
                SwitchTo(playerID);
                // Item 1 was there before and after saving, so its count must be 1 either way,
                // never doubled. Item 2 came after the save and survives only if the inventory is
                // left out.
                EXPECT_EQ(Find(playerID)->Inventory()->GetCount(1), 1);
                EXPECT_EQ(Find(playerID)->Inventory()->GetCount(2), parts.loadInventory ? 0 : 1);
                EXPECT_EQ(KickStarter::runtimeDocuments()->DocumentIsInCollection(2), !parts.loadInventory);
            }
        }
    }
}

TEST_F(SelectiveLoadTest, ThePlayerWhoIsLeftOutKeepsWhatHisRecordersKnow)
{
    AllowSwitching();
    templates[0]->AddComponent<engine::BoxCollider>();
    auto& recorder = templates[0]->AddComponent<RememberCollider>();
    recorder.constantID = 5;
    recorder.retainInTemplate = true;
    ChangeScene("Second");
    SaveSystem::SaveGame(1);

    // The save knows the collider as enabled, so restoring the recorder's data would turn it on
    // again.
    Find(0)->GetComponent<engine::Collider>()->SetEnabled(false);
    Load({.loadPlayer = false});
    EXPECT_FALSE(Find(0)->GetComponent<engine::Collider>()->IsEnabled());
}

TEST_F(SelectiveLoadTest, ThePlayerWhoIsLeftOutComesBackFromTheLoadingScene)
{
    settings->PlayerTemplate()->playerOb = MakeTemplate("Anna");
    ChangeScene("Second");
    SaveSystem::SaveGame(1);

    // Set only now, so that the load, but not the earlier scene change, passes through the loading
    // scene.
    settings->useLoadingScreen = true;
    settings->loadingScene = 2;
    // This place isn't in the save; it has to be carried through both scene changes.
    KickStarter::player()->Teleport({3, -2.1f});
    Load({.loadPlayer = false});
    EXPECT_EQ(SceneChanger::CurrentSceneName(), "Second");
    EXPECT_EQ(KickStarter::player()->GetTransform().GetPosition(), Vector3(3, -2.1f, 0));
}
