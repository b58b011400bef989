#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/minigames/bulletin/BulletinConfig.h"
#include "game/services/GameEvents.h"
#include <array>
#include <memory>
#include <vector>

namespace engine
{
class Button;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
{

class TagPlace;
class TearOffTag;

/// Has a row of places for tags of its theme.
class Poster : public engine::Component
{
    REFLECT(Poster, engine::Component, _bulletinThemeType, _tagPlaces, _posterSheet, _isPuzzleTarget)
    NEEDS(_tagPlaces, _posterSheet)

public:
    /// The one that falls at the end.
    bool IsPuzzleTarget() const { return _isPuzzleTarget; }

    /// It hangs where it did. Returns the tags that were on it.
    std::vector<engine::Ref<TearOffTag>> ResetPoster();
    void InitializePlaces();
    /// Into the first empty place, if there is one.
    bool TryPutTag(TearOffTag& tag);
    bool IsAssembled() const;
    void Fall(float height, float degrees, float seconds);

protected:
    void OnEnabled() override;

private:
    BulletinThemeType _bulletinThemeType = BulletinThemeType::Small;
    std::vector<engine::Ref<TagPlace>> _tagPlaces;
    engine::Ref<engine::SceneObject> _posterSheet; ///< with the button
    bool _isPuzzleTarget = false;
    engine::Ref<engine::Button> _posterButton;
    std::array<std::shared_ptr<engine::Tween>, 2> fall;
    // Before the fall
    engine::Vector3 hungPosition;
    engine::Vector3 hungAngles;

    void OnClicked();
    void OnPuzzleFinished(engine::Object* sender, const BulletinBoardPuzzleFinishEvent& eventData);
};

struct PosterClickedEvent : Tinmoor2Event
{
    BulletinBoardPuzzle::Poster* Poster;
};

} // namespace Tinmoor2::MiniGames::BulletinBoardPuzzle
