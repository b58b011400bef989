#include "kernel/FindScene.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"

namespace Vel
{

bool FindScene(const std::string& name)
{
    if (engine::scenes.GetBuildIndex(name) >= 0) return true;

    const SettingsManager* settings = KickStarter::settingsManager();
    const bool isElsewhere =
        settings->loadScenesFromAddressable && !engine::resources.FindFile("scenes/" + name + ".json").empty();
    if (!isElsewhere) return false;

    // From now on the engine knows it too, behind those of the project.
    std::vector<std::string> known = engine::scenes.GetBuildScenes();
    known.push_back(name);
    engine::scenes.SetBuildScenes(std::move(known));
    return true;
}

} // namespace Vel
