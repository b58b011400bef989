/*
 * Converts a slot's time to a countdown from `latestTime` and back to a date, and passes labels
 * through AdvGame for use in lists.
 */
#include "persistence/SaveFile.h"
#include "engine/graphics/Texture.h"
#include "scripting/AdvGame.h"

namespace Vel
{

namespace
{
constexpr int latestTime = 200'000'000;
}

SaveFile::SaveFile(int saveID, int profileID, std::string label, std::string fileName, engine::Texture* screenShot,
                   std::string screenshotFilename, int updatedTime)
    : saveID(saveID),
      profileID(profileID),
      label(std::move(label)),
      screenShot(screenShot),
      fileName(std::move(fileName)),
      screenshotFilename(std::move(screenshotFilename)),
      updatedTime(updatedTime <= 0 ? 0 : latestTime - updatedTime)
{
}

void SaveFile::SetLabel(const std::string& safeLabel)
{
    label = AdvGame::PrepareStringForLoading(safeLabel);
}

std::string SaveFile::GetSafeLabel() const
{
    return AdvGame::PrepareStringForSaving(label);
}

std::chrono::local_seconds SaveFile::GetUpdatedTime() const
{
    using namespace std::chrono;
    // Undoes the subtraction of the constructor: a time of 300 is stored as 199,999,700 and comes
    // out as 00:05:00 on 1 January 2015.
    return local_days(2015y / January / 1) + seconds(latestTime) - seconds(updatedTime);
}

} // namespace Vel
