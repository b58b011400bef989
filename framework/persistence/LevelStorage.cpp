#include "persistence/LevelStorage.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "inventory/SceneItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SubScene.h"
#include "kernel/VelDebug.h"
#include "persistence/PlayerData.h"
#include "persistence/Remember.h"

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

// --- The recorders of a player ---

void LevelStorage::SavePlayerData(const Player& player, PlayerData& playerData) const
{
    playerData.playerScriptData.clear();
    for (Remember* remember : player.Owner().GetComponentsInChildren<Remember>())
    {
        if (remember->GetComponent<SceneItem>()) continue; // its stack knows

        const std::string warning = "'" + remember->GetName() + "' was not saved because ";
        if (remember->constantID == 0) VelDebug::LogWarning(warning + "its ConstantID number is not set.", remember);
        else if (!remember->retainInTemplate)
            VelDebug::LogWarning(warning + "its ConstantID is not retained in the template.", remember);
        else playerData.playerScriptData.push_back({remember->constantID, remember->SaveData()});
    }
}

engine::Routine LevelStorage::LoadPlayerData(engine::Ref<Player> player, std::vector<ScriptData> records)
{
    if (!player) co_return;

    std::vector<engine::Ref<Remember>> remembers;
    for (Remember* remember : player->Owner().GetComponentsInChildren<Remember>())
        remembers.emplace_back(remember);
    for (const ScriptData& record : records)
    {
        for (const engine::Ref<Remember>& remember : remembers)
        {
            const bool isMeant = remember && remember->constantID == record.objectID;
            if (isMeant && !record.data.empty()) co_await remember->LoadDataCo(record.data);
        }
    }
}

} // namespace Vel
