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
    maxSlots = std::max(maxSlots, 1);
    if (std::exchange(fixedOption, false)) elementSlotMapping = ElementSlotMapping::FixedSlotIndex;
    if (std::exchange(showIndexNumbers, false)) indexPrefixDisplay = IndexPrefixDisplay::GlobalOrder;
}

void MenuDialogList::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuListElement::LoadEngineUI(menu, canvas, addEventListeners);
    for (UISlot& uiSlot : uiSlots)
        uiSlot.canSetOriginalImage = displayType == ConversationDisplayType::TextOnly;
}

void MenuDialogList::OnMenuTurnOn(Menu* menu)
{
    MenuListElement::OnMenuTurnOn(menu);

    const PlayerInput* input = KickStarter::playerInput();
    const engine::Ref<Conversation> previous = linkedConversation;
    linkedConversation = overrideConversation;
    if (!linkedConversation && input) linkedConversation = input->activeConversation;
    if (linkedConversation) linkedConversation->linkedDialogList = this;

    if (linkedConversation != previous || resetOffsetWhenRestart) offset = 0;
    LimitOffset();
}

// --- The options ---

ButtonDialog* MenuDialogList::GetDialogueOption(int slot) const
{
    const bool isThere = linkedConversation && linkedConversation->SlotIsAvailable(offset + slot);
    return isThere ? linkedConversation->GetOption(offset + slot) : nullptr;
}

int MenuDialogList::MaxSlotsForOffset() const
{
    if (!linkedConversation || elementSlotMapping != ElementSlotMapping::List) return 0;

    const int count = linkedConversation->GetCount();
    return limitMaxScroll ? count : (count + maxSlots - 1) / maxSlots * maxSlots;
}

void MenuDialogList::RecalculateSize(MenuSource source)
{
    optionReferences.clear();
    if (linkedConversation && elementSlotMapping == ElementSlotMapping::List)
    {
        numSlots = std::min(linkedConversation->GetCount(), maxSlots);
        LimitOffset();
        for (int slot = 0; slot < numSlots; ++slot)
            optionReferences.push_back(FindOption(offset + slot, slot));
    }
    else if (linkedConversation) FindFixedOption();

    numSlots = static_cast<int>(optionReferences.size());
    MarkChosen();
    MenuListElement::RecalculateSize(source);
}

std::optional<MenuDialogList::DialogueOptionReference> MenuDialogList::FindOption(int position, int slot) const
{
    const Conversation& conversation = *linkedConversation;
    if (!conversation.SlotIsAvailable(position)) return std::nullopt;

    return DialogueOptionReference{
        AddIndexNumber(conversation.GetOptionName(position), indexPrefixDisplay, position, slot),
        conversation.GetOptionIcon(position), conversation.OptionHasBeenChosen(position)};
}

void MenuDialogList::FindFixedOption()
{
    const Conversation& conversation = *linkedConversation;
    const int position = optionToShow - 1;
    if (elementSlotMapping == ElementSlotMapping::FixedSlotIndex)
    {
        if (auto option = FindOption(position, position)) optionReferences.push_back(std::move(option));
        return;
    }
    const bool isShown = conversation.OptionWithIDIsActive(optionToShow) ||
                         (showWhenDisabled && conversation.GetOptionWithID(optionToShow));
    if (!isShown) return;

    optionReferences.push_back(DialogueOptionReference{
        AddIndexNumber(conversation.GetOptionNameWithID(optionToShow), indexPrefixDisplay, position, position),
        conversation.GetOptionIconWithID(optionToShow), conversation.OptionWithIDHasBeenChosen(optionToShow)});
}

const MenuDialogList::DialogueOptionReference* MenuDialogList::GetReference(int slot) const
{
    const bool isThere = slot >= 0 && slot < std::ssize(optionReferences) && optionReferences[slot];
    return isThere ? &*optionReferences[slot] : nullptr;
}

// --- Clicks ---

bool MenuDialogList::ProcessClick(Menu* menu, int slot, MouseState mouseState)
{
    if (KickStarter::stateHandler()->gameState() != GameState::DialogOptions) return false;
    if (!menu->IsEngineUI() && mouseState != MouseState::SingleClick) return false;

    if (autoRunOption) RunOption(slot);
    return MenuListElement::ProcessClick(menu, slot, mouseState);
}

void MenuDialogList::RunOption(int slot)
{
    const PlayerInput* input = KickStarter::playerInput();
    const bool isShowing =
        overrideConversation ? linkedConversation == overrideConversation : input && input->activeConversation;
    if (!linkedConversation || !isShowing) return;

    switch (elementSlotMapping)
    {
    case ElementSlotMapping::List: linkedConversation->RunOption(offset + slot, false); break;
    case ElementSlotMapping::FixedSlotIndex: linkedConversation->RunOption(optionToShow - 1, false); break;
    case ElementSlotMapping::FixedOptionID: linkedConversation->RunOptionWithID(optionToShow, showWhenDisabled); break;
    }
}

// --- Showing ---

std::string MenuDialogList::GetLabel(int slot, int /*language*/) const
{
    const DialogueOptionReference* option = GetReference(slot);
    return option ? option->Label : std::string();
}

std::string MenuDialogList::GetHotspotLabelOverride(int slot, int language) const
{
    const UISlot* uiSlot = GetUISlot(slot);
    const bool isUsable = !uiSlot || uiSlot->CanOverrideHotspotLabel();
    return isUsable && displayType == ConversationDisplayType::IconOnly ? GetLabel(slot, language) : std::string();
}

void MenuDialogList::MarkChosen()
{
    if (!markAlreadyChosen) return;

    for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
    {
        const DialogueOptionReference* option = GetReference(slot);
        if (option && option->Chosen)
            uiSlots[slot].SetColours(alreadyChosenFontColour, alreadyChosenFontHighlightedColour);
        else uiSlots[slot].RestoreColour();
    }
}

void MenuDialogList::PreDisplay(int slot, int /*language*/, bool isActive)
{
    UISlot* uiSlot = GetUISlot(slot);
    if (!uiSlot) return;

    // Empty slots only come at the end.
    const auto isFilled = [](const auto& option) { return option.has_value(); };
    if (slot == 0)
        LimitUISlotVisibility(static_cast<int>(std::ranges::count_if(optionReferences, isFilled)), uiHideStyle);

    const DialogueOptionReference* option = GetReference(slot);
    if (!option) return;

    if (displayType != ConversationDisplayType::TextOnly)
        uiSlot->SetImageAsSprite(option->Icon ? option->Icon->GetAnimatedSprite(isActive) : nullptr);
    if (displayType != ConversationDisplayType::IconOnly) uiSlot->SetText(option->Label);
}

void MenuDialogList::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuListElement::Display(style, slot, zoom, isActive);
    const DialogueOptionReference* option = GetReference(slot);
    if (!option) return;

    if (markAlreadyChosen && option->Chosen)
        style.color = isActive ? alreadyChosenFontHighlightedColour : alreadyChosenFontColour;

    const engine::Rect place = GetSlotRectRelative(slot);
    if (displayType == ConversationDisplayType::TextOnly) return DrawText(place, option->Label, style, zoom);

    if (option->Icon) option->Icon->DrawAsInteraction(ZoomRect(place, zoom), isActive);
    DrawText(place, {}, style, zoom);
}

void MenuDialogList::AutoSize()
{
    if (displayType == ConversationDisplayType::IconOnly) MenuListElement::AutoSize(testIcon.Get());
    else MenuListElement::AutoSize("Dialogue option 0");
}

} // namespace Vel
