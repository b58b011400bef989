/*
 * Looks the rectangle up at each call and adds one where it is missing, so even this const getter
 * can change the object.
 */
#include "engine/canvas/Graphic.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(engine::Graphic)

namespace engine
{

RectTransform& Graphic::GetRectTransform() const
{
    auto* rect = GetComponent<RectTransform>();
    return rect ? *rect : Owner().AddComponent<RectTransform>();
}

} // namespace engine
