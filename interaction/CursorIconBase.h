#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "engine/core/Ref.h"

namespace engine
{
class Texture;
}

namespace Vel
{

/// A picture, which may be animated.
class CursorIconBase : public engine::Object
{
    REFLECT(CursorIconBase, engine::Object, texture)

public:
    engine::Ref<engine::Texture> texture;
};

} // namespace Vel
