#pragma once
#include "persistence/SlotNames.h"
#include "persistence/iSaveFileHandler.h"
#include <chrono>

namespace Vel
{

/// What all handlers do alike: which slots there are, what they are called, and their pictures.
class SlotHandler : public iSaveFileHandler
{
public:
    void DeleteAll(int profileID) override;
    std::vector<SaveFile> GatherSaveFiles(int profileID) override;
    std::optional<SaveFile> GetSaveFile(int saveID, int profileID) override;
    std::vector<SaveFile> GatherImportFiles(int profileID, int boolID, const std::string& separateProductName,
                                            const std::string& separateFilePrefix) override;

protected:
    /// Another product, whose saves can be imported.
    struct Product
    {
        std::string name;
        std::string filePrefix;
        int boolID = -1;
    };

    const SlotNames names;

    SlotHandler();

    /// None when the slot is empty. The product is none for the game's own slots.
    virtual std::optional<SaveFile> FindSlot(int saveID, int profileID, const Product* product) = 0;

    std::string NameOf(int saveID, int profileID, const Product* product) const;
    static std::string LabelOf(int saveID, bool isImported = false);
    /// " (12/31/2026)", or as the settings want it.
    static std::string GetTimeString(std::chrono::local_seconds time);

    static bool TakesScreenshots(int saveID);
    /// The pixels are read beside the game. None when the data is no picture.
    static engine::Texture* ReadScreenshot(std::string data);
};

} // namespace Vel
