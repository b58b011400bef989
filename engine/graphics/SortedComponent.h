#pragma once
#include "engine/scene/Component.h"
#include <string>

namespace engine
{

/// What has a place in the order of drawing: by sorting layer, then by order, then the farther first, then the older.
class SortedComponent : public Component
{
    REFLECT(SortedComponent, Component, sortingLayer, order)

public:
    int order = 0; ///< within the sorting layer; a higher one covers a lower one

    const std::string& GetSortingLayer() const { return sortingLayer; }
    void SetSortingLayer(std::string name);

protected:
    void FindSortingLayer();

private:
    friend class Renderers;

    std::string sortingLayer = "Default";
    int layerIndex = 0;
    bool isListed = false; ///< `Renderers` knows it
};

} // namespace engine
