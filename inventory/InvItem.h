#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"

namespace Vel
{

/// An item as designed. What the player carries are stacks of it.
class InvItem : public engine::Object
{
    REFLECT(InvItem, engine::Object, id)

public:
    int id = 0;
};

} // namespace Vel
