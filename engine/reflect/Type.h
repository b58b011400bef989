#pragma once
#include "engine/core/Object.h"
#include <cstddef>
#include <functional>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

namespace engine
{

class Type;

enum class Kind : std::uint8_t
{
    Bool,
    Integer, ///< signed or unsigned, 8 to 64 bits
    Float,
    Double,
    Text,
    Enum,
    Value,    ///< a record that lies in its owner
    List,     ///< a vector, a deque or an array of fixed length
    Owned,    ///< a shared record, created by its class name; it may be none
    Reference ///< a `Ref`
};

/// How the values of one C++ type are kept. Every pointer is to such a value.
struct FieldType
{
    Kind kind;
    std::size_t size = 0;
    bool isSigned = true;

    /// Enum
    std::span<const std::pair<std::int64_t, std::string_view>> enumNames = {};

    /// List
    const FieldType* element = nullptr;
    std::size_t (*count)(const void* list) = nullptr;
    void* (*at)(void* list, std::size_t index) = nullptr;
    void (*resize)(void* list, std::size_t count) = nullptr; ///< none for a list of fixed length

    /// Value, Owned, Reference: the declared class
    const Type& (*type)() = nullptr;

    /// Owned
    std::shared_ptr<Object> (*getOwned)(const void* value) = nullptr;
    void (*setOwned)(void* value, std::shared_ptr<Object> object) = nullptr;
};

struct Field
{
    std::string_view name;
    std::size_t offset;
    const FieldType* type;

    void* In(void* object) const { return static_cast<char*>(object) + offset; }
    const void* In(const void* object) const { return static_cast<const char*>(object) + offset; }
};

using Argument = std::variant<std::monostate, int, double, std::string>;

/// None when it is no number.
std::optional<double> GetNumber(const Argument& argument);

struct Operation
{
    std::string_view name;
    std::function<void(Object& object, const Argument& argument)> call;
};

/// What a component class overrides, and when it is called among the others.
struct Callbacks
{
    std::uint32_t mask = 0;
    int order = 0;
};

/// A class as data knows it: its name, its base and its fields.
class Type
{
public:
    Type(std::string_view sourceName, const Type* base, std::vector<Field> fields, std::vector<Operation> operations,
         std::vector<Field> needs, Object* (*create)(), Callbacks callbacks);

    /// "Vel.Hotspot": with its namespace. Data and saves hold this name.
    const std::string& GetName() const { return name; }
    std::string_view GetShortName() const;
    const Type* GetBase() const { return base; }
    const Callbacks& GetCallbacks() const { return callbacks; }

    bool IsA(const Type& other) const { return other.depth <= depth && ancestors[other.depth] == &other; }
    bool CanCreate() const { return create != nullptr; }
    /// A new object of this class, owned by the caller; none for an abstract class.
    Object* Create() const { return create ? create() : nullptr; }

    /// The fields of the bases first, then its own, in their order.
    std::span<const Field> GetFields() const { return fields; }
    const Field* FindField(std::string_view fieldName) const;
    /// The references without which an object can't work, those of the bases too.
    std::span<const Field> GetNeeds() const { return needs; }
    const Operation* FindOperation(std::string_view operationName) const;

    /// By full name, or by short name where that is unique. None when there is no such class.
    static const Type* Find(std::string_view typeName);
    /// Every class that derives from the given one, itself included, by name.
    static std::vector<const Type*> AllOf(const Type& base);

private:
    std::string name;
    const Type* base;
    Object* (*create)();
    Callbacks callbacks;
    std::vector<Field> fields;
    std::vector<Operation> operations;
    std::vector<Field> needs;
    std::vector<const Type*> ancestors;
    std::size_t depth;
};

/// An object of the class with this name, when it is a T.
template <class T>
std::shared_ptr<T> CreateByName(std::string_view typeName)
{
    const Type* type = Type::Find(typeName);
    if (!type || !type->CanCreate() || !type->IsA(T::StaticType())) return nullptr;

    return std::shared_ptr<T>(static_cast<T*>(type->Create()));
}

template <class T>
T* Cast(Object* object)
{
    return object && object->GetType().IsA(T::StaticType()) ? static_cast<T*>(object) : nullptr;
}

template <class T>
const T* Cast(const Object* object)
{
    return Cast<T>(const_cast<Object*>(object));
}

} // namespace engine
