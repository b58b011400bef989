#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class Sticker;

/// Holds one sticker, in the stash or in a formula.
class StickerPlace : public engine::Component
{
    REFLECT(StickerPlace, engine::Component, _isFormulaPage)
    NEEDS(_placeButton)

public:
    bool IsFormulaPage() const { return _isFormulaPage; }

    Sticker* InnerSticker() const { return _innerSticker; }
    /// None empties the place. One that is put there is no longer selected.
    void SetInnerSticker(Sticker* sticker);
    void SetPlaceInteractale(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    bool _isFormulaPage = false;
    engine::Ref<Sticker> _innerSticker;
    engine::Ref<engine::Button> _placeButton;

    void OnClicked();
};

struct StickerPlaceClickedEvent : Tinmoor2Event
{
    StickersPuzzle::StickerPlace* StickerPlace;
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
