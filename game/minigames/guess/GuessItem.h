/*
 * Offers one item of the guessing game to its row, which fills it, locks it and hears of taps
 * through pressed.
 */
#pragma once
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include "game/minigames/guess/GuessItemConfig.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::GuessPuzzle
{

class GuessItem : public engine::Component
{
    REFLECT(GuessItem, engine::Component)
    NEEDS(_itemButton, _itemImage)

public:
    engine::Event<void(GuessItem& item)> pressed; ///< it has changed its selection by then

    // A reference to the item's own field: it shows the new model after the next
    // SetGuessItemModel, so copy it to keep the old one.
    const GuessPuzzle::GuessItemModel& GuessItemModel() const { return _guessItemModel; }
    void SetGuessItemModel(const GuessPuzzle::GuessItemModel& model);
    void SetIsSelected(bool isSelected);

    void Initialize(const GuessPuzzle::GuessItemModel& model);
    // Locks taps and leaves the selection and the looks as they are.
    void SetInteractableState(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    GuessPuzzle::GuessItemModel _guessItemModel;
    engine::Ref<engine::Button> _itemButton;
    engine::Ref<engine::Image> _itemImage;
    bool _isSelected = false;

    void OnClicked();
    /// Shows it as it is now.
    void ResetItem();
};

} // namespace Tinmoor2::MiniGames::GuessPuzzle
