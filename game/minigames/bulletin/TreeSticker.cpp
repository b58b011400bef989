/*
 * Posts a TreeStickerClickedEvent when its button is pressed and then locks that button.
 */
#include "game/minigames/bulletin/TreeSticker.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/services/EventAggregator.h"
#include "game/services/GameEvents.h"

REGISTER_TYPE(Tinmoor2::MiniGames::BulletinBoardPuzzle::TreeSticker)

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

void TreeSticker::OnEnabled()
{
    Listen(_treeStickerButton->clicked, &TreeSticker::OnClicked);
}

void TreeSticker::OnClicked()
{
    EventAggregator::Post(this, TreeStickerClickedEvent());
    // Nothing in this class unlocks the button, so a later press raises no second event.
    _treeStickerButton->isInteractable = false;
}

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
