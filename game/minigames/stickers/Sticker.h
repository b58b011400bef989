/*
 * Declares the sticker, which carries a copy of its model and knows whether it is selected,
 * present and in which place it lies. The place also points back to its sticker, so the two links
 * have to be changed together.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/stickers/StickerConfig.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
class Image;
} // namespace engine

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class StickerPlace;

class Sticker : public engine::Component
{
    REFLECT(Sticker, engine::Component)
    NEEDS(_stickerButton, _stickerImage)

public:
    void Initialize(const StickersPuzzle::StickerModel& model, bool isPresent);
    // The method has the name of the type it returns, so the type is written with its namespace
    // here and below.
    const StickersPuzzle::StickerModel& StickerModel() const { return _stickerModel; }

    bool IsSelected() const { return _isSelected; }
    void SetIsSelected(bool isSelected);
    bool IsPresent() const { return _isPresent; }
    void SetIsPresent(bool isPresent);
    StickerPlace* CurrentPlace() const { return _currentPlace; }
    // Sets this side of the link alone. Formula::ResetFormula passes nullptr and clears the place
    // separately.
    void SetCurrentPlace(StickerPlace* place) { _currentPlace = place; }
    void SetStickerInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _stickerButton;
    engine::Ref<engine::Image> _stickerImage;
    StickersPuzzle::StickerModel _stickerModel;
    bool _isSelected = false;
    engine::Ref<StickerPlace> _currentPlace;
    // False until Initialize or SetIsPresent says otherwise.
    bool _isPresent = false;

    void OnClicked();
};

struct StickerClickedEvent : Tinmoor2Event
{
    // The clicked sticker, from which listeners can read its model and its place.
    StickersPuzzle::Sticker* Sticker;
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
