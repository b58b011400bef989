/*
 * Shows the options of a conversation in slots and runs the one that is clicked. RecalculateSize
 * links the conversation and fills optionReferences, which the icons, colours and drawing read by
 * slot. Labels and clicks go back to the linked conversation instead, adding the scroll offset to
 * the slot. Once the conversation has ended, a menu that appears during conversations keeps its
 * last link and list, so that it can close without going blank.
 */
#include "menus/elements/MenuDialogList.h"
#include "engine/canvas/Button.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::MenuDialogList)

namespace Vel
{

MenuDialogList::MenuDialogList()
{
    slotSize = {20, 5};
    isClickable = true;
    maxSlots = 10;
    anchor = engine::TextAnchor::Left;
}

void MenuDialogList::OnDuplicated()
{
    MenuListElement::OnDuplicated();
    // MaxSlotsForOffset divides by this, so it must not be 0.
    maxSlots = std::max(maxSlots, 1);
    // Turns the flags of older data into the settings that replaced them. Each flag is cleared as
    // it is read, so a later duplicate doesn't override a mapping or prefix that was chosen since.
    if (std::exchange(fixedOption, false)) elementSlotMapping = ElementSlotMapping::FixedSlotIndex;
    if (std::exchange(showIndexNumbers, false)) indexPrefixDisplay = IndexPrefixDisplay::GlobalOrder;
}

void MenuDialogList::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuListElement::LoadEngineUI(menu, canvas, addEventListeners);
    // In the other display types, PreDisplay puts the option's icon into the slot's image.
    for (UISlot& uiSlot : uiSlots)
        uiSlot.canSetOriginalImage = displayType == ConversationDisplayType::TextOnly;
}

void MenuDialogList::OnMenuTurnOn(Menu* menu)
{
    MenuListElement::OnMenuTurnOn(menu);
    Link(FindConversation());
    // Link already goes back to the start for a different conversation, so this matters when the
    // same one is shown again.
    if (resetOffsetWhenRestart) offset = 0;
}

// --- The conversation ---

Conversation* MenuDialogList::FindConversation() const
{
    const PlayerInput* input = KickStarter::playerInput();
    // The override wins over the active conversation. Without player input there is no active one
    // to ask for, and the result is the override, even if that is null.
    return overrideConversation || !input ? overrideConversation : input->activeConversation;
}

bool MenuDialogList::IsOver() const
{
    // True when something was shown, nothing is to be shown now, and the menu belongs to
    // conversations. In a menu with another appear type, the list empties instead.
    return linkedConversation && !FindConversation() && parentMenu &&
           parentMenu->appearType == AppearType::DuringConversation;
}

void MenuDialogList::Link(Conversation* conversation)
{
    // Done even when the conversation is the same, because another list that linked it in the
    // meantime has put itself here.
    if (conversation) conversation->linkedDialogList = this;
    // Returning here keeps the scroll offset while the same conversation goes on. A different one
    // starts at its first option.
    if (conversation == linkedConversation) return;

    linkedConversation = conversation;
    offset = 0;
}

ElementSource MenuDialogList::FindSource() const
{
    ElementSource source = MenuListElement::FindSource();
    // Asks for the current conversation, not the linked one, which only follows in
    // RecalculateSize. This way a new conversation makes a different source.
    const Conversation* conversation = FindConversation();
    source.Add(conversation);
    if (!conversation) return source;

    for (const auto& option : conversation->options)
    {
        source.Add(option->CanShow());
        source.Add(option->hasBeenChosen);
    }
    return source;
}

// --- The options ---

ButtonDialog* MenuDialogList::GetDialogueOption(int slot) const
{
    // Null for a slot past the last option, which ListOptions keeps as an empty entry.
    const bool isThere = linkedConversation && linkedConversation->SlotIsAvailable(offset + slot);
    return isThere ? linkedConversation->GetOption(offset + slot) : nullptr;
}

int MenuDialogList::MaxSlotsForOffset() const
{
    // A fixed option fills a single slot and has nothing to scroll.
    if (!linkedConversation || elementSlotMapping != ElementSlotMapping::List) return 0;

    const int count = linkedConversation->GetCount();
    // With 7 options and 3 slots, the limit is 7, or else (7 + 2) / 3 * 3 = 9, the next full page.
    // In the second case the last page holds one option and two empty slots.
    return limitMaxScroll ? count : (count + maxSlots - 1) / maxSlots * maxSlots;
}

void MenuDialogList::RecalculateSize(MenuSource source)
{
    // Once the conversation is over, the link, the options and the number of slots all stay as
    // they were.
    if (!IsOver())
    {
        Link(FindConversation());
        optionReferences.clear();
        if (linkedConversation) ListOptions();
        // ListOptions may have set this already for its own use. The size of the list is what
        // counts in the end: 0 without a conversation, and at most 1 for a fixed option.
        numSlots = static_cast<int>(optionReferences.size());
        // Reads optionReferences, so it has to wait until the list is complete.
        MarkChosen();
    }
    MenuListElement::RecalculateSize(source);
}

void MenuDialogList::ListOptions()
{
    const Conversation& conversation = *linkedConversation;
    switch (elementSlotMapping)
    {
    case ElementSlotMapping::List:
        // The number of slots is set before the offset is limited, and both come before the loop,
        // since GetDialogueOption adds the offset to each slot.
        numSlots = std::min(conversation.GetCount(), maxSlots);
        LimitOffset();
        for (int slot = 0; slot < numSlots; ++slot)
            AddOption(GetDialogueOption(slot));
        break;
    case ElementSlotMapping::FixedSlotIndex:
        // As a place, optionToShow counts from 1, so 1 stands for index 0. As an ID, below, it is
        // used unchanged.
        if (conversation.SlotIsAvailable(optionToShow - 1)) AddOption(conversation.GetOption(optionToShow - 1));
        break;
    case ElementSlotMapping::FixedOptionID:
        // An option that is switched off can still be listed with showWhenDisabled, but it has to
        // exist.
        if (showWhenDisabled || conversation.OptionWithIDIsActive(optionToShow))
        {
            if (ButtonDialog* option = conversation.GetOptionWithID(optionToShow)) AddOption(option);
        }
        break;
    }
}

/// None for an empty slot.
void MenuDialogList::AddOption(ButtonDialog* option)
{
    // Takes a copy of hasBeenChosen, so the mark in the list changes with the next RecalculateSize
    // and not at the moment of the click.
    optionReferences.push_back({option, option && option->hasBeenChosen});
}

const MenuDialogList::DialogueOptionReference* MenuDialogList::GetReference(int slot) const
{
    // An empty slot counts as missing too, so callers that get a reference can use its option
    // without another check.
    const bool isThere = slot >= 0 && slot < std::ssize(optionReferences) && optionReferences[slot].Option;
    return isThere ? &optionReferences[slot] : nullptr;
}

ElementSource MenuDialogList::FindEntry(int slot) const
{
    const DialogueOptionReference* option = GetReference(slot);
    return ElementSource(option ? option->Option : engine::Ref<ButtonDialog>());
}

// --- Clicks ---

bool MenuDialogList::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() != GameState::DialogOptions) return false;
    // On an engine canvas, other mouse states are let through as well.
    if (!menu->IsEngineUI() && mouseState != MouseState::SingleClick) return false;

    // With autoRunOption off, the click only goes on to the base class.
    if (autoRunOption) RunOption(slot);
    return MenuListElement::ProcessClick(menu, slot, mouseState);
}

void MenuDialogList::RunOption(int slot)
{
    const PlayerInput* input = KickStarter::playerInput();
    // The link alone isn't enough, because it outlasts the conversation while IsOver holds. A
    // click on a closing menu must not run an option again.
    const bool isShowing =
        overrideConversation ? linkedConversation == overrideConversation : input && input->activeConversation;
    if (!linkedConversation || !isShowing) return;

    switch (elementSlotMapping)
    {
    case ElementSlotMapping::List: linkedConversation->RunOption(offset + slot, false); break;
    case ElementSlotMapping::FixedSlotIndex: linkedConversation->RunOption(optionToShow - 1, false); break;
    // Passes showWhenDisabled on, the same setting that let ListOptions show the option.
    case ElementSlotMapping::FixedOptionID: linkedConversation->RunOptionWithID(optionToShow, showWhenDisabled); break;
    }
}

// --- Showing ---

std::string MenuDialogList::GetLabel(int slot, int /*language*/) const
{
    // The conversation is no longer current, so the text already on show is given back.
    if (IsOver()) return ShownText(slot);
    if (!linkedConversation) return {};

    const bool isFixed = elementSlotMapping != ElementSlotMapping::List;
    // With an offset of 3, slot 1 stands for position 4. The prefix is given both numbers, while
    // for a fixed option they are the same.
    const int position = isFixed ? optionToShow - 1 : offset + slot;
    const auto name = [&]
    {
        if (elementSlotMapping == ElementSlotMapping::FixedOptionID)
            return linkedConversation->GetOptionNameWithID(optionToShow);
        return linkedConversation->SlotIsAvailable(position) ? linkedConversation->GetOptionName(position)
                                                             : std::string();
    };
    const std::string text = name();
    // An empty text stays empty, or else an unused slot would show a number on its own.
    return text.empty() ? text : AddIndexNumber(text, indexPrefixDisplay, position, isFixed ? position : slot);
}

std::string MenuDialogList::GetHotspotLabelOverride(int slot, int language) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    const bool isUsable = !uiSlot || uiSlot->CanOverrideHotspotLabel();
    // With icons only, the option's name can't be read in the slot, so the hotspot label gives it.
    return isUsable && displayType == ConversationDisplayType::IconOnly ? GetLabel(slot, language) : std::string();
}

void MenuDialogList::MarkChosen()
{
    if (!markAlreadyChosen) return;

    // Goes through the slots, not the options, so that slots without an option get their own
    // colour back too.
    for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
    {
        const DialogueOptionReference* option = GetReference(slot);
        if (option && option->Chosen)
            uiSlots[slot].SetColours(alreadyChosenFontColour, alreadyChosenFontHighlightedColour);
        else uiSlots[slot].RestoreColour();
    }
}

void MenuDialogList::PreDisplay(int slot, int language, bool isActive)
{
    MenuListElement::PreDisplay(slot, language, isActive);
    UISlot* uiSlot = GetUISlot(slot);
    const DialogueOptionReference* option = GetReference(slot);
    if (!uiSlot || !option || displayType == ConversationDisplayType::TextOnly) return;

    CursorIconBase* icon = option->Option->cursorIcon.get();
    // Null when the option has no icon, so that the slot doesn't keep the one of an option shown
    // there before.
    uiSlot->SetImageAsSprite(icon ? icon->GetAnimatedSprite(isActive) : nullptr);
}

void MenuDialogList::ShowUISlots(int count)
{
    // Empty slots only come at the end.
    const auto isFilled = [](const DialogueOptionReference& option) { return option.Option.Get(); };
    // On a last page with one option and two empty slots, a count of 3 becomes 1.
    MenuListElement::ShowUISlots(std::min(count, static_cast<int>(std::ranges::count_if(optionReferences, isFilled))));
}

void MenuDialogList::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuListElement::Display(style, slot, zoom, isActive);
    const DialogueOptionReference* option = GetReference(slot);
    if (!option) return;

    // Changes the caller's style, so it has to come before the text is drawn with it.
    if (markAlreadyChosen && option->Chosen)
        style.color = isActive ? alreadyChosenFontHighlightedColour : alreadyChosenFontColour;

    const engine::Rect place = GetSlotRectRelative(slot);
    if (displayType == ConversationDisplayType::TextOnly) return DrawText(place, ShownText(slot), style, zoom);

    CursorIconBase* icon = option->Option->cursorIcon.get();
    if (icon) icon->DrawAsInteraction(ZoomRect(place, zoom), isActive);
    DrawText(place, {}, style, zoom);
}

engine::Texture* MenuDialogList::FindPicture(int slot) const
{
    if (displayType == ConversationDisplayType::TextOnly) return nullptr;
    // Comes before the option's own icon, so that the size is the same for whichever option is in
    // the slot.
    if (testIcon) return testIcon;

    const DialogueOptionReference* option = GetReference(slot);
    const CursorIconBase* icon = option ? option->Option->cursorIcon.get() : nullptr;
    return icon ? icon->texture.Get() : nullptr;
}

void MenuDialogList::AutoSize()
{
    // Keeps the size of a menu that is closing.
    if (!IsOver()) MenuListElement::AutoSize();
}

} // namespace Vel
