#pragma once
#include "engine/resources/Asset.h"

namespace Vel
{

/// The game's items, documents and objectives, as designed.
class InventoryManager : public engine::Asset
{
    REFLECT(InventoryManager, engine::Asset)
};

} // namespace Vel
