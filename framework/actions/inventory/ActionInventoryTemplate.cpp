/*
 * Turns an inventory item into an object in the scene, or such an object back into an item.
 * AssignValues resolves the runtime references, and Run picks the direction from method. Where a
 * source is involved, both directions get its collection from FindItems, change it, and pass it to
 * StoreItems, which writes it back if it belongs to a player who isn't active. A missing scene
 * item is logged and ends the step early.
 */
#include "actions/inventory/ActionInventoryTemplate.h"
#include "engine/reflect/Register.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "persistence/SaveSystem.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionInventoryTemplate)

namespace Vel
{

std::shared_ptr<ActionInventoryTemplate> ActionInventoryTemplate::CreateNew_ItemToScene(int invID)
{
    const auto step = Action::CreateNew<ActionInventoryTemplate>();
    step->invID = invID;
    return step;
}

void ActionInventoryTemplate::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind.Item(invID, invParameterID);
    bind.Output(runtimeSpawnedObjectParameter, spawnedObjectParameterID, ParameterType::SceneObject);
    bind.Output(runtimeNewItemParameter, newItemParameterID, ParameterType::InventoryItem);
    // Run reads the runtime references and not the fields, so it finds no scene item or container
    // until this has been called.
    bind(runtimeSceneItem, sceneItem, sceneItemConstantID, sceneItemParameterID);
    bind(runtimeContainer, container, containerConstantID, containerParameterID);
    bind(playerID, playerIDParameterID);
}

float ActionInventoryTemplate::Run()
{
    if (method == Method::ItemToScene) RunItemToScene();
    else RunSceneToItem();
    return 0;
}

// --- The items of the source. Those of a player who isn't active are read from a record, and go back there. ---

static bool IsOfOtherPlayer(int playerID)
{
    // When players share their items this is false whatever the playerID, so the live
    // playerInvCollection is used.
    return KickStarter::settingsManager()->PlayersHaveOwnItems() && !RuntimeInventory::IsActivePlayer(playerID);
}

std::shared_ptr<InvCollection> ActionInventoryTemplate::FindItems() const
{
    switch (itemSource)
    {
    case ItemSource::NoSource: return nullptr;
    case ItemSource::PlayerInventory:
        return IsOfOtherPlayer(playerID) ? KickStarter::saveSystem()->GetItemsFromPlayer(playerID)
                                         : KickStarter::runtimeInventory()->playerInvCollection;
    case ItemSource::Container: break;
    }
    if (runtimeContainer) return runtimeContainer->invCollection;

    LogWarning("No Container found!");
    return nullptr;
}

void ActionInventoryTemplate::StoreItems(const InvCollection* items) const
{
    // The active player's items and those of a container are changed in place and need no
    // write-back. Null items are let through, so callers needn't test for them.
    if (items && itemSource == ItemSource::PlayerInventory && IsOfOtherPlayer(playerID))
        KickStarter::saveSystem()->AssignItemsToPlayer(*items, playerID);
}

// --- Into the scene ---

std::shared_ptr<InvInstance> ActionInventoryTemplate::GetItemToSpawn(const InvCollection* items) const
{
    if (itemSource == ItemSource::NoSource) return std::make_shared<InvInstance>(invID, 1);
    if (!items) return nullptr;

    auto found = items->GetFirstInstance(invID);
    if (!found)
    {
        // With a Container source runtimeContainer can't be null here: FindItems would have given
        // null items, and the method would have ended above.
        const std::string holder = itemSource == ItemSource::Container ? "the Container " + runtimeContainer->GetName()
                                   : playerID < 0                      ? "the Player"
                                                                       : "Player " + std::to_string(playerID);
        LogWarning("Item " + std::to_string(invID) + " is not held by " + holder);
    }
    return found;
}

void ActionInventoryTemplate::RunItemToScene() const
{
    const bool isLast = itemSpawnMethod == ItemSpawnMethod::LastSelectedItem;
    // The last selected instance brings its own source, so itemSource isn't looked at and
    // StoreItems gets null.
    const auto items = isLast ? nullptr : FindItems();
    const auto item = isLast ? KickStarter::runtimeInventory()->lastSelectedInstance : GetItemToSpawn(items.get());
    if (!InvInstance::IsValid(item.get())) return;

    const engine::Ref<InvCollection> holder = isLast ? item->GetSource() : items.get();
    // Worked out before SpawnInScene, so that it tells of the stack as it was found. A stack of 1,
    // or an item that can't be carried in multiples, goes as a whole.
    const bool isLastOne = !item->invItem->canCarryMultiple || item->count == 1;
    const SceneItem* spawned = item->SpawnInScene(removeOriginal, applyRememberData);
    if (!spawned) return;

    if (runtimeSpawnedObjectParameter) runtimeSpawnedObjectParameter->SetValue(&spawned->Owner());

    // Just a stack that is used up is deleted; with 3 in it, or with removeOriginal off, the
    // holder gets Clean instead. A new item from NoSource has no holder here.
    if (holder && removeOriginal && isLastOne) holder->Delete(item);
    else if (holder) holder->Clean();
    StoreItems(items.get());
}

// --- Out of the scene ---

void ActionInventoryTemplate::RunSceneToItem() const
{
    if (!runtimeSceneItem)
    {
        LogWarning("No Scene Item found!");
        return;
    }
    if (!runtimeSceneItem->LinkedInvItem())
    {
        LogWarning("Scene Item " + runtimeSceneItem->GetName() + " has no valid InvInstance");
        return;
    }
    // Comes before the copy below, so that the copy is made from an instance that is up to date.
    runtimeSceneItem->SaveRememberDataToLinkedInstance();

    auto item = runtimeSceneItem->linkedInvInstance;
    // The object that stays in the scene keeps its own instance, and the collection gets a
    // separate one.
    if (!removeOriginal) item = std::make_shared<InvInstance>(*item);
    if (itemSource != ItemSource::NoSource)
    {
        const auto items = FindItems();
        // The instance that Add returns takes over, so the validity check and the reported ID go
        // by it.
        item = items ? items->Add(item) : nullptr;
        StoreItems(items.get());
    }
    if (!InvInstance::IsValid(item.get())) return; // it stays in the scene

    if (runtimeNewItemParameter) runtimeNewItemParameter->SetValue(item->itemID);
    if (removeOriginal && runtimeSceneItem)
        KickStarter::sceneChanger()->ScheduleForDeletion(&runtimeSceneItem->Owner());
}

} // namespace Vel
