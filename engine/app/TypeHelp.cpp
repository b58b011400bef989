/*
 * Builds the help text from the reflected types and fields, so that a new class shows up without
 * being listed by hand. What the tables can't tell comes from three registries, which other code
 * fills through AddKind, AddNote and AddNames. ListAll walks the registries and the class tree.
 * Describe creates an example object of the class, reads the defaults out of it and prints them
 * beside what each field can hold. The registries are not locked, so they must be filled before
 * help is asked for, and not from several threads at once.
 */
#include "engine/app/TypeHelp.h"
#include "engine/core/Text.h"
#include "engine/formats/RecordValues.h"
#include "engine/reflect/Integer.h"
#include "engine/resources/Asset.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include <algorithm>
#include <map>
#include <memory>
#include <nlohmann/json.hpp>
#include <set>

namespace engine
{

namespace
{

// A family of records whose describe function is given an example object and returns its category
// and text. The base is kept as a function, so that registering it doesn't need the type itself
// yet.
struct SelfDescribing
{
    std::string_view title;
    const Type& (*base)();
    TypeHelp::Description (*describe)(const Object& example);
};

std::vector<SelfDescribing>& SelfDescribingKinds()
{
    // Created on first use, because registration can run during static initialization, where the
    // order between source files is not fixed. The other two registries do the same for that
    // reason.
    static std::vector<SelfDescribing> kinds;
    return kinds;
}

struct Note
{
    const Type& (*type)();
    std::string_view text;
    // When true, the note is also shown for classes derived from the type; otherwise for exactly
    // that type.
    bool isInherited;
};

std::vector<Note>& Notes()
{
    static std::vector<Note> notes;
    return notes;
}

struct OtherNames
{
    std::string_view title;
    std::vector<const Type& (*)()> users;
    // Called anew for each help text, so the names are those known at that moment.
    std::string (*list)();
};

std::vector<OtherNames>& AllOtherNames()
{
    static std::vector<OtherNames> names;
    return names;
}

std::string Padded(std::string text, std::size_t width)
{
    // Keeps at least two spaces after the text, even when it is too long for its column: with a
    // width of 30, 10 characters grow to 30, but 29 grow to 31.
    text.resize(std::max(width, text.size() + 2), ' ');
    return text;
}

/// The short one wherever that is enough.
std::string NameInData(const Type& type)
{
    const std::string_view shortName = type.GetShortName();
    // The short name is used only if looking it up leads back to this very type. When another
    // class is found under it, the full name is needed to tell them apart.
    return Type::Find(shortName) == &type ? std::string(shortName) : type.GetName();
}

// --- Lists of classes ---

std::vector<const Type*> FindUsable(const Type& base)
{
    // Leaves out what data can't create, the base itself, and Transform. A class without usable
    // subclasses therefore gives an empty list, which callers take as having no kinds to show.
    std::vector<const Type*> types = Type::AllOf(base);
    std::erase_if(types, [&](const Type* type)
                  { return !type->CanCreate() || type == &base || type == &Transform::StaticType(); });
    std::ranges::sort(types, {}, &Type::GetShortName);
    return types;
}

/// In lines of readable length.
std::string ListNames(const std::vector<const Type*>& types)
{
    constexpr std::size_t longestLine = 100;
    std::string text;
    std::string line = " ";
    for (const Type* type : types)
    {
        const std::string name = " " + NameInData(*type);
        // The line is flushed before a name would take it past 100 characters. The exchange hands
        // over the full line and starts the next with one space; the name brings the second, so
        // each line is indented by two.
        if (line.size() + name.size() > longestLine) text += std::exchange(line, " ") + "\n";
        line += name;
    }
    return text + line + "\n";
}

/// The declared class of what a field holds; none for plain values and references.
const Type* RecordIn(const Field& field)
{
    const FieldType* type = field.type;
    // Lists can be nested, so this goes down to the innermost element: a list of lists of records
    // still gives the record.
    while (type->kind == Kind::List)
        type = type->element;
    return type->kind == Kind::Owned || type->kind == Kind::Value ? &type->type() : nullptr;
}

/// With all that its fields can hold.
void CollectTypes(const Type& type, std::set<const Type*>& known)
{
    // Inserting before the fields are visited ends the recursion for classes that contain each
    // other or themselves.
    if (!known.insert(&type).second) return;

    for (const Field& field : type.GetFields())
    {
        const Type* record = RecordIn(field);
        if (!record || known.contains(record)) continue;
        // A field declared as a base can hold any class derived from it, so the fields of all of
        // those are searched as well.
        for (const Type* kind : Type::AllOf(*record))
            CollectTypes(*kind, known);
    }
}

std::set<const Type*> FindTypesOfData()
{
    std::set<const Type*> known;
    // Components and assets are the roots; records are reached through their fields.
    for (const Type* base : {&Component::StaticType(), &Asset::StaticType()})
    {
        for (const Type* type : Type::AllOf(*base))
            CollectTypes(*type, known);
    }
    return known;
}

/// Of the records among which data chooses by their "type".
std::string ListOtherKinds()
{
    // Keyed by name, so a record used by many fields is listed once, and the output is sorted
    // although the set of types is ordered by address.
    std::map<std::string, const Type*> bases;
    for (const Type* type : FindTypesOfData())
    {
        for (const Field& field : type->GetFields())
        {
            const Type* record = RecordIn(field);
            const auto isTold = [=](const SelfDescribing& kind) { return record->IsA(kind.base()); };
            // The null check must come first, because the later conditions dereference the record.
            // Families that describe themselves are skipped, as ListAll has already printed them
            // by category.
            if (record && !FindUsable(*record).empty() && std::ranges::none_of(SelfDescribingKinds(), isTold))
                bases[NameInData(*record)] = record;
        }
    }
    std::string text;
    for (const auto& [name, base] : bases)
        text += "\nKinds of " + name + ":\n" + ListNames(FindUsable(*base));
    return text;
}

std::string ListByCategory(const SelfDescribing& kind)
{
    std::map<std::string, std::string> categories;
    for (const Type* type : FindUsable(kind.base()))
    {
        // The description comes from an object, not from the type, so each class is created once
        // just to be asked. An empty text keeps the class out of the list.
        const std::unique_ptr<Object> example(type->Create());
        const TypeHelp::Description description = kind.describe(*example);
        if (!description.text.empty())
            categories[description.category] += "    " + Padded(NameInData(*type), 30) + description.text + "\n";
    }
    std::string text;
    for (const auto& [category, lines] : categories)
        text += "  " + category + "\n" + lines;
    return text;
}

// --- Fields ---

bool IsListOfNumbers(const Type& type)
{
    // Records made up of plain numbers are shown as a short list such as [0, 0, 0] instead of
    // field by field. A record without fields counts as one too.
    return std::ranges::all_of(type.GetFields(),
                               [](const Field& field)
                               {
                                   const Kind kind = field.type->kind;
                                   return kind == Kind::Integer || kind == Kind::Float || kind == Kind::Double;
                               });
}

// Writes a value the way it would stand in data, calling itself for list elements and for the
// numbers of a record. Owned objects are shown only as {} or null, without their contents.
std::string ToData(const void* value, const FieldType& type)
{
    switch (type.kind)
    {
    // Dumping through the JSON library adds the quotes and escapes special characters.
    case Kind::Text: return nlohmann::json(*static_cast<const std::string*>(value)).dump();
    case Kind::Enum:
    {
        const std::int64_t number = LoadInteger(value, type);
        const auto named = std::ranges::find(type.enumNames, number, [](const auto& entry) { return entry.first; });
        // A number without a name in the enum is printed as it is, so that the default still
        // shows.
        return named == type.enumNames.end() ? ToText(number) : "\"" + std::string(named->second) + "\"";
    }
    case Kind::Value:
    {
        std::vector<std::string> numbers;
        for (const Field& field : type.type().GetFields())
            numbers.push_back(ToData(field.In(value), *field.type));
        return "[" + Join(numbers, ", ") + "]";
    }
    case Kind::List:
    {
        std::vector<std::string> elements;
        // The accessor takes a pointer to mutable data, hence the cast; the element is only read.
        for (std::size_t index = 0; index < type.count(value); index++)
            elements.push_back(ToData(type.at(const_cast<void*>(value), index), *type.element));
        return "[" + Join(elements, ", ") + "]";
    }
    case Kind::Owned: return type.getOwned(value) ? "{}" : "null";
    case Kind::Reference: return "null";
    default: return NumberToText(value, type);
    }
}

std::string Choices(const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool: return "true or false";
    case Kind::Integer: return "whole number";
    case Kind::Float:
    case Kind::Double: return "number";
    case Kind::Text: return "text";
    case Kind::Enum:
    {
        std::vector<std::string> names;
        for (const auto& [number, name] : type.enumNames)
            names.emplace_back(name);
        return Join(names, ", ");
    }
    case Kind::List: return "list of " + Choices(*type.element);
    case Kind::Reference: return NameInData(type.type()) + " (its name)";
    default: break;
    }
    // Only Value and Owned get this far, and both have a class to look at. Number records show
    // their field names as a pattern, for example [x, y] for fields x and y.
    if (!IsListOfNumbers(type.type())) return NameInData(type.type()) + " (a record)";
    std::vector<std::string> parts;
    for (const Field& field : type.type().GetFields())
        parts.emplace_back(field.name);
    return "[" + Join(parts, ", ") + "]";
}

/// The record is none for a class of which there can be no example.
std::string ListFields(std::span<const Field> fields, const void* record, const std::string& indent)
{
    std::string text;
    for (const Field& field : fields)
    {
        const FieldType& type = *field.type;
        const bool hasFields = type.kind == Kind::Value && !IsListOfNumbers(type.type());
        std::string line = indent + "\"" + std::string(field.name) + "\"";
        // No default is printed without an example object, nor for a nested record, whose own
        // fields follow on indented lines with their defaults.
        if (record && !hasFields) line += ": " + ToData(field.In(record), type);
        text += Padded(std::move(line), 44) + Choices(type) + "\n";
        // A missing record is passed on as null, so that no field address is computed from it.
        if (hasFields) text += ListFields(type.type().GetFields(), record ? field.In(record) : nullptr, indent + "  ");
    }
    return text;
}

} // namespace

void TypeHelp::AddKind(std::string_view title, const Type& (*base)(), Description (*describe)(const Object& example))
{
    SelfDescribingKinds().push_back({title, base, describe});
}

bool TypeHelp::AddNote(const Type& (*type)(), std::string_view note, bool isInherited)
{
    Notes().push_back({type, note, isInherited});
    return true;
}

bool TypeHelp::AddNames(std::string_view title, std::vector<const Type& (*)()> users, std::string (*list)())
{
    AllOtherNames().push_back({title, std::move(users), list});
    return true;
}

std::vector<std::string> TypeHelp::FindNamesakes(std::string_view shortName)
{
    std::vector<std::string> names;
    for (const Type* type : FindTypesOfData())
    {
        // Compares with every type that data can reach, so two classes sharing a short name in
        // different namespaces are both found.
        if (type->GetShortName() == shortName) names.push_back(type->GetName());
    }
    std::ranges::sort(names);
    return names;
}

std::string TypeHelp::ListAll()
{
    std::string text;
    for (const SelfDescribing& kind : SelfDescribingKinds())
        text += std::string(kind.title) + ":\n" + ListByCategory(kind) + "\n";
    text += "Components of scene objects:\n" + ListNames(FindUsable(Component::StaticType()));
    text += "\nAssets:\n" + ListNames(FindUsable(Asset::StaticType())) + ListOtherKinds();
    for (const OtherNames& names : AllOtherNames())
        text += "\n" + std::string(names.title) + ":\n" + names.list();
    return text;
}

std::string TypeHelp::Describe(const Type& type)
{
    const std::unique_ptr<Object> example(type.Create());
    std::string text = NameInData(type) + "\n";
    for (const SelfDescribing& kind : SelfDescribingKinds())
    {
        // Describing needs an object, so a class that can't be created goes without this line but
        // still gets its notes and fields.
        if (!example || !type.IsA(kind.base())) continue;
        const Description description = kind.describe(*example);
        if (!description.text.empty()) text += description.category + ": " + description.text + "\n";
    }
    for (const Note& note : Notes())
    {
        // Comparing addresses is enough for an exact match, as Find and the sets here also
        // identify a type by its address.
        if (note.isInherited ? type.IsA(note.type()) : &type == &note.type()) text += std::string(note.text) + "\n";
    }

    for (const Type* part = &type; part; part = part->GetBase())
    {
        // The field table of a class begins with the inherited fields. If the base has 3 and the
        // class 5, the first 3 are skipped here and appear under the base, when the loop reaches
        // it.
        const std::size_t inherited = part->GetBase() ? part->GetBase()->GetFields().size() : 0;
        const std::span<const Field> own = part->GetFields().subspan(inherited);
        if (own.empty()) continue;

        text += part == &type ? "\n" : "\nAs every " + NameInData(*part) + ":\n";
        text += ListFields(own, example.get(), "  ");
    }
    if (const std::vector<const Type*> kinds = FindUsable(type); !kinds.empty())
        text += "\nKinds of " + NameInData(type) + ":\n" + ListNames(kinds);
    for (const OtherNames& names : AllOtherNames())
    {
        // One matching user is enough, and classes derived from a user match as well.
        if (std::ranges::any_of(names.users, [&](const auto& user) { return type.IsA(user()); }))
            text += "\n" + std::string(names.title) + ":\n" + names.list();
    }
    return text;
}

} // namespace engine
