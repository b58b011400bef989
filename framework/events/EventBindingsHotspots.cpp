/*
 * Runs action lists for hotspots, draggables and quick-time events. Listen subscribes a reaction
 * to the events of the class; where a class has several variants, the handler in EventBase
 * compares the event's place with Choice, so the choice, the Variants list and the order of events
 * in Listen must agree. The reaction then tests the object filters, if the class has them, an
 * empty one accepting everything, and hands scene objects and numbers to Run.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/dragging/DragBase.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/dragging/TrackSnapData.h"

namespace Vel
{

// --- Hotspots ---

static std::string DescribeHotspot(const Hotspot* hotspot)
{
    // Hotspots are described by their own GetName, called with 0, and not by the object name that
    // EventBase::Describe uses.
    return hotspot ? "hotspot '" + hotspot->GetName(0) + "'" : "a Hotspot";
}

class EventHotspotFlash : public EventBase
{
    REFLECT(EventHotspotFlash, EventBase)

    std::vector<Variant> Variants() const override { return {{"Hotspot/Flash all", "OnHotspotsFlash"}}; }

    std::string ConditionHelp() const override
    {
        return "Whenever the scene's Hotspots are flashed with the FlashHotspots input.";
    }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnHotspotsFlash); }
    // Run takes a vector, so it can't itself be bound to an event without arguments; this method
    // stands between.
    void React() { Run(); }
};

class EventHotspotInteract : public EventBase
{
    REFLECT(EventHotspotInteract, EventBase, hotspot)

    engine::Ref<Hotspot> hotspot;

    std::vector<Variant> Variants() const override { return {{"Hotspot/Interact", "OnHotspotInteract"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Hotspot"}, {ParameterType::Integer, "Icon ID"}};
    }

    std::string ConditionHelp() const override
    {
        return "Whenever " + DescribeHotspot(hotspot) + " is interacted with.";
    }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnHotspotInteract); }

    void React(Hotspot* which, Button* button)
    {
        // An interaction without a button gives the icon ID -1. The icon isn't filtered, so the
        // list runs for each way of interacting with the hotspot.
        if (Accepts(hotspot, which)) Run({ObjectOf(which), button ? button->iconID : -1});
    }
};

class EventHotspotSelect : public EventBase
{
    REFLECT(EventHotspotSelect, EventBase, onSelect, hotspot)

    bool onSelect = false; ///< rather than when it is deselected
    engine::Ref<Hotspot> hotspot;

    std::vector<Variant> Variants() const override
    {
        return {{"Hotspot/Select", "OnHotspotSelect"}, {"Hotspot/Deselect", "OnHotspotDeselect"}};
    }
    // Selecting comes first in Variants, so true becomes 0 and false 1.
    int Choice() const override { return onSelect ? 0 : 1; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Hotspot"}};
    }

    std::string ConditionHelp() const override
    {
        return "Whenever " + DescribeHotspot(hotspot) + " is " + (onSelect ? "selected." : "deselected.");
    }

    void Listen(bool on) override
    {
        // The first event gets variant 0 and the second 1, so swapping them would make a binding
        // for selecting run on deselecting.
        Hear<&Self::React>(on, EventManager::OnHotspotSelect, EventManager::OnHotspotDeselect);
    }

    void React(Hotspot* which)
    {
        if (Accepts(hotspot, which)) Run({ObjectOf(which)});
    }
};

// --- Draggables ---

enum class GrabDrop
{
    // The names also appear in the help, in lower case: "Whenever a Draggable is grabbed."
    Grabbed,
    Dropped
};
ENUM_NAMES(GrabDrop, Grabbed, Dropped)

class EventMoveableGrab : public EventBase
{
    REFLECT(EventMoveableGrab, EventBase, grabDrop, draggable)

    GrabDrop grabDrop = GrabDrop::Grabbed;
    engine::Ref<DragBase> draggable;

    std::vector<Variant> Variants() const override
    {
        return {{"Draggable/Grab", "OnGrabMoveable"}, {"Draggable/Drop", "OnDropMoveable"}};
    }
    int Choice() const override { return static_cast<int>(grabDrop); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Draggable"}};
    }

    std::string ConditionHelp() const override { return "Whenever a Draggable is " + Word(grabDrop) + "."; }

    void Listen(bool on) override
    {
        Hear<&Self::React>(on, EventManager::OnGrabMoveable, EventManager::OnDropMoveable);
    }

    void React(DragBase* which)
    {
        // A draggable that was set and has since gone doesn't turn into an empty filter: the
        // handler stops before this test.
        if (Accepts(draggable, which)) Run({ObjectOf(which)});
    }
};

class EventDraggableSnap : public EventBase
{
    REFLECT(EventDraggableSnap, EventBase, draggable, dragTrack)

    engine::Ref<DragBase> draggable;
    engine::Ref<DragTrack> dragTrack;

    std::vector<Variant> Variants() const override { return {{"Draggable/Snap", "OnDraggableSnap"}}; }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Draggable"},
                {ParameterType::SceneObject, "Track"},
                {ParameterType::Integer, "Region ID"}};
    }

    std::string ConditionHelp() const override { return "Whenever a Draggable snaps to a track region"; }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnDraggableSnap); }

    void React(DragBase* which, DragTrack* track, TrackSnapData* region)
    {
        // Both filters must accept. With a draggable set and no track, that draggable's snaps to
        // whatever track run the list, and the second and third values tell where.
        if (Accepts(draggable, which) && Accepts(dragTrack, track)) Run({ObjectOf(which), ObjectOf(track), region->id});
    }
};

// --- Quick-time events ---

enum class QTECondition
{
    // The values must follow Variants: Begin 0, Win 1, Lose 2.
    Begin,
    Win,
    Lose
};
ENUM_NAMES(QTECondition, Begin, Win, Lose)

class EventQTE : public EventBase
{
    REFLECT(EventQTE, EventBase, qteCondition)

    QTECondition qteCondition = QTECondition::Begin;

    std::vector<Variant> Variants() const override
    {
        return {{"QTE/Begin", "OnQTEBegin"}, {"QTE/Win", "OnQTEWin"}, {"QTE/Lose", "OnQTELose"}};
    }
    int Choice() const override { return static_cast<int>(qteCondition); }

    // The added s makes "begins", "wins" or "loses" of the choice, so a new value needs a name
    // that takes it.
    std::string ConditionHelp() const override { return "Whenever a QTE " + Word(qteCondition) + "s."; }

    void Listen(bool on) override
    {
        Hear<&Self::OnBegin, 0>(on, EventManager::OnQTEBegin);
        // Starts at 1 because OnBegin has place 0; the next event, losing, gets 2 by counting.
        // OnQTEBegin has more arguments and so a reaction of its own.
        Hear<&Self::OnEnd, 1>(on, EventManager::OnQTEWin, EventManager::OnQTELose);
    }

    void OnBegin(QTEType, const std::string& /*inputName*/, float /*duration*/) { Run(); }
    // Winning and losing need no further test, as the handler has already dropped the one that
    // wasn't chosen.
    void OnEnd(QTEType) { Run(); }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventHotspotFlash)
REGISTER_TYPE(Vel::EventHotspotInteract)
REGISTER_TYPE(Vel::EventHotspotSelect)
REGISTER_TYPE(Vel::EventMoveableGrab)
REGISTER_TYPE(Vel::EventDraggableSnap)
REGISTER_TYPE(Vel::EventQTE)
