#include "characters/FollowSortingMap.h"
#include "engine/graphics/Renderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(Vel::FollowSortingMap)

namespace Vel
{

void FollowSortingMap::LockSortingOrder(int order)
{
    lockSorting = true;
    for (engine::Renderer* renderer : Owner().GetComponentsInChildren<engine::Renderer>(true))
        renderer->order = order;
}

void FollowSortingMap::LockSortingLayer(const std::string& layer)
{
    lockSorting = true;
    for (engine::Renderer* renderer : Owner().GetComponentsInChildren<engine::Renderer>(true))
        renderer->SetSortingLayer(layer);
}

} // namespace Vel
