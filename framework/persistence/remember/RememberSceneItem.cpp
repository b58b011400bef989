/*
 * Saves the stack behind a scene item and links it again on load. Fill writes the stack itself
 * and, through FillSource, the collection and slot it lives in. LoadDataCo reads this back, lets
 * FindInstance choose between the stack in that slot and the recorded copy, and waits while the
 * choice is assigned. SaveSpawnData and LoadSpawnData separately carry the item and the constant
 * ID of the object.
 */
#include "persistence/remember/RememberSceneItem.h"
#include "engine/reflect/Register.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::SceneItemData)
REGISTER_TYPE(Vel::RememberSceneItem)

namespace Vel
{

namespace
{

// These values are stored as plain integers in the record, so their order must stay: 0, 1, 2.
enum SourceType
{
    Nowhere,
    PlayerInventory,
    InContainer
};

} // namespace

void RememberSceneItem::OnInitialiseScene()
{
    // What the player holds comes along from the last scene.
    auto* sceneItem = IsActiveAndEnabled() && !IsOfPlayer() ? GetComponent<SceneItem>() : nullptr;
    if (sceneItem) sceneItem->AssignLinkedInvInstance(std::make_shared<InvInstance>(defaultLinkedItemID, 1), true);
}

// --- Whether it is there ---

SceneItemSpawnData RememberSceneItem::SaveSpawnData() const
{
    const auto* sceneItem = GetComponent<SceneItem>();
    const InvItem* item = sceneItem ? sceneItem->LinkedInvItem() : nullptr;
    // Without a linked item the result is a default SceneItemSpawnData.
    return item ? SceneItemSpawnData{item->id, constantID} : SceneItemSpawnData();
}

void RememberSceneItem::LoadSpawnData(const SceneItemSpawnData& data)
{
    // With 0 the object keeps the number it has.
    if (data.objectID != 0) Renumber(Owner(), data.objectID);
}

// --- Its stack ---

bool RememberSceneItem::Fill(SceneItemData& data)
{
    auto* sceneItem = GetComponent<SceneItem>();
    if (!sceneItem) return false;

    const InvInstance* invInstance = sceneItem->linkedInvInstance.get();
    if (InvInstance::IsValid(invInstance))
    {
        // Has to come before GetSaveData below, so that the saved stack already holds what the
        // object's other recorders know.
        sceneItem->SaveRememberDataToLinkedInstance();
        FillSource(data, *invInstance);
    }
    data.invInstanceData = InvInstance::GetSaveData(invInstance);
    return true;
}

void RememberSceneItem::FillSource(SceneItemData& data, const InvInstance& invInstance) const
{
    const InvCollection* source = invInstance.GetSource();
    if (!source) return;

    data.sourceCollectionIndex = source->GetInstanceIndex(&invInstance);
    // A container found below takes precedence over this. If that container has no constant ID,
    // the type stays as set here and a warning is logged.
    if (source->IsPlayerInventory()) data.sourceType = PlayerInventory;

    const Container* container = invInstance.GetSourceContainer();
    if (!container) return;

    data.sourceID = Serializer::GetConstantID(&container->Owner(), false);
    if (data.sourceID != 0) data.sourceType = InContainer;
    else
    {
        VelDebug::LogWarning("Cannot save source data of Scene Item " + GetName() + " as the Container " +
                                 container->GetName() + " has no Constant ID",
                             this);
    }
}

std::shared_ptr<InvInstance> RememberSceneItem::FindInstance(const SceneItemData& data)
{
    const std::shared_ptr<InvInstance> recorded = InvInstance::LoadData(data.invInstanceData);
    const auto* container =
        data.sourceType == InContainer ? ConstantID::GetComponent<Container>(data.sourceID) : nullptr;
    // A container that can't be found leaves no source, and the recorded copy is used.
    const InvCollection* source = container ? container->invCollection.get()
                                  : data.sourceType == PlayerInventory
                                      ? KickStarter::runtimeInventory()->playerInvCollection.get()
                                      : nullptr;
    const std::shared_ptr<InvInstance> found =
        source ? source->GetInstanceAtIndex(data.sourceCollectionIndex) : nullptr;

    // The slot may have got another item since the scene was left.
    const bool isSame = InvInstance::IsValid(found.get()) && recorded && found->itemID == recorded->itemID;
    // The stack in the slot is preferred, so that the scene item and the collection share one
    // instance. If item 5 was recorded for slot 2 and the slot now holds item 7, or nothing valid,
    // the recorded copy is taken.
    return isSame ? found : recorded;
}

// The text is taken by value because a coroutine keeps its own copy of such a parameter, whereas a
// reference could dangle once it is suspended.
engine::Routine RememberSceneItem::LoadDataCo(std::string text)
{
    const std::optional<SceneItemData> data = Read(text);
    if (!data) co_return;

    auto* sceneItem = GetComponent<SceneItem>();
    if (!sceneItem) sceneItem = &Owner().AddComponent<SceneItem>(); // as when it was dropped
    co_await sceneItem->AssignLinkedInvInstanceCo(FindInstance(*data), true);
}

} // namespace Vel
