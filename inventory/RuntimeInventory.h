/*
 * Makes the player's collection together with the component, so InvInstance::GetSource can use it
 * without a test.
 */
#pragma once
#include "engine/scene/Component.h"
#include "inventory/InvCollection.h"

namespace Vel
{

/// What the player carries.
class RuntimeInventory : public engine::Component
{
    REFLECT(RuntimeInventory, engine::Component)

public:
    std::shared_ptr<InvCollection> playerInvCollection = std::make_shared<InvCollection>();
};

} // namespace Vel
