/*
 * Builds the `Type` of a C++ class from its members, and finds the description of a field from its
 * C++ type. The macro defines `StaticType`, which gathers fields, operations, needs, creator and
 * callbacks on its first call, and a static object that files this function under the address of
 * the class's tag. Where a field involves another class, its description holds a function to call
 * later instead of a finished `Type`. So classes may refer to themselves or to each other, and a
 * target of a `Ref` or `std::shared_ptr` may be only declared.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/MathTypes.h"
#include "engine/reflect/Reflect.h"
#include "engine/reflect/Type.h"
#include <array>
#include <deque>

/// Once for each reflected class, in its source file, outside any namespace: REGISTER_TYPE(Vel::Hotspot)
#define REGISTER_TYPE(Class)                                                                                           \
    const engine::Type& ::Class::StaticType()                                                                          \
    {                                                                                                                  \
        static const engine::Type type = []                                                                            \
        {                                                                                                              \
            engine::FieldCollector fields;                                                                             \
            VisitFields(fields);                                                                                       \
            return engine::Type(#Class, engine::BaseTypeOf<Base>(), std::move(fields.fields),                          \
                                engine::OperationsOf<Self>(), engine::NeedsOf<Self>(), engine::CreatorOf<Self>(),      \
                                REGISTER_CALLBACKS());                                                                 \
        }();                                                                                                           \
        return type;                                                                                                   \
    }                                                                                                                  \
    [[maybe_unused]] static const engine::TypeRegistration REGISTER_JOIN(registration, __COUNTER__)(                   \
        &engine::typeTag<::Class>, &::Class::StaticType);

// Two steps, since an argument next to ## is not expanded: joined directly, the name would be
// registration__COUNTER__ each time, and two registrations in one source file would collide. This
// way they become, say, registration0 and registration1.
#define REGISTER_JOIN(name, number) REGISTER_JOIN_EXPANDED(name, number)
#define REGISTER_JOIN_EXPANDED(name, number) name##number

// The class itself looks at its callbacks, since they may be protected.
#define REGISTER_CALLBACKS()                                                                                           \
    []<class C>(C*)                                                                                                    \
    {                                                                                                                  \
        if constexpr (requires { typename C::ComponentBase; })                                                         \
            return C::ComponentBase::CallbacksOf(                                                                      \
                C::callbackOrder, &C::OnCreated, &C::OnEnabled, &C::OnStarted, &C::OnFrame, &C::OnAnimation,           \
                &C::OnTimeline, &C::OnLateFrame, &C::OnPhysicsStep, &C::OnGui, &C::OnDisabled, &C::OnDestroyed,        \
                &C::OnApplicationFocus, &C::OnApplicationPause, &C::OnApplicationQuit, &C::OnTriggerEntered,           \
                &C::OnTriggerStayed, &C::OnTriggerLeft);                                                               \
        else return engine::Callbacks();                                                                               \
    }(static_cast<Self*>(nullptr))

namespace engine
{

/// The address of a class's tag tells it from all others, also where it is only declared.
template <class T>
inline char typeTag = 0;

// Its constructor does the work, so a static object of it registers a class without a call from
// elsewhere.
class TypeRegistration
{
public:
    TypeRegistration(const void* tag, const Type& (*type)());
};

// Throws `std::logic_error` for an unknown tag, so a class that is the target of a field needs its
// own REGISTER_TYPE in the program.
const Type& TypeWithTag(const void* tag);

// None for a record without a base (`void`) and for a class directly under `Object`, so the line
// of ancestors starts below `Object`. For others this calls the base's `StaticType`, which makes
// sure the base is complete before the derived type copies its fields.
template <class T>
const Type* BaseTypeOf()
{
    if constexpr (std::is_void_v<T> || std::is_same_v<T, Object>) return nullptr;
    else return &T::StaticType();
}

/// A `Ref` to a class that is only declared takes its address for that of its `Object`.
template <class T>
constexpr bool IsObjectFirst()
{
    // An abstract class can't be a member of the union, so it passes unchecked; `CreatorOf` gives
    // none for it anyway.
    if constexpr (std::is_base_of_v<Object, T> && !std::is_abstract_v<T>)
    {
        // Gives a T an address at compile time without constructing one: `none` is the active
        // member, so T needs no constexpr constructor, nor a default one.
        union Place
        {
            char none;
            T object;
            constexpr Place() : none() {}
            constexpr ~Place() {}
        };
        const Place place;
        // The cast to `Object` would shift the address if another base with data came first, and
        // then the two would differ.
        return static_cast<const void*>(static_cast<const Object*>(&place.object)) ==
               static_cast<const void*>(&place.object);
    }
    else return true;
}

// The check of the layout sits here because the macro calls this for every registered class, also
// for those that can't be created. A class without a public default constructor gets no creator.
// The new object belongs to the caller.
template <class T>
Object* (*CreatorOf())()
{
    static_assert(IsObjectFirst<T>(), "Object, or a class derived from it, must be the first base");
    if constexpr (std::is_base_of_v<Object, T> && std::is_default_constructible_v<T>)
        return [] { return static_cast<Object*>(new T); };
    else return nullptr;
}

// Wraps member functions of different signatures into one form that takes an `Object` and an
// `Argument`. The cast to T is unchecked, so an operation may only be called on an object of the
// class it was found for, or of one derived from it.
class OperationCollector
{
public:
    std::vector<Operation> operations;

    // For a function without parameters; an argument that is passed all the same is ignored, as is
    // the result.
    template <class T, class Result>
    void operator()(std::string_view name, Result (T::*operation)())
    {
        operations.push_back(
            {name, [operation](Object& object, const Argument&) { (static_cast<T&>(object).*operation)(); }});
    }

    template <class T, class Result, class Value>
    void operator()(std::string_view name, Result (T::*operation)(Value))
    {
        using Plain = std::remove_cvref_t<Value>;
        operations.push_back({name, [operation](Object& object, const Argument& argument)
                              {
                                  // Text is passed as text only and numbers as numbers only, with
                                  // no parsing between them. A parameter of type int gets 2 from
                                  // 2.7, but 0 from the text "5" or from no argument; a text
                                  // parameter gets an empty string from the number 5.
                                  if constexpr (std::is_convertible_v<std::string, Plain>)
                                  {
                                      const auto* text = std::get_if<std::string>(&argument);
                                      (static_cast<T&>(object).*operation)(text ? *text : std::string());
                                  }
                                  else
                                      (static_cast<T&>(object).*
                                       operation)(static_cast<Plain>(GetNumber(argument).value_or(0)));
                              }});
    }
};

template <class T>
std::vector<Operation> OperationsOf()
{
    OperationCollector collector;
    // A class without `VisitOperations` gives an empty list, and `Type::FindOperation` then goes
    // on to its base.
    if constexpr (requires { T::VisitOperations(collector); }) T::VisitOperations(collector);
    // A member of a local variable isn't moved by a plain return, so without `std::move` the list
    // would be copied.
    return std::move(collector.operations);
}

// Declared before its definition because `MakeListType` needs the type of its elements, which may
// be lists themselves.
template <class T>
const FieldType& FieldTypeOf();

template <class T>
struct ListTraits : std::false_type
{
};

template <class T>
struct ListTraits<std::vector<T>> : std::true_type
{
    // Its elements have no addresses; a std::deque<bool> has.
    static_assert(!std::is_same_v<T, bool>, "use std::deque<bool> for a list of flags");
    using Element = T;
};

template <class T>
struct ListTraits<std::deque<T>> : std::true_type
{
    using Element = T;
};

template <class T, std::size_t count>
struct ListTraits<std::array<T, count>> : std::true_type
{
    using Element = T;
};

template <class T>
struct OwnedTraits : std::false_type
{
};

template <class T>
struct OwnedTraits<std::shared_ptr<T>> : std::true_type
{
    using Target = T;
};

template <class T>
struct ReferenceTraits : std::false_type
{
};

template <class T>
struct ReferenceTraits<Ref<T>> : std::true_type
{
    using Target = T;
};

// The value T() only selects the overload of `EnumNamesOf` for this enum.
template <class T>
FieldType MakeEnumType()
{
    // Static, since `FieldType` holds only a span of it. The names are views too, so their text
    // must outlive this table.
    static const auto names = []
    {
        std::vector<std::pair<std::int64_t, std::string_view>> result;
        for (const auto& [value, name] : EnumNamesOf(T()))
            result.emplace_back(static_cast<std::int64_t>(value), name);
        return result;
    }();
    return {.kind = Kind::Enum,
            .size = sizeof(T),
            .isSigned = std::is_signed_v<std::underlying_type_t<T>>,
            .enumNames = names};
}

template <class T>
FieldType MakeListType()
{
    FieldType type{.kind = Kind::List, .size = sizeof(T)};
    // For a list of lists this goes one level deeper each time, until an element is no list.
    type.element = &FieldTypeOf<typename ListTraits<T>::Element>();
    type.count = [](const void* list) { return static_cast<const T*>(list)->size(); };
    // The index isn't checked; it must be below `count`. The address holds only until the list is
    // resized.
    type.at = [](void* list, std::size_t index) -> void* { return &(*static_cast<T*>(list))[index]; };
    // A `std::array` has no `resize`, so the pointer stays null, and callers must test it before
    // use.
    if constexpr (requires(T & list) { list.resize(0); })
    {
        type.resize = [](void* list, std::size_t count) { static_cast<T*>(list)->resize(count); };
    }
    return type;
}

template <class T>
FieldType MakeOwnedType()
{
    using Target = typename OwnedTraits<T>::Target;
    FieldType type{.kind = Kind::Owned, .size = sizeof(T)};
    type.type = []() -> const Type& { return TypeWithTag(&typeTag<Target>); };
    // Shares ownership with the field but shows the pointer as an `Object`. As Target may be only
    // declared here, `static_cast` is impossible, and the plain change of type relies on `Object`
    // being the first base, which `CreatorOf` asserts.
    type.getOwned = [](const void* value)
    {
        const T& owned = *static_cast<const T*>(value);
        return std::shared_ptr<Object>(owned, reinterpret_cast<Object*>(owned.get()));
    };
    // The class of the object isn't checked here, so the caller must make sure that it is a
    // Target. A null object empties the field.
    type.setOwned = [](void* value, std::shared_ptr<Object> object)
    { *static_cast<T*>(value) = T(object, reinterpret_cast<Target*>(object.get())); };
    return type;
}

template <class T>
FieldType MakeFieldType()
{
    // The order matters: bool is an integral type too and would otherwise become an `Integer`.
    if constexpr (std::is_same_v<T, bool>) return {.kind = Kind::Bool, .size = sizeof(T)};
    else if constexpr (std::is_integral_v<T>)
        return {.kind = Kind::Integer, .size = sizeof(T), .isSigned = std::is_signed_v<T>};
    else if constexpr (std::is_same_v<T, float>) return {.kind = Kind::Float, .size = sizeof(T)};
    else if constexpr (std::is_same_v<T, double>) return {.kind = Kind::Double, .size = sizeof(T)};
    else if constexpr (std::is_same_v<T, std::string>) return {.kind = Kind::Text, .size = sizeof(T)};
    else if constexpr (std::is_enum_v<T>) return MakeEnumType<T>();
    else if constexpr (ListTraits<T>::value) return MakeListType<T>();
    else if constexpr (OwnedTraits<T>::value) return MakeOwnedType<T>();
    else if constexpr (ReferenceTraits<T>::value)
        return {.kind = Kind::Reference, .size = sizeof(T), .type = []() -> const Type& {
                    return TypeWithTag(&typeTag<typename ReferenceTraits<T>::Target>);
                }};
    else if constexpr (requires { T::StaticType(); })
        return {.kind = Kind::Value, .size = sizeof(T), .type = &T::StaticType};
    else
        return {.kind = Kind::Value, .size = sizeof(T), .type = []() -> const Type& {
                    // For a record that has no `StaticType` of its own; the null pointer only
                    // selects the overload of `ReflectedType`.
                    return ReflectedType(static_cast<const T*>(nullptr));
                }};
}

template <class T>
const FieldType& FieldTypeOf()
{
    // One description for each C++ type, built on first use. Its address stays the same until the
    // program ends, so `Field` and `element` can point to it.
    static const FieldType type = MakeFieldType<T>();
    return type;
}

class FieldCollector
{
public:
    std::vector<Field> fields;

    template <class T>
    void Add(std::string_view name, std::size_t offset)
    {
        // The name is kept as a view, so it must outlive the `Type`, as a string literal does.
        fields.push_back({name, offset, &FieldTypeOf<T>()});
    }
};

template <class T>
std::vector<Field> NeedsOf()
{
    FieldCollector collector;
    // `VisitNeeds` may also be found in a base class and then gives the base's needs again; the
    // constructor of `Type` drops those.
    if constexpr (requires { T::VisitNeeds(collector); }) T::VisitNeeds(collector);
    return std::move(collector.fields);
}

} // namespace engine
