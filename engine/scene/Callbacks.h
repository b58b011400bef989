#pragma once
#include "engine/reflect/Type.h"
#include <array>
#include <vector>

namespace engine
{

class Component;

enum class Callback : std::uint8_t
{
    Created,
    Enabled,
    Started,
    Frame,
    Animation,
    Timeline,
    LateFrame,
    PhysicsStep,
    Gui,
    Disabled,
    Destroyed,
    ApplicationFocus,
    ApplicationPause,
    ApplicationQuit,
    TriggerEntered,
    TriggerStayed,
    TriggerLeft,
    Count
};

/// Whether the component's class overrides a callback: those that it does not override are never called.
bool Overrides(const Component& component, Callback callback);

/// The components that take part in one repeated callback, by their class's `callbackOrder` and then by creation.
/// Members may come and go while the list is walked: a new one waits for the next walk, one that left is passed over.
class CallbackList
{
public:
    explicit CallbackList(Callback callback) : callback(callback) {}

    void Add(Component& component);
    /// The call is a protected operation of `Component`, so `Lifecycle` hands it in.
    void Run(void (*call)(Component&));
    /// Lets go of the components that left; before their memory is given back.
    void Tidy();
    void Clear();

private:
    Callback callback;
    std::vector<Component*> members;
    std::vector<Component*> added;

    void TakeIn();
};

} // namespace engine
