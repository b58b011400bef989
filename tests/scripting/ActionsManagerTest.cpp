/*
 * Checks that the catalogue of action types gives steps their labels and supplies the default step
 * for an empty list, and that a step's comment reaches the log under its label. The test is one
 * sequence: each part uses the catalogue, list and log left by the part before.
 */
#include "scripting/ActionType.h"
#include "scripting/ActionsManager.h"
#include "tests/scripting/ScriptTest.h"

using namespace Vel;

TEST_F(ScriptTest, TheCatalogueNamesStepsAndTheDefaultOne)
{
    auto& catalogue = engine::resources.Create<ActionsManager>();
    engine::LogCapture log;
    EXPECT_EQ(catalogue._GetDefaultAction(), "");
    EXPECT_TRUE(log.Contains("Cannot create default Action - no default set."));

    const TestStep step;
    EXPECT_EQ(catalogue.GetActionTypeLabel(&step), "Custom: Untitled");

    // Both entries are built from a TestStep, so only their names differ, and the label must come
    // from the second.
    catalogue.AllActions = {std::make_shared<ActionType>("Other", TestStep()),
                            std::make_shared<ActionType>("TestStep", step)};
    catalogue.AllActions[1]->category = ActionCategory::Engine;
    catalogue.AllActions[1]->title = "Test";
    EXPECT_EQ(catalogue.GetActionTypeLabel(&step), "Engine: Test");
    EXPECT_EQ(catalogue.AllActions[0]->GetFullTitle(true), "ZZUntitled");
    // The default is an index that counts from zero, so 1 means the second entry.
    catalogue.defaultClass = 1;
    EXPECT_EQ(catalogue._GetDefaultAction(), "TestStep");

    // The catalogue has to be in place before the list is initialised, because the empty list
    // takes its first step from there.
    KickStarter::SetActionsManager(&catalogue);
    ActionList& list = AddList({});
    list.Initialise();
    ASSERT_EQ(list.actions.size(), 1u);
    EXPECT_TRUE(engine::Cast<TestStep>(list.actions[0].get()));

    list.actions[0]->comment = "Look!";
    settings->actionCommentLogging = ActionCommentLogging::OnlyIfVisible;
    list.Interact();
    // The log keeps its lines, so this must be checked before the run that does write the comment.
    EXPECT_FALSE(log.Contains("Look!"));
    list.actions[0]->showComment = true;
    list.Interact();
    EXPECT_TRUE(log.Contains("Look! / (From Action '(0) Engine: Test' in ActionList 'List')"));
}
