#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{

class InputModule;

/// Something below a point of the screen.
struct PointerHit
{
    Ref<SceneObject> object;
    Ref<Camera> camera; ///< through which it is seen; none on a canvas over the screen
};

/// Brings what the player does to canvases and to sprites. A scene needs one for its buttons to work. An `InputModule`
/// on the same object reads the devices; there is a plain one when the designer gives none.
class EventSystem : public Component
{
    REFLECT(EventSystem, Component, sendsNavigation)

public:
    /// Taps are heard before other components have their frame.
    static constexpr int callbackOrder = -500;

    bool sendsNavigation = true; ///< keys and sticks move the selection

    /// The first one that is enabled.
    static EventSystem* GetCurrent();

    SceneObject* GetSelected() const { return selected; }
    /// None ends the selection. What was selected hears of it first.
    void SetSelected(SceneObject* object);

    /// Everything that the pointer would find at this place, top first.
    static std::vector<PointerHit> Raycast(Vector2 screenPoint);
    /// Whether a finger, or the mouse, is over anything. False for a finger that doesn't touch.
    static bool IsPointerOver(int pointer = PointerEvent::mouse);

protected:
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    Ref<SceneObject> selected;
    bool isSelecting = false;
};

} // namespace engine
