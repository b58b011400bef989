/*
 * Finds, lists and changes the characters that can be played. The methods that deal with templates
 * follow playerSwitching: under DoNotAllow there is one template, made on demand from
 * legacyPlayer, otherwise the records in players count. The jump speed is not kept here but read
 * from and written to the active player.
 */
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "scripting/Records.h"
#include <algorithm>

namespace Vel
{

Vel::PlayerTemplate* SettingsManager::PlayerTemplate()
{
    // Asking can change the settings: the template is made on first use, and a missing playerOb is
    // filled in from legacyPlayer on later calls too. The shared pointer stays the owner of what
    // is returned.
    if (!playerTemplate) playerTemplate = std::make_shared<Vel::PlayerTemplate>(legacyPlayer);
    if (!playerTemplate->playerOb) playerTemplate->playerOb = legacyPlayer;
    return playerTemplate.get();
}

Player* SettingsManager::player()
{
    return PlayerTemplate()->playerOb;
}

Vel::PlayerTemplate* SettingsManager::GetPlayerTemplate(int ID)
{
    if (playerSwitching == PlayerSwitching::DoNotAllow) return PlayerTemplate();

    return FindRecord(players, &Vel::PlayerTemplate::ID, ID);
}

int SettingsManager::GetDefaultPlayerID() const
{
    if (playerSwitching == PlayerSwitching::DoNotAllow) return 0;

    const Vel::PlayerTemplate* entry = FindRecord(players, &Vel::PlayerTemplate::isDefault, true);
    return entry ? entry->ID : 0;
}

int SettingsManager::GetEmptyPlayerID() const
{
    if (playerSwitching == PlayerSwitching::DoNotAllow) return 0;

    // The first invalid entry in list order wins, not the one with the lowest ID.
    for (const auto& entry : players)
    {
        if (entry && !entry->IsValid(true)) return entry->ID;
    }
    return 0;
}

std::vector<int> SettingsManager::GetPlayerIDArray() const
{
    std::vector<int> IDs;
    for (const auto& entry : players)
    {
        if (entry) IDs.push_back(entry->ID);
    }
    // Ascending, whatever the list order: 3, 0, 1 becomes 0, 1, 3.
    std::ranges::sort(IDs);
    return IDs;
}

std::vector<Player*> SettingsManager::GetAllPlayerInstances() const
{
    if (playerSwitching == PlayerSwitching::DoNotAllow) return {KickStarter::player()};

    std::vector<Player*> instances;
    for (const auto& entry : players)
    {
        Player* instance = entry && entry->IsValid(true) ? entry->GetSceneInstance() : nullptr;
        if (instance) instances.push_back(instance);
    }
    return instances;
}

void SettingsManager::SetDefaultPlayer(Player* defaultPlayer)
{
    if (!defaultPlayer) return;
    if (playerSwitching == PlayerSwitching::DoNotAllow)
    {
        PlayerTemplate()->playerOb = defaultPlayer;
        return;
    }

    bool isKnown = false;
    for (const auto& entry : players)
    {
        if (!entry) continue;
        // No early exit after a match, because the former default further down must still lose its
        // mark.
        entry->isDefault = entry->playerOb == defaultPlayer;
        isKnown |= entry->isDefault;
    }
    if (isKnown) return;

    // The constructor is given the IDs in use, so they are gathered before the new entry joins the
    // list.
    const auto added = std::make_shared<Vel::PlayerTemplate>(GetPlayerIDArray());
    added->playerOb = defaultPlayer;
    added->isDefault = true;
    players.push_back(added);
}

float SettingsManager::jumpSpeed() const
{
    const Player* active = KickStarter::player();
    return active ? active->jumpSpeed : 0;
}

void SettingsManager::SetJumpSpeed(float value)
{
    if (Player* active = KickStarter::player()) active->jumpSpeed = value;
}

} // namespace Vel
