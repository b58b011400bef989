#pragma once
#include "scripting/Action.h"

namespace engine
{
class Texture;
}

namespace Vel
{

class Char;

/// Gives a character another picture beside its speech.
class ActionCharPortrait : public Action
{
    REFLECT(ActionCharPortrait, Action, _char, constantID, parameterID, isPlayer, playerID, newPortraitGraphic)
    NEEDS(_char)
    STEP(
        Character, "Switch Portrait",
        "Changes the 'speaking' graphic used by Characters. To display this graphic in a Menu, place a Graphic element "
        "of type Dialogue Portrait in a Menu of Appear type: When Speech Plays.")

public:
    engine::Ref<Char> _char;
    int constantID = 0;
    int parameterID = -1; ///< for the character, or the player's ID
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    engine::Ref<engine::Texture> newPortraitGraphic;

    static std::shared_ptr<ActionCharPortrait> CreateNew(Char* characterToUpdate, engine::Texture* newPortraitGraphic);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<Char> runtimeChar;
    int runtimePlayerID = -1;
};

} // namespace Vel
