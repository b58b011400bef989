#include "game/minigames/picture/Arrow.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::PicturePuzzle::Arrow)

namespace Tinmoor2::MiniGames::PicturePuzzle
{

void Arrow::OnEnabled()
{
    Listen(_arrowButton->clicked, &Arrow::OnClicked);
}

void Arrow::SetInteractable(bool isInteractable)
{
    _arrowButton->isInteractable = isInteractable;
}

void Arrow::SetVisible(bool isVisible)
{
    _arrowImage->SetEnabled(isVisible);
}

void Arrow::OnClicked()
{
    SetVisible(false);
    EventAggregator::Post(this, ArrowClickedEvent{{}, _row, _column, _arrowDirection});
}

} // namespace Tinmoor2::MiniGames::PicturePuzzle
