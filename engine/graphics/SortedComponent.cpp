#include "engine/graphics/SortedComponent.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"

REGISTER_TYPE(engine::SortedComponent)

namespace engine
{

void SortedComponent::SetSortingLayer(std::string name)
{
    sortingLayer = std::move(name);
    FindSortingLayer();
}

void SortedComponent::FindSortingLayer()
{
    layerIndex = layers.FindSorting(sortingLayer);
}

} // namespace engine
