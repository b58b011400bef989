#include "persistence/FileFormatHandler_Binary.h"
#include "engine/formats/Base64.h"
#include "engine/formats/ObjectStream.h"
#include "kernel/VelDebug.h"

namespace Vel
{

std::string FileFormatHandler_Binary::Write(const void* value, const engine::FieldType& type) const
{
    return engine::ToBase64(engine::ToObjectStream(value, type));
}

bool FileFormatHandler_Binary::Read(std::string_view text, void* value, const engine::FieldType& type) const
{
    const std::optional<std::string> stream = engine::FromBase64(text);
    if (stream && engine::FromObjectStream(*stream, value, type)) return true;

    VelDebug::LogWarning("Could not read saved data, as its text is damaged or not whole.");
    return false;
}

bool FileFormatHandler_Binary::IsRecordOf(std::string_view text, const engine::Type& type) const
{
    // Every component of an object tries each of its records, so only the first bytes are looked at.
    constexpr std::size_t beginning = 256;
    const std::optional<std::string> stream = engine::FromBase64(text.substr(0, beginning));
    return stream && engine::HoldsRecord(*stream, type);
}

} // namespace Vel
