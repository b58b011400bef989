#pragma once
#include "engine/reflect/Type.h"
#include <string>
#include <string_view>

namespace engine
{

// Plain records and lists of them as an XML document, with an element for each field. The outermost one is named after
// the type: "SaveData", "ArrayOfSaveData".

std::string ToXml(const void* value, const FieldType& type);
/// A field that isn't there keeps its default, as the record may have gained it since; one that is unknown or out of
/// its order is refused. False sets `error` and leaves the value half filled, so give it a new one.
bool FromXml(std::string_view text, void* value, const FieldType& type, std::string& error);

} // namespace engine
