#pragma once
#include <functional>
#include <memory>
#include <string>
#include <vector>

namespace Systems::Platforms
{

/// A store's service for players and their achievements. A build for a store sets `current` to one that talks to it;
/// without one, nobody can sign in.
class GamesService
{
public:
    inline static std::shared_ptr<GamesService> current = std::make_shared<GamesService>();

    /// Until the player is signed in. They outlast the scene, and with it its `PlatformManager`.
    std::vector<std::string> waitingAchievements;

    virtual ~GamesService() = default;

    virtual void SignIn() {}
    virtual bool IsSignedIn() const { return false; }
    /// In percent. The answer comes later, on the main thread.
    virtual void ReportProgress(const std::string& /*achievementId*/, double /*progress*/,
                                std::function<void(bool isAccepted)> /*answer*/)
    {
    }
};

} // namespace Systems::Platforms
