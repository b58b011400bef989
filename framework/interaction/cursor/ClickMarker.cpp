/*
 * Shrinks the marker from its starting scale over its lifetime, then destroys the object that owns
 * it.
 */
#include "interaction/cursor/ClickMarker.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"

REGISTER_TYPE(Vel::ClickMarker)

namespace Vel
{

void ClickMarker::OnStarted()
{
    StartRoutine(ShrinkMarker());
}

engine::Routine ClickMarker::ShrinkMarker()
{
    const double startTime = engine::clock.GetTime();
    // Read once, because each step scales from the original size; scaling the current size would
    // compound the shrinking. With a lifetime of 0 the loop is skipped.
    const engine::Vector3 startScale = GetTransform().GetLocalScale();
    while (engine::clock.GetTime() < startTime + lifeTime)
    {
        const float part = engine::Clamp01(AdvGame::Interpolate(startTime, lifeTime, MoveMethod::EaseIn));
        GetTransform().SetLocalScale(startScale * (1 - part));
        co_await engine::PhysicsStep();
    }
    engine::Destroy(&Owner());
}

} // namespace Vel
