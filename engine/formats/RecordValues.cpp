/*
 * Turns the numbers of plain records into text, choosing by the field's kind how to read the
 * untyped pointer, and gives the formats one way to refuse what they can't hold.
 */
#include "engine/formats/RecordValues.h"
#include "engine/core/Text.h"
#include "engine/reflect/Integer.h"
#include <cmath>
#include <stdexcept>

namespace engine
{

namespace
{

template <class T>
std::string FractionToText(const void* value)
{
    const T number = *static_cast<const T*>(value);
    return std::isfinite(number) ? ToText(number) : "0";
}

} // namespace

std::string NumberToText(const void* value, const FieldType& type)
{
    switch (type.kind)
    {
    case Kind::Bool: return *static_cast<const bool*>(value) ? "true" : "false";
    case Kind::Float: return FractionToText<float>(value);
    case Kind::Double: return FractionToText<double>(value);
    // Integers and enumerations; ask `IsNumber` first, as other kinds would land here too.
    default: return ToText(LoadInteger(value, type));
    }
}

void RefuseKind()
{
    throw std::logic_error("A plain record can hold neither references nor shared records");
}

} // namespace engine
