/*
 * Checks how documents and objectives change, which events they send and how they come back from
 * saved text. The fixture hooks handlers to the events, and each of them adds a piece such as
 * "open 3, " to one shared string, so a single comparison covers both which events came and in
 * what order. Tests fill the catalogue first, since an ID that isn't in it is ignored, and then
 * work through the runtime objects. Saved text is also written by hand, to see what damaged
 * entries do.
 */
#include "actions/objective/ActionObjectiveSet.h"
#include "characters/PlayerTemplate.h"
#include "events/EventManager.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InvInstance.h"
#include "inventory/InvCollection.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeObjectives.h"
#include "persistence/MainData.h"
#include "persistence/PlayerData.h"
#include "scripting/ActionListAsset.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class DocumentsAndObjectivesTest : public FrameworkTest
{
protected:
    // Static because the handlers capture nothing and so can't reach the fixture. It outlives each
    // test, which is why SetUp clears it.
    inline static std::string heard;
    // These references are bound while the fixture is constructed, before SetUp, so the base class
    // must have the managers ready by then.
    RuntimeDocuments& documents = *KickStarter::runtimeDocuments();
    RuntimeObjectives& objectives = *KickStarter::runtimeObjectives();
    InventoryManager& catalogue = *KickStarter::inventoryManager();

    void SetUp() override
    {
        FrameworkTest::SetUp();
        heard.clear();
        EventManager::OnDocumentOpen.Add(+[](DocumentInstance* one) { Hear("open", one->DocumentID()); });
        EventManager::OnDocumentClose.Add(+[](DocumentInstance* one) { Hear("close", one->DocumentID()); });
        EventManager::OnObjectiveUpdate.Add(+[](Objective* one, ObjectiveState* state)
                                            { Hear(state->Label(), one->ID); });
    }

    static void Hear(const std::string& what, int id) { heard += what + " " + std::to_string(id) + ", "; }
    // Returns what was heard and leaves the string empty, so each check covers just the events
    // since the last one.
    static std::string TakeHeard() { return std::exchange(heard, {}); }

    // The catalogue holds shared pointers, so the reference stays good when more documents are
    // added and the vector grows.
    Document& AddDocument(int id) { return *catalogue.documents.emplace_back(std::make_shared<Document>(id)); }

    Objective& AddObjective(int id, int category = 0)
    {
        Objective& objective = *catalogue.objectives.emplace_back(std::make_shared<Objective>());
        objective.ID = id;
        objective.binID = category;
        return objective;
    }
};

TEST_F(DocumentsAndObjectivesTest, TheReadingOfDocumentsIsSaved)
{
    AddDocument(3);
    AddDocument(7).rememberLastOpenPage = true;
    documents.AddToCollection(3);
    documents.AddToCollection(7);
    // A second copy is not kept: 7 appears once in the saved text.
    documents.AddToCollection(7);
    documents.OpenDocument(3);
    documents.OpenDocument(3);
    documents.SetLastOpenPage(documents.GetCollectedDocumentInstance(7).get(), 2);

    PlayerData saved;
    documents.SavePlayerDocuments(saved);
    // Each entry is ID, page and whether it was read. Document 3 was opened, hence 3:1:1, while 7
    // had its page set to 2 without being opened, hence 7:2:0.
    EXPECT_EQ(saved.collectedDocumentData, "3:1:1|7:2:0");
    EXPECT_EQ(saved.activeDocumentID, 3);
    documents.OpenDocument(7);
    EXPECT_EQ(TakeHeard(), "open 3, close 3, open 7, ");

    // Document 7 was opened after saving. Loading must undo that, so 3 is active again and 7
    // counts as unread.
    documents.AssignPlayerDocuments(saved);
    EXPECT_EQ(documents.ActiveDocument()->ID, 3);
    EXPECT_TRUE(documents.HasBeenRead(3));
    EXPECT_FALSE(documents.HasBeenRead(7));
    EXPECT_EQ(documents.GetLastOpenPage(documents.GetCollectedDocumentInstance(7).get()), 2);

    saved.activeDocumentID = -1;
    // The entry x is no number and 99 isn't in the catalogue, so both are skipped, while a bare 7
    // is enough to collect it. Document 3 doesn't remember its page, and the 5 comes back as 1.
    saved.collectedDocumentData = "3:5:1|x|99:1:1|7";
    documents.AssignPlayerDocuments(saved);
    EXPECT_FALSE(documents.ActiveDocument()) << "that of another player";
    EXPECT_EQ(documents.GetCollectedDocumentIDs(), (std::vector<int>{3, 7}));
    EXPECT_EQ(documents.GetCollectedDocumentInstance(3)->lastOpenPage, 1);
    // An empty vector finds nothing, whereas a call without an argument returns every collected
    // document.
    EXPECT_TRUE(documents.GetCollectedDocumentIDs(std::vector<int>()).empty());
}

TEST_F(DocumentsAndObjectivesTest, AnObjectiveThatIsOverStaysOver)
{
    AddObjective(5);
    objectives.SetObjectiveState(5, 0, true);
    // From here on just the step to Complete has an effect: the state is set already, 9 doesn't
    // exist, a completed objective can't go back to 0, and 6 isn't in the catalogue.
    objectives.SetObjectiveState(5, 0);
    objectives.SetObjectiveState(5, 9);
    objectives.SetObjectiveState(5, ObjectiveStateType::Complete);
    objectives.SetObjectiveState(5, 0);
    objectives.SetObjectiveState(6, 0);
    EXPECT_EQ(TakeHeard(), "Started 5, Completed 5, ");
    EXPECT_EQ(objectives.GetObjective(5)->previousStateID, 0);

    MainData saved;
    objectives.SaveGlobalObjectives(saved);
    ASSERT_TRUE(objectives.SelectedObjective());
    objectives.CancelObjective(5);
    EXPECT_FALSE(objectives.SelectedObjective());
    // Once canceled, the objective may start anew. Here ClearAll has to drop the selection, as
    // CancelObjective did above.
    objectives.SetObjectiveState(5, 0, true);
    objectives.ClearAll();
    EXPECT_FALSE(objectives.SelectedObjective());
    TakeHeard();
    objectives.AssignGlobalObjectives(saved);
    EXPECT_TRUE(objectives.GetObjective(5)->IsInState(ObjectiveStateType::Complete));
    // Loading restores states without sending events.
    EXPECT_EQ(TakeHeard(), "");

    // Again x and the unknown 7 are dropped. The short entry 5:1 is accepted, and SaveData shows
    // the defaults that fill its other fields.
    saved.globalObjectivesData = "5:1|x:1|7:1";
    objectives.AssignGlobalObjectives(saved);
    EXPECT_EQ(objectives.GetObjectives().size(), 1u);
    EXPECT_EQ(objectives.GetObjective(5)->SaveData(), "5:1:0:False:0");
}

TEST_F(DocumentsAndObjectivesTest, AnotherPlayerKeepsWhatTheScriptOfAStateGives)
{
    settings->playerSwitching = PlayerSwitching::Allow;
    settings->players = {std::make_shared<PlayerTemplate>(), std::make_shared<PlayerTemplate>()};
    settings->players[1]->ID = 5;
    AddObjective(1).perPlayer = true;
    AddObjective(2).perPlayer = true;
    const auto give = std::make_shared<ActionObjectiveSet>();
    give->objectiveID = 2;
    give->setPlayer = true;
    give->playerID = 5;
    auto& onEnter = engine::resources.Create<ActionListAsset>("OnEnter");
    onEnter.actions = {give};
    // Entering state 1 of the first objective gives the second one to the same player, while the
    // change of the first is still under way.
    catalogue.objectives[0]->states[1]->actionListOnEnter = &onEnter;

    // An int as third argument is the ID of a player, unlike the bool in the test above.
    objectives.SetObjectiveState(1, 0, 5);
    objectives.SetObjectiveState(1, 1, 5);
    // For this player the start of an objective isn't announced, neither that of 1 nor that of 2,
    // but the change of 1 is.
    EXPECT_EQ(TakeHeard(), "Completed 1, ");
    ASSERT_TRUE(objectives.GetObjectiveState(1, 5));
    EXPECT_EQ(objectives.GetObjectiveState(1, 5)->ID, 1);
    // Storing the change of 1 must not overwrite what its script added in the meantime.
    EXPECT_TRUE(objectives.GetObjectiveState(2, 5));
}

TEST_F(DocumentsAndObjectivesTest, SubObjectivesLeadTheirParentOn)
{
    Objective& parent = AddObjective(1, -1);
    // The parent now has the states 0, 4 and 1 in this order, and the loop below sets up the first
    // two by index, not by ID.
    parent.states.insert(parent.states.begin() + 1,
                         std::make_shared<ObjectiveState>(4, "Half", ObjectiveStateType::Active));
    for (const int index : {0, 1})
    {
        // These fields hold an ID plus one: category 8 becomes 9, state 4 becomes 5 and state 1
        // becomes 2.
        parent.states[index]->linkedCategoryIDPlusOne = 8 + 1;
        parent.states[index]->autoStartSubObjectives = index == 0;
        parent.states[index]->autoStateIDOnAnySubObsCompletePlusOne = 4 + 1;
        parent.states[index]->autoStateIDOnAllSubObsCompletePlusOne = 1 + 1;
    }
    AddObjective(2, 8);
    AddObjective(3, 8);

    // What follows from a change is told first.
    objectives.SetObjectiveState(1, 0);
    // One of two parts is complete, so the parent goes to 4, and "Half 1" is heard before
    // "Completed 3". When the other part follows, the parent goes to 1.
    objectives.SetObjectiveState(3, 1);
    EXPECT_EQ(TakeHeard(), "Started 2, Started 3, Started 1, Half 1, Completed 3, ");
    EXPECT_EQ(objectives.GetSubObjectives(1, ObjectiveStateType::Complete).size(), 1u);
    objectives.SetObjectiveState(2, 1);
    EXPECT_EQ(TakeHeard(), "Completed 1, Completed 2, ");
}

TEST_F(DocumentsAndObjectivesTest, PartsOfEachOtherDontLeadOnForEver)
{
    for (const int id : {1, 2})
    {
        Objective& objective = AddObjective(id, id);
        // Without this the first completion would lock each objective and the circle would end by
        // itself.
        objective.lockStateWhenComplete = false;
        objective.states = {std::make_shared<ObjectiveState>(0, "Begun", ObjectiveStateType::Active)};
        for (const int state : {1, 2})
        {
            objective.states.push_back(
                std::make_shared<ObjectiveState>(state, "Done" + std::to_string(state), ObjectiveStateType::Complete));
        }
        for (const auto& state : objective.states)
        {
            // 3 - id is the other one: 1 has 2 as its part, and 2 has 1.
            state->linkedCategoryIDPlusOne = 3 - id + 1;
            // State 1 leads to 2, and the others lead to 1. Once both are complete, each change
            // sets off one in the other, 1 to 2 and back to 1, so something has to cut the chain
            // off and log it.
            state->autoStateIDOnAnySubObsCompletePlusOne = (state->ID == 1 ? 2 : 1) + 1;
        }
        objectives.SetObjectiveState(id, 0);
    }
    // Has to exist before the call whose message it catches.
    const engine::LogCapture log;
    objectives.SetObjectiveState(1, 1);
    EXPECT_TRUE(objectives.GetObjective(2)->IsInState(ObjectiveStateType::Complete));
    EXPECT_TRUE(log.Contains("again and again"));
}

TEST_F(DocumentsAndObjectivesTest, PropertiesAreOfTheTypeThatTheCatalogueSays)
{
    // The values of the item and the document carry just an ID and a number. That 3 is an Integer
    // called Weight is said in invVars alone, and has to be carried over on loading.
    WriteFile("assets/catalogue.json", R"({"type": "InventoryManager",
        "invVars": [{"id": 3, "label": "Weight", "type": "Integer"}],
        "items": [{"id": 1, "label": "Nail", "vars": [{"id": 3, "val": 2}]}],
        "documents": [{"ID": 1, "vars": [{"id": 3, "val": 4}]}]})");
    OpenProject();
    const auto* manager = engine::resources.Load<InventoryManager>("catalogue");
    ASSERT_TRUE(manager);
    InvCollection things;
    things.invInstances = {std::make_shared<InvInstance>(manager->items[0].get(), 1)};
    // One nail with a weight of 2.
    EXPECT_EQ(things.GetTotalIntProperty("Weight"), 2);
    EXPECT_EQ(manager->documents[0]->vars[0]->GetDisplayValue(0), "4");
}
