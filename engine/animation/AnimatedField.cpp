/*
 * Lets clips read and change a field that they know only by name. The constructor looks the names
 * up once and keeps a component type, a field type and a byte offset. FindTarget then picks the
 * matching object below a given root, and Read and Write apply the offset to it, so they must get
 * a target that this same field has found. A null field type marks a failed lookup; check IsValid
 * before calling Parse, Read or Write. Changes to the active and enabled flags go through setters
 * instead of straight to memory.
 */
#include "engine/animation/AnimatedField.h"
#include "engine/core/Text.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Integer.h"
#include "engine/resources/Resources.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>

namespace engine
{

namespace
{

/// Scene files call them by the shorter names, and so do clips.
constexpr std::pair<std::string_view, std::string_view> placement[] = {
    {"position", "localPosition"}, {"rotation", "localEuler"}, {"scale", "localScale"}};

// The result becomes that of Write, which reports whether anything has changed.
template <class T>
bool Change(T& target, const T& value)
{
    if (target == value) return false;

    target = value;
    return true;
}

} // namespace

// --- By the clip's names ---

AnimatedField::AnimatedField(std::string child, const std::string& componentName, std::string path)
    : child(std::move(child))
{
    // One static type serves all active flags, so two such fields have the same pointer and
    // compare as equal. Their component stays null, by which the other methods recognize them.
    static const FieldType flag{.kind = Kind::Bool, .size = sizeof(bool)};
    if (componentName.empty() && path == "active")
    {
        type = &flag;
        return;
    }
    const Type* owner = componentName.empty() ? &Transform::StaticType() : Type::Find(componentName);
    // Returning early, here and below, leaves the type null, and the field is then not valid.
    if (!owner || !owner->IsA(Component::StaticType())) return;

    component = owner;
    for (const auto& [name, fieldName] : placement)
    {
        // Turns "position.x" into "localPosition.x". Where the clip names a component, even the
        // Transform, the path is taken as it is.
        if (componentName.empty() && path.starts_with(name)) path.replace(0, name.size(), fieldName);
    }
    // Has to follow the renaming above, or "rotation.y" wouldn't count as an angle.
    isAngle = path.starts_with("localEuler") && owner == &Transform::StaticType();
    isEnabledFlag = path == "enabled";

    const FieldType* found = nullptr;
    // Adds up the offsets on the way down: for "color.a" that of the color in its component and
    // that of a in the color. Only a Value has fields of its own, so a further step below anything
    // else finds no owner and the lookup fails.
    for (const std::string& step : Split(path, "."))
    {
        const Field* field = owner ? owner->FindField(step) : nullptr;
        if (!field) return;

        offset += field->offset;
        found = field->type;
        owner = found->kind == Kind::Value ? &found->type() : nullptr;
    }
    // Depends on the order of the Kind enumerators: those up to Enum count as single values, so a
    // new one has to go on the proper side of it.
    const bool isSingle = found->kind <= Kind::Enum || found->kind == Kind::Reference;
    if (!isSingle) return;

    type = found;
    static const std::string rootAxes[] = {"localPosition.x", "localPosition.y", "localPosition.z",
                                           "localEuler.x",    "localEuler.y",    "localEuler.z"};
    // The position in this list is the number that GetRootAxis returns, so the order matters:
    // "localEuler.y" gives 4.
    const auto axis = std::ranges::find(rootAxes, path);
    const bool isRoot = child.empty() && component == &Transform::StaticType() && axis != std::end(rootAxes);
    if (isRoot) rootAxis = static_cast<int>(axis - std::begin(rootAxes));
}

// No result means that the text is wrong, while an empty AnimatedValue is a proper value: an empty
// text for a reference stands for no object.
std::optional<AnimatedValue> AnimatedField::Parse(const std::string& text) const
{
    if (type->kind == Kind::Text) return AnimatedValue{.text = text};
    if (type->kind == Kind::Reference)
    {
        if (text.empty()) return AnimatedValue();
        // Only assets can be loaded by name, so a text can't stand for a reference to anything
        // else.
        if (!type->type().IsA(Asset::StaticType())) return std::nullopt;
        Asset* asset = resources.Load(text, type->type());
        return asset ? std::optional(AnimatedValue{.reference = RefBase(asset)}) : std::nullopt;
    }
    if (type->kind == Kind::Enum)
    {
        for (const auto& [number, name] : type->enumNames)
        {
            if (name == text) return AnimatedValue{.number = static_cast<float>(number)};
        }
        return std::nullopt;
    }
    const std::optional<float> number = ParseFloat(text);
    return number ? std::optional(AnimatedValue{.number = *number}) : std::nullopt;
}

// The flags and the root axis follow from these four, so they needn't be compared.
bool AnimatedField::operator==(const AnimatedField& other) const
{
    return component == other.component && offset == other.offset && type == other.type && child == other.child;
}

// --- On an object ---

Object* AnimatedField::FindTarget(const SceneObject& root) const
{
    if (!type) return nullptr;

    const SceneObject* object = &root;
    if (!child.empty())
    {
        // Goes down one name at a time, "Body" and then "Arm" for "Body/Arm". Once a name isn't
        // found, the null is carried through to the end.
        for (const std::string& step : Split(child, "/"))
            object = object ? object->FindChild(step) : nullptr;
    }
    if (!object) return nullptr;
    if (!component) return const_cast<SceneObject*>(object);
    for (const auto& candidate : object->GetComponents())
    {
        // Takes the first component that fits, which may be of a derived class; the offset holds
        // for that too.
        if (candidate->GetType().IsA(*component)) return candidate.get();
    }
    return nullptr;
}

AnimatedValue AnimatedField::Read(const Object& target) const
{
    if (!component) return {.number = static_cast<const SceneObject&>(target).IsActiveSelf() ? 1.0f : 0.0f};

    const void* value = reinterpret_cast<const char*>(&target) + offset;
    switch (type->kind)
    {
    case Kind::Bool: return {.number = *static_cast<const bool*>(value) ? 1.0f : 0.0f};
    case Kind::Float: return {.number = *static_cast<const float*>(value)};
    case Kind::Double: return {.number = static_cast<float>(*static_cast<const double*>(value))};
    case Kind::Text: return {.text = *static_cast<const std::string*>(value)};
    case Kind::Reference: return {.reference = *static_cast<const RefBase*>(value)};
    // What is left are integers and enumerators, whatever their size; the field type tells
    // LoadInteger how to read them.
    default: return {.number = static_cast<float>(LoadInteger(value, *type))};
    }
}

bool AnimatedField::Write(Object& target, const AnimatedValue& value) const
{
    // Flags are numbers in a clip, so one that goes from 0 to 1 switches once it is above one
    // half; 0.5 itself is still off.
    const bool isSet = value.number > 0.5f;
    if (!component)
    {
        auto& object = static_cast<SceneObject&>(target);
        if (object.IsActiveSelf() == isSet) return false;

        object.SetActive(isSet);
        return true;
    }
    // Uses the setter because enabling a component can set off more than the change of a flag.
    if (isEnabledFlag)
    {
        auto& switched = static_cast<Component&>(target);
        if (switched.IsEnabled() == isSet) return false;

        switched.SetEnabled(isSet);
        return true;
    }
    void* place = reinterpret_cast<char*>(&target) + offset;
    switch (type->kind)
    {
    case Kind::Bool: return Change(*static_cast<bool*>(place), isSet);
    case Kind::Float: return Change(*static_cast<float*>(place), value.number);
    case Kind::Double: return Change(*static_cast<double*>(place), static_cast<double>(value.number));
    case Kind::Text: return Change(*static_cast<std::string*>(place), value.text);
    case Kind::Reference:
    {
        auto& reference = *static_cast<RefBase*>(place);
        if (reference.GetObject() == value.reference.GetObject()) return false;

        reference = value.reference;
        return true;
    }
    default:
    {
        const int number = RoundToInt(value.number);
        // Rounds first and compares then, so a curve that moves from 2.6 to 3.2 stays at 3 and
        // reports no change.
        return LoadInteger(place, *type) != number && StoreInteger(place, *type, number);
    }
    }
}

} // namespace engine
