/*
 * Carries components through their callbacks, from created, enabled and started to disabled and
 * destroyed. Refresh works out whether a component should run and hands the result to SetRunning,
 * which queues newcomers for StartNew; from there Enlist puts them into the callback lists.
 * Destruction goes in two steps: Close ends a component's work and existence at once, while Keep
 * holds the memory, as bare pointers to it may still sit in the queue and the lists. DestroyMarked
 * destroys what was marked, then cleans those pointers out, and only then frees.
 */
#include "engine/scene/Lifecycle.h"
#include "engine/core/Log.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Needs.h"
#include "engine/scene/Routines.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Scenes.h"
#include <algorithm>

namespace engine
{

Lifecycle lifecycle;

namespace
{

/// All components of the objects and their children, active or not.
std::vector<Component*> ComponentsOf(const std::vector<SceneObject*>& roots)
{
    std::vector<Component*> components;
    for (const SceneObject* root : roots)
        root->CollectInChildren(components, true);
    return components;
}

} // namespace

void Destroy(Object* object)
{
    if (object && object->Exists()) lifecycle.MarkForDestruction(*object);
}

void DestroyNow(Object* object)
{
    if (!object || !object->Exists()) return;

    if (auto* sceneObject = Cast<SceneObject>(object)) lifecycle.DestroyObject(*sceneObject);
    else if (auto* component = Cast<Component>(object)) lifecycle.DestroyComponent(*component);
    else if (auto* asset = Cast<Asset>(object)) lifecycle.DestroyAsset(*asset);
}

// --- Points of a frame ---

void Lifecycle::StartNew()
{
    // A component may add others while it starts; they start in this frame too.
    for (std::size_t index = 0; index < toStart.size(); ++index)
    {
        Component& component = *toStart[index];
        // Reset even when the component was turned off meanwhile, so that SetRunning can queue it
        // again.
        component.isWaitingToStart = false;
        if (!component.isRunning) continue;

        component.isStarted = true;
        component.OnStarted();
        // OnStarted may have disabled it; SetRunning then enlists it when it is next enabled, as
        // isStarted is set by now.
        if (component.isRunning) Enlist(component);
    }
    toStart.clear();
}

void Lifecycle::RunPhysicsStep()
{
    physicsStep.Run([](Component& component) { component.OnPhysicsStep(); });
}

void Lifecycle::RunFrame()
{
    frame.Run([](Component& component) { component.OnFrame(); });
}

void Lifecycle::RunAnimation()
{
    animation.Run([](Component& component) { component.OnAnimation(); });
}

void Lifecycle::RunTimeline()
{
    timeline.Run([](Component& component) { component.OnTimeline(); });
}

void Lifecycle::RunLateFrame()
{
    lateFrame.Run([](Component& component) { component.OnLateFrame(); });
}

void Lifecycle::RunGui()
{
    gui.Run([](Component& component) { component.OnGui(); });
}

void Lifecycle::DestroyMarked()
{
    // Closing callbacks may mark more.
    for (std::size_t index = 0; index < marked.size(); ++index)
        DestroyNow(marked[index]);
    marked.clear();

    if (!haveSomeLeft) return;

    haveSomeLeft = false;
    std::erase_if(toStart,
                  [](Component* component)
                  {
                      if (component->isRunning) return false;
                      // Without this, a component enabled later would count as queued and not
                      // start.
                      component->isWaitingToStart = false;
                      return true;
                  });
    for (CallbackList* list : GetLists())
        list->Tidy();
    FreeRemains();
}

// Searches the scenes instead of walking a list. It asks for isCreated rather than isRunning, so
// being disabled does not keep a component from being told.
void Lifecycle::SendToAll(Callback callback, const std::function<void(Component&)>& call)
{
    for (Component* component : scenes.FindAll<Component>(true))
    {
        if (component->isCreated && Overrides(*component, callback)) call(*component);
    }
}

void Lifecycle::SendFocus(bool hasFocus)
{
    SendToAll(Callback::ApplicationFocus, [=](Component& component) { component.OnApplicationFocus(hasFocus); });
}

void Lifecycle::SendPause(bool isPaused)
{
    SendToAll(Callback::ApplicationPause, [=](Component& component) { component.OnApplicationPause(isPaused); });
}

void Lifecycle::SendQuit()
{
    SendToAll(Callback::ApplicationQuit, [](Component& component) { component.OnApplicationQuit(); });
}

// --- Coming and going ---

void Lifecycle::Refresh(Component& component)
{
    Refresh(std::vector<Component*>{&component});
}

void Lifecycle::Refresh(SceneObject& root)
{
    Refresh(ComponentsOf({&root}));
}

void Lifecycle::Refresh(const std::vector<SceneObject*>& roots)
{
    Refresh(ComponentsOf(roots));
}

void Lifecycle::Refresh(std::vector<Component*> components)
{
    // Stable, so components of equal order stay as they were collected: orders 0, -1, 0 become -1,
    // 0, 0 with the two zeros in their former sequence.
    std::ranges::stable_sort(components, {},
                             [](const Component* component) { return component->GetType().GetCallbacks().order; });
    // The callbacks may change anything, so each component is asked anew.
    for (Component* component : components)
    {
        if (component->isCreated || !component->Exists() || component->Owner().IsClosing()) continue;
        if (!component->Owner().IsActive())
        {
            FillNeeds(*component); // others may use it before it is shown
            continue;
        }
        if (!HasItsNeeds(*component)) continue;

        // Set before the call, so a Refresh from inside OnCreated can't create it a second time.
        component->isCreated = true;
        if (Overrides(*component, Callback::Created)) component->OnCreated();
    }
    // A second pass, so that it enables nothing before the OnCreated calls of the whole group are
    // through.
    for (Component* component : components)
    {
        if (!component->Exists() || component->Owner().IsClosing()) continue;

        const bool isObjectActive = component->Owner().IsActive();
        // isClosing keeps a callback from bringing back a component that Close is taking down.
        SetRunning(*component, component->isCreated && component->enabled && isObjectActive && !component->isClosing);
        if (!isObjectActive) component->StopAllRoutines();
    }
}

bool Lifecycle::HasItsNeeds(Component& component)
{
    const std::string missing = FillNeeds(component);
    if (missing.empty()) return true;

    LogError("'" + component.GetName() + "': its " + std::string(component.GetType().GetShortName()) +
             " stays disabled, since " + missing);
    // Set directly, since SetEnabled would call Refresh again from within Refresh; the second pass
    // there reads the new value.
    component.enabled = false;
    return false;
}

void Lifecycle::SetRunning(Component& component, bool shouldRun)
{
    if (component.isRunning == shouldRun) return;

    // Changed before the callbacks, so a nested call with the same wish ends above and no callback
    // repeats.
    component.isRunning = shouldRun;
    if (!shouldRun)
    {
        haveSomeLeft = true;
        component.StopListening();
        if (Overrides(component, Callback::Disabled)) component.OnDisabled();
        return;
    }
    if (Overrides(component, Callback::Enabled)) component.OnEnabled();
    if (!component.isRunning) return;

    // What appears in this frame is drawn in it, so it is animated before it starts.
    animation.Add(component);
    timeline.Add(component);
    // The remaining lists wait until OnStarted has run. One that started earlier joins them at
    // once; one disabled and enabled again while it waits is not queued twice.
    if (component.isStarted) Enlist(component);
    else if (!component.isWaitingToStart)
    {
        component.isWaitingToStart = true;
        toStart.push_back(&component);
    }
}

void Lifecycle::Enlist(Component& component)
{
    for (CallbackList* list : GetLists())
        list->Add(component);
}

void Lifecycle::MarkForDestruction(Object& object)
{
    marked.emplace_back(&object);
}

// Works in whole passes: all stop running, then OnDestroyed is called, and only then do they cease
// to exist, so during the callbacks they still find each other. False means that there was none
// left that was not closing already, which ends the loop in End.
bool Lifecycle::Close(std::vector<Component*> components)
{
    // Inside a closing callback, others may destroy what is closing already.
    std::erase_if(components, [](Component* component) { return std::exchange(component->isClosing, true); });

    for (Component* component : components)
        SetRunning(*component, false);
    for (Component* component : components)
    {
        if (component->isCreated && Overrides(*component, Callback::Destroyed)) component->OnDestroyed();
    }
    for (Component* component : components)
    {
        component->StopAllRoutines();
        component->EndExistence();
    }
    return !components.empty();
}

void Lifecycle::DestroyComponent(Component& component)
{
    const bool isTransform = &component == &component.GetTransform();
    if (component.isClosing || isTransform) return;

    Close({&component});

    auto& siblings = component.Owner().components;
    // Looked up after Close, since a callback may have added or removed siblings.
    const auto place = std::ranges::find(siblings, &component, &std::unique_ptr<Component>::get);
    Keep(std::move(*place));
    siblings.erase(place);
}

void Lifecycle::DestroyObject(SceneObject& object)
{
    const bool isTemplate = !object.scene;
    if (object.isClosing || isTemplate) return;

    End({&object});

    auto& siblings = object.Siblings();
    const auto place = std::ranges::find(siblings, &object, &std::unique_ptr<SceneObject>::get);
    Keep(std::move(*place));
    siblings.erase(place);
}

void Lifecycle::DestroyObjects(Scene& scene)
{
    std::vector<SceneObject*> roots;
    for (const auto& root : scene.roots)
    {
        // One that closes already may be what closes the scene.
        if (!root->isClosing) roots.push_back(root.get());
    }
    // Ends the recursion below: what is left, if anything, is being closed further up the call
    // stack.
    if (roots.empty()) return;

    End(roots);
    for (auto& root : scene.roots)
    {
        // Roots that are closing elsewhere still exist and stay; DestroyObject takes them out
        // itself when it is done.
        if (!root->Exists()) Keep(std::move(root));
    }
    std::erase(scene.roots, nullptr);

    // A closing callback may have created more.
    DestroyObjects(scene);
}

void Lifecycle::End(const std::vector<SceneObject*>& objects)
{
    for (SceneObject* object : objects)
        object->isClosing = true;
    while (Close(ComponentsOf(objects)))
    {
        // A closing callback may have added more.
    }
    for (SceneObject* object : objects)
        EndExistence(*object);
}

// Children cease to exist with their parent, though they stay owned by it and so need no Keep of
// their own.
void Lifecycle::EndExistence(SceneObject& object)
{
    object.EndExistence();
    for (const auto& child : object.children)
        EndExistence(*child);
}

void Lifecycle::DestroyAsset(Asset& asset)
{
    asset.EndExistence();
    Keep(resources.Release(asset));
}

void Lifecycle::DestroyScene(std::unique_ptr<Scene> scene)
{
    scene->EndExistence();
    Keep(std::move(scene));
}

void Lifecycle::Keep(std::unique_ptr<Object> destroyed)
{
    // Assets and scenes stop no component, so without this DestroyMarked could return before
    // freeing them.
    haveSomeLeft = true;
    remains.push_back(std::move(destroyed));
}

// Each round moves the list out before clearing it, so a destructor that leads to Keep adds to a
// fresh list, which the next round empties.
void Lifecycle::FreeRemains()
{
    // What goes may destroy more, as a bundle does its assets.
    while (!remains.empty())
        std::exchange(remains, {}).clear();
}

// Runs no closing callbacks. The bare pointers are dropped before the memory they point to.
void Lifecycle::Clear()
{
    toStart.clear();
    marked.clear();
    for (CallbackList* list : GetLists())
        list->Clear();
    FreeRemains();
}

} // namespace engine
