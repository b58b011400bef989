#include "persistence/LevelStorage.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SubScene.h"

REGISTER_TYPE(Vel::LevelStorage)

namespace Vel
{

engine::Routine LevelStorage::ReturnCurrentLevelData()
{
    co_return;
}

engine::Routine LevelStorage::ReturnSubSceneData(engine::Ref<SubScene> subScene)
{
    EventManager* events = KickStarter::eventManager();
    if (subScene && events) events->Call_OnAddSubScene(subScene);
    co_return;
}

} // namespace Vel
