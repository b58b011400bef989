/*
 * Decides what picture, sound and text an inventory box gives each slot, for a linked canvas as
 * well as for the framework's own GUI pass. PreDisplay writes into a canvas slot, while Display
 * draws with the style it is handed, and both split on ShowsItems: item slots go by GetInstance,
 * the others by a document or objective. The settings and the selected, hovered and highlighted
 * instances in RuntimeInventory steer the result. Texts that FindText builds come back through
 * ShownText when the GUI pass draws.
 */
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Button.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/hotspots/Hotspot.h"
#include "inventory/Document.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/Objective.h"
#include "inventory/ObjectiveInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/elements/MenuInventoryBox.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"

namespace Vel
{

engine::Texture* MenuInventoryBox::GetEmptySlotTexture() const
{
    return ShowsDocuments() ? nullptr : emptySlotTexture.Get();
}

engine::Texture* MenuInventoryBox::GetTexture(const InvInstance& invInstance, bool isActive) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    engine::Texture* texture = nullptr;
    // A box that shows one item keeps the plain picture, whether or not that item is selected or
    // hovered.
    if (ShowsOneItem()) return invInstance.Tex();
    if (!ItemIsSelected(&invInstance))
        texture = isActive && settings.activeWhenHover ? invInstance.ActiveTex() : invInstance.Tex();
    else if (settings.selectInventoryDisplay == SelectInventoryDisplay::ShowSelectedGraphic)
        texture = invInstance.SelectedTex();
    else if (settings.selectInventoryDisplay == SelectInventoryDisplay::ShowHoverGraphic)
        texture = invInstance.ActiveTex();
    // The picture is still null when the chosen graphic is missing, or when the item is selected
    // and the settings name neither graphic. A stack held in part under HideFromMenu comes here
    // that way, so it falls back to the plain picture.
    return texture ? texture : invInstance.Tex();
}

engine::AudioClip* MenuInventoryBox::GetHoverSound(int slot) const
{
    // Silence needs an item box, an empty slot and the option turned off. A slot with a document
    // or objective goes on to the base sound.
    const bool isSilent = !hoverSoundOverEmptySlots && ShowsItems() && !GetInstance(slot);
    return isSilent ? nullptr : MenuItemListElement::GetHoverSound(slot);
}

// --- On the canvas ---

void MenuInventoryBox::PreDisplay(int slot, int language, bool isActive)
{
    MenuItemListElement::PreDisplay(slot, language, isActive);
    UISlot* uiSlot = GetUISlot(slot);
    if (!uiSlot) return;

    // In a text-only box the image of the canvas slot is left as it is.
    if (ShowsItems()) PreDisplayItem(*uiSlot, slot, isActive);
    else if (displayType != ConversationDisplayType::TextOnly) uiSlot->SetImage(FindPicture(slot));
}

void MenuInventoryBox::PreDisplayItem(UISlot& uiSlot, int slot, bool isActive)
{
    const auto item = GetInstance(slot);
    // The item is null for an empty slot, so what follows tests it before each use.
    const bool isHidden = ItemIsHidden(item.get());
    // This comes after the base PreDisplay, so the text of a hidden item is blanked last.
    if (isHidden) uiSlot.SetText({});

    // Once the box is invisible and its hide style clears the content, setting a picture here
    // would fill the slot again.
    const bool isCleared = !IsVisible() && uiHideStyle == UIHideStyle::ClearContent;
    if (displayType != ConversationDisplayType::TextOnly && !isCleared)
    {
        // Hidden and empty slots are treated alike from here on: no picture, no active picture and
        // a highlight of 0.
        const InvInstance* shown = isHidden ? nullptr : item.get();
        const bool isLit = shown && !ShowsOneItem();
        uiSlot.SetImage(shown ? GetTexture(*shown, isActive) : nullptr);
        uiSlot.SetHighlight(shown ? shown->ActiveTex() : nullptr,
                            isLit ? KickStarter::runtimeInventory()->GetHighlight(*shown) : 0);
    }
    // SelectActiveItem uses the instance without a test, so it is called for filled slots only. A
    // hidden item counts as filled here, as the test is on item and not on shown.
    if (item) SelectActiveItem(slot);
}

/// While the player goes through the interactions, the selection follows.
void MenuInventoryBox::SelectActiveItem(int slot) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    engine::Selectable* button = GetSelectable(slot);
    // A button that is already selected is left alone, so Select isn't repeated on later calls.
    if (inventoryBoxType != Vel_InventoryBoxType::HotspotBased || !parentMenu || !button || button->IsSelected() ||
        settings.SelectInteractionMethod() != SelectInteractions::CyclingMenuAndClickingHotspot)
        return;

    const int itemID = GetInstance(slot)->itemID;
    const InvInstance* hovered = KickStarter::runtimeInventory()->hoverInstance.get();
    // With active button ID 4 on the menu's hotspot, the slot holding item 4 is selected. The
    // hovered item can do the same, but only with multiple inventory interactions.
    const bool isOfHotspot = parentMenu->forHotspot && parentMenu->forHotspot->GetActiveInvButtonID() == itemID;
    const bool isOfItem = settings.InventoryInteractions() == InventoryInteractions::Multiple &&
                          InvInstance::IsValid(hovered) && hovered->GetActiveInvButtonID() == itemID;
    if (isOfHotspot || isOfItem) button->Select();
}

// --- Texts ---

std::string MenuInventoryBox::GetLabel(int slot, int language) const
{
    if (!ShowsItems())
    {
        const std::string text = GetTitle(slot, language);
        // The place in the whole list is offset + slot: with offset 5, slot 2 is entry 7. An empty
        // title is returned without a number, so an unused slot doesn't show a bare index.
        return text.empty() ? text : AddIndexNumber(text, indexPrefixDisplay, offset + slot, slot);
    }
    const auto item = GetInstance(slot);
    // The label has the name without the count; FindText below adds the count through GetItemText.
    return item ? AddIndexNumber(item->GetLabel(language), indexPrefixDisplay, offset + slot, slot) : std::string();
}

std::string MenuInventoryBox::FindText(int slot, int language)
{
    const auto item = ShowsItems() ? GetInstance(slot) : nullptr;
    // Documents, objectives and empty slots take the text of the base class.
    if (!item) return MenuItemListElement::FindText(slot, language);
    return AddIndexNumber(GetItemText(item.get(), language), indexPrefixDisplay, offset + slot, slot);
}

std::string MenuInventoryBox::GetHotspotLabelOverride(int slot, int language) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    if (uiSlot && !uiSlot->CanOverrideHotspotLabel()) return {};
    if (!ShowsItems())
    {
        // Where the slot shows more than an icon, its title goes to the hotspot label only if
        // updateHotspotLabelWhenHover asks for it.
        const bool isShown = displayType == ConversationDisplayType::IconOnly || updateHotspotLabelWhenHover;
        return isShown ? GetLabel(slot, language) : std::string();
    }
    const auto item = GetInstance(slot);
    if (!item) return {};
    return inventoryBoxType == Vel_InventoryBoxType::HotspotBased ? GetLabelOfMenu(*item, language)
                                                                  : GetLabelOfItem(*item, language);
}

/// What using the item on the subject of its menu would be.
std::string MenuInventoryBox::GetLabelOfMenu(const InvInstance& item, int language) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const bool isCycled =
        settings.ChoosesHotspotFirst() && settings.SelectInteractionMethod() != SelectInteractions::ClickingMenu;
    if (isCycled || !parentMenu) return {};

    const InvInstance* menuItem = parentMenu->forInvInstance.get();
    const bool isOfItem = InvInstance::IsValid(menuItem);
    // Without prefixes the label is the name of the menu's item, and a menu opened for a hotspot
    // gives an empty text.
    if (!KickStarter::cursorManager()->addHotspotPrefix) return isOfItem ? menuItem->GetLabel(language) : std::string();

    const std::string prefix = item.GetHotspotPrefixLabel(language, true);
    // A valid item of the menu comes before its hotspot, should both be set.
    if (isOfItem) return menuItem->GetLabelBehind(prefix, language);
    return parentMenu->forHotspot ? parentMenu->forHotspot->GetNameBehind(prefix, language) : std::string();
}

std::string MenuInventoryBox::GetLabelOfItem(const InvInstance& item, int language)
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const CursorManager& cursorManager = *KickStarter::cursorManager();
    const std::string name = item.GetLabel(language);

    const InvInstance* selected = KickStarter::runtimeInventory()->selectedInstance.get();
    // Both ways through this block return, so the verb prefixes further down apply only while no
    // item is selected.
    if (InvInstance::IsValid(selected))
    {
        const bool isItself = selected == &item;
        // The selected item isn't combined with itself: over its own slot the plain name is given,
        // over another the prefix of the selected one goes in front.
        if (cursorManager.DoesItemChangeLabel())
            return isItself ? name : item.GetLabelBehind(selected->GetHotspotPrefixLabel(language), language);

        // The cursor doesn't change labels here, so the name is dropped just for the selected item
        // that the settings take out of the menu.
        const bool isHidden = settings.selectInventoryDisplay == SelectInventoryDisplay::HideFromMenu;
        return isItself && isHidden ? std::string() : name;
    }
    const bool choosesVerbs = settings.ChoosesVerbFirst() || settings.ChoosesHotspotFirst();
    if (!choosesVerbs || !cursorManager.addHotspotPrefix) return name;

    const bool isCycled = settings.ChoosesHotspotFirst() &&
                          settings.SelectInteractionMethod() != SelectInteractions::ClickingMenu &&
                          settings.InventoryInteractions() == InventoryInteractions::Multiple;
    // When interactions are cycled, the prefix comes from the item itself and not from the cursor.
    if (isCycled) return item.GetLabelBehind(item.GetLabelPrefix(language), language);

    const PlayerCursor* cursor = KickStarter::playerCursor();
    // A negative index means that no cursor is chosen, so there is no verb to put in front. The
    // index is what is tested, while the label is looked up by ID.
    if (!cursor || cursor->GetSelectedCursor() < 0) return name;
    return item.GetLabelBehind(cursorManager.GetLabelFromID(cursor->GetSelectedCursorID(), language), language);
}

// --- Where the framework draws it ---

void MenuInventoryBox::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuItemListElement::Display(style, slot, zoom, isActive);
    if (ShowsItems()) DisplayItem(style, slot, zoom, isActive);
    else DisplayDocument(style, slot, zoom, isActive);
}

void MenuInventoryBox::DisplayDocument(engine::GuiStyle& style, int slot, float zoom, bool isActive) const
{
    const engine::Rect place = GetSlotRectRelative(slot);
    const Document* document = GetDocument(slot);
    // The style is the caller's, so the colour set here also applies to whatever is drawn with it
    // afterwards.
    if (markAlreadyRead && document && KickStarter::runtimeDocuments()->HasBeenRead(document))
        style.color = isActive ? alreadyReadFontHighlightedColour : alreadyReadFontColour;

    if (displayType == ConversationDisplayType::TextOnly) return DrawText(place, ShownText(slot), style, zoom);

    // The picture is drawn before the box and so lies beneath it, the other way round from
    // DisplayItem.
    if (const engine::Texture* picture = FindPicture(slot)) engine::gui.DrawTexture(ZoomRect(place, zoom), picture);
    DrawBox(place, style, zoom);
}

void MenuInventoryBox::DisplayItem(engine::GuiStyle& style, int slot, float zoom, bool isActive) const
{
    const engine::Rect place = GetSlotRectRelative(slot);
    const auto item = GetInstance(slot);
    if (ItemIsHidden(item.get())) return;
    if (item && displayType == ConversationDisplayType::TextOnly) return DrawText(place, ShownText(slot), style, zoom);
    // An empty slot of a text-only box ends here too, with nothing drawn by this method.
    if (displayType != ConversationDisplayType::IconOnly) return;

    if (!item)
    {
        const bool showsEmpty =
            KickStarter::settingsManager()->canReorderItems || uiHideStyle == UIHideStyle::ClearContent;
        // The background stays only if empty slots can show and are to be highlighted. With
        // canReorderItems on but highlightEmptySlots off, it is removed and DrawBox adds nothing
        // visible; the empty-slot picture is drawn either way.
        if (!showsEmpty || !highlightEmptySlots) style.background = nullptr;
        DrawBox(place, style, zoom);
        return DrawPicture(place, emptySlotTexture, zoom);
    }
    // The box has to come first: DrawBox takes the background out of the style, so the text drawn
    // last doesn't cover the picture with a second box.
    DrawBox(place, style, zoom);
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    // This compares instances, so another stack of the same item isn't drawn as highlighted.
    if (item == inventory.highlightInstance && item->ActiveTex() && !ShowsOneItem())
        inventory.DrawHighlighted(ZoomRect(place, zoom));
    else DrawPicture(place, GetTexture(*item, isActive), zoom);
    DrawText(place, ShownText(slot), style, zoom);
}

engine::Texture* MenuInventoryBox::FindPicture(int slot) const
{
    if (ShowsItems()) return MenuItemListElement::FindPicture(slot);
    if (const Document* document = GetDocument(slot)) return document->texture;

    const auto objective = GetObjective(slot);
    // The slot may hold no objective, or one without a linked record; both give no picture.
    return objective && objective->linkedObjective ? objective->linkedObjective->texture.Get() : nullptr;
}

} // namespace Vel
