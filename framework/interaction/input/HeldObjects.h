#pragma once
#include "engine/math/Vector3.h"
#include <array>
#include <memory>
#include <optional>
#include <vector>

namespace engine
{
class Collider;
}

namespace Vel
{

class DragBase;
class HeldObjectData;

/// The objects that the player holds now, in the order in which they were grabbed, and what each finger does.
class HeldObjects
{
public:
    struct TouchInstance
    {
        engine::Vector2 delta; ///< in pixels per second
        engine::Vector3 position;
    };

    bool IsEmpty() const { return held.empty(); }
    std::vector<HeldObjectData*> GetAll() const;
    HeldObjectData* Find(const DragBase* dragBase) const;
    bool HasPickUp() const;
    bool HasDraggable() const;
    float GetMovementSlowDown() const;
    bool CanToggleCursor() const;
    const TouchInstance* GetTouchInstance(int index) const;

    void Add(DragBase* dragBase);
    void Remove(const DragBase* dragBase);
    void LetGo();

    // --- Each frame ---

    /// The next press may grab something, once.
    void AllowGrab() { canGrab = true; }
    /// Takes what lies there, or puts down what is held.
    void Grab(engine::Vector2 pointer);
    /// Lets go what nothing holds any more, or all.
    void Release(bool force);
    void UpdateTouches();

    /// Each physics step. The speed of the pointer is in pixels per second.
    void Drag(bool hasMoved, engine::Vector2 speed, engine::Vector2 pointer);

private:
    std::vector<std::shared_ptr<HeldObjectData>> held;
    bool canGrab = false;
    engine::Vector3 lastCameraPosition;
    std::array<std::optional<TouchInstance>, 10> touchInstances;

    static DragBase* FindDraggableOfBody(const engine::Collider& collider);
};

} // namespace Vel
