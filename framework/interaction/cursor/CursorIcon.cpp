/*
 * Gives a cursor picture an identity as a verb: an ID, a label, its translation and an input name.
 * Labels in the player's language are cached before their tokens are converted, so tokens are
 * worked out afresh on each request. The cache lasts until it is updated or cleared.
 */
#include "interaction/cursor/CursorIcon.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

REGISTER_TYPE(Vel::CursorIcon)

namespace Vel
{

CursorIcon::CursorIcon(const std::vector<int>& usedIDs) : id(FindFreeID(usedIDs))
{
    label = "Icon " + std::to_string(id + 1);
}

// The ID and the translation's line ID keep their defaults, 0 and -1; use Copy to take them over.
CursorIcon::CursorIcon(const CursorIcon& icon) : dontCycle(icon.dontCycle), label(icon.label)
{
    CursorIconBase::Copy(icon);
}

void CursorIcon::Copy(const CursorIcon& icon, bool includeTranslation)
{
    label = icon.label;
    id = icon.id;
    dontCycle = icon.dontCycle;
    if (includeTranslation) lineID = icon.lineID;
    CursorIconBase::Copy(icon);
    // The base class clears caches only when the texture changes, so the old label must be dropped
    // here.
    cachedLabel.clear();
}

std::string CursorIcon::GetButtonName() const
{
    // Spaces are removed: "Look at" gives "Icon_Lookat", and an empty label with ID 3 gives
    // "Icon_3".
    return "Icon_" + (label.empty() ? std::to_string(id) : engine::ReplaceAll(label, " ", ""));
}

std::string CursorIcon::GetLabel(int languageNumber)
{
    if (languageNumber != Options::GetLanguage()) return AdvGame::ConvertTokens(Translate(languageNumber));

    if (cachedLabel.empty()) UpdateLabel(languageNumber);
    return AdvGame::ConvertTokens(cachedLabel);
}

void CursorIcon::UpdateLabel(int languageNumber)
{
    cachedLabel = Translate(languageNumber);
}

std::string CursorIcon::Translate(int languageNumber) const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return languages->GetTranslation(label, lineID, languageNumber, Vel_TextType::CursorIcon);
}

void CursorIcon::ClearCache()
{
    cachedLabel.clear();
    CursorIconBase::ClearCache();
}

} // namespace Vel
