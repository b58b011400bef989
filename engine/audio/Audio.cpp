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

Audio::Audio() = default;

Audio::~Audio()
{
    Close();
}

void Audio::Open(bool useDevice)
{
    Close();
    if (!useDevice) return;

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
    if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0) device = SDL_OpenAudioDevice(nullptr, false, &wanted, nullptr, 0);
    if (device) SDL_PauseAudioDevice(device, false);
    else LogWarning(std::string("There is no sound, because no sound device can be opened: ") + SDL_GetError());
}

void Audio::Close()
{
    if (!device) return;

    SDL_CloseAudioDevice(device);
    SDL_QuitSubSystem(SDL_INIT_AUDIO);
    device = 0;
}

void Audio::Update()
{
    if (device) return;

    // After a stall sounds go on from where they were, as the game does.
    constexpr float longestFrame = 1.0f / 3;
    dueFrames += std::min(clock.GetRealFrameTime(), longestFrame) * frequency;
    const long count = std::max(std::lround(dueFrames), 0L);
    dueFrames -= static_cast<double>(count);
    mixed.resize(static_cast<std::size_t>(count));
    Mix(mixed);
}

void Audio::Add(const std::shared_ptr<Voice>& voice)
{
    const auto hold = Hold();
    voices.push_back(voice);
}

void Audio::Mix(std::span<AudioFrame> output)
{
    std::ranges::fill(output, AudioFrame());
    if (isSuspended) return;

    const auto hold = Hold();
    std::erase_if(voices, [](const std::weak_ptr<Voice>& voice) { return voice.expired(); });
    for (const std::weak_ptr<Voice>& reference : voices)
    {
        const std::shared_ptr<Voice> voice = reference.lock();
        if (voice && (!isPaused || voice->ignorePause)) voice->Mix(output);
    }
    const float loudness = volume;
    for (AudioFrame& frame : output)
    {
        frame.left = std::clamp(frame.left * loudness, -1.0f, 1.0f);
        frame.right = std::clamp(frame.right * loudness, -1.0f, 1.0f);
    }
}

} // namespace engine
