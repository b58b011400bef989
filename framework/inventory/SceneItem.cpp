/*
 * Ties an object in the scene to an inventory stack and carries the object's recorded state across
 * its absence. On disabling, the data of its recorders is written as JSON into the stack; when a
 * stack is assigned with its data, a routine restores it, possibly over several frames. Records
 * find their recorders by number, so a spawned copy that was renumbered must first be matched with
 * them.
 */
#include "inventory/SceneItem.h"
#include "engine/formats/RecordJson.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Scenes.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/VelDebug.h"
#include "persistence/remember/RememberSceneItem.h"
#include <algorithm>

REGISTER_TYPE(Vel::AllRememberData)
REGISTER_TYPE(Vel::SceneItem)

namespace Vel
{

InvItem* SceneItem::LinkedInvItem() const
{
    return InvInstance::IsValid(linkedInvInstance.get()) ? linkedInvInstance->invItem.Get() : nullptr;
}

/// Saves tell objects by their numbers, and would keep only one of two.
bool SceneItem::IsNumberTaken(int constantID) const
{
    // 0 stands for no number and is never taken. Components on this same object may share a
    // number.
    return constantID != 0 &&
           std::ranges::any_of(engine::scenes.FindAll<ConstantID>(true), [&](const ConstantID* other)
                               { return other->constantID == constantID && &other->Owner() != &Owner(); });
}

void SceneItem::OnSpawn()
{
    const ConstantID* first = Owner().GetComponent<ConstantID>();
    if (!first) return;
    const bool hasNumber = first->retainInTemplate || first->constantID != 0;
    // The number of the template is kept while no other object has it. A second copy finds it
    // taken and gets its instance ID instead.
    if (hasNumber && !IsNumberTaken(first->constantID)) return;

    // MatchIDs touches just objects that were renumbered here.
    hasRuntimeID = true;
    ConstantID::Renumber(Owner(), GetInstanceId());
    VelDebug::Log("Spawned new instance of " + GetName() + ", given new ID: " + std::to_string(GetInstanceId()), this);
}

std::vector<Remember*> SceneItem::GetRemembersToRecord() const
{
    std::vector<Remember*> remembers = Owner().GetComponents<Remember>();
    std::erase_if(remembers, [](const Remember* one) { return one->GetType().IsA(RememberSceneItem::StaticType()); });
    return remembers;
}

// --- The object is left ---

void SceneItem::OnDisabled()
{
    // Nothing is recorded while a scene loads or when the managers are gone. Testing the item here
    // also avoids the warning that the save would log for an empty stack.
    const SceneChanger* sceneChanger = KickStarter::sceneChanger();
    if (KickStarter::saveSystem() && sceneChanger && !sceneChanger->IsLoading() && LinkedInvItem())
        SaveRememberDataToLinkedInstance();
}

void SceneItem::SaveRememberDataToLinkedInstance()
{
    if (!LinkedInvItem())
    {
        VelDebug::LogWarning("Scene Item " + GetName() + " is not linked to a valid InvInstance", this);
        return;
    }
    AllRememberData data;
    for (Remember* remember : GetRemembersToRecord())
    {
        // A recorder without a number is left out, as its record couldn't be assigned to it later.
        if (remember->constantID != 0) data.allScriptData.push_back({remember->constantID, remember->SaveData()});
    }
    // An empty text means that there is nothing to restore, and replaces whatever the stack held
    // before.
    linkedInvInstance->sceneItemRememberData =
        data.allScriptData.empty() ? "" : engine::ToJson(&data, engine::FieldTypeOf<AllRememberData>());
}

// --- It comes back ---

void SceneItem::AssignLinkedInvInstance(std::shared_ptr<InvInstance> invInstance, bool applyRememberData,
                                        std::function<void()> callback)
{
    if (applyRememberData)
    {
        StartRoutine(AssignLinkedInvInstanceCo(std::move(invInstance), true, std::move(callback)));
        return;
    }
    // With an invalid stack the old link stays and the callback isn't called.
    if (!InvInstance::IsValid(invInstance.get())) return;

    linkedInvInstance = std::move(invInstance);
    if (callback) callback();
}

/// The records bear the ID that the object had then. A new one takes it up again, or else they take that of the new
/// one.
void SceneItem::MatchIDs(std::vector<ScriptData>& records)
{
    if (!hasRuntimeID || records.empty()) return;

    const int recordedID = records.front().objectID;
    // Records with different numbers can't be mapped to the single number of this object, so they
    // stay unchanged.
    const bool isOneObject =
        std::ranges::all_of(records, [=](const ScriptData& record) { return record.objectID == recordedID; });
    if (!isOneObject) return;

    // Say the records bear 120 and the object was spawned as 345. If nothing has 120, the object
    // becomes 120; otherwise the records are changed to 345.
    if (!ConstantID::GetComponent(recordedID)) return ConstantID::Renumber(Owner(), recordedID);
    for (ScriptData& record : records)
        record.objectID = Owner().GetComponent<ConstantID>()->constantID;
}

engine::Routine SceneItem::AssignLinkedInvInstanceCo(std::shared_ptr<InvInstance> invInstance, bool applyRememberData,
                                                     std::function<void()> callback)
{
    if (!InvInstance::IsValid(invInstance.get())) co_return;

    linkedInvInstance = invInstance;
    if (applyRememberData && !invInstance->sceneItemRememberData.empty())
    {
        AllRememberData data;
        if (!engine::FromJson(invInstance->sceneItemRememberData, &data, engine::FieldTypeOf<AllRememberData>()))
            co_return;
        // This has to come before the restoring, which goes by the numbers.
        MatchIDs(data.allScriptData);

        std::vector<Remember*> remembers = GetRemembersToRecord();
        std::erase_if(remembers, [](const Remember* one) { return !one->IsActiveAndEnabled(); });
        // The callback below waits for this, so it finds the object restored.
        co_await Remember::RestoreAll(std::move(remembers), std::move(data.allScriptData));
    }
    if (callback) callback();
}

} // namespace Vel
