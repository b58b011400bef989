#pragma once
#include "engine/reflect/ForEach.h"
#include <cstddef>

namespace engine
{
class Type;
}

/// The one field table of a class, as its first line: its own name, its base, and the fields that data, copies and
/// saves know, private ones too.
///     class Lantern : public engine::Component
///     {
///         REFLECT(Lantern, engine::Component, burnTime, flameSound)
/// The class's source file adds REGISTER_TYPE(Lantern), with the full name and outside any namespace.
#define REFLECT(Class, BaseClass, ...)                                                                                 \
public:                                                                                                                \
    using Self = Class;                                                                                                \
    using Base = BaseClass;                                                                                            \
    static const engine::Type& StaticType();                                                                           \
    const engine::Type& GetType() const override                                                                       \
    {                                                                                                                  \
        return StaticType();                                                                                           \
    }                                                                                                                  \
                                                                                                                       \
private:                                                                                                               \
    REFLECT_FIELDS(__VA_ARGS__)

/// The same for a plain record without virtual operations, which lies in its owner as a value. Its members stay public.
#define REFLECT_VALUE(Class, ...)                                                                                      \
public:                                                                                                                \
    using Self = Class;                                                                                                \
    using Base = void;                                                                                                 \
    static const engine::Type& StaticType();                                                                           \
    REFLECT_FIELDS(__VA_ARGS__)

/// The same for a plain record that extends another one.
#define REFLECT_RECORD(Class, BaseRecord, ...)                                                                         \
public:                                                                                                                \
    using Self = Class;                                                                                                \
    using Base = BaseRecord;                                                                                           \
    static const engine::Type& StaticType();                                                                           \
    REFLECT_FIELDS(__VA_ARGS__)

/// Operations that can be called by name (messages, animation events, designer callbacks): without an argument, or
/// with one integer or text.
#define REFLECT_OPERATIONS(...)                                                                                        \
public:                                                                                                                \
    template <class Visitor>                                                                                           \
    static void VisitOperations(Visitor&& visit)                                                                       \
    {                                                                                                                  \
        REFLECT_FOR_EACH(REFLECT_OPERATION, __VA_ARGS__)                                                               \
    }                                                                                                                  \
                                                                                                                       \
private:

/// The references, and lists of them, without which an object of the class can't work. One that names nothing finds the
/// component of its class on the same object.
///     NEEDS(flameSound, wick)
/// A component that lacks one is reported, and stays disabled.
#define NEEDS(...)                                                                                                     \
public:                                                                                                                \
    template <class Visitor>                                                                                           \
    static void VisitNeeds(Visitor&& visit)                                                                            \
    {                                                                                                                  \
        REFLECT_FOR_EACH(REFLECT_FIELD, __VA_ARGS__)                                                                   \
    }                                                                                                                  \
                                                                                                                       \
private:

#define REFLECT_OPERATION(operation) visit(#operation, &Self::operation);

#define REFLECT_FIELDS(...)                                                                                            \
    template <class Visitor>                                                                                           \
    static void VisitFields([[maybe_unused]] Visitor&& visit)                                                          \
    {                                                                                                                  \
        REFLECT_FOR_EACH(REFLECT_FIELD, __VA_ARGS__)                                                                   \
    }

#define REFLECT_FIELD(field) visit.template Add<decltype(Self::field)>(#field, offsetof(Self, field));
