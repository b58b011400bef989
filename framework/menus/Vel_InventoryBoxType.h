#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// What an inventory box lists.
enum class Vel_InventoryBoxType
{
    Default, ///< what the player carries
    HotspotBased,
    CustomScript,
    DisplaySelected,
    DisplayLastSelected,
    Container,
    CollectedDocuments,
    Objectives,
    SubObjectives
};
ENUM_NAMES(Vel_InventoryBoxType, Default, HotspotBased, CustomScript, DisplaySelected, DisplayLastSelected, Container,
           CollectedDocuments, Objectives, SubObjectives)

} // namespace Vel
