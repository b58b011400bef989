#pragma once
#include "engine/reflect/Type.h"
#include <string>
#include <string_view>

namespace engine
{

// Plain records and lists of them as JSON, without blanks and with the fields in their order. For what designers
// write there is `DataReader`.

std::string ToJson(const void* value, const FieldType& type);
/// A field that isn't there keeps its default, as the record may have gained it since; one that is unknown is refused.
/// False leaves the value half filled, so give it a new one.
bool FromJson(std::string_view text, void* value, const FieldType& type);

} // namespace engine
