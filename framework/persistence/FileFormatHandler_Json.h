#pragma once
#include "persistence/iFileFormatHandler.h"

namespace Vel
{

/// Records as JSON, with their type in front of their fields.
class FileFormatHandler_Json : public iFileFormatHandler
{
public:
    std::string GetSaveMethod() const override { return "Json"; }
    std::string GetSaveExtension() const override { return ".savj"; }

    // One text for each scene, with a divider between them
    std::string SerializeAllRoomData(const std::vector<SingleLevelData>& rooms) const override;
    std::optional<std::vector<SingleLevelData>> DeserializeAllRoomData(std::string_view text) const override;

protected:
    std::string Write(const void* value, const engine::FieldType& type) const override;
    bool Read(std::string_view text, void* value, const engine::FieldType& type) const override;
    bool IsRecordOf(std::string_view text, const engine::Type& type) const override;
};

} // namespace Vel
