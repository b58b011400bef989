#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine
{

class Object;
class Type;

/// Tells designers what their data can name, and the fields of each class: all from the field tables.
class TypeHelp
{
public:
    struct Description
    {
        std::string category;
        std::string text;
    };
    /// Makes a kind of record known that describes itself. Called at start-up, by each subsystem that brings one.
    static void AddKind(std::string_view title, const Type& (*base)(), Description (*describe)(const Object& example));

    /// What the fields of a class don't tell by themselves; returns true.
    static bool AddNote(const Type& (*type)(), std::string_view note, bool isInherited = true);

    /// Other names that data can hold, in fields of these classes; returns true.
    static bool AddNames(std::string_view title, std::vector<const Type& (*)()> users, std::string (*list)());

    /// Every class that data can name, by kind and category.
    static std::string ListAll();
    /// One class with its fields, as data writes them with their defaults, and what each can hold.
    static std::string Describe(const Type& type);
    /// The full names of all classes that have this short one.
    static std::vector<std::string> FindNamesakes(std::string_view shortName);
};

} // namespace engine
