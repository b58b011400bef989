#pragma once
#include "engine/reflect/EnumNames.h"

namespace Vel
{

/// Whose contact fires a trigger.
enum class TriggerDetects
{
    Player,
    AnyObjectWithComponent,
    AnyObject,
    SetObject,
    AnyObjectWithTag
};
ENUM_NAMES(TriggerDetects, Player, AnyObjectWithComponent, AnyObject, SetObject, AnyObjectWithTag)

/// When a trigger may fire.
enum class TriggerReacts
{
    OnlyDuringGameplay,
    OnlyDuringCutscenes,
    DuringCutscenesAndGameplay
};
ENUM_NAMES(TriggerReacts, OnlyDuringGameplay, OnlyDuringCutscenes, DuringCutscenesAndGameplay)

enum class TriggerDetectionMethod
{
    RigidbodyCollision, ///< by colliders that touch
    TransformPosition   ///< by the positions of chosen objects, in every frame
};
ENUM_NAMES(TriggerDetectionMethod, RigidbodyCollision, TransformPosition)

} // namespace Vel
