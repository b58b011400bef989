#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"
#include <vector>

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class BulletinConfig;
class Poster;
class TagPlace;
class TagsStash;
class TearOffTag;
class TreeSticker;
struct PosterClickedEvent;
struct TagPlaceClickedEvent;
struct TagStashClickedEvent;
struct TearOffTagClickedEvent;

/// The player gives each poster the tags of its theme. Then one of them falls and shows what is behind it.
class BulletinBoardPuzzleController : public engine::Component
{
    REFLECT(BulletinBoardPuzzleController, engine::Component, _posters, _tagsStash, _bulletinConfig, _posterFallTarget,
            _treeSticker, _posterFallRotation, _posterFallTime)
    REFLECT_OPERATIONS(TestResetPuzzle)
    NEEDS(_posters, _tagsStash, _bulletinConfig, _posterFallTarget, _sound)

public:
    /// For designers who try the puzzle out.
    void TestResetPuzzle() { ResetPuzzle(); }

protected:
    void OnEnabled() override;

private:
    std::vector<engine::Ref<Poster>> _posters;
    engine::Ref<TagsStash> _tagsStash;
    engine::Ref<BulletinConfig> _bulletinConfig;
    engine::Ref<engine::SceneObject> _posterFallTarget; ///< as high as the poster is after its fall
    engine::Ref<TreeSticker> _treeSticker;
    float _posterFallRotation = 0;        ///< degrees
    float _posterFallTime = 1;            ///< seconds
    engine::Ref<TearOffTag> _previousTag; ///< the selected one, which lies in the stash
    engine::Ref<Vel::Sound> _sound;

    void StartGame(engine::Object* sender, const BulletinBoardPuzzleStartEvent& eventData);
    void OnTagClicked(engine::Object* sender, const TearOffTagClickedEvent& eventData);
    void OnPlaceClicked(engine::Object* sender, const TagPlaceClickedEvent& eventData);
    void OnPosterClicked(engine::Object* sender, const PosterClickedEvent& eventData);
    void OnStashClicked(engine::Object* sender, const TagStashClickedEvent& eventData);
    void ResetPuzzle();

    void Select(TearOffTag& tag);
    void Deselect();
    void ReturnToStash(TearOffTag& tag);
    /// What lies there goes to the stash.
    void PutSelectedTag(TagPlace& place);
    void CheckForWin();
    void FinishPuzzle();
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
