#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Lets scripts open and close the way through its object.
class _Collision : public engine::Component
{
    REFLECT(_Collision, engine::Component, controlsObjectLayer)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    bool controlsObjectLayer = true; ///< the object can be clicked on only while it is on

    void TurnOn() { Set(true); }
    void TurnOff() { Set(false); }

private:
    void Set(bool isOn);
};

} // namespace Vel
