/*
 * Checks the two components that put preset values into the parameters of an action list when an
 * interaction is used. The events are raised by hand. An asset's parameter starts at 0 and the
 * setter carries a 7, so a 7 in the asset means that the setter found its interaction and a 0 that
 * it held back.
 */
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "scripting/ActionListAsset.h"
#include "scripting/SetInteractionParameters.h"
#include "scripting/SetInventoryInteractionParameters.h"
#include "tests/support/FrameworkTest.h"

using namespace Vel;

class ParameterSettersTest : public FrameworkTest
{
protected:
    static std::shared_ptr<ActionParameter> Number(int value)
    {
        const auto parameter = std::make_shared<ActionParameter>(0);
        // Each call makes a new object with ID 0, so the setter and the asset share the ID but not
        // the value.
        parameter->parameterType = ParameterType::Integer;
        parameter->intValue = value;
        return parameter;
    }

    static ActionListAsset& AddAsset()
    {
        auto& asset = engine::resources.Create<ActionListAsset>();
        asset.useParameters = true;
        asset.parameters = {Number(0)};
        return asset;
    }

    /// What the asset's parameter is, now and for the next time back to 0.
    static int Take(ActionListAsset& asset) { return std::exchange(asset.GetParameter(0)->intValue, 0); }
};

TEST_F(ParameterSettersTest, AHotspotsInteractionGetsItsValues)
{
    auto& hotspot = Add<Hotspot>();
    hotspot.interactionSource = InteractionSource::AssetFile;
    hotspot.provideUseInteraction = true;
    ActionListAsset& asset = AddAsset();
    for (int slot = 0; slot < 2; ++slot)
    {
        hotspot.useButtons.push_back(std::make_shared<Button>());
        // Both buttons use the same asset, so only the button's index can tell them apart.
        hotspot.useButtons.back()->assetFile = &asset;
    }
    auto& setter = Add<SetInteractionParameters>();
    setter.hotspot = &hotspot;
    setter.buttonIndex = 1;
    setter.initialGUIData.fromParameters = {Number(7)};

    EventManager& events = *KickStarter::eventManager();
    events.Call_OnInteractHotspot(&hotspot, hotspot.useButtons[0].get());
    EXPECT_EQ(Take(asset), 0);
    events.Call_OnInteractHotspot(&hotspot, hotspot.useButtons[1].get());
    EXPECT_EQ(Take(asset), 7);
}

TEST_F(ParameterSettersTest, AnItemsInteractionGetsItsValues)
{
    // The stack points to this item, which is declared first and so outlives it.
    InvItem item;
    item.id = 3;
    ActionListAsset& use = AddAsset();
    ActionListAsset& look = AddAsset();
    ActionListAsset& verb = AddAsset();
    item.useActionList = &use;
    item.lookActionList = &look;
    // This makes 1 the number that means examining in the events below; 0 stands for using the
    // item.
    KickStarter::cursorManager()->lookCursor_ID = 1;

    InvInstance stack;
    stack.itemID = 3;
    stack.count = 1;
    stack.invItem = &item;
    stack.enabledInteractions = {std::make_shared<InvInteraction>()};
    stack.enabledInteractions[0]->icon = std::make_shared<CursorIcon>();
    stack.enabledInteractions[0]->icon->id = 5;
    stack.enabledInteractions[0]->actionList = &verb;

    auto& setter = Add<SetInventoryInteractionParameters>();
    setter.itemID = 3;
    setter.interactionType = SetInventoryInteractionParameters::InteractionType::Examine;
    setter.initialGUIData.fromParameters = {Number(7)};

    EventManager::OnInventoryInteract_Alt(&stack, 0);
    EventManager::OnInventoryInteract_Alt(&stack, 1);
    EXPECT_EQ(Take(use), 0);
    EXPECT_EQ(Take(look), 7);

    // With these settings the number is matched with the icons of the enabled interactions
    // instead. Icon 5 belongs to verb, so 1 leaves verb alone and 5 fills it.
    settings->interactionMethod = Vel_InteractionMethod::ChooseHotspotThenInteraction;
    settings->inventoryInteractions = InventoryInteractions::Multiple;
    EventManager::OnInventoryInteract_Alt(&stack, 1);
    EXPECT_EQ(Take(verb), 0);
    EventManager::OnInventoryInteract_Alt(&stack, 5);
    EXPECT_EQ(Take(verb), 7);
}
