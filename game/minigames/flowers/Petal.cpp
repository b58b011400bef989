/*
 * Keeps which bee sits on a petal and tells whether its colour matches.
 */
#include "game/minigames/flowers/Petal.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "game/minigames/flowers/Bee.h"
#include "game/minigames/PieceIn.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlowersPuzzle::Petal)

namespace Tinmoor2::MiniGames::FlowersPuzzle
{

void Petal::SetInnerBee(Bee* bee)
{
    _innerBee = bee;
    // A null bee only empties the petal: the one that leaves keeps its parent until someone else
    // moves it.
    if (bee) bee->Owner().SetParent(&Owner());
}

bool Petal::HasRightBee() const
{
    return _innerBee && _innerBee->GetHiveColor() == _hiveColor;
}

void Petal::Initialize(HiveColor beeColor)
{
    Bee* bee = FindPieceIn<Bee>(Owner());
    if (!bee) return;

    _innerBee = bee;
    bee->SetHiveColor(beeColor);
}

} // namespace Tinmoor2::MiniGames::FlowersPuzzle
