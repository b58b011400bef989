#pragma once
#include "engine/core/Event.h"
#include "engine/core/Text.h"
#include "engine/math/Vector3.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"
#include "scripting/ParameterType.h"
#include <memory>
#include <optional>
#include <string>
#include <variant>
#include <vector>

namespace engine
{
class Component;
class SceneObject;
} // namespace engine

namespace Vel
{

class ActionListAsset;
class ActionParameter;
class GVar;

/// Runs an action list when an event fires, as a designer has bound them. Each kind of binding is a class of its own in
/// an `EventBindings...` source file. It has no header: bindings are made by class name, from designer data.
class EventBase : public engine::Object
{
    REFLECT(EventBase, engine::Object, label, id, actionListAsset, parameterIDs)

public:
    /// A value of the event that a parameter of the list can receive.
    struct ParameterReference
    {
        ParameterType Type;
        std::string Label;
    };
    using Value = std::variant<int, float, bool, std::string, engine::Vector3, engine::SceneObject*, GVar*>;

    std::string label;
    int id = 0; ///< unlike that of any other in its list
    engine::Ref<ActionListAsset> actionListAsset;
    /// The list's parameters that receive the event's values, in their order; -1 for none.
    std::vector<int> parameterIDs;

    int ID() const { return id; }
    /// The event's name when the designer gave none.
    std::string Label() const { return label.empty() ? EventName() : label; }
    /// As many as there are `ParameterReferences`.
    const std::vector<int>& ParameterIDs();
    /// Worked out once, from the fields as they are then.
    const std::vector<ParameterReference>& ParameterReferences();

    void Register();
    void Unregister() { Listen(false); }
    /// Registers or unregisters a list of bindings, some of which may be none.
    static void ListenAll(const std::vector<std::shared_ptr<EventBase>>& bindings, bool on);
    /// Hands the values, in the order of `ParameterReferences`, to the list's parameters. One that doesn't fit is left
    /// out; the list runs all the same.
    void Run(const std::vector<Value>& values = {});

    // --- For designers ---

    /// The menu paths of the class, one for each variant.
    std::vector<std::string> EditorNames() const;
    std::string EventName() const;
    /// When the binding runs, as a sentence.
    virtual std::string ConditionHelp() const = 0;

protected:
    struct Variant
    {
        std::string editorName;
        std::string eventName;
    };
    static constexpr int anyChoice = -1;

    virtual std::vector<Variant> Variants() const = 0;
    /// The place of the variant that the designer chose.
    virtual int Choice() const { return 0; }
    virtual std::vector<ParameterReference> GetParameterReferences() const { return {}; }

    /// Subscribes to all events of the class, or unsubscribes, with `Hear`.
    virtual void Listen(bool on) = 0;

    /// Binds a reaction to one event for each variant, from the given one on. It is called for the chosen one only.
    ///     Hear<&Self::React>(on, EventManager::OnHotspotSelect, EventManager::OnHotspotDeselect);
    template <auto react, int variant = 0, class... Arguments, class... Others>
    void Hear(bool on, engine::Event<void(Arguments...)>& event, Others&... others)
    {
        void (EventBase::*const handler)(Arguments...) = &EventBase::OnEvent<react, variant>;
        if (on) event.Add(this, handler);
        else event.Remove(this, handler);

        if constexpr (sizeof...(others) > 0) Hear<react, variant + 1>(on, others...);
    }

    // --- What bindings share ---

    /// An empty filter accepts everything.
    template <class T>
    static bool Accepts(const engine::Ref<T>& filter, const T* subject)
    {
        return !filter || filter == subject;
    }
    static bool Accepts(int filterID, int id) { return filterID < 0 || filterID == id; }
    static bool IsIn(const std::vector<std::shared_ptr<GVar>>& variables, const GVar* variable);

    static engine::SceneObject* ObjectOf(const engine::Component* component);
    /// "camera 'Hall'", or other words when there is none.
    static std::string Describe(const std::string& kind, const engine::Object* object, const std::string& otherwise);
    /// The name of a choice, within a sentence.
    template <class Enum>
    static std::string Word(Enum choice)
    {
        return engine::ToLower(engine::NameOf(choice));
    }

private:
    std::optional<std::vector<ParameterReference>> parameterReferences;
    std::vector<engine::Ref<engine::Object>> subjects; ///< all that the fields refer to

    /// Then it has nothing to wait for, rather than everything.
    bool HasLostSubject() const;
    /// Passes over a value of another kind than the parameter's type.
    static void SetValue(ActionParameter& parameter, const Value& value);

    template <auto react, int variant, class... Arguments>
    void OnEvent(Arguments... arguments)
    {
        if ((variant != anyChoice && variant != Choice()) || HasLostSubject()) return;

        (this->*static_cast<void (EventBase::*)(Arguments...)>(react))(arguments...);
    }
};

} // namespace Vel
