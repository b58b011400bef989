#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Systems::Pool
{
class ObjectPool;
}

/// Leaves marks where the player presses, on the canvas that its object fills.
class TouchPointController : public engine::Component
{
    REFLECT(TouchPointController, engine::Component, touchPointPool, clickDelayDuration)

public:
    engine::Ref<Systems::Pool::ObjectPool> touchPointPool; ///< of marks, which return there by themselves
    float clickDelayDuration = 0.1f;                       ///< seconds between two of them

protected:
    void OnFrame() override;

private:
    float clickDelay = 0; ///< seconds since the last one

    void SetTouchPoint();
};
