#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

namespace engine
{
class Canvas;
class RectTransform;
} // namespace engine

/// Stands in for the mouse while a controller is used, so that canvases feel the framework's cursor: the pointer goes
/// where that is, and the south button presses.
class Gamepad_Cursor : public engine::Component
{
    REFLECT(Gamepad_Cursor, engine::Component, cursorTransform, canvas, canvasTransform, isCustomCursorUse)

public:
    /// After the input method is settled, before canvases hear the pointer.
    static constexpr int callbackOrder = -600;

    // A picture that can show where it is
    engine::Ref<engine::RectTransform> cursorTransform;
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::RectTransform> canvasTransform; ///< in which the picture lies
    bool isCustomCursorUse = false;

protected:
    void OnFrame() override;
    void OnDisabled() override;

private:
    bool previousMouseState = false; ///< the button is held

    void Press(bool isHeld);
    void AnchorCursor(engine::Vector2 position);
};
