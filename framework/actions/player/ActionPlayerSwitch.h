#pragma once
#include "scripting/Action.h"

namespace Vel
{

class PlayerTemplate;
class _Camera;

/// Makes another player the active one, wherever that is.
class ActionPlayerSwitch : public Action
{
public:
    /// Of older data
    enum class NewPlayerPosition
    {
        ReplaceCurrentPlayer,
        ReplaceNPC,
        AppearAtMarker,
        AppearInOtherScene,
        ReplaceAssociatedNPC
    };

private:
    REFLECT(ActionPlayerSwitch, Action, playerID, playerIDParameterID, keepInventory, alwaysSnapCamera,
            assignScreenOverlay, stopOldMoving, stopNewMoving, takeOldPlayerPosition, newPlayerPosition)
    STEP(Player, "Switch",
         "Swaps out the Player being controlled. This only applies to games for which 'Player switching' has been "
         "allowed in the Settings Manager.")

public:
    int playerID = 0;
    int playerIDParameterID = -1;
    bool keepInventory = false;       ///< the new player gets what the old one carries
    bool alwaysSnapCamera = true;     ///< to the new player
    bool assignScreenOverlay = false; ///< when the scene changes with the player
    bool stopOldMoving = false;       ///< also on a way that it has found
    bool stopNewMoving = false;
    bool takeOldPlayerPosition = false; ///< and the old one is gone
    NewPlayerPosition newPlayerPosition = NewPlayerPosition::ReplaceNPC;

    static std::shared_ptr<ActionPlayerSwitch> CreateNew(int newPlayerID, bool takeOldPlayerPosition = false,
                                                         bool transferInventory = false);

    bool RunNormallyWhenSkip() const override { return true; }
    void AssignParentList(ActionList* actionList) override;
    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;

private:
    bool hasSpawnedPlayer = false; ///< the new player is the active one
    bool isSkipping = false;

    void Switch();
    void TakeOldPosition();
    void SwitchWhereItIs(PlayerTemplate& newPlayer);
    /// False when that is open already; also true when nobody knows it.
    bool GoToItsScene() const;
    void GiveInventory() const;
    void OnReplacePlayer(Player* oldPlayer, _Camera* oldCamera);
    void OnSpawnPlayer(Player* newPlayer);
};
ENUM_NAMES(ActionPlayerSwitch::NewPlayerPosition, ReplaceCurrentPlayer, ReplaceNPC, AppearAtMarker, AppearInOtherScene,
           ReplaceAssociatedNPC)

} // namespace Vel
