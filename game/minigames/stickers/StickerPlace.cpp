/*
 * Ties a sticker and its place together in both directions and reports taps as an event, leaving
 * every decision about moves to the listener. On enabling, only places of a formula page become
 * tappable.
 */
#include "game/minigames/stickers/StickerPlace.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/stickers/Sticker.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StickerPlace)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void StickerPlace::OnEnabled()
{
    SetPlaceInteractale(_isFormulaPage);
    Listen(_placeButton->clicked, &StickerPlace::OnClicked);
}

void StickerPlace::SetInnerSticker(Sticker* sticker)
{
    _innerSticker = sticker;
    // With null only this side is cleared: the sticker taken out keeps its CurrentPlace until
    // another place takes it.
    if (!sticker) return;

    sticker->SetCurrentPlace(this);
    sticker->Owner().SetParent(&Owner(), false);
    sticker->SetIsSelected(false);
}

void StickerPlace::SetPlaceInteractale(bool isInteractable)
{
    _placeButton->isInteractable = isInteractable;
}

void StickerPlace::OnClicked()
{
    EventAggregator::Post(this, StickerPlaceClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
