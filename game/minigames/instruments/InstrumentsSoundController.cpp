/*
 * Plays the sounds of the repair; after the take sound it also waits until _sound has gone quiet
 * and then runs the given reaction.
 */
#include "game/minigames/instruments/InstrumentsSoundController.h"
#include "engine/audio/AudioClip.h"
#include "engine/reflect/Register.h"
#include "sound/Sound.h"

REGISTER_TYPE(Tinmoor2::MiniGames::InstrumentsPuzzzle::InstrumentsSoundController)

namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
{

void InstrumentsSoundController::PlayClickSound()
{
    _sound->Play(_clickSound, false);
}

void InstrumentsSoundController::PlayTakeSound(engine::Reaction onComplete)
{
    _sound->Play(_takeSound, false);
    StartRoutine(WaitUntillIsPlaying(std::move(onComplete)));
}

void InstrumentsSoundController::PlayEjectSound()
{
    _sound->Play(_ejectSound, false);
}

// Takes the reaction by value: the coroutine goes on after the call that started it has returned,
// when a reference could point to something gone.
engine::Routine InstrumentsSoundController::WaitUntillIsPlaying(engine::Reaction onComplete)
{
    co_await engine::Until([this] { return !_sound->IsPlaying(); });
    onComplete();
}

} // namespace Tinmoor2::MiniGames::InstrumentsPuzzzle
