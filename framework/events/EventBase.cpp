/*
 * Connects game events to action lists. Register gathers the objects that a binding's fields refer
 * to and then subscribes through the derived class's Listen. When an event fires, the handler made
 * by Hear drops it if another variant was chosen or a gathered object is gone; the derived
 * reaction applies its filters and calls Run, which fills the list's parameters and starts it. The
 * IDs, the parameter references and the values are matched by index, so their order must agree.
 */
#include "events/EventBase.h"
#include "engine/app/TypeHelp.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "kernel/EngineVersionHandler.h"
#include "scripting/ActionListAsset.h"
#include "scripting/GVar.h"
#include "scripting/Variables.h"

REGISTER_TYPE(Vel::EventBase)

namespace Vel
{

namespace
{

/// By the paths under which designers find it: "Hotspot/Select".
engine::TypeHelp::Description DescribeBinding(const engine::Object& example)
{
    std::vector<std::string> names = static_cast<const EventBase&>(example).EditorNames();
    if (names.empty()) return {};

    const std::string category = names.front().substr(0, names.front().find('/'));
    // A path loses its part up to the first slash: "Hotspot/Select" becomes "Select". A name
    // without a slash stays whole, as npos + 1 is 0.
    for (std::string& name : names)
        name.erase(0, name.find('/') + 1);
    return {category, engine::Join(names, ", ")};
}

// Initializing the constant makes the call, which adds the kind while the program's static objects
// are set up; the comma operator then yields true.
const bool areBindingsDescribed =
    (engine::TypeHelp::AddKind("Events of an EventRunner", &EventBase::StaticType, DescribeBinding), true);

} // namespace

void EventBase::Register()
{
    subjects.clear();
    for (const engine::Field& field : GetType().GetFields())
    {
        if (field.type->kind != engine::Kind::Reference) continue;
        // A field that is empty now isn't recorded, so it stays a filter that accepts everything;
        // one that is filled now and empties later silences the binding.
        if (engine::Object* subject = static_cast<const engine::RefBase*>(field.In(this))->GetObject())
            subjects.emplace_back(subject);
    }
    Listen(true);
}

// A null entry was an object at the time of Register. With no entries the answer is false, so a
// binding without references still runs.
bool EventBase::HasLostSubject() const
{
    return std::ranges::any_of(subjects, [](const engine::Object* subject) { return !subject; });
}

void EventBase::ListenAll(const std::vector<std::shared_ptr<EventBase>>& bindings, bool on)
{
    for (const auto& binding : bindings)
    {
        if (binding) on ? binding->Register() : binding->Unregister();
    }
}

const std::vector<int>& EventBase::ParameterIDs()
{
    // Saved IDs {4} for an event with two values become {4, -1}; surplus IDs are cut off.
    parameterIDs.resize(ParameterReferences().size(), -1);
    return parameterIDs;
}

const std::vector<EventBase::ParameterReference>& EventBase::ParameterReferences()
{
    if (!parameterReferences) parameterReferences = GetParameterReferences();
    return *parameterReferences;
}

void EventBase::Run(const std::vector<Value>& values)
{
    if (!actionListAsset) return;

    const std::vector<int>& IDs = ParameterIDs();
    // Run without values changes no parameter and still starts the list.
    for (std::size_t i = 0; i < std::min(IDs.size(), values.size()); ++i)
    {
        ActionParameter* parameter = actionListAsset->GetParameter(IDs[i]);
        // A parameter whose type no longer equals the declared one keeps its value.
        if (parameter && parameter->parameterType == ParameterReferences()[i].Type) SetValue(*parameter, values[i]);
    }
    actionListAsset->Interact();
}

void EventBase::SetValue(ActionParameter& parameter, const Value& value)
{
    switch (parameter.parameterType)
    {
    case ParameterType::SceneObject:
        if (auto* const* object = std::get_if<engine::SceneObject*>(&value); object && *object)
            parameter.SetValue(*object);
        break;

    case ParameterType::InventoryItem:
    case ParameterType::GlobalVariable:
    case ParameterType::LocalVariable:
    case ParameterType::Integer:
    case ParameterType::Document:
    case ParameterType::Objective:
        if (const int* number = std::get_if<int>(&value)) parameter.SetValue(*number);
        break;

    case ParameterType::String:
        if (const std::string* text = std::get_if<std::string>(&value)) parameter.SetValue(*text);
        break;

    case ParameterType::Float:
        if (const float* number = std::get_if<float>(&value)) parameter.SetValue(*number);
        break;

    case ParameterType::Boolean:
        if (const bool* flag = std::get_if<bool>(&value)) parameter.SetValue(*flag ? 1 : 0);
        break;

    case ParameterType::Vector3:
        if (const engine::Vector3* vector = std::get_if<engine::Vector3>(&value)) parameter.SetValue(*vector);
        break;

    case ParameterType::ComponentVariable:
        if (auto* const* variable = std::get_if<GVar*>(&value))
        {
            // A variable is handed over as its component and ID, so the component that holds it is
            // searched for among those found.
            for (Variables* component : EngineVersionHandler::FindObjectsOfType<Variables>())
            {
                if (IsIn(component->vars, *variable)) parameter.SetValue(component, (*variable)->id);
            }
        }
        break;

    case ParameterType::EngineObject:
    case ParameterType::PopUp: break;
    }
}

std::vector<std::string> EventBase::EditorNames() const
{
    std::vector<std::string> names;
    for (const Variant& variant : Variants())
        names.push_back(variant.editorName);
    return names;
}

std::string EventBase::EventName() const
{
    const std::vector<Variant> variants = Variants();
    // A negative choice turns into a huge number here, so it fails the range test below and gives
    // an empty name.
    const auto choice = static_cast<std::size_t>(Choice());
    return choice < variants.size() ? variants[choice].eventName : std::string();
}

bool EventBase::IsIn(const GVars& variables, const GVar* variable)
{
    return std::ranges::find(variables, variable, &std::shared_ptr<GVar>::get) != variables.end();
}

engine::SceneObject* EventBase::ObjectOf(const engine::Component* component)
{
    return component ? &component->Owner() : nullptr;
}

std::string EventBase::Describe(const std::string& kind, const engine::Object* object, const std::string& otherwise)
{
    return object ? kind + " '" + object->GetName() + "'" : otherwise;
}

} // namespace Vel
