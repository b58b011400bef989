/*
 * Finds out where the game, or its active player, came from, and then either goes back there or
 * only preloads that scene. Run takes the name or the index as the key, as SceneInfo says, and
 * hands it to SwitchTo, a template so that both kinds of key share one path. SwitchTo reads the
 * marker that AssignValues has resolved, so AssignValues has to come before Run.
 */
#include "actions/scene/ActionSceneSwitchPrevious.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneChanger.h"
#include "kernel/SettingsManager.h"
#include "navigation/Marker.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionSceneSwitchPrevious)

namespace Vel
{

std::shared_ptr<ActionSceneSwitchPrevious> ActionSceneSwitchPrevious::CreateNew(bool overlayCurrentScreen)
{
    const auto step = Action::CreateNew<ActionSceneSwitchPrevious>();
    step->assignScreenOverlay = overlayCurrentScreen;
    return step;
}

void ActionSceneSwitchPrevious::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeRelativeMarker, relativeMarker, relativeMarkerID, relativeMarkerParameterID);
}

float ActionSceneSwitchPrevious::Run()
{
    const SceneChanger* changer = KickStarter::sceneChanger();
    // The player's own previous scene counts only where player switching is allowed; otherwise
    // useActivePlayer has no effect.
    const bool forPlayer = useActivePlayer && KickStarter::settingsManager()->playerSwitching == PlayerSwitching::Allow;
    const std::string name = changer->GetPreviousSceneName(forPlayer);
    const int index = changer->GetPreviousSceneIndex(forPlayer);
    const bool goesByName = SceneInfo::ScenesGoByName();
    // An empty name or a negative index means that nothing is stored; index 0 is a valid scene.
    if (goesByName ? name.empty() : index < 0)
        LogWarning("Cannot load previous scene as there is no data stored - is this the first scene in the game?");
    else if (goesByName) SwitchTo(name);
    else SwitchTo(index);
    return 0;
}

template <class Scene>
void ActionSceneSwitchPrevious::SwitchTo(const Scene& scene) const
{
    SceneChanger& changer = *KickStarter::sceneChanger();
    if (!onlyPreload)
    {
        // Handed over before ChangeScene is called, so that the position is known when the switch
        // begins. Without a resolved marker, relativePosition has no effect.
        if (relativePosition && runtimeRelativeMarker) changer.SetRelativePosition(runtimeRelativeMarker);
        changer.ChangeScene(scene, true, false, assignScreenOverlay);
    }
    else if (KickStarter::settingsManager()->useAsyncLoading) changer.PreloadScene(scene);
    else LogWarning("To pre-load scenes, 'Load scenes asynchronously?' must be enabled in the Settings Manager.");
}

} // namespace Vel
