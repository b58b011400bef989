#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include "interaction/cursor/CursorIcon.h"
#include "scripting/TextEffects.h"
#include <memory>
#include <vector>

namespace engine
{
class Font;
class SceneObject;
struct GuiStyle;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class HotspotPrefix;

enum class CursorRendering
{
    Software, ///< the framework draws the cursor itself
    Hardware, ///< it is the picture of the system's pointer
    EngineUI  ///< it is an object made of the engine's UI
};
ENUM_NAMES(CursorRendering, Software, Hardware, EngineUI)

/// How the system shows its pointer.
enum class CursorMode
{
    Auto,
    ForceSoftware
};
ENUM_NAMES(CursorMode, Auto, ForceSoftware)

/// When the main cursor shows.
enum class CursorDisplay
{
    Always,
    OnlyWhenPaused,
    Never
};
ENUM_NAMES(CursorDisplay, Always, OnlyWhenPaused, Never)

/// What a selected item changes.
enum class InventoryHandling
{
    ChangeCursor,
    ChangeHotspotLabel,
    ChangeCursorAndHotspotLabel,
    DoNothing
};
ENUM_NAMES(InventoryHandling, ChangeCursor, ChangeHotspotLabel, ChangeCursorAndHotspotLabel, DoNothing)

/// How a hotspot that can be both used and examined shows it.
enum class LookUseCursorAction
{
    DisplayBothSideBySide,
    DisplayUseIcon,
    RightClickCyclesModes
};
ENUM_NAMES(LookUseCursorAction, DisplayBothSideBySide, DisplayUseIcon, RightClickCyclesModes)

/// The verbs of the game, and how the cursor looks.
class CursorManager : public engine::Asset
{
    REFLECT(CursorManager, engine::Asset, cursorRendering, cursorMode, uiCursorTemplate, cursorDisplay, allowMainCursor,
            lockSystemCursor, keepCursorWithinScreen, allowWalkCursor, syncWalkCursorWithInteraction, walkCursor_ID,
            addWalkPrefix, walkPrefix, addHotspotPrefix, allowInteractionCursor, allowInteractionCursorForInventory,
            cycleCursors, onlyAnimateOverHotspots, leftClickExamine, onlyWalkWhenOverNavMesh,
            onlyShowInventoryLabelOverHotspots, inventoryCursorSize, allowIconInput, waitIcon, pointerIcon, walkIcon,
            mouseOverIcon, cameraDragIcon, inventoryHandling, hotspotPrefix1, hotspotPrefix2, hotspotPrefix3,
            hotspotPrefix4, displayCountSize, displayCountFont, displayCountTextEffects, displayCountColor,
            inventoryCursorOffset, cursorIcons, unhandledCursorInteractions, passUnhandledHotspotAsParameter,
            onlyShowCursorLabelOverHotspots, allowCursorCyclingWhenPaused, lookUseCursorAction, lookCursor_ID,
            hideCursorWhenDraggingMoveables)

public:
    // --- Drawing ---

    CursorRendering cursorRendering = CursorRendering::Software;
    CursorMode cursorMode = CursorMode::Auto;          ///< this engine leaves the choice to the system
    engine::Ref<engine::SceneObject> uiCursorTemplate; ///< with EngineUI
    CursorDisplay cursorDisplay = CursorDisplay::Always;
    bool allowMainCursor = false; ///< shows `pointerIcon`; without it, the system's pointer
    bool lockSystemCursor = true; ///< when the cursor is locked
    bool keepCursorWithinScreen = true;
    bool hideCursorWhenDraggingMoveables = true;

    CursorIcon waitIcon; ///< during cutscenes
    CursorIcon pointerIcon;
    CursorIcon walkIcon;
    CursorIcon mouseOverIcon; ///< over a hotspot, when it doesn't show what can be done with it
    CursorIcon cameraDragIcon;

    bool allowWalkCursor = false;
    bool onlyWalkWhenOverNavMesh = false;            ///< only where a click would lead somewhere
    bool allowInteractionCursor = false;             ///< over a hotspot, shows what can be done with it
    bool allowInteractionCursorForInventory = false; ///< the same over an item on a menu
    bool onlyAnimateOverHotspots = false;
    LookUseCursorAction lookUseCursorAction = LookUseCursorAction::DisplayUseIcon;

    // --- Verbs, by ID unless said otherwise ---

    std::vector<std::shared_ptr<CursorIcon>> cursorIcons; ///< in the order in which the player goes through them
    bool allowIconInput = true;                           ///< the verbs have named inputs
    bool cycleCursors = false;                            ///< the second button goes to the next verb
    bool allowCursorCyclingWhenPaused = false;
    int lookCursor_ID = 0;                      ///< the verb that means examining
    int walkCursor_ID = 0;                      ///< the one that means walking, if there is one
    bool syncWalkCursorWithInteraction = false; ///< there is one
    bool leftClickExamine = false;              ///< what can't be used

    /// For hotspots that have nothing for a verb: a script for each verb, in their order.
    std::vector<engine::Ref<ActionListAsset>> unhandledCursorInteractions;
    bool passUnhandledHotspotAsParameter = false; ///< to those scripts

    // --- What a click would do, in words ---

    bool addWalkPrefix = false; ///< labels say so when no verb is chosen
    std::shared_ptr<HotspotPrefix> walkPrefix;
    bool addHotspotPrefix = false; ///< labels begin with the verb
    bool onlyShowCursorLabelOverHotspots = false;
    // "Use" an item "on" something, "Give" it "to" somebody
    std::shared_ptr<HotspotPrefix> hotspotPrefix1;
    std::shared_ptr<HotspotPrefix> hotspotPrefix2;
    std::shared_ptr<HotspotPrefix> hotspotPrefix3;
    std::shared_ptr<HotspotPrefix> hotspotPrefix4;

    // --- The selected item ---

    InventoryHandling inventoryHandling = InventoryHandling::ChangeCursor;
    bool onlyShowInventoryLabelOverHotspots = false;
    float inventoryCursorSize = 0.06f;     ///< of the width of the game's picture
    engine::Vector2 inventoryCursorOffset; ///< in pixels
    // How many the player has of it
    float displayCountSize = 1.6f; ///< percent of the width
    engine::Ref<engine::Font> displayCountFont;
    TextEffects displayCountTextEffects = TextEffects::None;
    engine::Color displayCountColor = engine::Color::White;

    CursorManager();

    /// None, or an empty text, when there is no such verb.
    CursorIcon* GetCursorIconFromID(int iconID) const;
    std::string GetLabelFromID(int iconID, int languageNumber) const;
    /// The place of the last verb with that ID in the list; 0 when there is none.
    int GetIntFromID(int iconID) const;
    std::vector<int> GetIDArray() const; ///< in their order
    /// "0: Use", for those who choose one.
    std::vector<std::string> GetLabelsArray(bool includeNone) const;

    /// Whether verbs have scripts of their own, for hotspots that have none for them.
    bool AllowUnhandledIcons() const;
    ActionListAsset* GetUnhandledInteraction(int iconID) const;

    // Of the selected item
    bool DoesItemChangeCursor() const;
    bool DoesItemChangeLabel() const;
    engine::GuiStyle GetDisplayCountStyle() const; ///< of the number that the player has
};

} // namespace Vel
