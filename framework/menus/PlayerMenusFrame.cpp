/*
 * Runs the menu pass of each frame: it decides from the game state, the pointer, the hotspot label
 * and the current speech which menus turn on or off, and updates the elements of those that are
 * enabled. UpdateAllMenus takes the menus through UpdateMenu, which places a menu, gives it its
 * label, moves its transition on and then settles its appearance. What the pointer is over is
 * gathered in found on the way and reaches the public flags in PublishFindings, so until then
 * those flags hold the answers of the pass before. Copies made for labels and speech live in lists
 * of their own and are destroyed once they are off outside a pause.
 */
#include "characters/Player.h"
#include "engine/canvas/Canvas.h"
#include "events/EventManager.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/HotspotUse.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "interaction/input/PlayerInput.h"
#include "inventory/Container.h"
#include "inventory/InvInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/ActionListManager.h"
#include "speech/Dialog.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"
#include <optional>

namespace Vel
{

namespace
{

/// The scene may do without lists.
bool IsGameplayBlocked()
{
    const ActionListManager* lists = KickStarter::actionListManager();
    return lists && lists->IsGameplayBlocked();
}

} // namespace

// --- Each frame. Menus, and what the pointer finds on them, may change at each step. ---

void PlayerMenus::UpdateAllMenus()
{
    // Comes before the menus are updated, so that a box already holds the typed text when its menu
    // has its turn in this pass.
    TakeTextFromScreenKeyboard();
    interactionMenuIsOn = AreInteractionMenusOn();
    const int language = Options::GetLanguage();

    RuntimeInventory* inventory = KickStarter::runtimeInventory();
    // The flag still comes from the last pass. While the pointer rests on an interaction menu, the
    // hovered item is kept, since that menu may belong to it. Otherwise it is put aside and
    // cleared, and has to be found again in this pass.
    if (!interactionMenuIsOn || !isMouseOverInteractionMenu)
    {
        const bool isHovering = InvInstance::IsValid(inventory->hoverInstance.get());
        oldHoverInstance = isHovering ? inventory->hoverInstance : nullptr;
        inventory->ClearHoverItem();
    }
    // Starts empty in each pass. The steps below set entries to true and leave the rest, so
    // without this a menu that the pointer has left would go on counting.
    found = {};
    if (const PlayerInteraction* interaction = KickStarter::playerInteraction())
        hotspotLabelData.Copy(interaction->HotspotLabelData());

    // Loops over a copy of the list, because an update may add or remove menus. An entry may be
    // null, hence the check.
    for (const engine::Ref<Menu>& menu : MenuList(menus))
    {
        if (menu) UpdateMenu(*menu, language);
    }
    // Comes after the main list, where UpdateHotspotLabel may add a copy to dupHotspotMenus. Such
    // a copy is then updated in the same pass that made it.
    UpdateCopies(dupSpeechMenus, language);
    UpdateCopies(dupHotspotMenus, language);
    for (const engine::Ref<Menu>& menu : MenuList(customMenus))
    {
        if (menu) UpdateMenu(*menu, language);
    }
    // Needs the menus in their new state, as it asks which are enabled, and must come before
    // PublishFindings, as it fills found.canKeyboardControl.
    CheckForDirectNav();
    UpdatePauseAlpha();

    PublishFindings();

    // What keys select on a canvas tells of itself.
    const bool tellsItself = hover.menu && hover.menu->IsEngineUI() &&
                             hover.menu->CanCurrentlyKeyboardControl(KickStarter::stateHandler()->gameState());
    // The exchange runs in each pass, even when no event follows, so that lastHover keeps up. An
    // element that stays under the pointer is therefore reported once and not once a frame.
    const bool isNewHover = !(std::exchange(lastHover, hover) == hover);
    if (hover.menu && isNewHover && !tellsItself)
        EventManager::Call_OnMouseOverMenuElement(hover.menu, hover.element, hover.slot);

    // Compares the item put aside at the start with what the pass found. If item A was hovered and
    // is found again, nothing is sent. If the pointer went on to B, the event carries B.
    if (oldHoverInstance != inventory->hoverInstance)
        EventManager::Call_OnInventoryHover(inventory->playerInvCollection.get(), inventory->hoverInstance.get());

    // Menus that have just come are placed before they are seen.
    const PlayerInput* input = KickStarter::playerInput();
    // UpdateMenu places a menu before it decides whether to turn it on, so a menu that came on in
    // this pass was placed while still off and needs a second turn.
    for (Menu* menu : menus)
    {
        if (menu && input) UpdateMenuPosition(*menu, input->GetInvertedMouse());
    }
}

// Hands over the four answers together at the end of a pass, so that code running in the middle of
// it does not see a half-finished result.
void PlayerMenus::PublishFindings()
{
    isMouseOverMenu = found.isOverMenu;
    isMouseOverInteractionMenu = found.isOverInteractionMenu;
    isMouseOverInventory = found.isOverInventory;
    canKeyboardControl = found.canKeyboardControl;
}

// Publishes the emptied findings at once instead of waiting for the next pass. lastHover is left
// alone, so UpdateAllMenus still compares the next hover with the one before.
void PlayerMenus::ForgetPointer()
{
    hover = {};
    found = {};
    isOverRightClickElement = false;
    PublishFindings();
}

// A reduced pass for menus shown while loading. It neither clears nor publishes the findings, and
// leaves labels, copies and the hovered item of other menus as they are.
void PlayerMenus::UpdateLoadingMenus()
{
    const int language = Options::GetLanguage();
    for (const engine::Ref<Menu>& menu : MenuList(menus))
    {
        if (menu && menu->appearType == AppearType::WhileLoading) UpdateMenu(*menu, language);
    }
}

// Updates each copy first and then destroys it if that update, or an earlier one, has left it off.
void PlayerMenus::UpdateCopies(MenuList& copies, int language)
{
    for (const engine::Ref<Menu>& menu : MenuList(copies))
    {
        if (!menu) continue;

        UpdateMenu(*menu, language);
        // A pause menu may cover a line that will go on.
        if (!menu->IsOff() || KickStarter::stateHandler()->gameState() == GameState::Paused) continue;

        // The erase works on the real list while the loop walks its own copy, so the reference to
        // the menu is still good when it is passed to DestroyMenu.
        std::erase_if(copies, [&](const auto& copy) { return copy.Get() == menu.Get(); });
        DestroyMenu(menu);
    }
}

void PlayerMenus::UpdatePauseAlpha()
{
    // Behind all that it belongs to. Where none lies on a canvas, the framework draws it.
    bool isDue = false;
    // Ends as the lowest canvas order among the menus that ask for the texture. With orders 5 and
    // 2 it is first 5, then min(5, 2) = 2. It stays empty if none of them has a canvas, and also
    // while the texture fades out, when no menu asks for it.
    std::optional<int> order;
    ForAllMenus(
        [&](Menu& menu)
        {
            if (!menu.IsEnabled() || !menu.IsBlocking() || !menu.usesPauseTexture) return;

            isDue = true;
            const engine::Canvas* canvas = menu.RuntimeCanvas();
            if (canvas) order = std::min(order.value_or(canvas->order), canvas->order);
        });

    // The step is per call and not per second: a full fade from 0 to 1 takes ten calls. The clamp
    // holds the value at either end once it is reached.
    constexpr float step = 0.1f;
    pauseAlpha = engine::Clamp01(pauseAlpha + (isDue ? step : -step));
    backdrop.Show(KickStarter::menuManager()->pauseTexture, pauseAlpha, order);
}

// The label must be set before the appearance, because UpdateOnHotspot decides by the menu's own
// label. Elements are skipped when UpdateAppearance returns false or has left the menu disabled.
void PlayerMenus::UpdateMenu(Menu& menu, int language)
{
    if (const PlayerInput* input = KickStarter::playerInput()) UpdateMenuPosition(menu, input->GetInvertedMouse());
    UpdateHotspotLabel(menu);
    menu.HandleTransition();

    if (UpdateAppearance(menu) && menu.IsEnabled()) UpdateElements(menu, language);
}

// Gives the menu the current hotspot label, or, for a menu that is duplicated per hotspot, makes a
// copy to carry it. A copy whose source is no longer the current one is turned off here, and
// UpdateCopies removes it later.
void PlayerMenus::UpdateHotspotLabel(Menu& menu)
{
    const bool isCopy = std::ranges::find(dupHotspotMenus, &menu, &engine::Ref<Menu>::Get) != dupHotspotMenus.end();
    if (menu.appearType == AppearType::OnHotspot && menu.GetsDuplicated() && hotspotLabelData.HasData())
    {
        const auto showsIt = [this](const Menu* copy)
        { return copy->hotspotLabelData.SourceMatches(hotspotLabelData); };
        // The source menu gives up its own text, since a copy shows the label in its place. If a
        // copy for the same source exists, no second one is made, however many frames the pointer
        // stays.
        menu.hotspotLabelData.ClearString();
        if (std::ranges::any_of(dupHotspotMenus, showsIt)) return;

        Menu& copy = AddMenu(dupHotspotMenus);
        copy.DuplicateInGame(menu);
        // A manual menu is not turned on or off by UpdateAppearance. The copy therefore stays
        // until its label is out of date, instead of following the rules for OnHotspot and being
        // duplicated again.
        copy.appearType = AppearType::Manual;
        copy.hotspotLabelData.Copy(hotspotLabelData);
        return ShowCopy(copy);
    }
    if (menu.appearType == AppearType::OnInteraction)
    {
        const Hotspot* hotspot = hotspotLabelData.Hotspot();
        const InvInstance* item = hotspotLabelData.InvInstance();
        // An interaction menu opened for one hotspot keeps its label while the pointer passes over
        // another. A label without hotspot or valid item belongs to no other, so it is copied as
        // usual.
        const bool isOfAnother = (hotspot && hotspot != menu.forHotspot) ||
                                 (InvInstance::IsValid(item) && item != menu.forInvInstance.get());
        if (isOfAnother) return;
    }
    // What has been destroyed would match a label that comes from nothing.
    const bool isCurrent = hotspotLabelData.HasData() && menu.hotspotLabelData.SourceMatches(hotspotLabelData);
    if (isCopy && !isCurrent) menu.TurnOff();
    else menu.hotspotLabelData.Copy(hotspotLabelData);
}

// --- When each menu shows ---

bool PlayerMenus::IsPointerInside(const Menu& menu) const
{
    // A locked cursor counts as outside, wherever it is, and so does a missing player input.
    const PlayerInput* input = KickStarter::playerInput();
    return input && !input->IsCursorLocked() && menu.IsPointInside(input->GetInvertedMouse());
}

// Menus that ignore clicks do not count, so the pointer can act on what lies behind them. Once one
// menu has been found, the test is skipped for the others.
void PlayerMenus::MarkOver(const Menu& menu)
{
    if (!found.isOverMenu && !menu.ignoreMouseClicks && IsPointerInside(menu)) found.isOverMenu = true;
}

// Returns false in one case, when UpdateInteractionMenu closes a menu because the player has left
// the vicinity of its hotspot.
bool PlayerMenus::UpdateAppearance(Menu& menu)
{
    const StateHandler& state = *KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    const GameState gameState = state.gameState();
    const bool isPaused = gameState == GameState::Paused;
    const auto show = [&](bool isDue) { isDue ? menu.TurnOn() : menu.TurnOff(); };

    switch (menu.appearType)
    {
    // Nothing is turned on or off here. Such a menu changes when other code says so.
    case AppearType::Manual:
        if (menu.IsVisible() && !menu.isLocked) MarkOver(menu);
        break;

    case AppearType::MouseOver: UpdateMouseOverMenu(menu); break;

    case AppearType::DuringConversation:
        if (menu.IsEnabled() && !menu.isLocked) MarkOver(menu);
        // Both are needed: a conversation that is running and the state in which options are on
        // offer. While a line is spoken in another state, the menu goes.
        if (input && input->IsInConversation() && gameState == GameState::DialogOptions) menu.TurnOn();
        else if (isPaused) menu.ForceOff();
        else menu.TurnOff();
        break;

    case AppearType::OnInputKey: UpdateOnInputKey(menu); break;
    case AppearType::OnInteraction: return UpdateInteractionMenu(menu);
    case AppearType::OnHotspot: UpdateOnHotspot(menu); break;
    case AppearType::WhenSpeechPlays: UpdateSubtitles(menu); break;

    case AppearType::DuringGameplay:
    {
        const bool isInGameplay = state.IsInGameplay();
        ShowDuring(menu, isInGameplay);
        if (isInGameplay) break;

        const bool isBlocked = IsGameplayBlocked() || state.EnforceCutsceneMode();
        // Leaving gameplay is not enough to turn the menu off. In a state that is neither pause
        // nor dialog options it stays until something blocks gameplay or a cutscene is enforced,
        // so a short change of state does not make it flicker.
        if (isPaused || gameState == GameState::DialogOptions || (menu.IsOn() && isBlocked)) menu.TurnOff();
        break;
    }
    case AppearType::DuringCutscene:
    {
        const bool isCutscene = gameState == GameState::Cutscene;
        ShowDuring(menu, isCutscene);
        if (isCutscene && menu.IsOn() && IsPointerInside(menu)) found.isOverMenu = true; // whatever it does with clicks
        if (isCutscene) break;

        // After the cutscene state has ended the menu stays as long as gameplay is still blocked,
        // which bridges the gap between two cutscenes of the same list.
        if (isPaused || (menu.IsOn() && !IsGameplayBlocked())) menu.TurnOff();
        break;
    }
    case AppearType::ExceptWhenPaused:
        ShowDuring(menu, !isPaused);
        if (isPaused) menu.TurnOff();
        break;

    case AppearType::DuringGameplayAndConversations:
    {
        const bool isDue = gameState == GameState::Normal || gameState == GameState::DialogOptions;
        ShowDuring(menu, isDue);
        if (isDue) break;

        // Between its two states the menu stays on until the game is paused or gameplay is
        // blocked.
        if (isPaused || (menu.IsOn() && IsGameplayBlocked())) menu.TurnOff();
        break;
    }
    case AppearType::OnContainer:
    {
        // In a pause a menu shows its container if it is itself one that blocks. Other container
        // menus go away until gameplay returns.
        const bool isDue = input && input->activeContainer && !menu.isLocked &&
                           (state.IsInGameplay() || (isPaused && menu.IsBlocking()));
        // Asked before show, so a menu that is not visible yet counts as under the pointer in the
        // next pass at the earliest.
        if (isDue && menu.IsVisible()) MarkOver(menu);
        show(isDue);
        break;
    }
    case AppearType::OnViewDocument:
    {
        // No container or conversation is needed, just an active document. As with containers, a
        // pause is survived by a blocking menu alone.
        const bool isDue = KickStarter::runtimeDocuments()->ActiveDocument() && !menu.isLocked &&
                           (!state.IsPaused() || menu.IsBlocking());
        if (isDue && menu.IsVisible()) MarkOver(menu);
        show(isDue);
        break;
    }
    case AppearType::WhileLoading:
        show(KickStarter::sceneChanger()->IsLoading() || KickStarter::settingsManager()->IsInLoadingScene());
        break;

    case AppearType::WhileInventorySelected:
        show(InvInstance::IsValid(KickStarter::runtimeInventory()->selectedInstance.get()));
        break;
    }
    return true;
}

// Turns menus on but does not turn them off. The cases that call it have their own rules for that,
// which differ from one appear type to the next.
void PlayerMenus::ShowDuring(Menu& menu, bool isDue)
{
    if (!isDue || menu.isLocked) return;
    if (menu.IsOff()) menu.TurnOn();
    if (menu.IsOn()) MarkOver(menu);
}

void PlayerMenus::UpdateMouseOverMenu(Menu& menu)
{
    const StateHandler& state = *KickStarter::stateHandler();
    const PlayerInput* input = KickStarter::playerInput();
    const bool isPaused = state.gameState() == GameState::Paused;
    // While a moveable object is dragged the menu is kept away, even if the drag crosses its area.
    // In a pause it may come if it is one that pauses the game itself.
    const bool mayShow = (state.IsInGameplay() || (isPaused && menu.pauseWhenEnabled)) && !menu.isLocked && input &&
                         input->GetDragState() != DragState::Moveable;
    if (mayShow && IsPointerInside(menu))
    {
        if (menu.IsOff()) menu.TurnOn();
        // A menu that ignores clicks still comes up under the pointer, but does not keep clicks
        // from the scene.
        if (!menu.ignoreMouseClicks) found.isOverMenu = true;
    }
    else if (isPaused && !menu.pauseWhenEnabled) menu.ForceOff();
    else menu.TurnOff();
}

void PlayerMenus::UpdateOnInputKey(Menu& menu)
{
    if (menu.IsEnabled() && !menu.isLocked) MarkOver(menu);

    PlayerInput* input = KickStarter::playerInput();
    if (!input || !input->InputGetButtonDown(menu.toggleKey, true)) return;

    // The same key opens and closes. During a pause opening goes through CrossFade, otherwise the
    // menu is simply turned on.
    if (menu.IsEnabled()) menu.TurnOff();
    else if (KickStarter::stateHandler()->gameState() == GameState::Paused) CrossFade(&menu);
    else menu.TurnOn();
}

void PlayerMenus::UpdateOnHotspot(Menu& menu)
{
    const Hotspot* hotspot = menu.hotspotLabelData.Hotspot();
    const bool isSelecting = InvInstance::IsValid(KickStarter::runtimeInventory()->selectedInstance.get());
    if (KickStarter::settingsManager()->IsContextSensitive() && !menu.isLocked && !isSelecting && hotspot)
    {
        // Hides the icons first, so that none is left from the hotspot before, then brings back
        // those that apply. Recalculate comes last because the set of visible icons has changed.
        menu.HideInteractions();
        if (hotspot->HasContextUse()) menu.MatchUseInteraction(hotspot->GetFirstUseButton());
        if (hotspot->HasContextLook()) menu.MatchLookInteraction();
        menu.Recalculate();
    }
    const bool isCutscene = KickStarter::stateHandler()->gameState() == GameState::Cutscene;
    if (!menu.hotspotLabelData.HasLabel() || menu.isLocked || isCutscene)
    {
        menu.TurnOff();
        return;
    }
    menu.TurnOn();
}

bool PlayerMenus::ShowsSubtitles(const Menu& menu)
{
    const Options* options = KickStarter::options();
    if (menu.forceSubtitles || options->optionsData.showSubtitles) return true;

    // Subtitles that the player has switched off are still shown if the speech manager forces them
    // and no audio was found, as the line would otherwise be lost.
    const SpeechManager* speechManager = KickStarter::speechManager();
    const Dialog* dialog = KickStarter::dialog();
    return speechManager->forceSubtitles && dialog && !dialog->FoundAudio();
}

void PlayerMenus::UpdateSubtitles(Menu& menu)
{
    if (KickStarter::stateHandler()->gameState() == GameState::Paused)
    {
        // A menu that may show in a pause is left as it was. It is not turned on here, so no new
        // line appears while the game is paused.
        if (!menu.showWhenPaused) menu.TurnOff();
        return;
    }
    const Dialog* dialog = KickStarter::dialog();
    // A duplicated menu belongs to one line and asks about that line. A shared menu takes the
    // latest speech meant for it, so it moves on from line to line.
    const auto speech = menu.GetsDuplicated() || !dialog ? menu.speech : dialog->GetLatestSpeech(&menu);
    if (speech && speech->MenuCanShow(&menu) && ShowsSubtitles(menu)) menu.TurnOn();
    else menu.TurnOff();
}

// --- Menus that offer what can be done with a hotspot or an item ---

bool PlayerMenus::UpdateInteractionMenu(Menu& menu)
{
    const StateHandler& state = *KickStarter::stateHandler();
    const SettingsManager& settings = *KickStarter::settingsManager();
    PlayerInput* input = KickStarter::playerInput();
    const PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!input || !interaction) return true;

    const Player* player = KickStarter::player();
    // The detector is asked if the settings tie the menu to the player's vicinity, and if there is
    // a player with a detector and a hotspot to look for.
    const bool dependsOnVicinity = settings.hotspotDetection == HotspotDetection::PlayerVicinity &&
                                   settings.closeInteractionMenusIfPlayerLeavesVicinity && player &&
                                   player->hotspotDetector && menu.forHotspot;
    if (dependsOnVicinity && !player->hotspotDetector->IsHotspotInTrigger(menu.forHotspot))
    {
        menu.TurnOff();
        return false;
    }
    // The hotspot may have lost its last use while the menu was open. The code below then sees the
    // menu in its new state.
    if (menu.IsEnabled() && menu.forHotspot && !HotspotUse::IsOffered(*menu.forHotspot)) menu.TurnOff();

    const bool isPaused = state.gameState() == GameState::Paused;
    // True for a menu opened on an item while the game was already paused, for example from an
    // inventory that pauses. Such a menu has to work during the pause.
    const bool isForPausedItem =
        InvInstance::IsValid(menu.forInvInstance.get()) && menu.GetGameStateWhenTurnedOn() == GameState::Paused;
    const bool isActive =
        menu.IsEnabled() && (state.IsInGameplay() || menu.pauseWhenEnabled || (state.IsPaused() && isForPausedItem));
    const bool canClickOff = settings.CanClickOffInteractionMenu();
    if (!isActive)
    {
        // In a pause a menu that is not active is forced off, unless it is for an item of that
        // pause and cannot be clicked off. Outside a pause it goes once no hotspot is active.
        if (isPaused && (canClickOff || !isForPausedItem)) menu.ForceOff();
        else if (!isPaused && !interaction->GetActiveHotspot()) menu.TurnOff();
        return true;
    }

    const bool isPointInside = IsPointerInside(menu);
    if (canClickOff) interactionMenuPauses = menu.pauseWhenEnabled;
    // The order matters: with the pointer inside a menu that takes clicks, none of the closing
    // rules below is asked.
    if (isPointInside && !menu.ignoreMouseClicks) found.isOverInteractionMenu = true;
    else if (!canClickOff)
    {
        if (ShouldInteractionMenuClose(menu, isPointInside)) menu.TurnOff();
    }
    else if (IsClick(input->GetMouseState(true)) && ShouldCloseInteractionMenu())
    {
        // The click has done its work by closing the menu, and is taken back so that it does not
        // also act on what lies beneath.
        input->ResetMouseClick();
        menu.TurnOff();
    }
    return true;
}

/// The first rule that applies decides.
bool PlayerMenus::ShouldInteractionMenuClose(const Menu& menu, bool isPointInside) const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    const RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const bool isOverItem = InvInstance::IsValid(inventory.hoverInstance.get());
    const bool hasHotspot = KickStarter::playerInteraction()->GetActiveHotspot();
    const bool isOverNothing = !hasHotspot && !isOverItem;
    // A menu being moved may lag behind the pointer, so being outside it does not count as having
    // left it.
    const bool isMoving = repositionMenu.Get() == &menu;
    const bool isOutside = !isPointInside && !menu.ignoreMouseClicks && !isMoving;
    const bool choosesHotspotFirst = settings.interactionMethod == Vel_InteractionMethod::ChooseHotspotThenInteraction;
    const SelectInteractions selection = settings.SelectInteractionMethod();

    // When the hotspot is chosen first, leaving both menu and hotspot closes the menu under
    // CursorLeavesMenuOrHotspot alone. With other interaction methods it closes regardless of that
    // setting.
    const bool staysOpen =
        choosesHotspotFirst && settings.cancelInteractions != CancelInteractions::CursorLeavesMenuOrHotspot;
    if (isOutside && !KickStarter::playerInput()->IsCursorLocked() && isOverNothing && !staysOpen) return true;

    // Here the menu closes even if the pointer is still on the hotspot. A menu that is fading in
    // is spared, as the pointer may not have had time to reach it.
    if (isOutside && choosesHotspotFirst && settings.cancelInteractions == CancelInteractions::CursorLeavesMenu &&
        selection == SelectInteractions::ClickingMenu && !menu.IsFadingIn())
        return true;

    const bool isCycled = settings.selectInteractions == SelectInteractions::CyclingMenuAndClickingHotspot;
    if (isOverNothing && choosesHotspotFirst && isCycled) return true;
    if (selection == SelectInteractions::CyclingMenuAndClickingHotspot && !isOverNothing) return false;
    if (!hasHotspot || settings.IsTouchScreen()) return false;

    const bool isSelecting = InvInstance::IsValid(inventory.selectedInstance.get());
    // A hotspot is active from here on. With item A selected, the menu stays while A is hovered
    // and closes over B or over no item. With nothing selected, it closes as soon as any item is
    // hovered.
    return isSelecting ? inventory.selectedInstance != inventory.hoverInstance : isOverItem;
}

bool PlayerMenus::ShouldCloseInteractionMenu() const
{
    const SettingsManager& settings = *KickStarter::settingsManager();
    if (!settings.IsTouchScreen()) return true;

    const bool isOverItem = InvInstance::IsValid(KickStarter::runtimeInventory()->hoverInstance.get());
    const bool isOverNothing = !KickStarter::playerInteraction()->GetActiveHotspot() && !isOverItem;
    // On a touch screen a tap on empty space closes the menu. A tap on a hotspot or an item does
    // so if the settings say so, since it may be meant for a new menu.
    return isOverNothing || settings.closeInteractionMenuIfTapHotspot;
}

} // namespace Vel
