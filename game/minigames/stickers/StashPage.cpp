/*
 * Keeps the stickers that lie in the stash and hands them out by type. InitializeStickers must run
 * first, because it ties each sticker to its place and its model; until then the lookups have
 * nothing to find. After that PutSticker and GetSticker move stickers in and out through the
 * places. A click on the page itself is passed on as an event, and the end of the puzzle locks all
 * that lies here.
 */
#include "game/minigames/stickers/StashPage.h"
#include "engine/canvas/Button.h"
#include "engine/reflect/Register.h"
#include "game/minigames/PieceIn.h"
#include "game/minigames/stickers/Sticker.h"
#include "game/minigames/stickers/StickerPlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::StashPage)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void StashPage::OnEnabled()
{
    Listen(_stashButton->clicked, &StashPage::OnClicked);
    Listen(EventAggregator::Event<StickersPuzzleFinishEvent>::EventCallback, &StashPage::OnPuzzleFinished);
}

void StashPage::InitializeStickers(const StickerConfig& config, const std::vector<int>& addedStickers)
{
    for (std::size_t index = 0; index < _stickerPlaces.size(); ++index)
    {
        // Looks in the scene for the sticker instead of asking the place, which may not know of it
        // yet.
        Sticker* sticker = FindPieceIn<Sticker>(_stickerPlaces[index]->Owner());
        if (!sticker) continue;

        // One index serves for the place, the model and the entries of addedStickers. The config
        // therefore needs a model for each place that holds a sticker, in the same order.
        const StickerModel& model = config.StickerModels[index];
        const bool isAdded = std::ranges::find(addedStickers, static_cast<int>(index)) != addedStickers.end();
        _stickerPlaces[index]->SetInnerSticker(sticker);
        // An absent model shows up just when its index was added. If model 4 is absent,
        // addedStickers {4} makes it present and {3} leaves it hidden; a model that is not absent
        // needs no entry.
        sticker->Initialize(model, !model.IsAbsent || isAdded);
    }
}

void StashPage::AddAbsentSticker(int absentIndex)
{
    const auto index = static_cast<std::size_t>(absentIndex);
    // Catches negative values too: -1 turns into a huge unsigned number and fails this test.
    if (index >= _stickerPlaces.size()) return;

    // There is none before the first start.
    Sticker* sticker = _stickerPlaces[index]->InnerSticker();
    if (sticker) sticker->SetIsPresent(true);
}

void StashPage::PutSticker(Sticker* sticker)
{
    const auto free = std::ranges::find_if(_stickerPlaces, [](const auto& place) { return !place->InnerSticker(); });
    // With no free place the sticker is put nowhere, and the caller is not told.
    if (free != _stickerPlaces.end()) (*free)->SetInnerSticker(sticker);
}

Sticker* StashPage::GetSticker(int stickerType)
{
    for (StickerPlace* place : _stickerPlaces)
    {
        Sticker* sticker = place->InnerSticker();
        // Passes over empty places. A -1 from Formula::GetPlacedStickerTypes matches no type, so
        // it ends in nullptr.
        if (!sticker || static_cast<int>(sticker->StickerModel().StickerType) != stickerType) continue;

        // Taking a sticker out frees its place for the next PutSticker.
        place->SetInnerSticker(nullptr);
        return sticker;
    }
    return nullptr;
}

void StashPage::OnClicked()
{
    EventAggregator::Post(this, StashPageClickedEvent());
}

void StashPage::OnPuzzleFinished(engine::Object*, const StickersPuzzleFinishEvent&)
{
    for (StickerPlace* place : _stickerPlaces)
    {
        // Empty places are locked as well, so that nothing more can be put down after the end.
        place->SetPlaceInteractale(false);
        if (Sticker* sticker = place->InnerSticker()) sticker->SetStickerInteractable(false);
    }
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
