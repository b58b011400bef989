/*
 * Registers the importer for sound files and reads their format lazily. Import only stores the
 * path; the first question about length, channels or frequency opens the file, and the answer is
 * kept.
 */
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include <limits>
#include <sndfile.hh>
#include <utility>

REGISTER_TYPE(engine::AudioClip)

namespace engine
{

namespace
{

// Initializing this constant registers the importer before main uses it.
const bool isImporterKnown = []
{
    Resources::AddImporter(&AudioClip::StaticType, {"wav", "ogg", "flac"}, &AudioClip::Import);
    return true;
}();

/// Why the file can't be played; empty when it can.
std::string FindFault(const SndfileHandle& file)
{
    if (!file) return file.strError();
    if (file.frames() <= 0) return "it is empty, or no sound";
    // libsndfile gives this count when it can't tell the length.
    if (file.frames() == SF_COUNT_MAX) return "its end is missing";
    if (file.frames() > std::numeric_limits<int>::max()) return "it is too long";
    if (file.channels() > 2)
        return "it has " + std::to_string(file.channels()) + " channels, but at most 2 can be played";
    if (file.samplerate() < 1000 || file.samplerate() > 384000)
        return "its frequency of " + std::to_string(file.samplerate()) + " Hz is not between 1000 and 384000";
    return {};
}

} // namespace

std::unique_ptr<Asset> AudioClip::Import(const std::filesystem::path& path)
{
    auto clip = std::make_unique<AudioClip>();
    clip->file = path;
    clip->isUnread = true;
    return clip;
}

float AudioClip::GetLength() const
{
    // An unreadable clip keeps 0 samples at 44100 Hz, so this gives 0 and never divides by zero.
    return static_cast<float>(GetSampleCount()) / static_cast<float>(GetFrequency());
}

const AudioClip::Format& AudioClip::GetFormat() const
{
    // The flag is cleared before the file is opened, so a broken file is tried and logged only
    // once. The members are mutable because this happens in const getters.
    if (!std::exchange(isUnread, false)) return format;

    const SndfileHandle opened(file.string());
    const std::string fault = FindFault(opened);
    if (fault.empty()) format = {static_cast<int>(opened.frames()), opened.channels(), opened.samplerate()};
    else LogError("The sound '" + file.string() + "' can't be read: " + fault);
    return format;
}

} // namespace engine
