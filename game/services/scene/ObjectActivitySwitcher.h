#pragma once
#include "engine/scene/Component.h"

/// Turns all children of its object on or off.
class ObjectActivitySwitcher : public engine::Component
{
    REFLECT(ObjectActivitySwitcher, engine::Component)
    REFLECT_OPERATIONS(TurnOn, TurnOff, ActiveSwitch)

public:
    void TurnOn() { ActiveSwitch(true); }
    void TurnOff() { ActiveSwitch(false); }
    void ActiveSwitch(bool isActive);
};
