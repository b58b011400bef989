/*
 * Keeps enabled listeners in the order they were enabled; the last is current, and disabling it
 * brings back the one before.
 */
#include "engine/audio/AudioListener.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::AudioListener)

namespace engine
{

namespace
{
std::vector<Ref<AudioListener>> listeners;
}

const AudioListener* AudioListener::GetCurrent()
{
    return listeners.empty() ? nullptr : listeners.back().Get();
}

void AudioListener::OnEnabled()
{
    listeners.emplace_back(this);
}

void AudioListener::OnDisabled()
{
    // Also clears out references whose listener is gone.
    std::erase_if(listeners, [this](AudioListener* listener) { return !listener || listener == this; });
}

} // namespace engine
