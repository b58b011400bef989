#pragma once
#include "engine/scene/Component.h"

/// Keeps the inventory on the screen; see `InventoryShowController`.
class InventoryLocker : public engine::Component
{
    REFLECT(InventoryLocker, engine::Component)
    REFLECT_OPERATIONS(Lock, Release)

public:
    void Lock();
    void Release();
};
