/*
 * Looks up verbs by ID, along with their labels and their fallback scripts. The scripts are
 * matched to verbs by position in two parallel lists, and are given out only if the settings'
 * interaction method allows it.
 */
#include "interaction/CursorManager.h"
#include "engine/reflect/Register.h"
#include "interaction/CursorIcon.h"
#include "interaction/HotspotPrefix.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::CursorManager)

namespace Vel
{

CursorManager::CursorManager() : walkPrefix(std::make_shared<HotspotPrefix>("Walk to")) {}

CursorIcon* CursorManager::GetCursorIconFromID(int iconID) const
{
    return FindRecord(cursorIcons, &CursorIcon::id, iconID);
}

std::string CursorManager::GetLabelFromID(int iconID, int languageNumber) const
{
    const CursorIcon* icon = GetCursorIconFromID(iconID);
    return icon ? icon->GetLabel(languageNumber) : std::string();
}

bool CursorManager::AllowUnhandledIcons() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings) return false;
    if (settings->interactionMethod == Vel_InteractionMethod::ChooseInteractionThenHotspot) return true;

    // When the hotspot comes first, cycling verbs at the cursor or hiding the icons automatically
    // rules the fallback scripts out.
    return settings->interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction &&
           settings->SelectInteractionMethod() != SelectInteractions::CyclingCursorAndClickingHotspot &&
           !settings->autoHideInteractionIcons;
}

ActionListAsset* CursorManager::GetUnhandledInteraction(int iconID) const
{
    if (!AllowUnhandledIcons()) return nullptr;

    // An empty entry is skipped but still takes up a place. With verbs 4 and 7, ID 7 gives index
    // 1, so a script list of one entry yields null.
    const auto icon = std::ranges::find_if(cursorIcons, [&](const auto& verb) { return verb && verb->id == iconID; });
    const auto index = static_cast<std::size_t>(icon - cursorIcons.begin());
    return icon != cursorIcons.end() && index < unhandledCursorInteractions.size()
               ? unhandledCursorInteractions[index].Get()
               : nullptr;
}

} // namespace Vel
