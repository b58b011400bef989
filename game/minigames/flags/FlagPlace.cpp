/*
 * Ties a button to the flag that its place may hold, and turns clicks on the button into
 * FlagPlaceClickedEvent.
 */
#include "game/minigames/flags/FlagPlace.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::FlagPlace)

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

void FlagPlace::OnEnabled()
{
    Listen(_placeButton->clicked, &FlagPlace::OnClicked);
}

void FlagPlace::SetInnerFlag(Flag* flag)
{
    // The flag's former place isn't touched, so that one has to be emptied separately. With null,
    // the old flag keeps its parent until another place takes it in.
    _innerFlag = flag;
    if (flag) flag->Owner().SetParent(&Owner(), false);
}

void FlagPlace::SetInteractable(bool isPlaceInteractable, bool isFlagInteractable)
{
    _placeButton->isInteractable = isPlaceInteractable;
    if (_innerFlag) _innerFlag->SetInteractable(isFlagInteractable);
}

void FlagPlace::OnClicked()
{
    EventAggregator::Post(this, FlagPlaceClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
