/*
 * Sets and clears one static flag, so locks aren't counted: one Release undoes several calls of
 * Lock.
 */
#include "game/services/scene/InventoryLocker.h"
#include "engine/reflect/Register.h"
#include "game/services/scene/InventoryShowController.h"

REGISTER_TYPE(InventoryLocker)

void InventoryLocker::Lock()
{
    InventoryShowController::isLock = true;
}

void InventoryLocker::Release()
{
    InventoryShowController::isLock = false;
}
