#pragma once
#include "game/services/EventReference.h"
#include "scripting/Action.h"

/// Posts a game event. All who hear it are done before the next step runs.
class SendEvent : public Vel::Action, public EventReference
{
    REFLECT(SendEvent, Vel::Action, fieldIndex, eventIndex, fieldName, eventName)
    STEP(Custom, "SendEvent", "")

public:
    float Run() override;
};
