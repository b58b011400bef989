#pragma once
#include "engine/scene/Callbacks.h"
#include "engine/scene/SceneObject.h"
#include <array>
#include <functional>
#include <memory>
#include <vector>

namespace engine
{

class Asset;

/// Destroys a scene object with its children, a component or an asset at the end of the frame. Until then it exists.
void Destroy(Object* object);
/// Runs the closing callbacks and ends the object at once. Its memory lasts until the end of the frame, so that it may
/// destroy itself.
void DestroyNow(Object* object);

/// Calls the components at each point of their lives, and gives back the memory of what was destroyed.
class Lifecycle
{
public:
    // The points of a frame
    void StartNew();
    void RunPhysicsStep();
    void RunFrame();
    void RunAnimation();
    void RunTimeline();
    void RunLateFrame();
    void RunGui();
    void DestroyMarked();

    // The application's notices reach every component that was created.
    void SendFocus(bool hasFocus);
    void SendPause(bool isPaused);
    void SendQuit();

    void MarkForDestruction(Object& object);
    void DestroyObject(SceneObject& object);
    /// Closes all objects of the scene together: while the first ones close, the last ones still exist.
    void DestroyObjects(Scene& scene);
    void DestroyComponent(Component& component);
    void DestroyAsset(Asset& asset);
    void DestroyScene(std::unique_ptr<Scene> scene);

    /// Runs created and enabled, or disabled, for what changed in this part of the hierarchy: all components are
    /// created before the first of them is enabled.
    void Refresh(const std::vector<SceneObject*>& roots);
    void Refresh(SceneObject& root);
    void Refresh(Component& component);

    /// After the last scene is gone.
    void Clear();

private:
    std::vector<Component*> toStart;
    CallbackList frame{Callback::Frame};
    CallbackList animation{Callback::Animation};
    CallbackList timeline{Callback::Timeline};
    CallbackList lateFrame{Callback::LateFrame};
    CallbackList physicsStep{Callback::PhysicsStep};
    CallbackList gui{Callback::Gui};
    std::vector<Ref<Object>> marked;
    std::vector<std::unique_ptr<Object>> remains; ///< destroyed, but perhaps still on the stack
    bool haveSomeLeft = false;

    void Refresh(std::vector<Component*> components);
    static bool HasItsNeeds(Component& component);
    void SetRunning(Component& component, bool shouldRun);
    void Enlist(Component& component);
    std::array<CallbackList*, 6> GetLists() { return {&frame, &animation, &timeline, &lateFrame, &physicsStep, &gui}; }
    void SendToAll(Callback callback, const std::function<void(Component&)>& call);
    /// False when all of them were closing already.
    bool Close(std::vector<Component*> components);
    void End(const std::vector<SceneObject*>& objects);
    void EndExistence(SceneObject& object);
    void Keep(std::unique_ptr<Object> destroyed);
    void FreeRemains();
};

extern Lifecycle lifecycle;

} // namespace engine
