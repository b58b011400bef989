#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What happens to the stack that lies where another one is put.
enum class OccupiedSlotBehaviour
{
    ShiftItems,
    SwapItems, ///< it goes where the other one came from
    FailTransfer,
    Overwrite
};
ENUM_NAMES(OccupiedSlotBehaviour, ShiftItems, SwapItems, FailTransfer, Overwrite)

} // namespace Vel
