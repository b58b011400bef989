/*
 * Keeps a list of raycasters shared by the whole class, and hands out the enabled ones.
 */
#include "engine/canvas/ColliderRaycaster.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::ColliderRaycaster)

namespace engine
{

void ColliderRaycaster::OnEnabled()
{
    // Its own old entry goes too, so that enabling it again moves it to the end instead of listing
    // it twice.
    std::erase_if(known, [this](const Ref<ColliderRaycaster>& other) { return !other || other.Get() == this; });
    known.emplace_back(this);
}

std::vector<ColliderRaycaster*> ColliderRaycaster::GetAll()
{
    std::vector<ColliderRaycaster*> enabled;
    for (const Ref<ColliderRaycaster>& raycaster : known)
    {
        if (raycaster && raycaster->IsActiveAndEnabled()) enabled.push_back(raycaster);
    }
    return enabled;
}

} // namespace engine
