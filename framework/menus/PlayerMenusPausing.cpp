/*
 * Part of PlayerMenus that decides when menus block play or saving and runs the menus tied to
 * cutscenes, hotspots, items and subtitles. Game state changes arrive through the enter and exit
 * handlers, which set a cutscene flag and then refresh the menus that aren't off. Interaction
 * menus are opened by a routine that may last several frames, because a menu already showing for
 * something else must fade out first. Subtitle menus that get duplicated serve as templates: each
 * line of speech gets its own copy in dupSpeechMenus, and later calls find those copies again by
 * comparing speech pointers.
 */
#include "events/EventManager.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuInput.h"
#include "menus/elements/MenuItemListElement.h"
#include "persistence/Options.h"
#include "scripting/ActionListManager.h"
#include "speech/Conversation.h"
#include "speech/Speech.h"

namespace Vel
{

// --- Pausing ---

bool PlayerMenus::ArePauseMenusOn(const Menu* excludingMenu) const
{
    const auto pauses = [&](const Menu* menu)
    { return menu && menu != excludingMenu && menu->IsEnabled() && menu->IsBlocking(); };
    return std::ranges::any_of(menus, pauses) || std::ranges::any_of(customMenus, pauses);
}

void PlayerMenus::OnEnterGameState(GameState gameState)
{
    if (gameState != GameState::Cutscene) return;

    // The flag changes before the refresh, so that anything the refresh reads from it is already
    // the new state. OnExitGameState keeps the same order.
    isInCutscene = true;
    UpdateUIInteractability();
}

void PlayerMenus::OnExitGameState(GameState gameState)
{
    if (gameState != GameState::Cutscene) return;

    isInCutscene = false;
    UpdateUIInteractability();
    // Selection comes last, once the menus have been refreshed for the end of the cutscene.
    FindFirstSelectedElement(nullptr, true);
}

void PlayerMenus::UpdateUIInteractability()
{
    ForAllMenus(
        [](Menu& menu)
        {
            if (!menu.IsOff()) menu.UpdateInteractability();
        });
}

void PlayerMenus::ForceOffAllMenus(bool onlyPausing)
{
    ForAllMenus(
        [&](Menu& menu)
        {
            if (!onlyPausing || menu.IsBlocking()) menu.ForceOff(true);
        });
}

void PlayerMenus::DiableUIInNextFrame(Menu* menu)
{
    StartRoutine(DisableUILater(menu));
}

// The menu is held by a Ref taken by value, since it may be destroyed while the routine waits.
// After the frame it is tested again: a menu that was turned on in the meantime keeps its UI.
engine::Routine PlayerMenus::DisableUILater(engine::Ref<Menu> menu)
{
    co_await engine::NextFrame();
    if (menu && menu->IsOff()) menu->DisableUI();
}

// Reasons are sought in a fixed order: conversation, then running action lists, then the manual
// lock. The first one found decides the answer, and showDebug affects only what is logged, not the
// result.
bool PlayerMenus::IsSavingLocked(const Action* actionToIgnore, bool showDebug) const
{
    const PlayerInput* input = KickStarter::playerInput();
    const auto findReason = [&]() -> std::string
    {
        const std::string conversation = "Cannot save at this time - a Conversation is active.";
        const GameState gameState = KickStarter::stateHandler()->gameState();
        if (gameState == GameState::DialogOptions)
        {
            // With gameplay allowed during conversations, dialogue options alone don't stop a
            // save. It then takes an active conversation that has an action list override or is
            // timed.
            if (!KickStarter::settingsManager()->allowGameplayDuringConversations) return conversation;

            const Conversation* active = input ? input->activeConversation.Get() : nullptr;
            if (active && active->HasActionListOverride()) return conversation;
            if (active && active->isTimed) return "Cannot save at this time - a timed Conversation is active.";
        }
        // An empty string means that no conversation stands in the way. Pausing doesn't hide one:
        // a pause menu opened over a conversation still refuses the save.
        return gameState == GameState::Paused && input && input->IsInConversation() ? conversation : std::string();
    };

    std::string reason = findReason();
    if (reason.empty())
    {
        // It gives its own reasons.
        const ActionListManager* lists = KickStarter::actionListManager();
        if (lists && lists->IsGameplayBlocked(actionToIgnore, showDebug)) return true;
        if (preventSaving) reason = "Cannot save at this time - saving has been manually locked.";
    }
    if (!reason.empty() && showDebug) VelDebug::LogWarning(reason);
    return !reason.empty();
}

// --- One menu after another ---

void PlayerMenus::CrossFade(Menu* menuTo)
{
    if (!menuTo) return;
    if (menuTo->isLocked)
        return VelDebug::Log("Cannot crossfade to menu " + menuTo->title + " as it is locked.", menuTo);
    // A menu that is already enabled is left alone, so asking twice for the same menu doesn't
    // begin a second fade.
    if (menuTo->IsEnabled()) return;

    crossFade.Begin(*menuTo, menus);
}

void PlayerMenus::OnTurnOffMenu(const Menu& menu)
{
    // Typing must not go on into a box whose menu has gone. A box in another menu stays selected.
    if (selectedInputBox && selectedInputBox->ParentMenu() == &menu) DeselectInputBox();
    crossFade.OnGone();
}

// --- Menus that offer what can be done with a hotspot or an item ---

void PlayerMenus::EnableInteractionMenus(Hotspot* hotspotFor)
{
    SetInteractionMenus(true, hotspotFor);
}

void PlayerMenus::EnableInteractionMenus(InvInstance* invInstanceFor)
{
    SetInteractionMenus(true, nullptr, invInstanceFor);
}

void PlayerMenus::EnableInteractionMenus(InvItem* itemFor)
{
    // The instance has to be owned by a shared_ptr, because SetInteractionMenus obtains its own
    // share through weak_from_this. That share keeps it alive in the routine after this local
    // pointer has gone.
    const auto invInstance = std::make_shared<InvInstance>(itemFor, 1);
    SetInteractionMenus(true, nullptr, invInstance.get());
}

void PlayerMenus::SetInteractionMenus(bool turnOn, Hotspot* hotspotFor, InvInstance* invInstanceFor)
{
    // The click that opens the menu is not meant for one of its verbs.
    PlayerInput* input = KickStarter::playerInput();
    if (turnOn && input) input->ResetMouseClick();

    // The loop walks a copy of the list and holds each menu by Ref, so turning a menu off may
    // change the list or destroy a menu without upsetting the iteration.
    for (const engine::Ref<Menu>& menu : MenuList(menus))
    {
        if (!menu || menu->appearType != AppearType::OnInteraction) continue;
        if (!turnOn)
        {
            menu->TurnOff();
            continue;
        }
        interactionMenuPauses = menu->pauseWhenEnabled;
        // An earlier swap may still be waiting for a fade. It is stopped so that it can't wake
        // later and open the menu for the previous hotspot or item.
        interactionMenuSwap.Stop();
        interactionMenuSwap = StartRoutine(
            SwapInteractionMenu(menu, hotspotFor, invInstanceFor ? invInstanceFor->weak_from_this().lock() : nullptr));
    }
    // Sent once per call, however many menus matched. A menu may still be waiting for its fade at
    // this point, so listeners can't count on it being on.
    if (turnOn) EventManager::Call_OnEnableInteractionMenus(hotspotFor, invInstanceFor);
}

engine::Routine PlayerMenus::SwapInteractionMenu(engine::Ref<Menu> menu, engine::Ref<Hotspot> hotspot,
                                                 std::shared_ptr<InvInstance> invInstance)
{
    // Without a valid item the one under the pointer is used, and without a hotspot the active
    // one. If both an item and a hotspot result, the item decides which interactions are matched.
    if (!InvInstance::IsValid(invInstance.get())) invInstance = KickStarter::runtimeInventory()->hoverInstance;
    const bool isForItem = InvInstance::IsValid(invInstance.get());
    if (!hotspot && KickStarter::playerInteraction()) hotspot = KickStarter::playerInteraction()->GetActiveHotspot();

    const bool isForAnother =
        (isForItem && invInstance != menu->forInvInstance) || (hotspot && hotspot.Get() != menu->forHotspot.Get());
    // Only a menu showing for something else is turned off first. One that already belongs to this
    // item or hotspot goes straight on to be matched again, unless it is in the middle of a fade.
    if (isForAnother) menu->TurnOff();
    while (menu && menu->IsFading())
        co_await engine::NextFrame();
    // Frames may have passed, and the menu may have been destroyed in them.
    if (!menu) co_return;

    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->ResetInteractionIndex();
    const bool includeInventory = KickStarter::settingsManager()->cycleInventoryCursors;
    // Matching comes before TurnOn, so the menu opens with the interactions of its new subject and
    // not those of the last one.
    if (isForItem) menu->MatchInteractions(invInstance.get(), includeInventory);
    else if (hotspot) menu->MatchInteractions(hotspot.Get(), includeInventory);
    menu->TurnOn();
}

bool PlayerMenus::AreInteractionMenusOn() const
{
    // A menu that is fading out no longer counts, though it is still enabled.
    const auto isOn = [](const Menu* menu)
    { return menu->appearType == AppearType::OnInteraction && menu->IsEnabled() && !menu->IsFadingOut(); };
    return std::ranges::any_of(menus, isOn);
}

// An item can be displayed in several menus at once. The slot under the pointer wins and ends the
// search; failing that, the last visible slot found is kept. If there is none, the label holds
// just the item, as set before the loop.
HotspotLabelData PlayerMenus::FindLabelOf(InvInstance* invInstance) const
{
    const PlayerInput* input = KickStarter::playerInput();
    HotspotLabelData labelData;
    labelData.SetData(invInstance, {});
    for (Menu* menu : AllMenus())
    {
        if (!menu->IsEnabled() || menu->appearType == AppearType::OnInteraction) continue;
        for (const auto& element : menu->elements)
        {
            const auto* items = engine::Cast<MenuItemListElement>(element.get());
            const int slot = items && items->IsVisible() ? items->GetItemSlot(invInstance) : -1;
            // Slots run from 0 to numSlots - 1. With 4 slots, an item reported at 4 or beyond
            // isn't on display and is passed over, as is -1 for an item that isn't in the list.
            if (slot < 0 || slot >= items->numSlots) continue;

            labelData.SetData(element.get(), slot, invInstance,
                              element->GetHotspotLabelOverride(slot, Options::GetLanguage()));
            if (input && menu->IsPointerOverSlot(*element, slot, input->GetInvertedMouse())) return labelData;
        }
    }
    return labelData;
}

bool PlayerMenus::IsCyclingInteractionMenu() const
{
    return interactionMenuIsOn && KickStarter::settingsManager()->SelectInteractionMethod() ==
                                      SelectInteractions::CyclingMenuAndClickingHotspot;
}

void PlayerMenus::DisableHotspotMenus()
{
    ForAllMenus(
        [](Menu& menu)
        {
            if (menu.appearType == AppearType::OnHotspot) menu.ForceOff();
        });
}

// --- Subtitles ---

void PlayerMenus::AssignSpeechToMenu(const std::shared_ptr<Speech>& speech)
{
    for (const Menu* menu : MenuList(menus))
    {
        const bool isShown = menu->appearType == AppearType::WhenSpeechPlays && menu->GetsDuplicated() &&
                             speech->MenuCanShow(menu) && ShowsSubtitles(*menu);
        if (!isShown) continue;

        // The menu in the list remains a template. The copy is given its speech before it is
        // shown, so that it appears with the right line and speaker.
        Menu& copy = AddMenu(dupSpeechMenus);
        copy.DuplicateInGame(*menu);
        copy.SetSpeech(speech);
        ShowCopy(copy);
    }
}

void PlayerMenus::RemoveSpeechFromMenu(const Speech* speech)
{
    for (Menu* menu : dupSpeechMenus)
    {
        // The copy lets go of its share of the speech but stays in the list. From then on a
        // duplicate has no speaker to follow and keeps its place.
        if (menu && menu->speech.get() == speech) menu->speech = nullptr;
    }
}

std::vector<Menu*> PlayerMenus::GetMenusAssignedToSpeech(const Speech* speech) const
{
    // Both lists are searched, as a menu that isn't duplicated can hold a speech too. A null
    // speech gives an empty result, not the menus without one.
    std::vector<Menu*> assigned;
    for (const MenuList* list : {&menus, &dupSpeechMenus})
    {
        for (Menu* menu : *list)
        {
            if (speech && menu && menu->speech.get() == speech) assigned.push_back(menu);
        }
    }
    return assigned;
}

void PlayerMenus::ForceOffSubtitles(SpeechMenuLimit limit)
{
    ForAllMenus([&](Menu& menu) { ForceOffSubtitles(&menu, limit); });
}

void PlayerMenus::ForceOffSubtitles(Menu* menu, SpeechMenuLimit limit)
{
    if (!menu->IsEnabled() || menu->appearType != AppearType::WhenSpeechPlays) return;
    if (limit != SpeechMenuLimit::BackgroundOnly || !menu->speech) menu->ForceOff(true);
}

} // namespace Vel
