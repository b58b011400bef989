/*
 * Slides a hand in with a figure and out again. SetResult picks the sprite and starts the way in,
 * HandOff starts the way out, and both end up in Slide. Initialize must come first, since it
 * supplies the sprites and the moving time. The player's hand alone plays the slide sound and
 * posts HandIsOnEvent and HandIsOffEvent, so a round with two hands moves on once.
 */
#include "game/minigames/rps/RPSHand.h"
#include "engine/audio/AudioClip.h"
#include "engine/canvas/Image.h"
#include "engine/core/Random.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::RPSPuzzle::RPSHand)

namespace Tinmoor2::MiniGames::RPSPuzzle
{

void RPSHand::OnEnabled()
{
    HideImage();
}

void RPSHand::Initialize(const std::vector<engine::Ref<engine::Sprite>>& handSprites, float movingTime)
{
    // A slide left from a broken-off round must not go on moving the hand after it is put back
    // below.
    if (slide) slide->Stop();
    _handSprites = handSprites;
    _movingTime = movingTime;
    _handImage->Owner().SetParent(_offHandTransform);
    _handImage->GetTransform().SetLocalPosition({});
    HideImage();
}

int RPSHand::SetResult(int handFigure)
{
    const bool isPlayer = _handType == HandType::Player;
    // The guard's hand ignores the argument and draws its own figure, so the caller has to use the
    // returned one.
    if (!isPlayer) handFigure = engine::random.Range(0, static_cast<int>(_handSprites.size()));

    _handImage->SetEnabled(true);
    // Takes back the paling of ShowBeaten. Before the first defeat nothing is stored and the image
    // still has its colour.
    if (ownColor) _handImage->color = *ownColor;
    _handImage->sprite = _handSprites[static_cast<std::size_t>(handFigure)];
    if (isPlayer)
        HandOn({this, &RPSHand::PlaySlideSound}, {this, [this] { EventAggregator::Post(this, HandIsOnEvent()); }});
    else HandOn({}, {});
    return handFigure;
}

void RPSHand::ShowBeaten()
{
    // Stored once: a second call on a pale hand would otherwise keep the pale colour as its own.
    if (!ownColor) ownColor = _handImage->color;
    _handImage->color = {0.45f, 0.45f, 0.6f, 0.7f};
}

void RPSHand::HandOn(engine::Reaction onStart, engine::Reaction onComplete)
{
    Slide(_onHandTransform, std::move(onStart), std::move(onComplete));
}

void RPSHand::HandOff(engine::Reaction onComplete)
{
    if (_handType != HandType::Player)
    {
        Slide(_offHandTransform, {}, {this, &RPSHand::HideImage});
        return;
    }
    Slide(_offHandTransform, {this, &RPSHand::PlaySlideSound},
          {this, [this, onComplete]
           {
               // The event goes out before onComplete, through which the controller posts the
               // result of the round.
               EventAggregator::Post(this, HandIsOffEvent());
               onComplete();
               HideImage();
           }});
}

void RPSHand::Slide(engine::SceneObject* anchor, engine::Reaction onStart, engine::Reaction onComplete)
{
    // The anchor becomes the parent first, so that the zero target of the tween means the anchor's
    // own spot.
    _handImage->Owner().SetParent(anchor);
    slide = engine::TweenPosition(_handImage->GetTransform(), {}, _movingTime, std::move(onComplete));
    slide->onStart = std::move(onStart);
}

void RPSHand::PlaySlideSound()
{
    _sound->Play(_handSlideSound, false);
}

void RPSHand::HideImage()
{
    _handImage->SetEnabled(false);
}

} // namespace Tinmoor2::MiniGames::RPSPuzzle
