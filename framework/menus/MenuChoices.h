#pragma once
#include "engine/reflect/EnumNames.h"

/// What designers choose for a menu. That of its elements is in `MenuElementChoices.h`.
namespace Vel
{

/// Who draws a menu.
enum class MenuSource
{
    Velmora,          ///< the framework, in the GUI pass
    EngineUiTemplate, ///< a canvas made from a template
    EngineUiInScene   ///< a canvas that lies in the scene
};
ENUM_NAMES(MenuSource, Velmora, EngineUiTemplate, EngineUiInScene)

/// How a menu that the framework draws comes and goes.
enum class MenuTransition
{
    Fade,
    Pan,
    FadeAndPan,
    Zoom,
    None
};
ENUM_NAMES(MenuTransition, Fade, Pan, FadeAndPan, Zoom, None)

/// The same for one on a canvas.
enum class UITransition
{
    None,
    CanvasGroupFade,
    CustomAnimationStates, ///< "On", "Off", "OnInstant" and "OffInstant"
    CustomAnimationBlend   ///< the parameter "OnAmount"
};
ENUM_NAMES(UITransition, None, CanvasGroupFade, CustomAnimationStates, CustomAnimationBlend)

enum class PanDirection
{
    Up,
    Down,
    Left,
    Right
};
ENUM_NAMES(PanDirection, Up, Down, Left, Right)

enum class PanMovement
{
    Linear,
    Smooth,
    CustomCurve
};
ENUM_NAMES(PanMovement, Linear, Smooth, CustomCurve)

/// Where a menu that the framework draws lies.
enum class Vel_PositionType
{
    Centred,
    Aligned,
    Manual,
    FollowCursor,
    AppearAtCursorAndFreeze,
    OnHotspot,
    AboveSpeakingCharacter,
    AbovePlayer
};
ENUM_NAMES(Vel_PositionType, Centred, Aligned, Manual, FollowCursor, AppearAtCursorAndFreeze, OnHotspot,
           AboveSpeakingCharacter, AbovePlayer)

/// The same for one on a canvas.
enum class UIPositionType
{
    Manual,
    FollowCursor,
    AppearAtCursorAndFreeze,
    OnHotspot,
    AboveSpeakingCharacter,
    AbovePlayer
};
ENUM_NAMES(UIPositionType, Manual, FollowCursor, AppearAtCursorAndFreeze, OnHotspot, AboveSpeakingCharacter,
           AbovePlayer)

/// Of a menu or an element that the framework draws.
enum class Vel_SizeType
{
    Automatic,
    Manual,
    AbsolutePixels
};
ENUM_NAMES(Vel_SizeType, Automatic, Manual, AbsolutePixels)

} // namespace Vel
