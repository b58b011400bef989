#include "characters/PlayerTemplate.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(Vel::PlayerTemplate)

namespace Vel
{

PlayerTemplate::PlayerTemplate(Player* player) : playerOb(player) {}

PlayerTemplate::PlayerTemplate(const std::vector<int>& usedIDs) : isDefault(usedIDs.empty())
{
    for (const int usedID : usedIDs)
    {
        if (usedID == ID) ID++;
    }
}

bool PlayerTemplate::IsValid(bool /*warnIfNot*/) const
{
    return playerOb != nullptr;
}

Player* PlayerTemplate::GetSceneInstance() const
{
    for (Player* player : engine::scenes.FindAll<Player>())
    {
        if (player->id == ID) return player;
    }
    return nullptr;
}

} // namespace Vel
