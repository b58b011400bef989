#pragma once
#include <string>

namespace Vel
{

/// What the files or keys of save slots are called: "Game_3", or "Game_3_1" for the second profile.
struct SlotNames
{
    std::string prefix;
    bool haveProfiles = false;

    std::string Of(int saveID, int profileID) const
    {
        const std::string name = prefix + "_" + std::to_string(saveID);
        return haveProfiles ? name + "_" + std::to_string(profileID) : name;
    }
};

} // namespace Vel
