#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "engine/scene/SceneObject.h"
#include <string>

namespace Vel
{

/// Where a character can hold something.
struct AttachmentPoint
{
    REFLECT_VALUE(AttachmentPoint, ID, label, transform)

    int ID = 0;
    std::string label;
    engine::Ref<engine::Transform> transform; ///< the hand
    engine::Ref<engine::SceneObject> heldObject;
};

} // namespace Vel
