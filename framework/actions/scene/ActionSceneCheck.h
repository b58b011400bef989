#pragma once
#include "kernel/ChooseSceneBy.h"
#include "scripting/ActionCheck.h"

namespace Vel
{

/// Asks in which scene the game or one of its players is, or was last.
class ActionSceneCheck : public ActionCheck
{
public:
    enum class SceneToCheck
    {
        Current,
        Previous
    };
    enum class ChooseSceneByPlayerSwitching
    {
        Number,
        Name,
        CurrentMain ///< whether the player is in the scene that the game shows
    };
    enum class IntCondition
    {
        EqualTo,
        NotEqualTo
    };

private:
    REFLECT(ActionSceneCheck, ActionCheck, chooseSceneBy, sceneToCheck, chooseSceneByPlayerSwitching, sceneNumber,
            sceneNumberParameterID, sceneName, sceneNameParameterID, playerID, playerParameterID, intCondition)
    STEP(Scene, "Check", "Queries either the current scene, or the last one visited.")

public:
    ChooseSceneBy chooseSceneBy = ChooseSceneBy::Number;
    SceneToCheck sceneToCheck = SceneToCheck::Current;
    ChooseSceneByPlayerSwitching chooseSceneByPlayerSwitching = ChooseSceneByPlayerSwitching::Number; ///< for a player
    int sceneNumber = 0;
    int sceneNumberParameterID = -1;
    std::string sceneName; ///< empty for the question whether there is a previous scene
    int sceneNameParameterID = -1;
    int playerID = -1; ///< one of several players; -1 for the game itself
    int playerParameterID = -1;
    IntCondition intCondition = IntCondition::EqualTo;

    static std::shared_ptr<ActionSceneCheck> CreateNew(const std::string& sceneName, SceneToCheck sceneToCheck);
    static std::shared_ptr<ActionSceneCheck> CreateNew(int sceneNumber, SceneToCheck sceneToCheck);

    void AssignValues(const ActionParameters& parameters) override;
    bool CheckCondition() override;

private:
    struct Place
    {
        std::string name;
        int index = -1;
    };

    int runtimePlayerID = -1;

    /// Of the game, or of the player.
    Place GetPlace() const;
    bool Answer(bool isMatch) const { return isMatch == (intCondition == IntCondition::EqualTo); }
    bool DoSceneCheck(const Place& place) const;
};
ENUM_NAMES(ActionSceneCheck::SceneToCheck, Current, Previous)
ENUM_NAMES(ActionSceneCheck::ChooseSceneByPlayerSwitching, Number, Name, CurrentMain)
ENUM_NAMES(ActionSceneCheck::IntCondition, EqualTo, NotEqualTo)

} // namespace Vel
