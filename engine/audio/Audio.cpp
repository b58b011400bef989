/*
 * Mixes the living voices into one stereo stream. With a device, SDL's audio thread pulls the
 * sound through the callback; without one, Update mixes as many samples as real time has passed
 * and drops them, so that voices still advance. Both ways end in Mix, which takes the lock that
 * Hold gives to other threads. The switches and the volume are atomic, because the audio thread
 * reads them without that lock.
 */
#include "engine/audio/Audio.h"
#include "engine/audio/Voice.h"
#include "engine/core/Clock.h"
#include "engine/core/Log.h"
#include <SDL.h>
#include <algorithm>
#include <cmath>

namespace engine
{

Audio audio;

/// On any thread.
static int NoteNewDevice(void* isOneNew, SDL_Event* event)
{
    // Microphones are announced by the same event and must not trigger a reopening.
    const bool isOutput = event->type == SDL_AUDIODEVICEADDED && !event->adevice.iscapture;
    if (isOutput) *static_cast<std::atomic<bool>*>(isOneNew) = true;
    return 0;
}

Audio::Audio() = default;

Audio::~Audio()
{
    Close();
}

void Audio::Open(bool useDevice)
{
    Close();
    if (!useDevice) return;

    isWanted = SDL_InitSubSystem(SDL_INIT_AUDIO) == 0;
    if (isWanted) SDL_AddEventWatch(NoteNewDevice, &isOneNew);
    if (isWanted) OpenDevice();
    if (!device) LogWarning(std::string("There is no sound, because no sound device can be opened: ") + SDL_GetError());
}

void Audio::OpenDevice()
{
    SDL_AudioSpec wanted = {};
    wanted.freq = frequency;
    wanted.format = AUDIO_F32SYS;
    wanted.channels = 2;
    wanted.samples = 1024;
    wanted.userdata = this;
    wanted.callback = [](void* self, Uint8* bytes, int size)
    {
        auto* frames = reinterpret_cast<AudioFrame*>(bytes);
        static_cast<Audio*>(self)->Mix({frames, static_cast<std::size_t>(size) / sizeof(AudioFrame)});
    };
    // With no format asked back and no changes allowed, SDL converts where needed, so the callback
    // can rely on stereo floats.
    device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    // SDL opens devices paused.
    if (device) SDL_PauseAudioDevice(device, false);
}

void Audio::Close()
{
    // Makes repeated calls harmless and keeps the SDL calls paired with those in Open.
    if (!std::exchange(isWanted, false)) return;

    SDL_DelEventWatch(NoteNewDevice, &isOneNew);
    if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
}

void Audio::Update()
{
    if (isWanted) FollowDevices();
    if (device) return;

    // After a stall sounds go on from where they were, as the game does.
    constexpr float longestFrame = 1.0f / 3;
    // A frame of 1/64 s adds 689.0625 samples: 689 are mixed and 0.0625 is carried over. A stall
    // adds at most 14700.
    dueFrames += std::min(clock.GetRealFrameTime(), longestFrame) * frequency;
    const long count = std::max(std::lround(dueFrames), 0L);
    dueFrames -= static_cast<double>(count);
    mixed.resize(static_cast<std::size_t>(count));
    Mix(mixed);
}

/// A device that was lost still takes the sound, and nobody hears it.
void Audio::FollowDevices()
{
    const bool isHeard = device && SDL_GetAudioDeviceStatus(device) != SDL_AUDIO_STOPPED;
    // The exchange comes first, so that the notice is used up even when the present device still
    // works.
    if (!isOneNew.exchange(false) || isHeard) return;

    if (device) SDL_CloseAudioDevice(std::exchange(device, 0));
    OpenDevice();
}

void Audio::Add(const std::shared_ptr<Voice>& voice)
{
    const auto hold = Hold();
    voices.push_back(voice);
}

bool Audio::IsHeld(const Voice& voice) const
{
    if (isMovieShown) return !voice.isOfMovie;
    return isPaused && !voice.ignorePause;
}

void Audio::Mix(std::span<AudioFrame> output)
{
    std::ranges::fill(output, AudioFrame());
    if (isSuspended) return;

    const auto hold = Hold();
    std::erase_if(voices, [](const std::weak_ptr<Voice>& voice) { return voice.expired(); });
    for (const std::weak_ptr<Voice>& reference : voices)
    {
        // Keeps the voice alive while it mixes, even if its owner lets go meanwhile.
        const std::shared_ptr<Voice> voice = reference.lock();
        if (voice && !IsHeld(*voice)) voice->Mix(output);
    }
    const float loudness = volume;
    for (AudioFrame& frame : output)
    {
        // Clamped only after all voices are summed, since together they can exceed the range.
        frame.left = std::clamp(frame.left * loudness, -1.0f, 1.0f);
        frame.right = std::clamp(frame.right * loudness, -1.0f, 1.0f);
    }
}

} // namespace engine
