/*
 * Keeps the registry of reflected classes and answers lookups by tag, by name and by base.
 * Registering only files a function under a tag; the `Type` is built when that function is first
 * called. The first lookup by name calls all of them and keeps the result, so a class registered
 * after that is found by its tag but not by its name.
 */
#include "engine/reflect/Type.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <stdexcept>
#include <unordered_map>

namespace engine
{

namespace
{

using TypeGetter = const Type& (*)();

std::unordered_map<const void*, TypeGetter>& Registrations()
{
    // Local to the function, so that it exists when the first static `TypeRegistration` of any
    // source file needs it.
    static std::unordered_map<const void*, TypeGetter> registrations;
    return registrations;
}

/// Full names, and short names where they are unique.
struct TypeNames
{
    std::unordered_map<std::string_view, const Type*> byFullName;
    std::unordered_map<std::string_view, const Type*> byShortName;

    // The keys are views into the names of the types, which are static and therefore outlast them.
    TypeNames()
    {
        for (const auto& [tag, getter] : Registrations())
        {
            const Type& type = getter();
            byFullName[type.GetName()] = &type;
            const auto [place, isNew] = byShortName.try_emplace(type.GetShortName(), &type);
            // The entry stays as a null, so a third class with this short name can't claim it, and
            // `Find` answers none.
            if (!isNew) place->second = nullptr;
        }
    }
};

const TypeNames& Names()
{
    static const TypeNames names;
    return names;
}

std::string NameInData(std::string_view sourceName)
{
    std::string name;
    for (char character : sourceName)
    {
        // "Vel::Hotspot" becomes "Vel.Hotspot": the first colon adds a dot, the second finds it
        // there and adds nothing.
        if (character != ':') name += character;
        else if (name.back() != '.') name += '.';
    }
    return name;
}

} // namespace

TypeRegistration::TypeRegistration(const void* tag, const Type& (*type)())
{
    Registrations()[tag] = type;
}

const Type& TypeWithTag(const void* tag)
{
    const auto found = Registrations().find(tag);
    if (found == Registrations().end()) throw std::logic_error("A field's class was never registered");

    return found->second();
}

Type::Type(std::string_view sourceName, const Type* base, std::vector<Field> ownFields,
           std::vector<Operation> operations, std::vector<Field> ownNeeds, Object* (*create)(), Callbacks callbacks)
    : name(NameInData(sourceName)), base(base), create(create), callbacks(callbacks), operations(std::move(operations))
{
    if (base)
    {
        fields = base->fields;
        ancestors = base->ancestors;
        needs = base->needs;
    }
    // A class that names none of its own answers with those of its base.
    for (const Field& need : ownNeeds)
    {
        // Compared by offset, as a need that was inherited lies at the same place in the object.
        if (std::ranges::find(needs, need.offset, &Field::offset) == needs.end()) needs.push_back(need);
    }
    fields.insert(fields.end(), ownFields.begin(), ownFields.end());
    // A type stands in its own list at the index `depth`, which lets `IsA` decide with one
    // comparison. The list holds `this`, so a `Type` must not be copied or moved once built.
    depth = ancestors.size();
    ancestors.push_back(this);
}

std::optional<double> GetNumber(const Argument& argument)
{
    if (const int* whole = std::get_if<int>(&argument)) return *whole;
    if (const double* fraction = std::get_if<double>(&argument)) return *fraction;
    return std::nullopt;
}

std::string_view Type::GetShortName() const
{
    // Without a dot, `rfind` gives npos, and adding 1 wraps to 0: the whole name is taken.
    return std::string_view(name).substr(name.rfind('.') + 1);
}

const Field* Type::FindField(std::string_view fieldName) const
{
    // Searched from the end, so a class's own field wins over one of the same name in a base.
    const auto found =
        std::find_if(fields.rbegin(), fields.rend(), [&](const Field& field) { return field.name == fieldName; });
    return found == fields.rend() ? nullptr : &*found;
}

const Operation* Type::FindOperation(std::string_view operationName) const
{
    for (const Operation& operation : operations)
    {
        if (operation.name == operationName) return &operation;
    }
    return base ? base->FindOperation(operationName) : nullptr;
}

const Type* Type::Find(std::string_view typeName)
{
    const TypeNames& names = Names();
    if (const auto found = names.byFullName.find(typeName); found != names.byFullName.end()) return found->second;

    const auto found = names.byShortName.find(typeName);
    return found == names.byShortName.end() ? nullptr : found->second;
}

std::vector<const Type*> Type::AllOf(const Type& base)
{
    std::vector<const Type*> types;
    for (const auto& [name, type] : Names().byFullName)
    {
        if (type->IsA(base)) types.push_back(type);
    }
    // The map has no fixed order; sorting makes the result the same in each run.
    std::ranges::sort(types, {}, &Type::GetName);
    return types;
}

} // namespace engine
