/*
 * Fills a row of items from the configuration, shuffles it and lets the player exchange two items
 * by tapping one after the other. The item objects keep their places, and their models change
 * hands. _pressedItem holds the first of a pair and is null between pairs.
 */
#include "game/minigames/guess/GuessSet.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "game/minigames/guess/GuessItem.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(GuessSet)

void GuessSet::OnEnabled()
{
    for (GuessItem* item : _guessItems)
        Listen(item->pressed, &GuessSet::OnPuzzlePiecePressed);
}

void GuessSet::SetItems()
{
    // A pick left over from the last round would otherwise stay enlarged and pair up with the
    // first tap of the new one.
    if (_pressedItem) _pressedItem->SetIsSelected(false);
    _pressedItem = nullptr;

    const bool isPlayers = _guessSetType == GuessSetType::Player;
    const auto& models = isPlayers ? _guessItemConfig->GuessItemModels : _guessItemConfig->ReferenceItemModels;
    for (std::size_t index = 0; index < _guessItems.size(); ++index)
        _guessItems[index]->Initialize(models[index]);
    SetItemsInteractable(isPlayers);
}

void GuessSet::ShuffleItems()
{
    const int count = static_cast<int>(_guessItems.size());
    int swapsLeft = count;
    for (int tries = 0; swapsLeft > 0 && tries < MaxIterationForShuffle; ++tries)
    {
        const int a = engine::random.Range(0, count);
        const int b = engine::random.Range(0, count);
        // Drawing the same place twice costs a try but no swap. With one item no two draws differ,
        // so the cap of 100 tries ends the loop; with none it does not begin.
        if (a == b) continue;

        SwapItems(*_guessItems[static_cast<std::size_t>(a)], *_guessItems[static_cast<std::size_t>(b)]);
        --swapsLeft;
    }
}

void GuessSet::OnPuzzlePiecePressed(GuessItem& item)
{
    if (!_pressedItem)
    {
        _pressedItem = &item;
        _sound->Play(_takeItemSound, false);
        return;
    }
    if (_pressedItem != &item)
    {
        SwapItems(*_pressedItem, item);
        _pressedItem->SetIsSelected(false);
        item.SetIsSelected(false);
        _sound->Play(_putItemSound, false);
        EventAggregator::Post(this, Tinmoor2::MiniGames::GuessPuzzle::GuessItemsSwapedEvent());
    }
    // Tapping the picked item again comes straight here: it has already deselected itself, so
    // forgetting it is enough and no event is posted.
    _pressedItem = nullptr;
}

void GuessSet::SwapItems(GuessItem& a, GuessItem& b)
{
    // This has to be a copy, since GuessItemModel gives a reference to the field that the next
    // line overwrites.
    const auto modelOfA = a.GuessItemModel();
    a.SetGuessItemModel(b.GuessItemModel());
    b.SetGuessItemModel(modelOfA);
}

void GuessSet::SetItemsInteractable(bool isInteractable)
{
    for (GuessItem* item : _guessItems)
        item->SetInteractableState(isInteractable);
}
