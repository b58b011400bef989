/*
 * Moves whole numbers between memory whose width is known only at run time and one 64-bit form.
 * Both entry points pick a fixed-width type from the field's size and signedness, then leave the
 * copying to one template.
 */
#include "engine/reflect/Integer.h"
#include <cstring>
#include <utility>

namespace engine
{

namespace
{

template <class Number>
std::int64_t Load(const void* value)
{
    Number number;
    // Copied bytewise, since the memory may really hold an enumeration, which mustn't be read
    // through a pointer to another type.
    std::memcpy(&number, value, sizeof number);
    return static_cast<std::int64_t>(number);
}

template <class Number>
bool Store(void* value, std::int64_t number)
{
    // Compares by value, before anything is written: 200 fits std::uint8_t but not std::int8_t,
    // and -1 fits no unsigned type.
    if (!std::in_range<Number>(number)) return false;

    const auto fitting = static_cast<Number>(number);
    std::memcpy(value, &fitting, sizeof fitting);
    return true;
}

} // namespace

std::int64_t LoadInteger(const void* value, const FieldType& type)
{
    switch (type.size)
    {
    case 1: return type.isSigned ? Load<std::int8_t>(value) : Load<std::uint8_t>(value);
    case 2: return type.isSigned ? Load<std::int16_t>(value) : Load<std::uint16_t>(value);
    case 4: return type.isSigned ? Load<std::int32_t>(value) : Load<std::uint32_t>(value);
    // Any size but 1, 2 and 4 is taken for 8 bytes.
    default: return type.isSigned ? Load<std::int64_t>(value) : Load<std::uint64_t>(value);
    }
}

bool StoreInteger(void* value, const FieldType& type, std::int64_t number)
{
    switch (type.size)
    {
    case 1: return type.isSigned ? Store<std::int8_t>(value, number) : Store<std::uint8_t>(value, number);
    case 2: return type.isSigned ? Store<std::int16_t>(value, number) : Store<std::uint16_t>(value, number);
    case 4: return type.isSigned ? Store<std::int32_t>(value, number) : Store<std::uint32_t>(value, number);
    default: return type.isSigned ? Store<std::int64_t>(value, number) : Store<std::uint64_t>(value, number);
    }
}

} // namespace engine
