/*
 * Follows one finger from its touch until it lifts or gameplay stops, and turns its way into a
 * vector for the inputs and a place for the knob. `Update` takes or frees the finger and moves the
 * knob. `LateUpdate` then notes the drag of the frame, which `GetDragVector` uses when the
 * joystick is dragged on and on.
 */
#include "templates/Joystick.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Clock.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "templates/JoystickUI.h"

REGISTER_TYPE(Vel::Templates::MobileJoystick::Joystick)

namespace Vel::Templates::MobileJoystick
{

void Joystick::Update(const JoystickUI& joystickUI)
{
    if (!boundary) return;

    const bool isInGameplay = KickStarter::stateHandler()->IsInGameplay();
    if (IsUsed() && (!isInGameplay || !IsStillTouching())) Release();
    else if (!IsUsed() && isInGameplay)
    {
        const int finger = GetBeginningTouchIndex(*joystickUI.GetCanvas());
        const auto taken = joystickUI.GetActiveFingerIDs();
        if (finger >= 0 && std::ranges::find(taken, finger) == taken.end())
        {
            // Set before the position is read. If no touch were found, `GetTouchPosition` would
            // give the `startPosition` of the former touch.
            fingerID = finger;
            startPosition = lastFramePosition = GetTouchPosition();
            OnJoystickStartMoving(*this);
        }
    }
    UpdateCentrePosition(FindCentre(boundary->GetSize()));
    UpdateVisibility(isInGameplay);
}

void Joystick::Release()
{
    fingerID = -1;
    touchDrag = {};
    OnJoystickStopMoving(*this);
}

engine::Vector2 Joystick::FindCentre(engine::Vector2 size) const
{
    const engine::Vector2 rest(0, size.y / 2);
    if (!IsUsed()) return rest;

    // Doubled here and halved below, so the knob stays within half the width of its rest. With a
    // width of 200, a finger 30 away moves it by 30, and one 150 away by 100.
    engine::Vector2 offset = 2 * (requiresContinuousDragging ? GetTouchDrag() : GetTouchPosition() - startPosition);
    if (offset.Length() > size.x) offset = offset.Normalized() * size.x;
    return rest + offset / 2;
}

void Joystick::UpdateCentrePosition(engine::Vector2 newCentrePosition) const
{
    if (!centre) return;

    const bool isEased = requiresContinuousDragging || !IsUsed();
    // At 60 frames a second an eased knob covers a fifth of the remaining way in each frame. The
    // upper limit keeps a long frame from carrying it past its goal.
    const float part = isEased ? std::clamp(engine::clock.GetFrameTime() * centreLerpSpeed, 0.0f, 1.0f) : 1;
    engine::Transform& knob = centre->GetTransform();
    const engine::Vector2 now(knob.GetLocalPosition());
    knob.SetLocalPosition(now + (newCentrePosition - now) * part);
}

void Joystick::LateUpdate()
{
    if (!IsUsed() || !boundary) return;

    lastFramePosition = GetTouchPosition();
    touchDrag = GetTouchDrag();
}

engine::Vector2 Joystick::GetTouchPosition() const
{
    const engine::Touch* touch = FindTouch();
    return touch ? touch->position : startPosition;
}

engine::Vector2 Joystick::GetTouchDrag() const
{
    const engine::Touch* touch = FindTouch();
    return touch ? touch->movement : engine::Vector2();
}

engine::Vector2 Joystick::GetDragVector() const
{
    if (!IsUsed() || !boundary) return {};

    const engine::Vector2 reach = boundary->GetSize() / 2;
    if (reach.x <= 0 || reach.y <= 0) return {};

    // In a frame of 1/60 second a drag of 2 pixels counts as 100. Unlike the knob's way, the
    // result has no upper limit.
    const engine::Vector2 way = requiresContinuousDragging ? touchDrag * (engine::clock.GetFrameTime() * 3000)
                                                           : GetTouchPosition() - startPosition;
    return {way.x / reach.x, way.y / reach.y};
}

} // namespace Vel::Templates::MobileJoystick
