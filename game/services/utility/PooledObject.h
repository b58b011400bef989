#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Systems::Pool
{

class ObjectPool;

/// One of the copies that an `ObjectPool` lends.
class PooledObject : public engine::Component
{
    REFLECT(PooledObject, engine::Component)
    REFLECT_OPERATIONS(ReturnToPool)

public:
    engine::Ref<ObjectPool> Pool;
    bool IsPicked = false; ///< lent

    void ReturnToPool();
};

} // namespace Systems::Pool
