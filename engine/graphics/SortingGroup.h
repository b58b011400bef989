#pragma once
#include "engine/graphics/SortedComponent.h"

namespace engine
{

/// Its object and all children are drawn together, as one thing with one place in the order. Within it their own order
/// holds.
class SortingGroup : public SortedComponent
{
    REFLECT(SortingGroup, SortedComponent)

protected:
    void OnEnabled() override;
};

} // namespace engine
