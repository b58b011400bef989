/*
 * Lets the keyboard or a controller work the menus. InputControlMenu selects something in a menu
 * that is on and then, if the game state permits, moves the selection along the two menu axes.
 * During gameplay that movement depends on canKeyboardControlMenusDuringGameplay, which the setter
 * below keeps false on touch screens.
 */
#include "interaction/input/PlayerInput.h"
#include "kernel/GameState.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"

namespace Vel
{

void PlayerInput::InputControlMenu(Menu* menu)
{
    const GameState gameState = KickStarter::stateHandler()->gameState();
    if (KickStarter::settingsManager()->IsTouchScreen() || menu->IsEngineUI() || !menu->IsOn() ||
        !menu->CanCurrentlyKeyboardControl(gameState))
        return;

    // Selecting comes before the test of canMove, so a menu can have a selection even in a state
    // where it cannot be moved.
    menu->AutoSelect();
    if (KickStarter::playerMenus()->IsCyclingInteractionMenu()) return;

    const bool canMove = gameState == GameState::DialogOptions || gameState == GameState::Paused ||
                         (gameState == GameState::Cutscene && menu->CanClickInCutscenes()) ||
                         (PlayerMenus::IsInGameplay(gameState) && canKeyboardControlMenusDuringGameplay);
    if (!canMove) return;

    const MenuManager& manager = *KickStarter::menuManager();
    const engine::Vector2 direction = {InputGetAxisRaw(manager.horizontalInputAxis),
                                       InputGetAxisRaw(manager.verticalInputAxis)};
    // The lock is carried from call to call, and it opens only when both axes are back below
    // directMenuThreshold. With a threshold of 0.05, a stick still at 0.3 leaves the result of
    // GetNextSlot as it is.
    scrollingLocked = menu->GetNextSlot(direction, scrollingLocked);
    if (std::abs(direction.x) < directMenuThreshold && std::abs(direction.y) < directMenuThreshold)
        scrollingLocked = false;
}

void PlayerInput::SetCanKeyboardControlMenusDuringGameplay(bool value)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    value = value && !settings->IsTouchScreen();

    PlayerMenus* menus = KickStarter::playerMenus();
    // Only a change from on to off clears a selection, and the search ends at the first menu that
    // gives one up.
    if (canKeyboardControlMenusDuringGameplay && !value)
    {
        // The selection leaves the menus.
        for (const Menu* menu : PlayerMenus::GetMenus(true))
        {
            if (menu->CanCurrentlyKeyboardControl(GameState::Normal) && menus->DeselectEventSystemMenu(menu)) break;
        }
    }
    canKeyboardControlMenusDuringGameplay = value;
}

} // namespace Vel
