#pragma once
#include <string>

namespace Vel
{

/// Keeps the options of each profile somewhere, and which profile is the active one.
class iOptionsFileHandler
{
public:
    virtual ~iOptionsFileHandler() = default;

    virtual void SaveOptions(int profileID, const std::string& dataString, bool showLog) = 0;
    /// Empty when there are none.
    virtual std::string LoadOptions(int profileID, bool showLog) = 0;
    virtual void DeleteOptions(int profileID) = 0;

    virtual int GetActiveProfile() = 0;
    virtual void SetActiveProfile(int profileID) = 0;
    virtual bool DoesProfileExist(int profileID) = 0;
};

} // namespace Vel
