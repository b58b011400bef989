#include "engine/graphics/SortedComponent.h"
#include "engine/reflect/DataReader.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include <algorithm>

REGISTER_TYPE(engine::SortedComponent)

namespace engine
{

namespace
{

std::string FindSortedComponentFault(const Object& component)
{
    const auto& sorted = static_cast<const SortedComponent&>(component);
    const bool isKnown = std::ranges::count(layers.GetSortingNames(), sorted.GetSortingLayer()) > 0;
    return isKnown ? "" : "the project's 'sortingLayers' don't name \"" + sorted.GetSortingLayer() + "\"";
}

const bool isSortedComponentChecked =
    (DataReader::AddCheck(&SortedComponent::StaticType, FindSortedComponentFault), true);

} // namespace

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
