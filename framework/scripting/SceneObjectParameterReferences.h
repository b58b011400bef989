#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Whether a scene-object value names a template or an object of the scene.
enum class SceneObjectParameterReferences
{
    ReferenceTemplate,
    ReferenceSceneInstance
};
ENUM_NAMES(SceneObjectParameterReferences, ReferenceTemplate, ReferenceSceneInstance)

} // namespace Vel
