/*
 * Fills a reflected record with test values and compares two such records, without naming their
 * fields. Both halves walk the same engine::FieldType tree: a value leads on to its fields, a list
 * to its elements, and the other kinds are leaves that are written or compared directly. Filling
 * numbers the nodes as it goes, and comparing collects the path, so that a failure says where it
 * happened.
 */
#pragma once
#include "engine/formats/RecordValues.h"
#include "engine/reflect/Integer.h"
#include "engine/reflect/Register.h"
#include <gtest/gtest.h>

/// Gives every field below a value of its own, each list two elements.
class RecordFiller
{
public:
    template <class T>
    static T Filled()
    {
        T record;
        RecordFiller().Fill(&record, engine::FieldTypeOf<T>());
        return record;
    }

private:
    int count = 0;

    void Fill(void* value, const engine::FieldType& type)
    {
        // Records and lists take a number as well as leaves. The record itself gets 1, so an
        // integer as its first field becomes -2, and another one after it 3.
        ++count;
        switch (type.kind)
        {
        case engine::Kind::Bool: *static_cast<bool*>(value) = count % 3 != 0; break;
        case engine::Kind::Integer: engine::StoreInteger(value, type, count % 2 ? count : -count); break;
        case engine::Kind::Enum: engine::StoreInteger(value, type, type.enumNames.back().first); break;
        case engine::Kind::Float: *static_cast<float*>(value) = static_cast<float>(count) * -0.1f; break;
        case engine::Kind::Double: *static_cast<double*>(value) = count / 7.0; break;
        case engine::Kind::Text:
            // What the formats themselves use, what they may not touch, and the dividers of save strings
            *static_cast<std::string*>(value) =
                std::to_string(count) + " <?xml &amp; \"\\' || |ROOMDELIMITER| *PIPE* a:b \r\n\t\x01 Ждём 🙂 ";
            break;
        case engine::Kind::Value:
            for (const engine::Field& field : type.type().GetFields())
                Fill(field.In(value), *field.type);
            break;
        case engine::Kind::List:
            // A list without resize keeps the length it has, which is why the loop asks for the
            // count.
            if (type.resize) type.resize(value, 2);
            for (std::size_t index = 0; index < type.count(value); ++index)
                Fill(type.at(value, index), *type.element);
            break;
        // FAIL() returns, which GoogleTest allows only in a void function. It ends just this call,
        // and the remaining fields are still filled.
        default: FAIL() << "A saved record can't hold this";
        }
    }
};

/// Compares every field, and names the first ones that differ.
inline void ExpectSame(const void* expected, const void* actual, const engine::FieldType& type, std::string place = {})
{
    if (type.kind == engine::Kind::Value)
    {
        for (const engine::Field& field : type.type().GetFields())
        {
            // The path grows on the way down, for example to ".items[1].name".
            ExpectSame(field.In(expected), field.In(actual), *field.type, place + "." + std::string(field.name));
        }
    }
    else if (type.kind == engine::Kind::List)
    {
        // Unequal lengths end this call, or the loop would read past the end of a shorter actual
        // list.
        ASSERT_EQ(type.count(expected), type.count(actual)) << place;
        for (std::size_t index = 0; index < type.count(expected); ++index)
        {
            ExpectSame(type.at(const_cast<void*>(expected), index), type.at(const_cast<void*>(actual), index),
                       *type.element, place + "[" + std::to_string(index) + "]");
        }
    }
    else if (type.kind == engine::Kind::Text)
    {
        EXPECT_EQ(*static_cast<const std::string*>(expected), *static_cast<const std::string*>(actual)) << place;
    }
    else EXPECT_EQ(engine::NumberToText(expected, type), engine::NumberToText(actual, type)) << place;
}

template <class T>
void ExpectSame(const T& expected, const T& actual)
{
    ExpectSame(&expected, &actual, engine::FieldTypeOf<T>());
}
