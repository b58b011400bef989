/*
 * Turns a character towards a side, a given direction or a place, at once or over several frames.
 * Binding fills the runtime character and vector, from which the first run works out one look
 * vector and hands it to the character. As long as the step waits, later runs only ask whether the
 * character is still turning. Skipping sets the final direction straight away, whether or not the
 * turn has begun.
 */
#include "actions/character/ActionCharFaceDirection.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "scripting/AdvGame.h"
#include "scripting/CharDirection.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCharFaceDirection)

namespace Vel
{

void ActionCharFaceDirection::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(direction, directionParameterID);
    runtimeVector = AssignVector3(parameters, vectorParameterID, vector);
    if (isPlayer) runtimeCharToMove = AssignPlayer(playerID, parameters, charToMoveParameterID);
    else bind(runtimeCharToMove, charToMove, charToMoveID, charToMoveParameterID);
}

engine::Vector3 ActionCharFaceDirection::GetLookVector() const
{
    // The cast further down fits only the first eight values, so `SetDirection` (8) and
    // `SetPosition` (9) have to be dealt with before it.
    if (direction == Direction::SetDirection) return Char::GetFacing(runtimeVector);
    if (direction == Direction::SetPosition) return runtimeCharToMove->GetLookVector(runtimeVector);
    return AdvGame::GetCharLookVector(static_cast<CharDirection>(direction),
                                      relativeTo == RelativeTo::Character ? runtimeCharToMove.Get() : nullptr);
}

float ActionCharFaceDirection::Run()
{
    if (isRunning) isRunning = runtimeCharToMove->IsTurning();
    else if (runtimeCharToMove)
    {
        if (!isInstant && runtimeCharToMove->IsMovingAlongPath()) runtimeCharToMove->EndPath();
        lookVector = GetLookVector();
        runtimeCharToMove->SetLookDirection(lookVector, isInstant);
        isRunning = !isInstant && willWait;
    }
    return isRunning ? defaultPauseTime : 0;
}

bool ActionCharFaceDirection::CanFinish() const
{
    return IsDriven(runtimeCharToMove);
}

void ActionCharFaceDirection::Skip()
{
    if (!runtimeCharToMove) return;

    if (!isInstant && runtimeCharToMove->IsMovingAlongPath()) runtimeCharToMove->EndPath();
    // What the character calls its left changes as it turns.
    runtimeCharToMove->SetLookDirection(isRunning ? lookVector : GetLookVector(), true);
}

} // namespace Vel
