/*
 * Reports a click on the key by an event and then switches its button off, so it counts once until
 * the button is made interactable again.
 */
#include "game/minigames/picture/KeyObject.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::KeyObject)

namespace Tinmoor2::MiniGames::PicturePuzzle
{

void KeyObject::OnEnabled()
{
    Listen(_keyObjectButton->clicked, &KeyObject::OnKeyObjectClicked);
}

void KeyObject::SetInteractable(bool isInteractable)
{
    _keyObjectButton->isInteractable = isInteractable;
}

void KeyObject::OnKeyObjectClicked()
{
    LogPuzzle("OnKeyObjectClicked");
    EventAggregator::Post(this, KeyObjectClickedEvent());
    // `ClosePicture` in the picture puzzle's controller switches it on again for a new game.
    SetInteractable(false);
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
