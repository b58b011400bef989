#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <memory>
#include <vector>

namespace engine
{
class AudioClip;
class Tween;
} // namespace engine

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::PicturePuzzle
{

class Arrow;
class PicturePart;
class PictureSet;
struct ArrowClickedEvent;

/// A picture of three by three pieces whose rows and columns are pushed round. They lie in the middle of a grid of five
/// by five parts, whose outer ones nobody sees.
class PicturePuzzleController : public engine::Component
{
    REFLECT(PicturePuzzleController, engine::Component, _moveTime, _pictureParts, _arrows, _pictureSet, _spinSound,
            _openPictureSound, _endMovingTileIndex, _endMovingTileTargetIndex, _endMovingTime, _keyObjectTransform)
    REFLECT_OPERATIONS(ResetPuzzle)
    NEEDS(_pictureParts, _arrows, _pictureSet, _keyObjectTransform, _sound)

public:
    void ResetPuzzle();

protected:
    void OnEnabled() override;

private:
    static constexpr int TotalReelSize = 5;
    static constexpr int VisibleReelSize = 3;
    static constexpr int MaxIterationForShuffle = 100;
    static constexpr int MaxShuffles = 10;

    float _moveTime = 0.15f;                             ///< seconds
    std::vector<engine::Ref<PicturePart>> _pictureParts; ///< row by row
    std::vector<engine::Ref<Arrow>> _arrows;
    engine::Ref<PictureSet> _pictureSet;
    engine::Ref<engine::AudioClip> _spinSound;
    engine::Ref<engine::AudioClip> _openPictureSound;
    // The part that slides aside when the picture is whole, and to where
    int _endMovingTileIndex = 8;
    int _endMovingTileTargetIndex = 9;
    float _endMovingTime = 0.15f; ///< seconds
    engine::Ref<engine::SceneObject> _keyObjectTransform;
    engine::Ref<Vel::Sound> _sound;

    /// A row or column on its way: from the spare part behind it, which shows what is pushed out, to the one before it.
    struct Move
    {
        int headIndex = 0;
        int step = 0; ///< from one part to the next, in the direction of the move
        engine::Vector3 tailPosition;
        std::shared_ptr<engine::Tween> spin;

        int TailIndex() const { return headIndex - VisibleReelSize * step; }
        int FrontIndex() const { return headIndex + step; }
    };
    Move move;

    /// What the end of the puzzle has changed.
    struct Opening
    {
        engine::Ref<PicturePart> slidPart;
        engine::Vector3 position;
        int keySiblingIndex = 0;
        std::shared_ptr<engine::Tween> slide;
    };
    Opening opening;

    void StartGame(engine::Object* sender, const PicturePuzzleStartEvent& eventData);
    void ClosePicture();
    void Shuffle();
    void Exchange(PicturePart& a, PicturePart& b);
    void OnArrowClicked(engine::Object* sender, const ArrowClickedEvent& eventData);
    void OnSpinComplete();
    void EndMove();
    bool CheckForWin() const;
    void FinishPuzzle();
    void BringKeyToFront();
    PicturePart& PartAt(int index) const { return *_pictureParts[static_cast<std::size_t>(index)]; }
    void SetArrowInteraction(bool isInteractable);
    void SetArrowVisibility(bool isVisible);
};

} // namespace Tinmoor2::MiniGames::PicturePuzzle
