#pragma once
#include "game/services/GenericSingleton.h"

namespace Systems::Services
{

/// Reports what the player has achieved. A global variable of the same name tells whether the store has taken it.
class AchievementSystem : public ::Base::GenericSingleton<AchievementSystem>
{
    REFLECT(AchievementSystem, engine::Component)

public:
    /// It waits until the player is signed in.
    void SetAchievement(const std::string& achievementName);

    static void StoreAchievementInternal(const std::string& achievementName, bool isAchievementReady);
};

} // namespace Systems::Services
