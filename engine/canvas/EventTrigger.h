#pragma once
#include "engine/canvas/EventHandlers.h"
#include "engine/core/Reaction.h"

namespace engine
{

enum class TriggerMoment
{
    PointerEnter,
    PointerDown,
    Select
};

/// Lets others listen to what happens to its object, without a component of their own.
///     trigger.Add(TriggerMoment::PointerDown, {element, [=] { element->Press(slot); }});
class EventTrigger : public Component, public PointerEnterHandler, public PointerDownHandler, public SelectHandler
{
    REFLECT(EventTrigger, Component)

public:
    void Add(TriggerMoment moment, Reaction reaction);

    void OnPointerEnter(PointerEvent& event) override;
    void OnPointerDown(PointerEvent& event) override;
    void OnSelect() override;

private:
    struct Entry
    {
        TriggerMoment moment;
        Reaction reaction;
    };
    std::vector<Entry> entries;

    void Run(TriggerMoment moment);
};

} // namespace engine
