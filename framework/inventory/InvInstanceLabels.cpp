/*
 * Puts together the texts that name a stack: its label, the verb before it, and the half sentence
 * for using or giving it. GetFullLabel joins the result of GetLabelPrefix with the label, while
 * GetLabelPrefix takes its words from the selected stack, the cursor or the open interaction menu.
 * So the text of one stack can come partly from another, through GetHotspotPrefixLabel. Nothing
 * here changes the stack, but the results depend on the selection, the cursor and the menu at the
 * time of the call.
 */
#include "engine/core/Text.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/HotspotPrefix.h"
#include "interaction/hotspots/InteractionCycle.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvCombineInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvInteraction.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"

namespace Vel
{

std::string InvInstance::GetLabel(int languageNumber) const
{
    // The override is returned as it is for every language, so it isn't translated here.
    if (!overrideLabel.empty()) return overrideLabel;
    return invItem ? invItem->GetLabel(languageNumber) : std::string();
}

std::string InvInstance::ItemLabel() const
{
    return GetLabel(Options::GetLanguage());
}

std::string InvInstance::GetLabelBehind(const std::string& prefix, int languageNumber) const
{
    const std::string label = GetLabel(languageNumber);
    // With an empty prefix the label opens the sentence and keeps its capitals.
    const bool isLowerCase = invItem && invItem->canBeLowerCase && !prefix.empty();
    return AdvGame::CombineLanguageString(prefix, isLowerCase ? engine::ToLower(label) : label, languageNumber);
}

std::string InvInstance::GetFullLabel(int languageNumber) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (KickStarter::stateHandler()->IsOnlyTalking() || !KickStarter::runtimeInventory()->showHoverLabel) return {};

    const std::string label = GetLabel(languageNumber);
    // When it is selected itself, the prefix could be made from its own label, as in "Use key on
    // key", so the bare label is returned.
    if (IsSelected() && !settings.ShowHoverInteractionInHotspotLabel()) return label;

    return AdvGame::CombineLanguageString(GetLabelPrefix(languageNumber), label, languageNumber);
}

std::string InvInstance::GetLabelPrefix(int languageNumber, int cursorID) const
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    const PlayerCursor* cursor = KickStarter::playerCursor();
    const InvInstance* selected = KickStarter::runtimeInventory()->selectedInstance.get();

    // A negative ID stands for the cursor of the moment. Without a player cursor it stays negative
    // and is passed on like that.
    if (cursorID < 0 && cursor) cursorID = cursor->GetSelectedCursorID();
    // A selected stack goes before any verb, and is asked before `addHotspotPrefix`, so its text
    // appears even where verbs are switched off.
    if (IsValid(selected) && cursorManager->DoesItemChangeLabel())
        return selected->GetHotspotPrefixLabel(languageNumber, true);
    if (!cursorManager->addHotspotPrefix) return {};

    const SettingsManager& settings = *KickStarter::settingsManager();
    switch (settings.interactionMethod)
    {
    case Vel_InteractionMethod::ContextSensitive: return {};
    case Vel_InteractionMethod::ChooseHotspotThenInteraction:
        // Only this way of choosing takes the verb from the menu; the others leave the switch and
        // use the label of the cursor ID.
        if (settings.SelectInteractionMethod() != SelectInteractions::CyclingMenuAndClickingHotspot) break;
        return GetCycledPrefix(languageNumber);
    case Vel_InteractionMethod::ChooseInteractionThenHotspot:
    case Vel_InteractionMethod::CustomScript: break;
    }
    return cursorManager->GetLabelFromID(cursorID, languageNumber);
}

/// Of the interaction that the player has gone to on a menu.
std::string InvInstance::GetCycledPrefix(int languageNumber) const
{
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    const int index = interaction ? interaction->InteractionIndex() : -1;
    if (index < 0 || !KickStarter::playerMenus()->interactionMenuIsOn) return {};

    // The index covers the enabled verbs first. Only when it names none of them are the
    // combinations looked at.
    if (const InvInteraction* verb = RecordAt(enabledInteractions, index))
        return KickStarter::cursorManager()->GetLabelFromID(verb->IconID(), languageNumber);

    const int match = GetCycle(0).GetItem(index);
    const InvCombineInteraction* combination = RecordAt(enabledCombineInteractions, match);
    if (!combination) return {};

    const auto other = KickStarter::runtimeInventory()->GetInstance(combination->combineID);
    return other ? other->GetHotspotPrefixLabel(languageNumber) : std::string();
}

std::string InvInstance::GetHotspotPrefixLabel(int languageNumber, bool canGive) const
{
    const CursorManager* cursor = KickStarter::cursorManager();
    const std::string label = GetLabel(languageNumber);

    const auto textOf = [=](const HotspotPrefix* prefix)
    { return prefix ? prefix->GetLabel(languageNumber) : std::string(); };

    std::string before, after;
    // Giving goes before the item's own wording: `overrideUseSyntax` counts only when the stack is
    // not being given, or the caller doesn't allow giving.
    if (canGive && selectItemMode == Vel::SelectItemMode::Give)
    {
        before = textOf(cursor->hotspotPrefix3.get());
        after = textOf(cursor->hotspotPrefix4.get());
    }
    else if (invItem && invItem->overrideUseSyntax)
    {
        before = textOf(&invItem->hotspotPrefix1);
        after = textOf(&invItem->hotspotPrefix2);
    }
    else
    {
        before = textOf(cursor->hotspotPrefix1.get());
        after = textOf(cursor->hotspotPrefix2.get());
    }

    if (before.empty()) return after.empty() ? label : after;
    // A single space as the first part means that the name comes first. With " " and "on", a key
    // gives its label followed by "on", and keeps its capitals because it opens the text.
    if (before == " " && !after.empty()) return AdvGame::CombineLanguageString(label, after, languageNumber);

    const std::string name = invItem && invItem->canBeLowerCase ? engine::ToLower(label) : label;
    if (after.empty()) return AdvGame::CombineLanguageString(before, name, languageNumber);

    // With "Use", "Key" and "on" this gives "Use key on" if the item can be lower case, otherwise
    // "Use Key on". The order is the same for every language.
    return before + " " + name + " " + after;
}

} // namespace Vel
