/*
 * Brings an item's data up to date, gives its texts, and lets it be used or combined without being
 * carried. The copy constructor runs Upgrade on what it copied and then fills in what depends on
 * the catalogue. The interaction methods wrap the item in a new stack of one and leave the work to
 * that stack or to the menus. For translations, index 0 is the label and the properties follow
 * from 1.
 */
#include "inventory/InvItem.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InventoryManager.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::InvItem)

namespace Vel
{

InvItem::InvItem(int id) : label("Inventory item " + std::to_string(id + 1)), id(id) {}

InvItem::InvItem(const std::vector<int>& usedIDs) : InvItem(FindFreeID(usedIDs)) {}

InvItem::InvItem(const InvItem& source) : engine::Object(), ITranslatable()
{
    engine::Copy().Fields(&source, this, StaticType());
    Upgrade();

    const InventoryManager* manager = KickStarter::inventoryManager();

    if (binID == -1) binID = manager->GetFirstItemsCategoryID();
    for (int index = 0; index < std::ssize(vars); ++index)
    {
        const InvVar* definition = RecordAt(manager->invVars, index);
        const bool isPopUp = vars[index] && vars[index]->type == VariableType::PopUp;
        if (isPopUp && definition) vars[index]->popUpsLineID = definition->popUpsLineID;
    }
}

void InvItem::Upgrade()
{
    // Zero or less counts as not set.
    if (maxCount <= 0) maxCount = 999;
    if (carryOnStartID >= 0)
    {
        // The old single ID moves into the list only if the list is empty, so newer data wins. The
        // -1 then marks it as done, and a second run changes nothing.
        if (carryOnStartIDs.empty()) carryOnStartIDs = {carryOnStartID};
        carryOnStartID = -1;
    }
    // Separate slots are now stacks that hold one item each. Clearing the flag keeps a later run
    // from resetting a maxCount that was changed since.
    if (canCarryMultiple && useSeparateSlots)
    {
        useSeparateSlots = false;
        maxCount = 1;
    }
    if (selectSingle)
    {
        selectSingle = false;
        itemStackingMode = Vel::ItemStackingMode::Single;
    }
    if (!combineID.empty())
    {
        // Makes one action list for each ID, as the loop reads both by the same index: 3 IDs with
        // 1 action list get two empty ones.
        combineActionList.resize(combineID.size());
        combineInteractions.clear();
        for (std::size_t index = 0; index < combineID.size(); ++index)
        {
            combineInteractions.push_back(std::make_shared<InvCombineInteraction>(
                combineID[index], combineActionList[index], combineInteractions));
        }
        // With combineID empty, the next run skips this block and doesn't replace the interactions
        // that were made here.
        combineID.clear();
        combineActionList.clear();
    }

    // Comes after the conversion, so that the interactions made there are covered too. The two
    // lists are numbered apart: an ID may occur once in each.
    for (const auto& interaction : interactions)
        if (interaction) interaction->Upgrade(interactions);
    for (const auto& interaction : combineInteractions)
        if (interaction) interaction->Upgrade(combineInteractions);
}

std::string InvItem::GetLabel(int languageNumber) const
{
    const std::string text =
        RuntimeLanguages::Translate(ShownLabel(), lineID, languageNumber, Vel_TextType::InventoryItem);
    // Tokens are converted after translating, so those inside a translation count as well.
    return AdvGame::ConvertTokens(text, languageNumber);
}

std::string InvItem::ToString() const
{
    return "Item ID " + std::to_string(id) + "; " + ShownLabel();
}

bool InvItem::DoesHaveInventoryInteraction(const InvItem* invItem) const
{
    // Looks only at this item's own list: if A lists B but B doesn't list A, only A answers true.
    return invItem && std::ranges::any_of(combineInteractions, [=](const auto& interaction)
                                          { return interaction && interaction->combineID == invItem->id; });
}

// --- As if the player had one ---

std::shared_ptr<InvInstance> InvItem::MakeOne()
{
    return std::make_shared<InvInstance>(this, 1);
}

void InvItem::RunUseInteraction(int iconID)
{
    if (iconID < 0) MakeOne()->Use(true);
    else MakeOne()->Use(iconID);
}

void InvItem::RunExamineInteraction()
{
    MakeOne()->Examine();
}

void InvItem::CombineWithSelf()
{
    // Both stacks are temporaries, which live just until Combine returns.
    MakeOne()->Combine(MakeOne().get(), true);
}

void InvItem::CombineWithItem(int otherItemID)
{
    MakeOne()->Combine(std::make_shared<InvInstance>(otherItemID, 1).get(), false);
}

void InvItem::CombineWithItem(InvItem* otherItem)
{
    if (otherItem) MakeOne()->Combine(otherItem->MakeOne().get(), false);
}

void InvItem::Select()
{
    KickStarter::runtimeInventory()->SelectItem(MakeOne(), SelectItemMode::Use);
}

void InvItem::ShowInteractionMenus()
{
    // Kept in a member because the menus get a bare pointer, and a local stack would be gone once
    // this returns.
    menuInstance = MakeOne();
    KickStarter::playerMenus()->EnableInteractionMenus(menuInstance.get());
}

void InvItem::ShowInteractionMenu(Menu* menu, bool includeInventoryItems)
{
    if (!menu) return;

    menuInstance = MakeOne();
    menu->MatchInteractions(menuInstance.get(), includeInventoryItems);
    menu->TurnOn(true);
}

// --- Translations ---

std::string InvItem::GetTranslatableString(int index) const
{
    if (index == 0) return ShownLabel();

    // Index 1 is vars[0], as the label has taken 0.
    const InvVar* property = RecordAt(vars, index - 1);
    return property ? property->textVal : std::string();
}

int InvItem::GetTranslationID(int index) const
{
    if (index == 0) return lineID;

    const InvVar* property = RecordAt(vars, index - 1);
    return property ? property->textValLineID : -1;
}

Vel_TextType InvItem::GetTranslationType(int index) const
{
    return index == 0 ? Vel_TextType::InventoryItem : Vel_TextType::InventoryProperty;
}

} // namespace Vel
