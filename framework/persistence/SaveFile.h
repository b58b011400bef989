#pragma once
#include "engine/core/Ref.h"
#include <chrono>
#include <cstdint>
#include <string>

namespace engine
{
class Texture;
}

namespace Vel
{

/// What is known of a save slot without reading it.
class SaveFile
{
public:
    int saveID = 0; ///< 0 is the autosave
    int profileID = 0;
    std::string label;
    engine::Ref<engine::Texture> screenShot;
    std::string fileName;           ///< where its handler keeps the data: a path or a preferences key
    std::string screenshotFilename; ///< a path; empty when there is none
    int updatedTime = 0;            ///< counts down, so that the newest sorts first; 0 for the autosave
    std::int64_t writtenAt = 0;     ///< as its handler tells time
    std::uint32_t checksum = 0;     ///< of its data, by which the options know it also when that time has changed

    /// The time is in seconds since the beginning of 2015.
    SaveFile(int saveID, int profileID, std::string label, std::string fileName, engine::Texture* screenShot,
             std::string screenshotFilename, int updatedTime);

    bool IsAutoSave() const { return saveID == 0; }

    /// Takes the label as it stands in a list of labels.
    void SetLabel(const std::string& safeLabel);
    /// The label as it may stand in a list of labels.
    std::string GetSafeLabel() const;

    std::chrono::local_seconds GetUpdatedTime() const;
};

} // namespace Vel
