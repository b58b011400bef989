#pragma once
#include "persistence/SaveData.h"
#include "persistence/SingleLevelData.h"
#include <map>
#include <string>
#include <vector>

namespace Vel
{

/// A new version of the game may number its scenes otherwise. A save also has their names, and these count.
class SceneNumbers
{
public:
    /// Brings all numbers in a saved game up to date.
    static void Renew(SaveData& saveData, std::vector<SingleLevelData>& rooms);

private:
    std::map<int, std::string> names; ///< by the number that the scene had

    void LearnFromOlderSave(const SaveData& saveData, const std::vector<SingleLevelData>& rooms);
    void Renew(int& number) const;
    void RenewPlayerID(int& playerID) const;
    std::string RenewList(const std::string& numbers) const;
};

} // namespace Vel
