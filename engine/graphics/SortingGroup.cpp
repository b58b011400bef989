/*
 * Finds the layer's index first, then adds the group to `renderers` when enabled.
 */
#include "engine/graphics/SortingGroup.h"
#include "engine/graphics/Renderers.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::SortingGroup)

namespace engine
{

void SortingGroup::OnEnabled()
{
    FindSortingLayer();
    renderers.Add(*this);
}

} // namespace engine
