/*
 * Decides, as a scene opens, whether it runs as the main scene or as a sub-scene, and starts the
 * main one. PrepareScene comes first: it builds the services through KickStarter and sets
 * runStart. OnStarted or OnFrame, whichever callStartupProcess picks, then calls RunStartProcess,
 * which uses up that flag and hands the opening to the save system.
 */
#include "kernel/MultiSceneChecker.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "interaction/cursor/CursorManager.h"
#include "inventory/InventoryManager.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/SaveSystem.h"

REGISTER_TYPE(Vel::MultiSceneChecker)

namespace Vel
{

MultiSceneChecker* MultiSceneChecker::GetSceneInstance(const engine::Scene* scene)
{
    return EngineVersionHandler::GetSceneInstance<MultiSceneChecker>(scene);
}

bool MultiSceneChecker::IsInMainScene() const
{
    return EngineVersionHandler::ObjectIsInActiveScene(&Owner(), true);
}

void MultiSceneChecker::PrepareScene()
{
    if (!IsInMainScene())
    {
        engine::scenes.CreateObject("").AddComponent<SubScene>().Initialise(*this);
        return;
    }
    KickStarter* kickStarter = GetComponent<KickStarter>();
    // Without a KickStarter beside it runStart stays false, so RunStartProcess does nothing for
    // this scene.
    if (!kickStarter) return;

    TestManagerPresence(); // which reports what is missing; defaults stand in for it
    kickStarter->Initialise();
    runStart = true;
}

bool MultiSceneChecker::TestManagerPresence()
{
    if (!Resource::References())
    {
        VelDebug::LogError("No References object found. The game needs one in 'assets/References.json'");
        return false;
    }
    std::vector<std::string> missing = KickStarter::GetMissingManagers();
    // std::size counts the literal's closing zero, hence the + 1: seven letters go, so
    // 'SceneManager' (12) is cut to 12 - 8 + 1 = 5, 'Scene'.
    for (std::string& name : missing)
        name.resize(name.size() - std::size("Manager") + 1);
    if (missing.empty()) return true;

    VelDebug::LogError("Unassigned Vel Manager(s): " + engine::Join(missing, ", ") +
                       " - all Managers must be assigned in 'assets/References.json' for Vel to initialise");
    return false;
}

void MultiSceneChecker::OnEnabled()
{
    StateHandler* stateHandler = KickStarter::stateHandler();
    if (stateHandler && IsInMainScene()) stateHandler->Register(GetComponent<KickStarter>());
}

void MultiSceneChecker::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(GetComponent<KickStarter>());
}

void MultiSceneChecker::OnStarted()
{
    if (callStartupProcess == CallStartupProcess::Start) RunStartProcess();
}

void MultiSceneChecker::OnFrame()
{
    // Comes round every frame; runStart turns the later calls away.
    if (callStartupProcess == CallStartupProcess::FirstFrameUpdate) RunStartProcess();
}

void MultiSceneChecker::RunStartProcess()
{
    if (!runStart) return;

    // Cleared before the checks below, so a scene that is no longer the main one doesn't get a
    // second try.
    runStart = false;
    if (!IsInMainScene()) return;

    if (KickStarter::settingsManager()->IsInLoadingScene())
        VelDebug::Log("Bypassing regular Vel startup because the current scene is the 'Loading' scene.");
    else KickStarter::saveSystem()->InitAfterLoad(-1);
}

} // namespace Vel
