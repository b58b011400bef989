/*
 * Remembers the object's local place, size and angle at the start, then sets them anew each frame
 * from one sine wave. Since it starts from the remembered values, no error adds up.
 */
#include "game/services/scene/Sway.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <cmath>
#include <numbers>

REGISTER_TYPE(Sway)

void Sway::OnStarted()
{
    const engine::Transform& transform = GetTransform();
    position = transform.GetLocalPosition();
    scale = transform.GetLocalScale();
    rotation = transform.GetLocalEuler().z;
}

void Sway::OnFrame()
{
    if (seconds <= 0) return;

    // With 4 seconds and no delay, a clock at 1 gives a quarter turn, where the sine is 1 and the
    // swing is widest.
    const double turns = (engine::clock.GetRealTime() + delay) / seconds;
    const auto swing = static_cast<float>(std::sin(turns * 2 * std::numbers::pi));
    engine::Transform& transform = GetTransform();
    transform.SetLocalPosition(position + distance * swing);
    transform.SetLocalEuler({0, 0, rotation + angle * swing});
    transform.SetLocalScale(scale * (1 + growth * swing));
}
