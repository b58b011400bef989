/*
 * Holds what a hotspot does for one verb or item, with copying, a test for designer changes, and
 * texts for players and designers. The player's label depends on the interaction type that the
 * hotspot reports for the button, while the designer's text depends on `iconID` alone.
 */
#include "interaction/hotspots/Button.h"
#include "engine/app/TypeHelp.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Interaction.h"

REGISTER_TYPE(Vel::Button)

namespace Vel
{

namespace
{

// Being a constant at namespace scope, it adds the note during static initialisation, without a
// call from elsewhere.
const bool isButtonExplained = engine::TypeHelp::AddNote(
    &Button::StaticType, "With the playerAction 'WalkTo' the interaction begins 0.6 seconds after the player has set "
                         "out, from afar; with 'setProximity', once the player is within 'proximity'.");

} // namespace

// `selectItemMode` is set separately because CopyButton leaves it alone. `stopPlayer` isn't
// assigned in either, so it keeps its initial value, true.
Button::Button(const Button& button) : Object()
{
    CopyButton(button);
    selectItemMode = button.selectItemMode;
}

// Fields are copied by hand, so a new one has to be added here or both ways of copying will miss
// it.
void Button::CopyButton(const Button& button)
{
    interaction = button.interaction;
    assetFile = button.assetFile;
    customScriptObject = button.customScriptObject;
    customScriptFunction = button.customScriptFunction;
    isDisabled = button.isDisabled;
    invID = button.invID;
    iconID = button.iconID;
    playerAction = button.playerAction;
    doubleClickDoesNotSnapPlayerToMarker = button.doubleClickDoesNotSnapPlayerToMarker;
    setProximity = button.setProximity;
    proximity = button.proximity;
    faceAfter = button.faceAfter;
    isBlocking = button.isBlocking;
    parameterID = button.parameterID;
    invParameterID = button.invParameterID;
}

bool Button::IsButtonModified() const
{
    // These tests mirror the defaults in the class, such as 1 for `proximity`, and must change
    // with them. The IDs, `selectItemMode` and `stopPlayer` don't count, so a button that differs
    // only in those passes as unmodified.
    return interaction || assetFile || customScriptObject || !customScriptFunction.empty() || isDisabled ||
           playerAction != PlayerAction::DoNothing || doubleClickDoesNotSnapPlayerToMarker || setProximity ||
           !engine::Approximately(proximity, 1) || faceAfter || isBlocking;
}

std::string Button::GetFullLabel(const Hotspot* hotspot, const InvInstance* invInstance, int language) const
{
    if (!hotspot) return {};

    std::string prefix;
    const CursorManager* cursor = KickStarter::cursorManager();
    switch (hotspot->GetButtonInteractionType(this))
    {
    case HotspotInteractionType::Examine: prefix = cursor->GetLabelFromID(cursor->lookCursor_ID, language); break;
    case HotspotInteractionType::Use:
    case HotspotInteractionType::UnhandledUse: prefix = cursor->GetLabelFromID(iconID, language); break;
    case HotspotInteractionType::Inventory:
        // Without a valid item there is no prefix to build, so the whole label is empty, not just
        // the hotspot's name.
        if (!InvInstance::IsValid(invInstance)) return {};
        prefix = invInstance->GetHotspotPrefixLabel(language);
        break;
    case HotspotInteractionType::UnhandledInventory:
    case HotspotInteractionType::NotFound: return {};
    }
    return hotspot->GetNameBehind(prefix, language);
}

std::string Button::ToString() const
{
    std::string text;
    // A negative `iconID` means that the button is for an item. With `invID` 7 and no such item,
    // the text is "Inv ID 7".
    if (iconID < 0)
    {
        const InventoryManager* inventory = KickStarter::inventoryManager();
        const InvItem* item = inventory->GetItem(invID);
        text = item ? item->label : "Inv ID " + std::to_string(invID);
    }
    else
    {
        const CursorManager* cursor = KickStarter::cursorManager();
        text = cursor->GetLabelFromID(iconID, 0);
        if (text.empty()) text = "Icon ID " + std::to_string(iconID);
    }

    // The scene's interaction comes first when both are set, so the asset's name is then left out.
    if (interaction) return text + "; " + interaction->GetName();
    return assetFile ? text + "; " + assetFile->GetName() : text;
}

} // namespace Vel
