#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include "kernel/ChooseSceneBy.h"
#include <string>
#include <vector>

namespace Vel
{

class Player;
struct PlayerData;
enum class TeleportPlayerStartMethod;

/// A player character of the game, and where it begins.
class PlayerTemplate : public engine::Object
{
    REFLECT(PlayerTemplate, engine::Object, playerOb, ID, isDefault, startingSceneIndex, chooseSceneBy,
            startingSceneName, useSceneDefaultPlayerStart, startingPlayerStartID)

public:
    engine::Ref<Player> playerOb; ///< the template that is spawned
    int ID = 0;                   ///< what players spawned from it carry
    bool isDefault = false;       ///< the player whom a new game begins with
    int startingSceneIndex = 0;
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    std::string startingSceneName;
    bool useSceneDefaultPlayerStart = true;
    int startingPlayerStartID = 0; ///< the ConstantID of the start to use instead

    PlayerTemplate() = default;
    explicit PlayerTemplate(Player* player);
    /// With the smallest ID that is not among these, which ascend. The first of all is the default.
    explicit PlayerTemplate(const std::vector<int>& usedIDs);

    bool IsValid(bool warnIfNot) const;
    /// The first player with this ID in the open scenes, unless it is about to leave; none when there is none.
    Player* GetSceneInstance() const;
    /// Not at once.
    void RemoveFromScene() const;

    /// As the player is now, or else as it begins.
    PlayerData GetPlayerData() const;
    PlayerData GetDefaultPlayerData() const;
    void SetInitialPosition(PlayerData& playerData) const;

    // Where it begins. The default player begins where the game does: nowhere of its own.
    std::string StartingSceneName() const;
    void SetStartingSceneName(const std::string& name);
    int StartingSceneIndex() const;
    void SetStartingSceneIndex(int index);
    TeleportPlayerStartMethod StartMethod() const;

private:
    bool IsGameDefault() const;
};

} // namespace Vel
