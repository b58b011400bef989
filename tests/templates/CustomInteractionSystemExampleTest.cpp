/*
 * Selects the carried item through the example system, clicks at a place on the screen and expects
 * the item's use script, and nothing else, in the log.
 */
#include "templates/CustomInteractionSystemExample.h"
#include "tests/interaction/HotspotTest.h"

using namespace Vel;

using CustomInteractionSystemExampleTest = HotspotTest;

TEST_F(CustomInteractionSystemExampleTest, UseRunsTheScriptOfTheSelectedItem)
{
    settings->interactionMethod = Vel_InteractionMethod::CustomScript;
    settings->inventoryDisableLeft = false;
    Carry(1)->invItem->useActionList = &MakeAsset("use");
    Add<CustomInteractionSystemExample>().SetNextInventoryItem();
    MoveTo(190, 390); // below "Deselect"
    Run(0.1);
    Press(engine::Control::MouseLeft);
    // The frame between press and release lets the input see the button held down.
    RunFrame();
    Release(engine::Control::MouseLeft);
    Run(0.1);
    EXPECT_EQ(TakeLog(), Log{"use"});
}
