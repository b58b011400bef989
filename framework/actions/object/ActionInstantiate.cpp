/*
 * Adds, removes or swaps scene objects at run time. AssignValues must come before Run, because it
 * fills the runtime references, and Run does nothing when _sceneObject is null. Run then branches
 * on invAction: copies are made through MakeCopy, while objects that go are handed to the scene
 * changer for scheduled deletion. Add and Replace both ask FindPresent first, but they treat the
 * answer differently: Add refuses only under certain RememberTransform settings, Replace refuses
 * whenever something is found.
 */
#include "actions/object/ActionInstantiate.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/StateHandler.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"

REGISTER_TYPE(Vel::ActionInstantiate)

namespace Vel
{

// An object without a scene fails this test, and so does an inactive one, so an object that is
// switched off counts as absent to the callers. Null is accepted and gives false.
static bool IsInScene(const engine::SceneObject* object)
{
    return object && object->GetScene() && object->IsActive();
}

static engine::SceneObject* FindByConstantID(int constantID)
{
    const ConstantID* found = ConstantID::GetComponent(constantID);
    return found ? &found->Owner() : nullptr;
}

std::shared_ptr<ActionInstantiate> ActionInstantiate::CreateNew_Add(engine::SceneObject* templateToAdd)
{
    const auto step = Action::CreateNew<ActionInstantiate>();
    step->sceneObject = templateToAdd;
    return step;
}

// Builds on CreateNew_Add, so sceneObject holds the object to delete here, not a template.
std::shared_ptr<ActionInstantiate> ActionInstantiate::CreateNew_Remove(engine::SceneObject* objectToRemove)
{
    const auto step = CreateNew_Add(objectToRemove);
    step->invAction = InvAction::Remove;
    return step;
}

std::shared_ptr<ActionInstantiate> ActionInstantiate::CreateNew_Replace(engine::SceneObject* templateToAdd,
                                                                        engine::SceneObject* objectToRemove)
{
    const auto step = CreateNew_Add(templateToAdd);
    step->invAction = InvAction::Replace;
    step->replaceSceneObject = objectToRemove;
    return step;
}

void ActionInstantiate::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    const ActionParameter* parameter = GetParameterWithID(parameters, parameterID);
    const bool isItem = parameter && parameter->parameterType == ParameterType::InventoryItem;
    // Stays null unless the parameter holds an inventory item. Without an item, or when the item
    // has no linkedTemplate, the branches below fall back to the ordinary binding.
    const InvItem* item = isItem ? KickStarter::inventoryManager()->GetItem(parameter->intValue) : nullptr;

    if (invAction != InvAction::Remove)
    {
        // The object with the step's ConstantID is the copy that may be there already, not the template.
        if (item && item->linkedTemplate) _sceneObject = item->linkedTemplate;
        else bind(_sceneObject, sceneObject, 0, parameterID);
    }
    else
    {
        // The item only knows its template, which is not what stands in the scene, so the spawned
        // copy has to be searched for.
        if (item && item->linkedTemplate) _sceneObject = FindSpawned(*item);
        else bind(_sceneObject, sceneObject, constantID, parameterID);
        // Dropping an object that is inactive or in no scene leaves _sceneObject null, and Run
        // then returns without scheduling a deletion.
        if (!IsInScene(_sceneObject)) _sceneObject = nullptr;
    }
    // Bound for each kind of action, though only Replace reads it.
    bind(runtimeReplaceSceneObject, replaceSceneObject, replaceConstantID, replaceParameterID);
    bind.Output(runtimeSpawnedObjectParameter, spawnedObjectParameterID, ParameterType::SceneObject);
    FindReference(parameters, isAssetFile);
}

// Needs an item whose linkedTemplate is set, as AssignValues checks before the call. A non-zero
// ConstantID on the template decides the result alone, even when nothing carries that number.
// Otherwise the first SceneItem with a valid instance of the same item wins: for item 4, that is
// the first one whose instance has itemID 4.
engine::SceneObject* ActionInstantiate::FindSpawned(const InvItem& item)
{
    const auto* number = item.linkedTemplate->GetComponent<ConstantID>();
    if (number && number->constantID != 0) return FindByConstantID(number->constantID);

    for (const SceneItem* sceneItem : engine::scenes.FindAll<SceneItem>())
    {
        const auto& instance = sceneItem->linkedInvInstance;
        if (InvInstance::IsValid(instance.get()) && instance->itemID == item.id) return &sceneItem->Owner();
    }
    LogWarning("Cannot locate the scene instance of " + item.linkedTemplate->GetName() +
                   ", because it has no Constant ID number.",
               item.linkedTemplate);
    return nullptr;
}

float ActionInstantiate::Run()
{
    if (!_sceneObject) return 0;

    switch (invAction)
    {
    case InvAction::Add: Add(); break;
    case InvAction::Remove: KickStarter::sceneChanger()->ScheduleForDeletion(_sceneObject); break;
    case InvAction::Replace: Replace(); break;
    }
    return 0;
}

// Tries the bound object itself first, which succeeds when sceneObject refers to something active
// in the scene. Only then does it look up the step's ConstantID, and that result must pass the
// same test.
engine::SceneObject* ActionInstantiate::FindPresent() const
{
    if (IsInScene(_sceneObject)) return _sceneObject;

    engine::SceneObject* known = FindByConstantID(constantID);
    return IsInScene(known) ? known : nullptr;
}

void ActionInstantiate::Add() const
{
    if (const engine::SceneObject* present = FindPresent())
    {
        const auto* recorder = present->GetComponent<RememberTransform>();
        // All three conditions must hold to refuse the copy. With a linkedTemplateID of 7, or with
        // no RememberTransform at all, another copy is made beside the present one.
        if (recorder && recorder->saveScenePresence && recorder->linkedTemplateID == 0)
        {
            LogWarning(present->GetName() + " is already present in the scene. To have several copies of it, its "
                                            "RememberTransform component needs a non-zero 'linkedTemplateID'.",
                       present);
            return;
        }
    }
    // The template's own transform is the starting point, which Apply may change before the copy
    // is made.
    engine::Vector3 position = _sceneObject->transform.GetPosition();
    engine::Quaternion rotation = _sceneObject->transform.GetRotation();
    Apply(position, rotation);

    engine::SceneObject& copy = MakeCopy(*_sceneObject, position, rotation);
    for (ConstantID* number : copy.GetComponentsInChildren<ConstantID>(true))
        number->OnSpawn();
    if (runtimeSpawnedObjectParameter) runtimeSpawnedObjectParameter->SetValue(&copy);
}

// Both checks come before any change, so a refused swap leaves the old object where it is.
void ActionInstantiate::Replace() const
{
    if (!runtimeReplaceSceneObject)
    {
        LogWarning("Cannot perform swap because the object to remove was not found in the scene.");
        return;
    }
    if (const engine::SceneObject* present = FindPresent())
    {
        Log(present->GetName() + " won't be instantiated, as it is already present in the scene.", present);
        return;
    }
    const engine::Transform& place = runtimeReplaceSceneObject->transform;
    MakeCopy(*_sceneObject, place.GetPosition(), place.GetRotation());
    // Scheduled last, because the copy takes its position and rotation from this object.
    KickStarter::sceneChanger()->ScheduleForDeletion(runtimeReplaceSceneObject);
}

engine::SceneObject& ActionInstantiate::MakeCopy(const engine::SceneObject& original, const engine::Vector3& position,
                                                 const engine::Quaternion& rotation)
{
    engine::SceneObject& copy = engine::scenes.Instantiate(original, position, rotation);
    // Called after Instantiate, so that the new copy is already in the scene by then.
    KickStarter::stateHandler()->IgnoreNavMeshCollisions();
    return copy;
}

} // namespace Vel
