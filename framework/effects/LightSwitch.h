#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Light;
}

namespace Vel
{

/// Turns a light on and off.
class LightSwitch : public engine::Component
{
    REFLECT(LightSwitch, engine::Component, enableOnStart, _light)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    bool enableOnStart = false;
    engine::Ref<engine::Light> _light; ///< the one on this object when none is set

    void TurnOn() { Switch(true); }
    void TurnOff() { Switch(false); }
    void Switch(bool turnOn);

protected:
    void OnCreated() override { Switch(enableOnStart); }
};

} // namespace Vel
