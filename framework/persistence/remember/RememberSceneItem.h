#pragma once
#include "persistence/Remember.h"

namespace Vel
{

/// Records the stack of items that a scene item stands for. That stack itself holds what the object's other recorders
/// know.
class RememberSceneItem : public Remember
{
    REFLECT(RememberSceneItem, Remember)

public:
    int LoadOrder() const override { return 10; }
};

} // namespace Vel
