#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/resources/Asset.h"
#include <memory>
#include <vector>

namespace Vel
{

class ActionListAsset;
class CursorIcon;
class HotspotPrefix;

enum class CursorRendering
{
    Software,
    Hardware,
    EngineUI
};
ENUM_NAMES(CursorRendering, Software, Hardware, EngineUI)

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
    REFLECT(CursorManager, engine::Asset, cursorRendering, allowMainCursor, lockSystemCursor, allowWalkCursor,
            addWalkPrefix, walkPrefix, addHotspotPrefix, leftClickExamine, onlyShowInventoryLabelOverHotspots,
            allowIconInput, inventoryHandling, cursorIcons, unhandledCursorInteractions,
            passUnhandledHotspotAsParameter, onlyShowCursorLabelOverHotspots, lookUseCursorAction, lookCursor_ID)

public:
    CursorRendering cursorRendering = CursorRendering::Software;
    bool allowMainCursor = false;
    bool lockSystemCursor = true;
    bool allowWalkCursor = false;
    bool addWalkPrefix = false; ///< labels say so when no verb is chosen
    std::shared_ptr<HotspotPrefix> walkPrefix;
    bool addHotspotPrefix = false; ///< labels begin with the verb
    bool leftClickExamine = false; ///< what can't be used
    bool onlyShowInventoryLabelOverHotspots = false;
    bool allowIconInput = true; ///< the verbs have named inputs
    InventoryHandling inventoryHandling = InventoryHandling::ChangeCursor;
    std::vector<std::shared_ptr<CursorIcon>> cursorIcons;
    std::vector<engine::Ref<ActionListAsset>> unhandledCursorInteractions; ///< of the verbs, in their order
    bool passUnhandledHotspotAsParameter = false;                          ///< to those scripts
    bool onlyShowCursorLabelOverHotspots = false;
    LookUseCursorAction lookUseCursorAction = LookUseCursorAction::DisplayUseIcon;
    int lookCursor_ID = 0; ///< the verb that means examining

    CursorManager();

    /// None, or an empty text, when there is no such verb.
    CursorIcon* GetCursorIconFromID(int iconID) const;
    std::string GetLabelFromID(int iconID, int languageNumber) const;

    /// Whether verbs have scripts of their own, for hotspots that have none for them.
    bool AllowUnhandledIcons() const;
    ActionListAsset* GetUnhandledInteraction(int iconID) const;
};

} // namespace Vel
