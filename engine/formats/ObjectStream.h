#pragma once
#include "engine/reflect/Type.h"
#include <string>
#include <string_view>

namespace engine
{

// Plain records and lists of them as an object graph in the binary stream format MS-NRBF.

std::string ToObjectStream(const void* value, const FieldType& type);
/// Only a whole stream of this type is read; fields that the type has gained since keep their defaults. False leaves
/// the value half filled, so give it a new one.
bool FromObjectStream(std::string_view stream, void* value, const FieldType& type);
/// Looks only at the beginning.
bool HoldsRecord(std::string_view stream, const Type& type);

} // namespace engine
