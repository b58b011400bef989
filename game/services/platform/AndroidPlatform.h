#pragma once
#include "game/services/platform/AndroidAchievementResolver.h"
#include "game/services/platform/IPlatform.h"

namespace Systems::Platforms
{

/// The platform that the game runs on. The screen stays on while it does.
class AndroidPlatform : public IPlatform
{
public:
    AndroidPlatform();

    void Authenticate() override;
    bool IsAuthenticated() const override;
    void ReportAchievement(const std::string& achievementId, double progressValue) override;
    PlatformType GetPlatformType() const override { return PlatformType::Android; }

private:
    AndroidAchievementResolver _achievementResolver;
};

} // namespace Systems::Platforms
