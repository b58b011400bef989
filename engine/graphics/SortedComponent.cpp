#include "engine/graphics/SortedComponent.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"

REGISTER_TYPE(engine::SortedComponent)

namespace engine
{

SortedComponent::SortedComponent()
{
    static std::uint64_t count = 0;
    creation = ++count;
}

void SortedComponent::SetSortingLayer(std::string name)
{
    sortingLayer = std::move(name);
    FindSortingLayer();
}

void SortedComponent::FindSortingLayer()
{
    layerIndex = layers.FindSorting(sortingLayer);
}

}
