/*
 * Passes sign-in and achievements on to the current GamesService, after turning the game's name
 * into the store's ID. The answer is kept in a global variable under the game's name, not the ID.
 */
#include "game/services/platform/AndroidPlatform.h"
#include "engine/graphics/Screen.h"
#include "game/services/platform/GamesService.h"
#include "scripting/GVar.h"
#include "scripting/GlobalVariables.h"

namespace Systems::Platforms
{

AndroidPlatform::AndroidPlatform()
{
    engine::Screen::KeepOn();
}

void AndroidPlatform::Authenticate()
{
    GamesService::current->SignIn();
}

bool AndroidPlatform::IsAuthenticated() const
{
    return GamesService::current->IsSignedIn();
}

void AndroidPlatform::ReportAchievement(const std::string& achievementId, double progressValue)
{
    const std::string storeId = _achievementResolver.GetAchievementIdByName(achievementId);
    // A name that the store doesn't know ends here, and its variable isn't touched.
    if (storeId.empty()) return;

    // The answer may come when this platform is gone.
    const auto store = [achievementId](bool isAccepted)
    {
        if (Vel::GVar* variable = Vel::GlobalVariables::GetVariable(achievementId))
            variable->SetBooleanValue(isAccepted);
    };
    GamesService::current->ReportProgress(storeId, progressValue, store);
}

} // namespace Systems::Platforms
