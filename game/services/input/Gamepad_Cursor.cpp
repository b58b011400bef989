/*
 * Every frame the custom cursor picture is placed first, whatever the input method. Then, unless
 * the mouse is the method or a finger is down, the engine's pointer is moved to the framework's
 * cursor and its button follows the south button. Press keeps the last state it sent, and both the
 * mouse branch and disabling go through it to let go.
 */
#include "game/services/input/Gamepad_Cursor.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RectTransform.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

REGISTER_TYPE(Gamepad_Cursor)

void Gamepad_Cursor::OnFrame()
{
    const Vel::PlayerInput* playerInput = Vel::KickStarter::playerInput();
    const Vel::SettingsManager* settings = Vel::KickStarter::settingsManager();
    if (!playerInput || !settings) return;

    AnchorCursor(playerInput->GetMousePosition());
    const bool isMouseUsed = settings->inputMethod == Vel::InputMethod::MouseAndKeyboard;
    if (isMouseUsed) return Press(false);

    // Fingers need no help: canvases feel each of them, and the first one holds the button already.
    if (!engine::input.GetTouches().empty()) return;
    // The pointer moves before the button changes, so that a press lands at the new place.
    engine::input.ActAsMouse(playerInput->GetMousePosition());
    Press(engine::input.IsHeld(engine::Control::ButtonSouth));
}

void Gamepad_Cursor::OnDisabled()
{
    Press(false);
}

void Gamepad_Cursor::Press(bool isHeld)
{
    // Passing on changes alone keeps the repeated Press(false) of mouse frames from disturbing the
    // real button.
    if (isHeld != previousMouseState) engine::input.ActAsMouse(isHeld);
    previousMouseState = isHeld;
}

void Gamepad_Cursor::AnchorCursor(engine::Vector2 position)
{
    if (!isCustomCursorUse || !cursorTransform || !canvas || !canvasTransform) return;

    // Without a local point the picture stays where it was.
    const auto place = canvasTransform->ScreenToLocal(position, canvas->GetCamera());
    if (place) cursorTransform->SetAnchoredPosition(*place);
}
