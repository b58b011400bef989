/*
 * Looks up verbs by ID and answers questions about the cursor settings. The order of the verb list
 * matters, because the scripts for unhandled verbs sit in a parallel list and are matched by
 * position, not by ID. Verb entries may be null, and the lookups written out here step over them.
 * Rules that depend on how the player interacts are read from the settings manager at each call.
 */
#include "interaction/cursor/CursorManager.h"
#include "camera/MainCamera.h"
#include "engine/graphics/Font.h"
#include "engine/gui/GuiStyle.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelScreen.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::CursorManager)

namespace Vel
{

// The prefixes are made here with default texts, so a new manager has no null ones.
CursorManager::CursorManager()
    : walkPrefix(std::make_shared<HotspotPrefix>("Walk to")),
      hotspotPrefix1(std::make_shared<HotspotPrefix>("Use")),
      hotspotPrefix2(std::make_shared<HotspotPrefix>("on")),
      hotspotPrefix3(std::make_shared<HotspotPrefix>("Give")),
      hotspotPrefix4(std::make_shared<HotspotPrefix>("to"))
{
}

CursorIcon* CursorManager::GetCursorIconFromID(int iconID) const
{
    return FindRecord(cursorIcons, &CursorIcon::id, iconID);
}

std::string CursorManager::GetLabelFromID(int iconID, int languageNumber) const
{
    CursorIcon* icon = GetCursorIconFromID(iconID);
    return icon ? icon->GetLabel(languageNumber) : std::string();
}

// An unknown ID gives the same 0 as the first verb, so check with GetCursorIconFromID where the
// difference matters.
int CursorManager::GetIntFromID(int iconID) const
{
    int position = 0;
    for (int index = 0; index < std::ssize(cursorIcons); ++index)
    {
        if (cursorIcons[index] && cursorIcons[index]->id == iconID) position = index;
    }
    return position;
}

std::vector<int> CursorManager::GetIDArray() const
{
    std::vector<int> IDs;
    for (const auto& icon : cursorIcons)
    {
        if (icon) IDs.push_back(icon->id);
    }
    // Ascending by ID, whatever the order in which the player goes through the verbs.
    std::ranges::sort(IDs);
    return IDs;
}

std::vector<std::string> CursorManager::GetLabelsArray(bool includeNone) const
{
    std::vector<std::string> labels;
    // This entry shifts the others by one, so a chosen position is then one more than without it.
    // Null verbs are left out and shift positions too.
    if (includeNone) labels.emplace_back("(None)");
    for (const auto& icon : cursorIcons)
    {
        if (icon) labels.push_back(std::to_string(icon->id) + ": " + icon->label);
    }
    return labels;
}

bool CursorManager::AllowUnhandledIcons() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (settings->ChoosesVerbFirst()) return true;

    // When the hotspot is chosen first, both must hold: the player doesn't go through cursors, and
    // the icons don't hide by themselves.
    return settings->ChoosesHotspotFirst() && !settings->GoesThroughCursors() && !settings->autoHideInteractionIcons;
}

ActionListAsset* CursorManager::GetUnhandledInteraction(int iconID) const
{
    if (!AllowUnhandledIcons()) return nullptr;

    // Null verbs still count towards the position, which keeps both lists in step. If an ID occurs
    // twice the first one wins, whereas GetIntFromID takes the last.
    const auto icon = std::ranges::find_if(cursorIcons, [&](const auto& verb) { return verb && verb->id == iconID; });
    const auto index = static_cast<std::size_t>(icon - cursorIcons.begin());
    // The list of scripts may be shorter than that of verbs; a verb beyond its end has no script.
    return icon != cursorIcons.end() && index < unhandledCursorInteractions.size()
               ? unhandledCursorInteractions[index].Get()
               : nullptr;
}

// Changing both cursor and label counts as yes here and in DoesItemChangeLabel, while DoNothing is
// no in both.
bool CursorManager::DoesItemChangeCursor() const
{
    return inventoryHandling == InventoryHandling::ChangeCursor ||
           inventoryHandling == InventoryHandling::ChangeCursorAndHotspotLabel;
}

bool CursorManager::DoesItemChangeLabel() const
{
    return inventoryHandling == InventoryHandling::ChangeHotspotLabel ||
           inventoryHandling == InventoryHandling::ChangeCursorAndHotspotLabel;
}

engine::GuiStyle CursorManager::GetDisplayCountStyle() const
{
    const MainCamera* camera = KickStarter::mainCamera();
    const float width =
        camera ? camera->GetPlayableScreenArea(false, false).width : static_cast<float>(VelScreen::width());
    engine::GuiStyle style;
    style.font = displayCountFont;
    // The size is a percentage, rounded down to whole pixels: 1.6 on a width of 1920 gives 30.72
    // and so 30.
    style.size = std::floor(width * displayCountSize / 100);
    style.color = displayCountColor;
    style.anchor = engine::TextAnchor::Center;
    return style;
}

} // namespace Vel
