/*
 * Declares the closed sets of choices that the fields of SettingsManager hold, each enum followed
 * by an ENUM_NAMES line that repeats its enumerators as names. The settings store the designer's
 * choice, while queries such as SelectInteractionMethod() or SeeInteractions() may answer with
 * another value of the same enum when the input or interaction method rules the stored one out. An
 * enumerator that is added or renamed has to be changed in its ENUM_NAMES line as well, in the
 * same order.
 */
#pragma once
#include "engine/reflect/EnumNames.h"

// What the project settings offer to choose from. Choices that other classes hold too have headers of their own.
namespace Vel
{

enum class SaveTimeDisplay
{
    DateOnly,
    TimeAndDate,
    None,
    CustomFormat
};
ENUM_NAMES(SaveTimeDisplay, DateOnly, TimeAndDate, None, CustomFormat)

enum class SaveScreenshots
{
    Never,
    Always,
    ExceptWhenAutosaving
};
ENUM_NAMES(SaveScreenshots, Never, Always, ExceptWhenAutosaving)

enum class PlayerSwitching
{
    // Players then carry separate items, unless shareInventory is set.
    Allow,
    DoNotAllow
};
ENUM_NAMES(PlayerSwitching, Allow, DoNotAllow)

enum class Vel_InteractionMethod
{
    // InventoryInteractions() then answers Single whatever is stored, and CanGiveItems() is false.
    ContextSensitive,
    ChooseInteractionThenHotspot,
    // The only method under which the stored SelectInteractions counts.
    ChooseHotspotThenInteraction,
    // Counts as a method with verbs, so a stored Multiple stays in force, but with Multiple a
    // right click on an item does nothing.
    CustomScript
};
ENUM_NAMES(Vel_InteractionMethod, ContextSensitive, ChooseInteractionThenHotspot, ChooseHotspotThenInteraction,
           CustomScript)

enum class SelectInteractions
{
    // Also the answer of SelectInteractionMethod() on a touch screen, whatever is stored.
    ClickingMenu,
    CyclingMenuAndClickingHotspot,
    // Together with cycleInventoryCursors this makes items part of the cycle, so they can't be
    // selected.
    CyclingCursorAndClickingHotspot
};
ENUM_NAMES(SelectInteractions, ClickingMenu, CyclingMenuAndClickingHotspot, CyclingCursorAndClickingHotspot)

enum class CancelInteractions
{
    CursorLeavesMenuOrHotspot,
    CursorLeavesMenu,
    // Holds as well for direct touch, where no cursor can leave the menu.
    ClickOffMenu,
    ViaScriptOnly
};
ENUM_NAMES(CancelInteractions, CursorLeavesMenuOrHotspot, CursorLeavesMenu, ClickOffMenu, ViaScriptOnly)

enum class SeeInteractions
{
    ClickOnHotspot,
    // Direct touch turns this into ClickOnHotspot, as a finger can't hover.
    CursorOverHotspot,
    ViaScriptOnly
};
ENUM_NAMES(SeeInteractions, ClickOnHotspot, CursorOverHotspot, ViaScriptOnly)

enum class WhenReselectHotspot
{
    RestoreHotspotIcon,
    ResetIcon
};
ENUM_NAMES(WhenReselectHotspot, RestoreHotspotIcon, ResetIcon)

enum class InventoryInteractions
{
    Multiple,
    Single
};
ENUM_NAMES(InventoryInteractions, Multiple, Single)

enum class InventoryActiveEffect
{
    None,
    Simple,
    Pulse
};
ENUM_NAMES(InventoryActiveEffect, None, Simple, Pulse)

enum class SelectInventoryDisplay
{
    NoChange,
    ShowSelectedGraphic,
    ShowHoverGraphic,
    HideFromMenu
};
ENUM_NAMES(SelectInventoryDisplay, NoChange, ShowSelectedGraphic, ShowHoverGraphic, HideFromMenu)

enum class RightClickInventory
{
    DeselectsItem,
    ExaminesItem,
    DoesNothing,
    ExaminesHotspot
};
ENUM_NAMES(RightClickInventory, DeselectsItem, ExaminesItem, DoesNothing, ExaminesHotspot)

enum class ClickMarkerPosition
{
    ColliderContactPoint,
    PlayerDestination
};
ENUM_NAMES(ClickMarkerPosition, ColliderContactPoint, PlayerDestination)

enum class NavMeshSearchDirection
{
    StraightDownFromCursor,
    RadiallyOutwardsFromCursor
};
ENUM_NAMES(NavMeshSearchDirection, StraightDownFromCursor, RadiallyOutwardsFromCursor)

enum class DoubleClickMovement
{
    MakesPlayerRun,
    RequiredToWalk,
    Disabled
};
ENUM_NAMES(DoubleClickMovement, MakesPlayerRun, RequiredToWalk, Disabled)

enum class DirectTurnMode
{
    TurningCircle,
    Independent,
    Snap
};
ENUM_NAMES(DirectTurnMode, TurningCircle, Independent, Snap)

enum class DirectMovementType
{
    RelativeToCamera,
    // Lets the player walk backwards, if the movement method is Direct.
    TankControls
};
ENUM_NAMES(DirectMovementType, RelativeToCamera, TankControls)

enum class LimitDirectMovement
{
    NoLimit,
    FourDirections,
    EightDirections
};
ENUM_NAMES(LimitDirectMovement, NoLimit, FourDirections, EightDirections)

enum class TouchScreenHotspotInput
{
    TouchDown,
    TouchTwice,
    TouchUp
};
ENUM_NAMES(TouchScreenHotspotInput, TouchDown, TouchTwice, TouchUp)

enum class FirstPersonTouchScreen
{
    TouchControlsTurningOnly,
    OneTouchToMoveAndTurn,
    OneTouchToTurnAndTwoTouchesToMove,
    // None of the three IsFirstPersonDrag queries holds then.
    CustomInput
};
ENUM_NAMES(FirstPersonTouchScreen, TouchControlsTurningOnly, OneTouchToMoveAndTurn, OneTouchToTurnAndTwoTouchesToMove,
           CustomInput)

enum class DirectTouchScreen
{
    DragBased,
    CustomInput
};
ENUM_NAMES(DirectTouchScreen, DragBased, CustomInput)

enum class AspectRatioEnforcement
{
    NoneEnforced,
    Fixed,
    // AspectRatio() answers wantedAspectRatio here just as for Fixed.
    Range
};
ENUM_NAMES(AspectRatioEnforcement, NoneEnforced, Fixed, Range)

enum class HotspotDetection
{
    MouseOver,
    PlayerVicinity,
    CustomScript
};
ENUM_NAMES(HotspotDetection, MouseOver, PlayerVicinity, CustomScript)

enum class HotspotsInVicinity
{
    NearestOnly,
    CycleMultiple,
    ShowAll
};
ENUM_NAMES(HotspotsInVicinity, NearestOnly, CycleMultiple, ShowAll)

enum class HotspotIconDisplay
{
    Never,
    Always,
    OnlyWhenHighlighting,
    OnlyWhenFlashing,
    ViaScriptOnly
};
ENUM_NAMES(HotspotIconDisplay, Never, Always, OnlyWhenHighlighting, OnlyWhenFlashing, ViaScriptOnly)

enum class HotspotIcon
{
    Texture,
    UseIcon
};
ENUM_NAMES(HotspotIcon, Texture, UseIcon)

enum class ScreenWorld
{
    ScreenSpace,
    WorldSpace
};
ENUM_NAMES(ScreenWorld, ScreenSpace, WorldSpace)

enum class VolumeControl
{
    AudioSources,
    AudioMixerGroups
};
ENUM_NAMES(VolumeControl, AudioSources, AudioMixerGroups)

enum class ShowDebugLogs
{
    // Stands first here and last in ActionCommentLogging, so the number 0 means opposite things in
    // the two.
    Always,
    OnlyWarningsOrErrors,
    Never
};
ENUM_NAMES(ShowDebugLogs, Always, OnlyWarningsOrErrors, Never)

enum class ActionCommentLogging
{
    Never,
    OnlyIfVisible,
    Always
};
ENUM_NAMES(ActionCommentLogging, Never, OnlyIfVisible, Always)

enum class DebugWindowDisplays
{
    Never,
    EditorOnly,
    EditorAndBuild
};
ENUM_NAMES(DebugWindowDisplays, Never, EditorOnly, EditorAndBuild)

} // namespace Vel
