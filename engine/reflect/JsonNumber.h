#pragma once
#include "engine/reflect/Type.h"
#include <nlohmann/json_fwd.hpp>

namespace engine
{

/// For a field of any numeric kind. False when the JSON is no number or doesn't fit; nothing has changed then.
bool StoreJsonNumber(void* value, const FieldType& type, const nlohmann::json& number);

} // namespace engine
