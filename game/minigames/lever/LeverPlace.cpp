/*
 * Records which lever lies in a place and makes the lever's object a child of it. The place that
 * the lever leaves isn't told, so the caller has to call RemoveLever on that one itself.
 */
#include "game/minigames/lever/LeverPlace.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/lever/Lever.h"
#include "game/minigames/PieceIn.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::LeverPlace)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

void LeverPlace::Initialize(const LeverModel& model)
{
    Lever* lever = FindPieceIn<Lever>(Owner());
    // A place without a lever keeps what it had recorded before.
    if (!lever) return;

    lever->Initialize(model);
    _innerLever = lever;
}

void LeverPlace::PutLever(Lever& lever, bool isImmediate, engine::Reaction onComplete)
{
    _innerLever = &lever;
    lever.Owner().SetParent(&Owner(), !isImmediate);
    if (!isImmediate) lever.Slide(std::move(onComplete));
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
