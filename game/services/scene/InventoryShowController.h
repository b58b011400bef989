#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace Vel
{
class Menu;
}

/// Shows the menu "Inventory" while the pointer is where it lies.
class InventoryShowController : public engine::Component
{
    REFLECT(InventoryShowController, engine::Component)

public:
    inline static bool isLock = false; ///< it stays while this is set, also in the next scene

protected:
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Ref<Vel::Menu> inventory;
};
