#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Systems::Pool
{

class PooledObject;

/// Copies of an object that come and go often. They are lent and taken back rather than made and destroyed.
class ObjectPool : public engine::Component
{
    REFLECT(ObjectPool, engine::Component, poolledObject, poolSize)

public:
    engine::Ref<engine::SceneObject> poolledObject; ///< the template
    int poolSize = 0;                               ///< copies made at the start; more are made when needed

    PooledObject* AddNewPooledObject();
    /// None without a template.
    PooledObject* GetPooledObject(engine::SceneObject* parent, bool isActive);
    PooledObject* ReservePooledObject(engine::SceneObject* parent, PooledObject* pooledObject, bool isActive);
    void ReturnPooledObjectToPool(PooledObject* pooledObject);

protected:
    void OnStarted() override;

private:
    std::vector<engine::Ref<PooledObject>> pool; ///< in the order of their making
};

} // namespace Systems::Pool
