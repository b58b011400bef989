// The way to a hotspot, in saved games
#include "interaction/hotspots/Button.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "persistence/ConstantID.h"
#include "persistence/MainData.h"
#include "persistence/Serializer.h"

namespace Vel
{

namespace
{

using Buttons = std::vector<std::shared_ptr<Button>>;

// Lists a hotspot's buttons of one type, so that a button can be saved as a type and an index.
// Single buttons come as a list of one. Saving and loading must see the same order.
Buttons GetButtons(const Hotspot& hotspot, HotspotInteractionType type)
{
    switch (type)
    {
    case HotspotInteractionType::NotFound: return {};
    case HotspotInteractionType::Use: return hotspot.useButtons;
    case HotspotInteractionType::Examine: return {hotspot.lookButton};
    case HotspotInteractionType::Inventory: return hotspot.invButtons;
    case HotspotInteractionType::UnhandledInventory: return {hotspot.unhandledInvButton};
    case HotspotInteractionType::UnhandledUse: return {hotspot.unhandledUseButton};
    }
    // Reached when a number cast from a saved game matches no type; the empty list then ends the
    // load.
    return {};
}

} // namespace

void PlayerInteraction::SaveMainData(MainData& mainData) const
{
    // Cleared first, so that a save without a use under way keeps none from before.
    mainData.hotspotUse = {};
    const std::shared_ptr<const HotspotUse> use = currentUse.lock();
    if (!use || use->IsGone()) return;

    const Hotspot& target = *use->hotspot;
    const HotspotInteractionType type = target.GetButtonInteractionType(use->button);
    const Buttons buttons = GetButtons(target, type);
    // The third of three buttons gets index 2. One that isn't found would get 3, which loading
    // refuses as out of range.
    const auto place = std::ranges::find(buttons, use->button.Get(), &std::shared_ptr<Button>::get);
    const InvInstance* item = use->item.get();
    mainData.hotspotUse = {.hotspotID = Serializer::GetConstantID(&target.Owner()),
                           .interactionType = static_cast<int>(type),
                           .index = static_cast<int>(place - buttons.begin()),
                           .cursorID = lastClickedCursorID,
                           .itemID = InvInstance::IsValid(item) ? item->itemID : -1,
                           .doRun = use->doRun};
}

// Begins the saved use from its start. The inventory has to be loaded before this, since the item
// is looked up among those carried.
void PlayerInteraction::LoadMainData(const MainData& mainData)
{
    const HotspotUseData& data = mainData.hotspotUse;
    auto* target = ConstantID::GetComponent<Hotspot>(data.hotspotID);
    const Buttons buttons =
        target ? GetButtons(*target, static_cast<HotspotInteractionType>(data.interactionType)) : Buttons();
    if (data.index < 0 || data.index >= std::ssize(buttons) || !buttons[data.index]) return;

    const InvCollection& carried = *KickStarter::runtimeInventory()->playerInvCollection;
    HotspotUse use(target, buttons[data.index].get(), carried.GetFirstInstance(data.itemID));
    use.doRun = data.doRun;
    use.isUnderWay = true;
    // `BeginUse` sets neither of these: path recalculation needs the button, and an unhandled verb
    // the cursor ID.
    button = use.button;
    lastClickedCursorID = data.cursorID;
    BeginUse(std::move(use));
}

} // namespace Vel
