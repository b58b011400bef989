#pragma once
#include "engine/scene/Component.h"
#include "inventory/InvCollection.h"

namespace Vel
{

/// Something in the scene that holds items: a chest, a shelf, a shop counter.
class Container : public engine::Component
{
    REFLECT(Container, engine::Component)

public:
    std::shared_ptr<InvCollection> invCollection = std::make_shared<InvCollection>();
};

} // namespace Vel
