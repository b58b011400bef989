#pragma once
#include "engine/core/Reaction.h"
#include "engine/core/Ref.h"
#include "engine/math/Color.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>
#include <optional>
#include <vector>

namespace engine
{
class AudioClip;
class Image;
class Sprite;
class Tween;
} // namespace engine

namespace Vel
{
class Sound;
}

namespace Tinmoor2::MiniGames::RPSPuzzle
{

enum class HandType
{
    None,
    Player,
    Guard
};
ENUM_NAMES(HandType, None, Player, Guard)

// Of the player's hand

struct HandIsOnEvent : Tinmoor2Event
{
};
struct HandIsOffEvent : Tinmoor2Event
{
};

/// Comes in to show a figure, and goes again. The guard's chooses by itself.
class RPSHand : public engine::Component
{
    REFLECT(RPSHand, engine::Component, _handType, _onHandTransform, _offHandTransform, _handImage, _handSlideSound)
    NEEDS(_onHandTransform, _offHandTransform, _handImage, _sound)

public:
    void Initialize(const std::vector<engine::Ref<engine::Sprite>>& handSprites, float movingTime);
    /// Returns the figure that it shows.
    int SetResult(int handFigure);
    /// A beaten hand pales until the next round.
    void ShowBeaten();
    void HandOff(engine::Reaction onComplete = {});

protected:
    void OnEnabled() override;

private:
    HandType _handType = HandType::Player;
    engine::Ref<engine::SceneObject> _onHandTransform; ///< where it is seen
    engine::Ref<engine::SceneObject> _offHandTransform;
    engine::Ref<engine::Image> _handImage;
    std::optional<engine::Color> ownColor; ///< once it was beaten
    engine::Ref<engine::AudioClip> _handSlideSound;
    std::vector<engine::Ref<engine::Sprite>> _handSprites;
    float _movingTime = 0;
    engine::Ref<Vel::Sound> _sound;
    std::shared_ptr<engine::Tween> slide;

    void HandOn(engine::Reaction onStart, engine::Reaction onComplete);
    void Slide(engine::SceneObject* anchor, engine::Reaction onStart, engine::Reaction onComplete);
    void PlaySlideSound();
    void HideImage();
};

} // namespace Tinmoor2::MiniGames::RPSPuzzle
