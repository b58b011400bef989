/*
 * Declares the component that moves stickers between a stash and the formulas. The only game state
 * it holds itself is the selection; the layout lives in the places, and the repository keeps what
 * has to outlast a reset. Play reaches it through private event handlers, while the public methods
 * are the operations offered by reflection.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::StickersPuzzle
{

class Formula;
class StashPage;
class Sticker;
class StickerConfig;
class StickerPlace;
class StickersRepository;
struct StashPageClickedEvent;
struct StickerClickedEvent;
struct StickerPlaceClickedEvent;

/// An album in which pairs of stickers make a third one.
class StickersPuzzleController : public engine::Component
{
    REFLECT(StickersPuzzleController, engine::Component, _formulas, _stickerStash, _stickerConfig, _stickersRepository)
    REFLECT_OPERATIONS(TestReset, AddHeart, AddPiano, AddTree, AddBall, AddCactus)
    NEEDS(_formulas, _stickerStash, _stickerConfig, _stickersRepository, _sound)

public:
    // For designers who try the puzzle out
    void TestReset();
    void AddHeart();
    void AddPiano();
    void AddTree();
    void AddBall();
    void AddCactus();

protected:
    void OnEnabled() override;

private:
    // The order counts, since saved stickers are dealt out to the formulas by index.
    std::vector<engine::Ref<Formula>> _formulas;
    engine::Ref<StashPage> _stickerStash;
    engine::Ref<StickerConfig> _stickerConfig;
    engine::Ref<StickersRepository> _stickersRepository;
    engine::Ref<Sticker> _previousSticker;    ///< the selected one
    // Read only while _previousSticker is set. Putting a sticker down by a second tap leaves the
    // old value here.
    engine::Ref<StickerPlace> _previousPlace; ///< where it lies
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const StickersPuzzleStartEvent& eventData);
    void OnFinishLoading(int saveId);
    void ResetPuzzle();
    void SetSavedStickers();
    void OnAbsentStickerApplied(engine::Object* sender, const AddAbsentStickerEvent& eventData);
    // Changes the stash and the saved list together, so the sticker is still there after a reset.
    void AddSticker(int stickerIndex);

    void OnStickerClicked(engine::Object* sender, const StickerClickedEvent& eventData);
    void OnPlaceClicked(engine::Object* sender, const StickerPlaceClickedEvent& eventData);
    void OnStashClicked(engine::Object* sender, const StashPageClickedEvent& eventData);
    void Select(Sticker& sticker);
    // Needs a selected sticker, and at least one of the two must lie in a formula.
    void Exchange(Sticker& tapped);
    /// Once the selected sticker lies in another place.
    void FinishMove();
    void SaveFormulas();
    bool CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::StickersPuzzle
