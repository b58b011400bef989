#pragma once
#include "persistence/SlotHandler.h"
#include <filesystem>

namespace Vel
{

/// Keeps each slot in a text file, with its picture beside it.
class SaveFileHandler_SystemFile : public SlotHandler
{
public:
    SaveFileHandler_SystemFile();

    std::string GetDefaultSaveLabel(int saveID) const override;
    void Delete(const SaveFile& saveFile, const OnDone& callback) override;
    bool SupportsSaveThreading() const override { return true; }
    void Save(const SaveFile& saveFile, const std::string& dataToSave, const OnDone& callback) override;
    void Load(const SaveFile& saveFile, bool doLog, const OnRead& callback) override;
    void SaveScreenshot(const SaveFile& saveFile) override;

    /// Empty when the file can't be read.
    static std::string LoadFile(const std::filesystem::path& fullFilename, bool doLog = true);

protected:
    std::optional<SaveFile> FindSlot(int saveID, int profileID, const Product* product) override;

private:
    const std::filesystem::path folder;
    const std::string extension;

    /// An empty path when the name would lead out of the folder.
    static std::filesystem::path FileIn(const std::filesystem::path& folder, const std::string& name);
};

} // namespace Vel
