/*
 * Counts the time since the last mark and, once the delay is over, places a new one if the south
 * button, the left mouse button or a finger is down. Marks come from a pool and are positioned
 * before they are shown.
 */
#include "game/services/input/TouchPointController.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "game/services/utility/ObjectPool.h"
#include "game/services/utility/PooledObject.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"

REGISTER_TYPE(TouchPointController)

void TouchPointController::OnFrame()
{
    clickDelay += engine::clock.GetFrameTime();
    // A press that is held leaves a trail, one mark per delay. With 0.1 seconds and frames of
    // 0.016, the seventh frame is the first to pass, at 0.112.
    if (clickDelay < clickDelayDuration) return;

    const Vel::PlayerInput* playerInput = Vel::KickStarter::playerInput();
    const bool isPressed = engine::input.IsHeld(engine::Control::ButtonSouth) ||
                           engine::input.IsHeld(engine::Control::MouseLeft) ||
                           (playerInput && playerInput->InputTouchCount() > 0);
    if (isPressed) SetTouchPoint();
}

void TouchPointController::SetTouchPoint()
{
    // Reset before the checks, so an attempt that finds no pool, area or free mark also waits the
    // whole delay.
    clickDelay = 0;
    const auto* area = GetComponent<engine::RectTransform>();
    auto* point = touchPointPool && area ? touchPointPool->GetPooledObject(&Owner(), false) : nullptr;
    if (!point) return;

    // Half the size is taken off to measure from the middle: in an area of 800 by 600, the pointer
    // at (400, 300) gives (0, 0).
    point->GetTransform().SetLocalPosition(engine::input.GetPointerPosition() - area->GetSize() / 2);
    point->Owner().SetActive(true);
}
