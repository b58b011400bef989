#pragma once
#include "engine/core/Event.h"
#include "templates/BaseUI.h"

namespace Vel::Templates::MobileJoystick
{

class JoystickUI;

/// A knob that a finger pushes, or drags on and on.
struct Joystick : BaseUI
{
    REFLECT_RECORD(Joystick, BaseUI, centre, requiresContinuousDragging, effectScaler, horizontalAxis, verticalAxis)

    engine::Ref<engine::RectTransform> centre; ///< the knob
    bool requiresContinuousDragging = false;
    float effectScaler = 1;
    std::string horizontalAxis = "Horizontal"; ///< the inputs that it moves
    std::string verticalAxis = "Vertical";

    inline static engine::Event<void(Joystick& joystick)> OnJoystickStartMoving;
    inline static engine::Event<void(Joystick& joystick)> OnJoystickStopMoving;

    void Update(const JoystickUI& joystickUI);
    void LateUpdate();
    /// 1 long where the finger is half the boundary's width away from its start.
    engine::Vector2 GetDragVector() const;

private:
    static constexpr float centreLerpSpeed = 12;

    engine::Vector2 startPosition;
    engine::Vector2 lastFramePosition;
    engine::Vector2 touchDrag; ///< of the last frame

    engine::Vector2 GetTouchPosition() const;
    engine::Vector2 GetTouchDrag() const;
    void Release();
    engine::Vector2 FindCentre(engine::Vector2 size) const;
    void UpdateCentrePosition(engine::Vector2 newCentrePosition) const;
};

} // namespace Vel::Templates::MobileJoystick
