#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"

namespace engine
{

class Camera;
class SceneObject;

enum class PointerButton
{
    Left, ///< also every finger
    Right,
    Middle
};

/// What a finger or the mouse does to the objects below it. Places are in pixels from the screen's lower left.
struct PointerEvent
{
    static constexpr int mouse = -1;

    int pointer = mouse; ///< or the finger's number
    PointerButton button = PointerButton::Left;
    Vector2 position;
    Vector2 movement; ///< since the last frame
    Vector2 scroll;   ///< of the wheel in this frame, in notches

    Vector2 pressPosition;
    Ref<Camera> pressCamera;  ///< through which the pressed object is seen; none on a canvas over the screen
    Ref<SceneObject> pressed; ///< what heard the press, or would hear the click; none when the button is up
    Ref<SceneObject> dragged;
    Ref<SceneObject> over; ///< the topmost object below the pointer
};

} // namespace engine
