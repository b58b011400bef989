/*
 * Declares the handler that keeps slots as preference entries, by overriding the storage steps of
 * SlotHandler.
 */
#pragma once
#include "persistence/SlotHandler.h"

namespace Vel
{

/// Keeps each slot under a key of the player's preferences.
class SaveFileHandler_Preferences : public SlotHandler
{
public:
    std::string GetDefaultSaveLabel(int saveID) const override { return LabelOf(saveID); }
    void Delete(const SaveFile& saveFile, const OnDone& callback) override;
    // When this is false, SaveOperation withholds the handler from its background work and calls
    // Save on the main thread once the text is ready.
    bool SupportsSaveThreading() const override { return false; }
    void Save(const SaveFile& saveFile, const std::string& dataToSave, const OnDone& callback) override;
    void Load(const SaveFile& saveFile, bool doLog, const OnRead& callback) override;
    void SaveScreenshot(const SaveFile& saveFile) override;

protected:
    std::optional<SaveFile> FindSlot(int saveID, int profileID, const Product* product) override;
};

} // namespace Vel
