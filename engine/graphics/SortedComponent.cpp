/*
 * Keeps a component's sorting layer as a name and as the index found for it, which must be looked
 * up again whenever the name changes. A check that is added at startup reports names the project
 * doesn't list.
 */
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

void CheckSortedComponent(const SortedComponent& sorted, const DataReader::ReportFault& report)
{
    const bool isKnown = std::ranges::count(layers.GetSortingNames(), sorted.GetSortingLayer()) > 0;
    if (!isKnown) report("the project's 'sortingLayers' don't name \"" + sorted.GetSortingLayer() + "\"");
}

// The value is unused; initialising it is what adds the check.
const bool isSortedComponentChecked = DataReader::AddCheck(CheckSortedComponent);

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
