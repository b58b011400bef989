/*
 * Shows or hides an object through whichever display component it has, and on request the
 * renderers below it. AssignValues finds the object, and Run makes the change in one call without
 * a pause. With no object, nothing happens.
 */
#include "actions/object/ActionVisible.h"
#include "effects/LimitVisibility.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionVisible)

namespace Vel
{

std::shared_ptr<ActionVisible> ActionVisible::CreateNew(engine::SceneObject* objectToAffect, VisState newVisiblityState,
                                                        bool affectChildren)
{
    const auto step = Action::CreateNew<ActionVisible>();
    step->obToAffect = objectToAffect;
    step->visState = newVisiblityState;
    step->affectChildren = affectChildren;
    return step;
}

void ActionVisible::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeObToAffect, obToAffect, constantID, parameterID);
}

float ActionVisible::Run()
{
    const engine::SceneObject* object = runtimeObToAffect;
    if (!object) return 0;

    const bool isVisible = visState == VisState::Visible;
    // Only the first component found is switched, in this order. An object with a LimitVisibility
    // gets its lock set, and its own renderer isn't touched by this chain. A canvas group has no
    // switch here, so its alpha becomes 1 or 0, and a partial alpha isn't kept.
    if (auto* limit = object->GetComponent<LimitVisibility>()) limit->SetIsLockedOff(!isVisible);
    else if (auto* renderer = object->GetComponent<engine::Renderer>()) renderer->SetEnabled(isVisible);
    else if (auto* canvas = object->GetComponent<engine::Canvas>()) canvas->SetEnabled(isVisible);
    else if (auto* group = object->GetComponent<engine::CanvasGroup>()) group->alpha = isVisible ? 1.0f : 0.0f;

    if (!affectChildren) return 0;
    // Covers renderers only; canvases and groups further down keep their state.
    for (engine::Renderer* renderer : object->GetComponentsInChildren<engine::Renderer>(true))
        renderer->SetEnabled(isVisible);
    return 0;
}

} // namespace Vel
