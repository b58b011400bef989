#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"

namespace Vel
{

class DragBase;

/// An object that the player holds now, and by what.
class HeldObjectData
{
public:
    explicit HeldObjectData(DragBase* dragBase);

    DragBase* DragObject() const { return dragBase; }
    const engine::Vector3& DragForce() const { return dragForce; }

    bool ignoreDragState = false;        ///< held without a press
    bool ignoreBuiltInDragInput = false; ///< the game moves it

    /// The place among the touches of the finger that holds it. -1 for the mouse, and when the finger has left.
    int TouchIndex() const;
    void SetTouchIndex(int index);

    /// Lets it go when nothing holds it any more, or in any case.
    void AttemptRelease(bool force);
    /// For one physics step. The movement of the pointer is in pixels per second.
    void Drag(const engine::Vector3& deltaCamera, engine::Vector2 deltaInput, engine::Vector2 inputPosition);

private:
    static constexpr int mouse = -1;

    engine::Ref<DragBase> dragBase;
    engine::Vector3 dragForce;
    int finger = mouse;

    bool IsStillHeld() const;
};

} // namespace Vel
