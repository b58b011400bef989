/*
 * Gives components access to their owner's transform, scene and name, and passes changes on to the
 * systems that act on them: enabling to the lifecycle, routines to the routine runner.
 */
#include "engine/scene/Component.h"
#include "engine/core/HandlerList.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Routines.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::Component)

namespace engine
{

Transform& Component::GetTransform() const
{
    return owner->transform;
}

Scene* Component::GetScene() const
{
    return owner->GetScene();
}

const std::string& Component::GetName() const
{
    return owner->name;
}

void Component::SetEnabled(bool isEnabled)
{
    if (enabled == isEnabled) return;

    enabled = isEnabled;
    lifecycle.Refresh(*this);
}

RoutineRun Component::StartRoutine(Routine routine)
{
    // The object must be active, but the component itself may be disabled.
    if (!Exists() || !owner->IsActive())
    {
        LogWarning("A routine of '" + GetName() + "' can't start, because the object is not active");
        return {};
    }
    return routines.Start(*this, std::move(routine));
}

void Component::StopAllRoutines()
{
    routines.StopAll(*this);
}

void Component::StopListening()
{
    // Takes the list out first, which leaves the member empty for the next OnEnabled.
    for (HandlerList* event : std::exchange(heardEvents, {}))
        event->RemoveAllOf(*this);
}

} // namespace engine
