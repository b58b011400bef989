#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace engine
{
class Button;
}

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class Sticker;
class StickerConfig;
class StickerPlace;

struct StashPageClickedEvent : Tinmoor2Event
{
};

/// The page with the stickers that are in no formula.
class StashPage : public engine::Component
{
    REFLECT(StashPage, engine::Component, _stickerPlaces)
    NEEDS(_stickerPlaces, _stashButton)

public:
    /// All stickers must lie here.
    void InitializeStickers(const StickerConfig& config, const std::vector<int>& addedStickers);
    void AddAbsentSticker(int absentIndex);
    /// In the first free place.
    void PutSticker(Sticker* sticker);
    /// Takes out the first one of this type; none when there is none.
    Sticker* GetSticker(int stickerType);

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<StickerPlace>> _stickerPlaces;
    engine::Ref<engine::Button> _stashButton;

    void OnClicked();
    void OnPuzzleFinished(engine::Object* sender, const StickersPuzzleFinishEvent& eventData);
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
