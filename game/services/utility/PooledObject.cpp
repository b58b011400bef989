/*
 * Hands a lent copy back to the pool it refers to; without a pool, nothing happens.
 */
#include "game/services/utility/PooledObject.h"
#include "engine/reflect/Register.h"
#include "game/services/utility/ObjectPool.h"

REGISTER_TYPE(Systems::Pool::PooledObject)

void Systems::Pool::PooledObject::ReturnToPool()
{
    if (Pool) Pool->ReturnPooledObjectToPool(this);
}
