/*
 * Runs action lists on events of containers, inventory items, documents and objectives. Small base
 * classes for items, documents and objectives hold the ID to filter by and the opening of the help
 * sentence; the classes derived from them add variants and subscriptions. An event goes through
 * the variant test in EventBase, then through the ID or container filter of the reaction, and then
 * to Run, with values in the order of GetParameterReferences. Player state from KickStarter is
 * looked up when the event arrives and isn't kept.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventChoices.h"
#include "events/EventManager.h"
#include "inventory/Container.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/ObjectiveState.h"
#include "inventory/RuntimeInventory.h"
#include "inventory/RuntimeObjectives.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "persistence/SaveSystem.h"

namespace Vel
{

/// "item 'Lamp'", or "item 3" when the game has no such item; other words for any item.
template <class T>
static std::string DescribeByID(const std::string& kind, int id, const std::string& any,
                                T* (InventoryManager::*find)(int id) const, std::string T::*title)
{
    // A negative ID means no particular one, so the manager isn't needed.
    if (id < 0) return any;

    const InventoryManager* manager = KickStarter::inventoryManager();
    // The caller chooses the lookup and the text field by pointers to members, so that items,
    // documents and objectives share this code although their text is called label or title.
    const T* found = (manager->*find)(id);
    return kind + " " + (found ? "'" + found->*title + "'" : engine::ToText(id));
}

// --- Containers ---

class EventContainerAddRemove : public EventBase
{
    REFLECT(EventContainerAddRemove, EventBase, container, addRemove)

    engine::Ref<Container> container;
    AddRemove addRemove = AddRemove::Add;

    std::vector<Variant> Variants() const override
    {
        return {{"Container/Add", "OnContainerAdd"}, {"Container/Remove", "OnContainerRemove"}};
    }
    // Add must be 0 and Remove 1, as in Variants and in the order of events in Listen.
    int Choice() const override { return static_cast<int>(addRemove); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Container"}, {ParameterType::InventoryItem, "Inventory item"}};
    }

    std::string ConditionHelp() const override
    {
        return std::string("Whenever an item is ") + (addRemove == AddRemove::Add ? "added to " : "removed from ") +
               Describe("container", container, "a Container") + ".";
    }

    void Listen(bool on) override
    {
        Hear<&Self::React>(on, EventManager::OnContainerAdd, EventManager::OnContainerRemove);
    }

    void React(Container* which, InvInstance* stack)
    {
        // The filter covers the container alone; which item it was is left to the list, through
        // its second parameter.
        if (Accepts(container, which)) Run({ObjectOf(which), stack->itemID});
    }
};

class EventContainerOpenClose : public EventBase
{
    REFLECT(EventContainerOpenClose, EventBase, openClose, container)

    OpenClose openClose = OpenClose::Open;
    engine::Ref<Container> container;

    std::vector<Variant> Variants() const override
    {
        return {{"Container/Open", "OnContainerOpen"}, {"Container/Close", "OnContainerClose"}};
    }
    int Choice() const override { return static_cast<int>(openClose); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Container"}};
    }

    std::string ConditionHelp() const override
    {
        // Word with an added "ed" would make "closeed", so the two forms are written out.
        return "Whenever " + Describe("container", container, "a Container") + " is " +
               (openClose == OpenClose::Open ? "opened." : "closed.");
    }

    void Listen(bool on) override
    {
        // Opening is variant 0 and closing 1. The handler compares these with Choice when an event
        // arrives, so a choice changed after subscribing takes effect without a new subscription.
        Hear<&Self::React>(on, EventManager::OnContainerOpen, EventManager::OnContainerClose);
    }

    void React(Container* which)
    {
        if (Accepts(container, which)) Run({ObjectOf(which)});
    }
};

// --- Items ---

/// What happens to one item, or to any.
class EventItem : public EventBase
{
    REFLECT(EventItem, EventBase, itemID)

protected:
    int itemID = -1;

    // This method hides the base's overloads of the same name in the item bindings, so the base
    // has to be named here. With itemID 3, a stack of item 3 passes and one of item 5 doesn't;
    // with -1 both do. The stack must not be null, as its ID is read at once.
    bool Accepts(const InvInstance* stack) const { return EventBase::Accepts(itemID, stack->itemID); }

    /// "Whenever item 'Lamp' is"
    std::string HelpBegin() const
    {
        return "Whenever " +
               DescribeByID("item", itemID, "an Inventory item", &InventoryManager::GetItem, &InvItem::label) + " is ";
    }
};

class EventInventoryAddRemove : public EventItem
{
    REFLECT(EventInventoryAddRemove, EventItem, addRemove)

    AddRemove addRemove = AddRemove::Add;

    std::vector<Variant> Variants() const override
    {
        return {{"Inventory/Add", "OnInventoryAdd"}, {"Inventory/Remove", "OnInventoryRemove"}};
    }
    int Choice() const override { return static_cast<int>(addRemove); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::InventoryItem, "Inventory item"}, {ParameterType::Integer, "Amount"}};
    }

    std::string ConditionHelp() const override
    {
        return HelpBegin() + (addRemove == AddRemove::Add ? "added to the Player's inventory."
                                                          : "removed from the Player's Inventory.");
    }

    void Listen(bool on) override
    {
        // Both events have the same arguments, yet they get separate reactions, because adding has
        // conditions that removing doesn't.
        Hear<&Self::OnAdd, 0>(on, EventManager::OnInventoryAdd_Alt);
        Hear<&Self::OnRemove, 1>(on, EventManager::OnInventoryRemove_Alt);
    }

    void OnAdd(InvCollection* collection, InvInstance* stack, int amount)
    {
        // What the player begins with, or had when the game was saved, is not new.
        const KickStarter* kickStarter = KickStarter::kickStarter();
        const SaveSystem* saveSystem = KickStarter::saveSystem();
        // A missing KickStarter counts as not initialised, whereas a missing save system doesn't
        // hold the event back.
        if (!kickStarter || !kickStarter->HasInitialisedVel()) return;
        if (saveSystem && saveSystem->IsInitialisingAfterLoad()) return;

        // What is left to check is the same as for removing, so the method for that also runs the
        // list for an addition.
        OnRemove(collection, stack, amount);
    }

    void OnRemove(InvCollection* collection, InvInstance* stack, int amount)
    {
        const RuntimeInventory* inventory = KickStarter::runtimeInventory();
        // Collections are compared by address, so changes to one other than the player's don't
        // count, even if its contents are the same.
        if (!inventory || collection != inventory->playerInvCollection.get()) return;

        // The amount is passed on as the event gave it: adding 3 of item 7 hands over 7 and 3.
        if (Accepts(stack)) Run({stack->itemID, amount});
    }
};

class EventInventoryCombine : public EventItem
{
    REFLECT(EventInventoryCombine, EventItem)

    std::vector<Variant> Variants() const override { return {{"Inventory/Combine", "OnInventoryCombine"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::InventoryItem, "Inventory item A"}, {ParameterType::Integer, "Inventory item B"}};
    }

    std::string ConditionHelp() const override { return HelpBegin() + "combined with another."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnInventoryCombine_Alt); }

    void React(InvInstance* stackA, InvInstance* stackB)
    {
        // The first stack is the one tested; the second is handed on, whatever it is.
        if (Accepts(stackA)) Run({stackA->itemID, stackB->itemID});
    }
};

class EventInventoryInteract : public EventItem
{
    REFLECT(EventInventoryInteract, EventItem)

    std::vector<Variant> Variants() const override { return {{"Inventory/Interact", "OnInventoryInteract"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::InventoryItem, "Inventory item"}, {ParameterType::Integer, "Icon ID"}};
    }

    std::string ConditionHelp() const override { return HelpBegin() + "interacted with."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnInventoryInteract_Alt); }

    void React(InvInstance* stack, int iconID)
    {
        // With an item set, each icon used on it runs the list, which can tell them apart by the
        // second value.
        if (Accepts(stack)) Run({stack->itemID, iconID});
    }
};

// Places in Variants: Select 0, Deselect 1, Hover 2. Listen numbers its events in the same way.
enum class SelectDeselect
{
    Select,
    Deselect,
    Hover
};
ENUM_NAMES(SelectDeselect, Select, Deselect, Hover)

class EventInventorySelect : public EventItem
{
    REFLECT(EventInventorySelect, EventItem, selectDeselect)

    SelectDeselect selectDeselect = SelectDeselect::Select;

    std::vector<Variant> Variants() const override
    {
        return {{"Inventory/Select", "OnInventorySelect"},
                {"Inventory/Deselect", "OnInventoryDeselect"},
                {"Inventory/Hover", "OnInventoryHover"}};
    }
    int Choice() const override { return static_cast<int>(selectDeselect); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::InventoryItem, "Inventory item"}};
    }

    // The three names take "ed" as they stand: "selected", "deselected", "hovered". A new one
    // would have to do so too.
    std::string ConditionHelp() const override { return HelpBegin() + Word(selectDeselect) + "ed."; }

    void Listen(bool on) override
    {
        Hear<&Self::React, 0>(on, EventManager::OnInventorySelect_Alt, EventManager::OnInventoryDeselect_Alt);
        // Hovering continues the count at 2 by hand, as it has a reaction of its own that tests
        // the stack first.
        Hear<&Self::OnHover, 2>(on, EventManager::OnInventoryHover);
    }

    void React(InvCollection* /*collection*/, InvInstance* stack)
    {
        if (Accepts(stack)) Run({stack->itemID});
    }

    void OnHover(InvCollection* collection, InvInstance* stack)
    {
        // React reads the item ID from the stack, so an invalid one must be stopped before it.
        if (InvInstance::IsValid(stack)) React(collection, stack);
    }
};

class EventInventorySpawn : public EventItem
{
    REFLECT(EventInventorySpawn, EventItem)

    std::vector<Variant> Variants() const override { return {{"Inventory/Spawn", "OnInventorySpawn"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::InventoryItem, "Inventory item"}, {ParameterType::SceneObject, "Spawned object"}};
    }

    std::string ConditionHelp() const override { return HelpBegin() + "spawned into the scene."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnInventorySpawn); }

    void React(InvInstance* stack, SceneItem* sceneItem)
    {
        // The spawned object isn't filtered. If there is no scene item, its parameter keeps its
        // former value while the list runs.
        if (Accepts(stack)) Run({stack->itemID, ObjectOf(sceneItem)});
    }
};

// --- Documents ---

/// What happens to one document, or to any.
class EventDocument : public EventBase
{
    REFLECT(EventDocument, EventBase, documentID)

protected:
    int documentID = -1;

    // Adding, removing, opening and closing hand over just the document, so the derived classes
    // inherit this.
    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Document, "Document"}};
    }

    /// "Whenever document 'Diary' is"
    std::string HelpBegin() const
    {
        return "Whenever " +
               DescribeByID("document", documentID, "a Document", &InventoryManager::GetDocument, &Document::title) +
               " is ";
    }

    // Derived classes subscribe this method as their own Self::React, so its argument must stay
    // that of the document events.
    void React(DocumentInstance* instance)
    {
        // Without an instance the ID is -1. A binding for document 3 then stays quiet, while one
        // for any document runs and hands over -1.
        const int id = instance ? instance->DocumentID() : -1;
        if (Accepts(documentID, id)) Run({id});
    }
};

class EventDocumentAddRemove : public EventDocument
{
    REFLECT(EventDocumentAddRemove, EventDocument, addRemove)

    AddRemove addRemove = AddRemove::Add;

    std::vector<Variant> Variants() const override
    {
        return {{"Document/Add", "OnDocumentAdd"}, {"Document/Remove", "OnDocumentRemove"}};
    }
    int Choice() const override { return static_cast<int>(addRemove); }

    std::string ConditionHelp() const override
    {
        return HelpBegin() + (addRemove == AddRemove::Add ? "added." : "removed.");
    }

    void Listen(bool on) override
    {
        Hear<&Self::React>(on, EventManager::OnDocumentAdd, EventManager::OnDocumentRemove);
    }
};

class EventDocumentOpenClose : public EventDocument
{
    REFLECT(EventDocumentOpenClose, EventDocument, openClose)

    OpenClose openClose = OpenClose::Open;

    std::vector<Variant> Variants() const override
    {
        return {{"Document/Open", "OnDocumentOpen"}, {"Document/Close", "OnDocumentClose"}};
    }
    int Choice() const override { return static_cast<int>(openClose); }

    std::string ConditionHelp() const override
    {
        return HelpBegin() + (openClose == OpenClose::Open ? "opened." : "closed.");
    }

    void Listen(bool on) override
    {
        Hear<&Self::React>(on, EventManager::OnDocumentOpen, EventManager::OnDocumentClose);
    }
};

// --- Objectives ---

/// What happens to one objective, or to any.
class EventObjective : public EventBase
{
    REFLECT(EventObjective, EventBase, objectiveID)

protected:
    // A negative ID accepts every objective. Others are compared with the ID of the objective
    // itself, not with that of its state.
    int objectiveID = -1;

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::Objective, "Objective"}};
    }

    /// "Whenever objective 'Escape' is"
    std::string HelpBegin() const
    {
        return "Whenever " +
               DescribeByID("objective", objectiveID, "an Objective", &InventoryManager::GetObjective,
                            &Objective::title) +
               " is ";
    }
};

class EventObjectiveSelect : public EventObjective
{
    REFLECT(EventObjectiveSelect, EventObjective)

    std::vector<Variant> Variants() const override { return {{"Objective/Select", "OnObjectiveSelect"}}; }
    std::string ConditionHelp() const override { return HelpBegin() + "selected."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnObjectiveSelect); }

    void React(Objective* objective, ObjectiveState* /*state*/)
    {
        // The state is ignored here, so selecting an objective runs the list in whatever state it
        // is.
        if (Accepts(objectiveID, objective->ID)) Run({objective->ID});
    }
};

// Unlike the enums that serve as a Choice, these values aren't places in Variants: there is a
// single event, and IsMet does the sorting.
enum class ObjectiveStateCondition
{
    Any,
    Started,
    Updated,
    Completed,
    Failed
};
ENUM_NAMES(ObjectiveStateCondition, Any, Started, Updated, Completed, Failed)

class EventObjectiveUpdate : public EventObjective
{
    REFLECT(EventObjectiveUpdate, EventObjective, objectiveStateCondition)

    ObjectiveStateCondition objectiveStateCondition = ObjectiveStateCondition::Any;

    std::vector<Variant> Variants() const override { return {{"Objective/Update", "OnObjectiveUpdate"}}; }
    std::string ConditionHelp() const override { return HelpBegin() + "updated."; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnObjectiveUpdate); }

    void React(Objective* objective, ObjectiveState* state)
    {
        // The ID is tested first, so the objective's instance is looked up just for one that is
        // meant.
        if (Accepts(objectiveID, objective->ID) && IsMet(objective->ID, state->stateType)) Run({objective->ID});
    }

    /// An objective that ends at once counts as started and as updated.
    bool IsMet(int id, ObjectiveStateType state) const
    {
        const RuntimeObjectives* objectives = KickStarter::runtimeObjectives();
        const ObjectiveInstance* instance = objectives ? objectives->GetObjective(id) : nullptr;
        // True while the state is active and an instance of the objective is found. An ended
        // objective, and one with no instance to ask, both count as not under way.
        const bool isUnderWay = state == ObjectiveStateType::Active && instance;

        switch (objectiveStateCondition)
        {
        case ObjectiveStateCondition::Any: return true;
        // An active objective with previousStateID -1 is started and not updated; with 2 it is
        // updated and not started. One that is completed passes both tests as well as Completed.
        case ObjectiveStateCondition::Started: return !isUnderWay || instance->previousStateID < 0;
        case ObjectiveStateCondition::Updated: return !isUnderWay || instance->previousStateID >= 0;
        case ObjectiveStateCondition::Completed: return state == ObjectiveStateType::Complete;
        case ObjectiveStateCondition::Failed: return state == ObjectiveStateType::Fail;
        }
        // Reached when the stored value is none of the above; the list then doesn't run.
        return false;
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventContainerAddRemove)
REGISTER_TYPE(Vel::EventContainerOpenClose)
REGISTER_TYPE(Vel::EventItem)
REGISTER_TYPE(Vel::EventInventoryAddRemove)
REGISTER_TYPE(Vel::EventInventoryCombine)
REGISTER_TYPE(Vel::EventInventoryInteract)
REGISTER_TYPE(Vel::EventInventorySelect)
REGISTER_TYPE(Vel::EventInventorySpawn)
REGISTER_TYPE(Vel::EventDocument)
REGISTER_TYPE(Vel::EventDocumentAddRemove)
REGISTER_TYPE(Vel::EventDocumentOpenClose)
REGISTER_TYPE(Vel::EventObjective)
REGISTER_TYPE(Vel::EventObjectiveSelect)
REGISTER_TYPE(Vel::EventObjectiveUpdate)
