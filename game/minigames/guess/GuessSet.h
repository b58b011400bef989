/*
 * Serves both sides of the guessing game: a row is either the player's, with items that can be
 * tapped, or the hidden one, with items that cannot. _guessSetType decides this and picks the list
 * of models when SetItems runs. The controller compares two such rows through GuessItems.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::GuessPuzzle
{

class GuessItem;
class GuessItemConfig;

// Carries no data of its own: the listener counts the whole row again.
struct GuessItemsSwapedEvent : Tinmoor2Event
{
};

} // namespace Tinmoor2::MiniGames::GuessPuzzle

enum class GuessSetType
{
    Player,
    Reference ///< in the order that is to be guessed
};
ENUM_NAMES(GuessSetType, Player, Reference)

/// A row of items.
class GuessSet : public engine::Component
{
    REFLECT(GuessSet, engine::Component, _guessSetType, _guessItemConfig, _guessItems, _takeItemSound, _putItemSound)
    NEEDS(_guessItemConfig, _guessItems, _sound)

    using GuessItem = Tinmoor2::MiniGames::GuessPuzzle::GuessItem;

public:
    const std::vector<engine::Ref<GuessItem>>& GuessItems() const { return _guessItems; }

    /// In the order of the configuration.
    void SetItems();
    // Starts from the row as it lies and posts no event, so the caller has to count the matches
    // itself.
    void ShuffleItems();
    void SetItemsInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    static constexpr int MaxIterationForShuffle = 100;

    GuessSetType _guessSetType = GuessSetType::Player;
    engine::Ref<Tinmoor2::MiniGames::GuessPuzzle::GuessItemConfig> _guessItemConfig;
    // The index in this list is the place that is compared with the other row.
    std::vector<engine::Ref<GuessItem>> _guessItems;
    engine::Ref<engine::AudioClip> _takeItemSound;
    engine::Ref<engine::AudioClip> _putItemSound;
    engine::Ref<GuessItem> _pressedItem; ///< the one that was picked first
    engine::Ref<Vel::Sound> _sound;

    void OnPuzzlePiecePressed(GuessItem& item);
    static void SwapItems(GuessItem& a, GuessItem& b);
};
