/*
 * Describes the step that ends a game, with the data for its variants. It has no outputs, so
 * whatever the chosen type does, no next step is named from here.
 */
#pragma once
#include "kernel/ChooseSceneBy.h"
#include "scripting/Action.h"

namespace Vel
{

/// The last step of its list.
class ActionEndGame : public Action
{
public:
    // A new value needs a case in Run and a name in ENUM_NAMES below.
    enum class Vel_EndGameType
    {
        QuitGame,
        LoadAutosave,
        ResetScene,
        RestartGame,
        ResetData
    };

private:
    REFLECT(ActionEndGame, Action, endGameType, chooseSceneBy, sceneNumber, sceneNumberParameterID, sceneName,
            sceneNameParameterID, resetMenus, killActionLists)
    STEP(Engine, "End game",
         "Ends the current game, either by loading an autosave, restarting or quitting the game executable.")

public:
    Vel_EndGameType endGameType = Vel_EndGameType::QuitGame;

    // With RestartGame
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number; ///< where it begins
    // Counts only with ChooseSceneBy::Number; with Name, Restart takes sceneName and translates it
    // to a number if the settings want one.
    int sceneNumber = 0;
    int sceneNumberParameterID = -1;
    std::string sceneName;
    int sceneNameParameterID = -1;
    // Off by default here, while CreateNew_RestartGame switches it on unless told otherwise.
    bool resetMenus = false;
    bool killActionLists = false; ///< also those that outlast scenes

    static std::shared_ptr<ActionEndGame> CreateNew_QuitGame();
    static std::shared_ptr<ActionEndGame> CreateNew_ResetScene();
    static std::shared_ptr<ActionEndGame> CreateNew_LoadAutosave();
    static std::shared_ptr<ActionEndGame> CreateNew_RestartGame(int newSceneBuildIndex, bool resetMenus = true);

    int NumSockets() const override { return 0; }
    int GetNextOutputIndex() override { return -1; }
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    static std::shared_ptr<ActionEndGame> Create(Vel_EndGameType type);
    void Restart() const;
};
ENUM_NAMES(ActionEndGame::Vel_EndGameType, QuitGame, LoadAutosave, ResetScene, RestartGame, ResetData)

} // namespace Vel
