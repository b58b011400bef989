#pragma once
#include "persistence/SaveFile.h"
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace Vel
{

/// Keeps the slots of saved games somewhere. Callbacks may be none, and come before the call returns.
class iSaveFileHandler
{
public:
    using OnDone = std::function<void(bool wasSuccessful)>;
    /// The text is empty when the slot can't be read.
    using OnRead = std::function<void(const SaveFile& saveFile, const std::string& data)>;

    virtual ~iSaveFileHandler() = default;

    /// What a new save in that slot is called.
    virtual std::string GetDefaultSaveLabel(int saveID) const = 0;

    /// Every slot of the profile.
    virtual void DeleteAll(int profileID) = 0;
    virtual void Delete(const SaveFile& saveFile, const OnDone& callback) = 0;

    /// Whether `Save` may be called from another thread, on a handler that was made on the main one.
    virtual bool SupportsSaveThreading() const = 0;
    /// Into the slot and the profile of the file. When it fails, the slot still holds what it held before.
    virtual void Save(const SaveFile& saveFile, const std::string& dataToSave, const OnDone& callback) = 0;
    virtual void Load(const SaveFile& saveFile, bool doLog, const OnRead& callback) = 0;

    /// The slots in use, by their ID.
    virtual std::vector<SaveFile> GatherSaveFiles(int profileID) = 0;
    /// None when the slot is empty.
    virtual std::optional<SaveFile> GetSaveFile(int saveID, int profileID) = 0;
    /// The saves of another product. With a `boolID` of 0 or more, only those where that variable is true.
    virtual std::vector<SaveFile> GatherImportFiles(int profileID, int boolID, const std::string& separateProductName,
                                                    const std::string& separateFilePrefix) = 0;

    virtual void SaveScreenshot(const SaveFile& saveFile) = 0;
};

} // namespace Vel
