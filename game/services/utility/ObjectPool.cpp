/*
 * Keeps copies of a template and lends them out instead of creating one for each use. OnStarted
 * fills the pool, GetPooledObject lends an idle copy, and ReturnPooledObjectToPool takes it back.
 * IsPicked alone tells whether a copy is lent, so borrowers must return theirs before it can be
 * lent again.
 */
#include "game/services/utility/ObjectPool.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "game/services/utility/PooledObject.h"

REGISTER_TYPE(Systems::Pool::ObjectPool)

namespace Systems::Pool
{

void ObjectPool::OnStarted()
{
    for (int copy = 0; copy < poolSize; ++copy)
        AddNewPooledObject();
}

PooledObject* ObjectPool::AddNewPooledObject()
{
    if (!poolledObject)
    {
        engine::LogWarning("The pool '" + GetName() + "' has no template to copy.");
        return nullptr;
    }
    engine::SceneObject& copy = engine::scenes.Instantiate(*poolledObject, &Owner());
    PooledObject* object = copy.GetComponent<PooledObject>();
    // The template needn't carry the component; a copy without it gets one here.
    if (!object) object = &copy.AddComponent<PooledObject>();
    copy.SetActive(false);
    object->Pool = this;
    object->IsPicked = false;
    return pool.emplace_back(object);
}

PooledObject* ObjectPool::GetPooledObject(engine::SceneObject* parent, bool isActive)
{
    // Copies that were lent may have gone with their borrowers.
    std::erase_if(pool, [](PooledObject* object) { return !object; });

    const auto idle = std::ranges::find_if(pool, [](PooledObject* object) { return !object->IsPicked; });
    // When all are lent, the pool grows: with three copies out, a fourth request makes a fourth,
    // which stays in the pool.
    PooledObject* object = idle != pool.end() ? idle->Get() : AddNewPooledObject();
    return object ? ReservePooledObject(parent, object, isActive) : nullptr;
}

PooledObject* ObjectPool::ReservePooledObject(engine::SceneObject* parent, PooledObject* pooledObject, bool isActive)
{
    pooledObject->IsPicked = true;
    pooledObject->Owner().SetActive(isActive);
    pooledObject->Owner().SetParent(parent);
    return pooledObject;
}

void ObjectPool::ReturnPooledObjectToPool(PooledObject* pooledObject)
{
    // Null and objects of another pool are ignored, so a copy can't end up below the wrong owner.
    if (!pooledObject || pooledObject->Pool != this) return;

    pooledObject->IsPicked = false;
    pooledObject->Owner().SetActive(false);
    pooledObject->Owner().SetParent(&Owner());
}

} // namespace Systems::Pool
