#pragma once
#include "engine/math/Vector3.h"
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

class Char;

/// Turns a character to a side of the screen, or to a place.
class ActionCharFaceDirection : public Action
{
public:
    /// The first eight are those of `CharDirection`.
    enum class Direction
    {
        Up,
        Down,
        Left,
        Right,
        UpLeft,
        DownLeft,
        UpRight,
        DownRight,
        SetDirection,
        SetPosition
    };
    enum class RelativeTo
    {
        Camera,
        Character
    };

private:
    REFLECT(ActionCharFaceDirection, Action, charToMove, charToMoveID, charToMoveParameterID, isPlayer, playerID,
            direction, directionParameterID, vector, vectorParameterID, relativeTo, isInstant)
    NEEDS(charToMove)
    STEP(Character, "Face direction", "Makes a Character turn, either instantly or over time.")

public:
    engine::Ref<Char> charToMove;
    int charToMoveID = 0;
    int charToMoveParameterID = -1; ///< for the character, or the player's ID
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    Direction direction = Direction::Up;
    int directionParameterID = -1;
    engine::Vector3 vector; ///< with the last two
    int vectorParameterID = -1;
    RelativeTo relativeTo = RelativeTo::Camera;
    bool isInstant = false;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    engine::Ref<Char> runtimeCharToMove;
    engine::Vector3 runtimeVector;
    engine::Vector3 lookVector; ///< to which it turns

    engine::Vector3 GetLookVector() const;
};
ENUM_NAMES(ActionCharFaceDirection::Direction, Up, Down, Left, Right, UpLeft, DownLeft, UpRight, DownRight,
           SetDirection, SetPosition)
ENUM_NAMES(ActionCharFaceDirection::RelativeTo, Camera, Character)

} // namespace Vel
