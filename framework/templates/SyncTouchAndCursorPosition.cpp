/*
 * Makes a finger that goes down the cursor and holds on to it until it lifts. UpdateCursor takes
 * and frees the finger once a frame, and ReadMousePosition follows it in between. They share
 * cursorFingerID, where -1 leaves the cursor to the ordinary pointer.
 */
#include "templates/SyncTouchAndCursorPosition.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(Vel::Templates::MobileJoystick::SyncTouchAndCursorPosition)

namespace Vel::Templates::MobileJoystick
{

void SyncTouchAndCursorPosition::UpdateCursor()
{
    using engine::TouchPhase;
    const auto& touches = engine::input.GetTouches();
    if (cursorFingerID >= 0)
    {
        const auto touch = std::ranges::find(touches, cursorFingerID, &engine::Touch::finger);
        // A finger that is no longer listed is freed too. That test comes first, since the end of
        // the list can't be read.
        if (touch == touches.end() || touch->phase == TouchPhase::Ended) cursorFingerID = -1;
        return;
    }
    const auto touch = std::ranges::find(touches, TouchPhase::Began, &engine::Touch::phase);
    if (touch == touches.end()) return;
    cursorFingerID = touch->finger;
    touchCursorPosition = touch->position;
}

engine::Vector2 SyncTouchAndCursorPosition::ReadMousePosition(bool isLocked)
{
    if (isLocked) return KickStarter::playerInput()->LockedCursorPosition();
    if (cursorFingerID < 0) return engine::input.GetPointerPosition();

    const auto& touches = engine::input.GetTouches();
    const auto touch = std::ranges::find(touches, cursorFingerID, &engine::Touch::finger);
    if (touch != touches.end()) touchCursorPosition = touch->position;
    // Once the finger is gone from the list, this is still its last known place.
    return touchCursorPosition;
}

} // namespace Vel::Templates::MobileJoystick
