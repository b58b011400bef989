#pragma once
#include "game/services/EventReference.h"
#include "scripting/Action.h"

/// Waits until a game event is posted. One that came before the step ran doesn't count.
class WaitEvent : public Vel::Action, public EventReference
{
    REFLECT(WaitEvent, Vel::Action, fieldIndex, eventIndex, fieldName, eventName)
    STEP(Custom, "WaitEvent", "")

public:
    float Run() override;

    /// What the step subscribes for its event, and takes back when that has come.
    template <class T>
    void OnEventInvoke(engine::Object*, const T&)
    {
        OnArrival();
    }

private:
    bool isEventInvoked = false;

    void OnArrival();
};
