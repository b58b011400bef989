/*
 * Builds the text that tells the player what a click on the hotspot would do: a prefix such as a
 * verb, an item phrase or a walk word, followed by the translated name. GetFullLabel() joins the
 * two, and GetLabelPrefix() picks the prefix from the selected item, the cursor, the interaction
 * method and the open menu. Names in the current language come from cachedLabel, which
 * UpdateLabel() fills. Asking for the label while a menu is open can also change how an item is
 * going to be selected.
 */
#include "engine/core/Text.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "interaction/hotspots/InteractionCycle.h"
#include "interaction/hotspots/MatchingInvInteractionData.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Vel_TextType.h"

namespace Vel
{

std::string Hotspot::GetName(int languageNumber) const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    // Only the current language is cached; any other is translated at each call.
    if (languageNumber != Options::GetLanguage())
        return languages->GetTranslation(ToString(), DisplayLineID(), languageNumber, Vel_TextType::Hotspot);

    // An empty cache counts as not yet made. cachedLabel does not carry its language, so
    // UpdateLabel() has to run again when the language changes.
    if (cachedLabel.empty()) UpdateLabel(languageNumber);
    return cachedLabel;
}

void Hotspot::UpdateLabel(int languageNumber) const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    cachedLabel = languages->GetTranslation(ToString(), DisplayLineID(), languageNumber, Vel_TextType::Hotspot);
}

void Hotspot::SetName(const std::string& newName, int newLineID)
{
    // The line ID is looked up while ToString() and DisplayLineID() still describe the old name,
    // so this must precede the assignment below. The cached label follows last, from the new
    // values.
    displayLineID = designedName.FindLineID(ToString(), DisplayLineID(), newName, newLineID);
    hotspotName = newName;
    UpdateLabel(Options::GetLanguage());
}

std::string Hotspot::GetNameBehind(const std::string& prefix, int languageNumber) const
{
    const std::string name = GetName(languageNumber);
    // Lower case is for names inside a sentence: "Door" becomes "door" behind "Use" but stays
    // "Door" when there is no prefix.
    const bool isLowerCase = canBeLowerCase && !prefix.empty();
    return AdvGame::CombineLanguageString(prefix, isLowerCase ? engine::ToLower(name) : name, languageNumber);
}

std::string Hotspot::GetFullLabel(int languageNumber, int cursorID)
{
    if (KickStarter::stateHandler()->IsOnlyTalking()) return {};

    return GetNameBehind(GetLabelPrefix(languageNumber, cursorID), languageNumber);
}

std::string Hotspot::GetLabelPrefix(int languageNumber, int cursorID)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();

    const InvInstance* item = inventory->SelectedItem() ? inventory->selectedInstance.get() : nullptr;
    // An item phrase, where the settings ask for one, goes before walk words and verbs.
    if (item && cursorManager->DoesItemChangeLabel()) return item->GetHotspotPrefixLabel(languageNumber, true);

    const bool isContextSensitive = settings->IsContextSensitive();
    int verb = cursorID;
    // Exactly -1 asks for the default, which a single interaction answers with its own verb.
    // Otherwise a negative ID is replaced by the cursor's selection, and an ID of 0 or more is
    // kept.
    if (cursorID == -1 && IsSingleInteraction() && !item && !isContextSensitive) verb = GetFirstUseIcon();
    else if (const PlayerCursor* cursor = KickStarter::playerCursor(); cursor && cursorID < 0)
        verb = cursor->GetSelectedCursorID();

    // Without a verb a click walks there, unless it uses the hotspot at once.
    const PlayerMenus* menus = KickStarter::playerMenus();
    const bool isMenuOn = menus->interactionMenuIsOn;
    const bool canWalk = cursorID < 0 && verb == -1 && !item && !isMenuOn;
    const bool isUsedAtOnce = isContextSensitive && GetFirstUseButton();
    if (canWalk && !isUsedAtOnce && cursorManager->addWalkPrefix && cursorManager->walkPrefix)
        return cursorManager->walkPrefix->GetLabel(languageNumber);

    switch (settings->interactionMethod)
    {
    // The cursor's verb is dropped here: the first runnable use icon replaces it, or -1 while an
    // item is selected or use is not provided.
    case Vel_InteractionMethod::ContextSensitive: verb = provideUseInteraction && !item ? GetFirstUseIcon() : -1; break;
    case Vel_InteractionMethod::ChooseHotspotThenInteraction:
        if (settings->selectInteractions != SelectInteractions::CyclingMenuAndClickingHotspot) break;
        if (isMenuOn) return GetPrefixOfMenu(languageNumber, !item);
        // With the menu closed no verb has been chosen yet, so only a single interaction can name
        // one.
        verb = IsSingleInteraction() ? GetFirstUseIcon() : -1;
        break;
    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
    case Vel_InteractionMethod::CustomScript: break;
    }
    return cursorManager->addHotspotPrefix ? cursorManager->GetLabelFromID(verb, languageNumber) : std::string();
}

std::string Hotspot::GetPrefixOfMenu(int languageNumber, bool canPrepareItem)
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const int index = interaction ? interaction->InteractionIndex() : -1;
    const int match = GetCycle(0).GetItem(index);

    const MatchingInvInteractionData& items = GetMatchingInvInteractionData(false);
    // Runs before the prefix setting is tested, so the item's select mode is prepared even when no
    // prefix is shown.
    if (canPrepareItem) items.SetSelectItemMode(match);
    if (!cursorManager->addHotspotPrefix) return {};

    // An index that falls on a matching item gives the item's phrase; otherwise it is taken as a
    // place in useButtons.
    if (const InvInstance* item = RecordAt(items.InvInstances(), match))
        return item->GetHotspotPrefixLabel(languageNumber, true);

    // Before anything is chosen the index is negative, and a single interaction then shows its
    // first enabled verb.
    const Button* button =
        RecordAt(useButtons, index < 0 && IsSingleInteraction() ? FindFirstEnabledInteraction() : index);
    return button ? cursorManager->GetLabelFromID(button->iconID, languageNumber) : std::string();
}

} // namespace Vel
