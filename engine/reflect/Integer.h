#pragma once
#include "engine/reflect/Type.h"
#include <cstdint>

namespace engine
{

// Integers and enumerations of any size, as a field table knows them.

std::int64_t LoadInteger(const void* value, const FieldType& type);
/// False when the number doesn't fit; nothing has changed then.
bool StoreInteger(void* value, const FieldType& type, std::int64_t number);

} // namespace engine
