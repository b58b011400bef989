/*
 * Passes records to and from the engine's XML functions, and recognises a record's type by its
 * root element without parsing the document.
 */
#include "persistence/FileFormatHandler_Xml.h"
#include "engine/formats/RecordXml.h"
#include "kernel/VelDebug.h"

namespace Vel
{

std::string FileFormatHandler_Xml::Write(const void* value, const engine::FieldType& type) const
{
    return engine::ToXml(value, type);
}

bool FileFormatHandler_Xml::Read(std::string_view text, void* value, const engine::FieldType& type) const
{
    std::string error;
    if (engine::FromXml(text, value, type, error)) return true;

    VelDebug::LogWarning("Could not XML deserialize datastring '" + std::string(text) + "; Exception: " + error);
    return false;
}

bool FileFormatHandler_Xml::IsRecordOf(std::string_view text, const engine::Type& type) const
{
    // The root tag must follow the XML declaration directly and have no attributes; even a line
    // break between them means no match.
    const std::size_t declarationEnd = text.find("?>");
    if (declarationEnd == text.npos) return false;

    return text.substr(declarationEnd + 2).starts_with("<" + std::string(type.GetShortName()) + ">");
}

} // namespace Vel
