/*
 * Answers whether an object can be seen, either in general or by the main camera. CheckCondition
 * rules out a missing or fully faded object, then asks the first display component it finds.
 * IsInCamera does the camera test by projecting the corners of a renderer's bounds into the
 * viewport, where the picture spans 0 to 1 on both axes.
 */
#include "actions/object/ActionVisibleCheck.h"
#include "effects/SpriteFader.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Renderer.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionVisibleCheck)

namespace Vel
{

std::shared_ptr<ActionVisibleCheck> ActionVisibleCheck::CreateNew(engine::SceneObject* objectToCheck,
                                                                  CheckVisState visibilityToCheck)
{
    const auto step = Action::CreateNew<ActionVisibleCheck>();
    step->obToAffect = objectToCheck;
    step->checkVisState = visibilityToCheck;
    return step;
}

void ActionVisibleCheck::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeObToAffect, obToAffect, constantID, parameterID);
}

namespace
{

/// Whether the box around it reaches into the picture.
bool IsInCamera(const engine::Renderer& renderer)
{
    const engine::Camera* camera = KickStarter::CameraMain();
    if (!camera || !renderer.IsActiveAndEnabled()) return false;

    // Starts inside out, beyond the picture on both sides. If every corner is behind the camera,
    // min stays at 2 and the test below fails.
    engine::Vector2 min(2, 2);
    engine::Vector2 max(-1, -1);
    for (const engine::Vector3& corner : renderer.GetBounds().Corners())
    {
        const engine::Vector3 point = camera->WorldToViewport(corner);
        // Such a corner has no meaningful place in the picture and would distort the box.
        if (point.z <= 0) continue; // behind the camera
        min = {std::min(min.x, point.x), std::min(min.y, point.y)};
        max = {std::max(max.x, point.x), std::max(max.y, point.y)};
    }
    // The box has to overlap the picture, not lie within it. From -0.2 to 0.3 across counts, since
    // -0.2 < 1 and 0.3 > 0; from 1.1 to 1.4 doesn't. Merely touching an edge isn't enough.
    return min.x < 1 && min.y < 1 && max.x > 0 && max.y > 0;
}

} // namespace

bool ActionVisibleCheck::CheckCondition()
{
    const engine::SceneObject* object = runtimeObToAffect;
    if (!object) return false;

    // Comes first, because a renderer can still be enabled while its fader has brought the alpha
    // to 0.
    const auto* fader = object->GetComponent<SpriteFader>();
    if (fader && fader->GetAlpha() <= 0) return false;

    // Only a renderer can be tested against the camera. Canvases and groups give the same answer
    // for both settings.
    if (const auto* renderer = object->GetComponent<engine::Renderer>())
        return checkVisState == CheckVisState::InCamera ? IsInCamera(*renderer) : renderer->IsEnabled();
    if (const auto* canvas = object->GetComponent<engine::Canvas>()) return canvas->IsEnabled();
    if (const auto* group = object->GetComponent<engine::CanvasGroup>()) return group->IsEnabled() && group->alpha > 0;

    LogWarning("Cannot check visibility of " + object->name + " as it has no renderer component", object);
    return false;
}

} // namespace Vel
