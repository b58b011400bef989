#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/SceneObject.h"

/// What a component can hear from the event system, on a canvas or on a sprite with a collider below a
/// `ColliderRaycaster`. It derives from the handlers it wants, after `Component`:
///     class Flower : public engine::Component, public engine::PointerDownHandler
///     {
///         void OnPointerDown(engine::PointerEvent& event) override;
/// An event goes to the nearest object, from the one that was hit up through its parents, that has an enabled component
/// which handles it.
namespace engine
{

struct PointerEnterHandler
{
    virtual void OnPointerEnter(PointerEvent& event) = 0;
};

struct PointerExitHandler
{
    virtual void OnPointerExit(PointerEvent& event) = 0;
};

struct PointerDownHandler
{
    virtual void OnPointerDown(PointerEvent& event) = 0;
};

/// Goes to what heard the press, wherever the pointer is by then.
struct PointerUpHandler
{
    virtual void OnPointerUp(PointerEvent& event) = 0;
};

/// Pressed and released over the same object.
struct PointerClickHandler
{
    virtual void OnPointerClick(PointerEvent& event) = 0;
};

/// In every frame in which a pressed pointer has moved, once it has left the place of the press.
struct DragHandler
{
    virtual void OnDrag(PointerEvent& event) = 0;
    /// Once, when the pointer is released after that.
    virtual void OnDragEnd(PointerEvent& /*event*/) {}
};

struct ScrollHandler
{
    virtual void OnScroll(PointerEvent& event) = 0;
};

// The next ones go to the selected object only.

struct SelectHandler
{
    virtual void OnSelect() = 0;
};

struct DeselectHandler
{
    virtual void OnDeselect() = 0;
};

/// In every frame. Returns whether it takes the keys for itself, so that they don't move the selection.
struct UpdateSelectedHandler
{
    virtual bool OnUpdateSelected() = 0;
};

struct MoveHandler
{
    /// One unit to the right, left, top or bottom.
    virtual void OnMove(Vector2 direction) = 0;
};

struct SubmitHandler
{
    virtual void OnSubmit() = 0;
};

struct CancelHandler
{
    virtual void OnCancel() = 0;
};

/// Calls the operation of every component of the object that has it and is enabled. Returns whether there was one.
///     Send(hits[1].object, &PointerDownHandler::OnPointerDown, event);
template <class Handler, class Result, class... Parameters, class... Arguments>
bool Send(SceneObject* object, Result (Handler::*operation)(Parameters...), Arguments&&... arguments)
{
    if (!object || !object->IsActive()) return false;

    // The handlers may add or destroy components.
    std::vector<std::pair<Ref<Component>, Handler*>> receivers;
    for (const auto& component : object->GetComponents())
    {
        if (auto* handler = dynamic_cast<Handler*>(component.get())) receivers.emplace_back(component.get(), handler);
    }
    bool wasHandled = false;
    for (const auto& [component, handler] : receivers)
    {
        if (!component || !component->IsActiveAndEnabled()) continue;

        wasHandled = true;
        if constexpr (std::is_same_v<Result, bool>) wasHandled = (handler->*operation)(arguments...);
        else (handler->*operation)(arguments...);
    }
    return wasHandled;
}

/// The object, or the nearest above it, that would hear such an event; none when nobody would.
template <class Handler>
SceneObject* FindHandler(SceneObject* object)
{
    for (; object; object = object->GetParent())
    {
        for (Handler* handler : object->GetComponents<Handler>())
        {
            if (dynamic_cast<Component*>(handler)->IsActiveAndEnabled()) return object;
        }
    }
    return nullptr;
}

} // namespace engine
