/*
 * Calls SetCursorSystem when an inventory item is selected or deselected, but only while the touch
 * screen is the input method. Hiding happens at once, whereas showing goes through a routine that
 * waits for the end of the frame.
 */
#include "game/services/input/CursorVisibleSwitcher.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"

REGISTER_TYPE(CursorVisibleSwitcher)

namespace
{

bool IsOnTouchScreen()
{
    // Without a settings manager the answer is no, and both handlers do nothing.
    const Vel::SettingsManager* settings = Vel::KickStarter::settingsManager();
    return settings && settings->inputMethod == Vel::InputMethod::TouchScreen;
}

} // namespace

void CursorVisibleSwitcher::OnEnabled()
{
    Listen(Vel::EventManager::OnInventorySelect, &CursorVisibleSwitcher::ShowCursor);
    Listen(Vel::EventManager::OnInventoryDeselect, &CursorVisibleSwitcher::HideCursor);
}

void CursorVisibleSwitcher::HideCursor(Vel::InvItem*)
{
    if (IsOnTouchScreen()) Vel::KickStarter::stateHandler()->SetCursorSystem(false);
}

void CursorVisibleSwitcher::ShowCursor(Vel::InvItem*)
{
    if (IsOnTouchScreen()) StartRoutine(ShowCursorRoutine());
}

engine::Routine CursorVisibleSwitcher::ShowCursorRoutine()
{
    // Puts the call off until the frame's updates are over, so that it comes after whatever they
    // set.
    co_await engine::EndOfFrame();
    Vel::KickStarter::stateHandler()->SetCursorSystem(true);
}
