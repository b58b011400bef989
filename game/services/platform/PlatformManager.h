#pragma once
#include "game/services/GenericSingleton.h"
#include "game/services/platform/IPlatform.h"
#include <memory>

namespace Systems::Platforms
{

/// Owns the platform, from its first frame on.
class PlatformManager : public ::Base::GenericSingleton<PlatformManager>
{
    REFLECT(PlatformManager, engine::Component)

public:
    PlatformType GetPlatformType() const { return _platform ? _platform->GetPlatformType() : _platformType; }
    bool IsAuthenticated() const { return _platform && _platform->IsAuthenticated(); }
    void Save();
    void Load();
    /// As complete, once the player is signed in.
    void ReportAchievement(const std::string& achievementId);

protected:
    void OnStarted() override;
    void OnFrame() override;
    void OnDestroyed() override;

private:
    std::unique_ptr<IPlatform> _platform;
    PlatformType _platformType = PlatformType::Android;
};

} // namespace Systems::Platforms
