#pragma once
#include "engine/reflect/Type.h"
#include <string>

namespace engine
{

// What the formats for plain records share.

/// Also true and false, and enumerations, which every format writes as their number.
inline bool IsNumber(const FieldType& type)
{
    return type.kind <= Kind::Double || type.kind == Kind::Enum;
}

/// Reads back exactly. What is no number (infinity and the like) has no text and becomes 0.
std::string NumberToText(const void* value, const FieldType& type);

/// For a field that is a reference or a shared record: no format can hold it, so its class is declared wrong.
[[noreturn]] void RefuseKind();

} // namespace engine
