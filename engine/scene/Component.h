#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "engine/reflect/Type.h"
#include "engine/scene/Callbacks.h"
#include "engine/scene/Routine.h"

namespace engine
{

class Collider;
class HandlerList;
class Scene;
class SceneObject;
class Transform;

/// A part of a scene object, and what the object can do.
class Component : public Object
{
    REFLECT(Component, Object, enabled)

public:
    using ComponentBase = Component;

    /// Classes with a lower number get each callback before the others.
    static constexpr int callbackOrder = 0;

    SceneObject& Owner() const { return *owner; }
    Transform& GetTransform() const;
    /// None for a template.
    Scene* GetScene() const;
    const std::string& GetName() const override;

    bool IsEnabled() const { return enabled; }
    void SetEnabled(bool isEnabled);
    /// Enabled, on an object that is active with all its parents.
    bool IsActiveAndEnabled() const { return isRunning; }
    bool HasStarted() const { return isStarted; }

    /// On the same object; none when there is no such component. More look-ups are on `SceneObject`.
    template <class T>
    T* GetComponent() const;

    /// Whoever changes its fields from outside, as animations do, says so.
    virtual void OnFieldsChanged() {}

    /// Runs the routine at once up to its first wait. It ends with this component or when the object is deactivated.
    RoutineRun StartRoutine(Routine routine);
    /// May be called from inside one of them: it then runs on to its next wait and ends there.
    void StopAllRoutines();

protected:
    // In the order of a component's life. All components of an object exist before the first of these runs.
    virtual void OnCreated() {}
    virtual void OnEnabled() {}
    virtual void OnStarted() {} ///< before its first frame
    virtual void OnPhysicsStep() {}
    virtual void OnFrame() {}
    virtual void OnAnimation() {} ///< after all routines, also in the frame in which it was enabled
    virtual void OnTimeline() {}  ///< once everything is animated, also in the frame in which it was enabled
    virtual void OnLateFrame() {}
    virtual void OnGui() {}
    virtual void OnDisabled() {}
    virtual void OnDestroyed() {}

    virtual void OnTriggerEntered(Collider& /*other*/) {}
    virtual void OnTriggerStayed(Collider& /*other*/) {} ///< in every physics step
    virtual void OnTriggerLeft(Collider& /*other*/) {}

    virtual void OnApplicationFocus(bool /*hasFocus*/) {}
    virtual void OnApplicationPause(bool /*isPaused*/) {}
    virtual void OnApplicationQuit() {}

    /// Until this component is disabled, so `OnEnabled` says it each time. The event must outlive the component.
    ///     Listen(EventManager::OnSwitchCamera, &Hotspot::OnSwitchCamera);
    template <class Event, class Operation>
    void Listen(Event& event, Operation operation)
    {
        event.Add(this, operation);
        heardEvents.push_back(&event.GetHandlers());
    }

    template <class... Operations>
    static Callbacks CallbacksOf(int order, Operations... operations)
    {
        std::uint32_t bit = 1;
        std::uint32_t mask = 0;
        ((mask |= IsOverride(operations) ? bit : 0, bit <<= 1), ...);
        return {mask, order};
    }

private:
    friend class CallbackList;
    friend class Lifecycle;
    friend class Renderers;
    friend class Routines;
    friend class RoutineTask;
    friend class SceneObject;
    friend class Shapes;
    friend class Scenes;

    SceneObject* owner = nullptr;
    std::uint64_t creation = 0; ///< counts up over all components
    std::uint32_t listed = 0;   ///< the callback lists that know it
    bool enabled = true;
    bool isCreated = false;
    bool isRunning = false;
    bool isWaitingToStart = false;
    bool isStarted = false;
    bool isClosing = false;
    std::vector<RoutineTask*> routineTasks;
    std::vector<HandlerList*> heardEvents;

    void StopListening();

    template <class Class, class... Arguments>
    static constexpr bool IsOverride(void (Class::*)(Arguments...))
    {
        return !std::is_same_v<Class, Component>;
    }
};

} // namespace engine
