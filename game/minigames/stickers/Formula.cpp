/*
 * Manages the places of one formula: it fills them, empties them, reports what lies in them and
 * tells whether they make up a correct formula. The places hold the stickers, so the formula keeps
 * no list of its own and reads them afresh on each call. When the puzzle is finished it locks its
 * places and their stickers, and ResetFormula opens the places again.
 */
#include "game/minigames/stickers/Formula.h"
#include "engine/reflect/Register.h"
#include "game/minigames/stickers/Sticker.h"
#include "game/minigames/stickers/StickerPlace.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::StickersPuzzle::Formula)

namespace Tinmoor2::MiniGames::StickersPuzzle
{

void Formula::OnEnabled()
{
    Listen(EventAggregator::Event<StickersPuzzleFinishEvent>::EventCallback, &Formula::OnPuzzleFinished);
}

std::vector<Sticker*> Formula::ResetFormula()
{
    std::vector<Sticker*> stickers;
    for (StickerPlace* place : _stickerPlaces)
    {
        // Done for empty places as well, hence before the check for a sticker.
        place->SetPlaceInteractale(true);
        Sticker* sticker = place->InnerSticker();
        if (!sticker) continue;

        // The link is cut on both sides, in the sticker and in the place. The returned stickers
        // then lie nowhere, and the caller has to put them somewhere.
        sticker->SetCurrentPlace(nullptr);
        place->SetInnerSticker(nullptr);
        stickers.push_back(sticker);
    }
    return stickers;
}

void Formula::PutStickerToPlace(Sticker* sticker, int placeIndex)
{
    // The index is not checked: it must be at least 0 and below the number of places. Nothing is
    // done for a sticker that already lies there.
    _stickerPlaces[static_cast<std::size_t>(placeIndex)]->SetInnerSticker(sticker);
}

std::vector<int> Formula::GetPlacedStickerTypes() const
{
    std::vector<int> types;
    for (const StickerPlace* place : _stickerPlaces)
    {
        const Sticker* sticker = place->InnerSticker();
        // Heart, an empty place and BrokenHeart give {0, -1, 5}. No type has the number -1, and
        // the empty place keeps its position in the list.
        types.push_back(sticker ? static_cast<int>(sticker->StickerModel().StickerType) : -1);
    }
    return types;
}

bool Formula::IsCorrectlyAssembled() const
{
    // Reads the last place without a check, so the formula needs at least one.
    const Sticker* result = _stickerPlaces.back()->InnerSticker();
    // The right three stickers do not count while something other than the result lies in the last
    // place.
    if (!result || !result->StickerModel().IsFormulaResult) return false;

    return std::ranges::all_of(_stickerPlaces,
                               [result](const StickerPlace* place)
                               {
                                   const Sticker* sticker = place->InnerSticker();
                                   // An empty place fails the formula. The other stickers may lie
                                   // in either order, since just their formula is compared: a Tree
                                   // result needs every place to hold a sticker that belongs to
                                   // Tree.
                                   return sticker && sticker->StickerModel().FormulaResultType ==
                                                         result->StickerModel().FormulaResultType;
                               });
}

void Formula::OnPuzzleFinished(engine::Object*, const StickersPuzzleFinishEvent&)
{
    for (StickerPlace* place : _stickerPlaces)
    {
        place->SetPlaceInteractale(false);
        if (Sticker* sticker = place->InnerSticker()) sticker->SetStickerInteractable(false);
    }
}

} // namespace Tinmoor2::MiniGames::StickersPuzzle
