#pragma once
#include "persistence/iOptionsFileHandler.h"

namespace Vel
{

/// Keeps the options in files of their own, beside the saved games.
class OptionsFileHandler_SystemFile : public iOptionsFileHandler
{
public:
    void SaveOptions(int profileID, const std::string& dataString, bool showLog) override;
    std::string LoadOptions(int profileID, bool showLog) override;
    void DeleteOptions(int profileID) override;
    int GetActiveProfile() override;
    void SetActiveProfile(int profileID) override;
    bool DoesProfileExist(int profileID) override;
};

} // namespace Vel
