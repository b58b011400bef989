/*
 * Supplies the XML variant of the save format interface: its name, its own file extension, and the
 * overrides that write, read and recognise a record. It adds no state of its own.
 */
#pragma once
#include "persistence/iFileFormatHandler.h"

namespace Vel
{

/// Records as XML documents.
class FileFormatHandler_Xml : public iFileFormatHandler
{
public:
    std::string GetSaveMethod() const override { return "XML"; }
    std::string GetSaveExtension() const override { return ".savx"; }

protected:
    std::string Write(const void* value, const engine::FieldType& type) const override;
    bool Read(std::string_view text, void* value, const engine::FieldType& type) const override;
    bool IsRecordOf(std::string_view text, const engine::Type& type) const override;
};

} // namespace Vel
