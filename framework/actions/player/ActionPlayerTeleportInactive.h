/*
 * Declares the step that sends an inactive player to a scene, with the target given as a player
 * start and, for another scene, a name or number. AssignValues resolves the start, and Run waits
 * until the move is reported complete.
 */
#pragma once
#include "kernel/ChooseSceneBy.h"
#include "persistence/TeleportPlayerStartMethod.h"
#include "scripting/Action.h"

namespace Vel
{

class PlayerStart;
class _Camera;

/// Sends a player who isn't the active one to this scene or another.
class ActionPlayerTeleportInactive : public Action
{
    REFLECT(ActionPlayerTeleportInactive, Action, playerID, playerIDParameterID, newTransform, newTransformConstantID,
            newTransformParameterID, moveToCurrentScene, teleportPlayerStartMethod, chooseSceneBy, newSceneName,
            newSceneIndex)
    STEP(Player, "Teleport inactive", "Moves the recorded position of an inactive Player to the current scene.")

public:
    int playerID = 0;
    int playerIDParameterID = -1;
    engine::Ref<PlayerStart> newTransform;
    int newTransformConstantID = 0; ///< also for one in another scene
    int newTransformParameterID = -1;
    // When true, the scene fields below aren't read.
    bool moveToCurrentScene = true;
    TeleportPlayerStartMethod teleportPlayerStartMethod = TeleportPlayerStartMethod::SceneDefault;
    // Says which of the next two fields holds the scene; it needn't match the form used in the
    // saves.
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    std::string newSceneName;
    int newSceneIndex = 0;

    // Goes through the other overload with the method EnteredHere.
    static std::shared_ptr<ActionPlayerTeleportInactive> CreateNew(int playerID, PlayerStart* newPlayerStart,
                                                                   _Camera* newCamera = nullptr);
    static std::shared_ptr<ActionPlayerTeleportInactive> CreateNew(int playerID, TeleportPlayerStartMethod method,
                                                                   PlayerStart* newPlayerStart = nullptr,
                                                                   _Camera* newCamera = nullptr);

    bool RunNormallyWhenSkip() const override { return true; }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // Used for a move to the current scene; for another one newTransformConstantID is passed
    // instead.
    engine::Ref<PlayerStart> runtimePlayerStart;
    // Set by the callback from Move, and cleared whenever a new move starts.
    bool moveComplete = false;

    void Move();
};

} // namespace Vel
