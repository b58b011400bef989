#pragma once
#include "persistence/iFileFormatHandler.h"

namespace Vel
{

/// Records as an object graph in Base64 text. In force unless a project installs another format.
class FileFormatHandler_Binary : public iFileFormatHandler
{
public:
    std::string GetSaveMethod() const override { return "Binary"; }
    std::string GetSaveExtension() const override { return ".save"; }

protected:
    std::string Write(const void* value, const engine::FieldType& type) const override;
    bool Read(std::string_view text, void* value, const engine::FieldType& type) const override;
    bool IsRecordOf(std::string_view text, const engine::Type& type) const override;
};

} // namespace Vel
