#pragma once
#include <filesystem>
#include <sndfile.hh>
#include <vector>

/// Writes a sound file of the kind that its extension names: wav, ogg or flac.
inline void WriteSound(const std::filesystem::path& path, const std::vector<float>& samples, int frequency = 44100,
                       int channels = 1)
{
    const std::string extension = path.extension().string();
    const int format = extension == ".ogg"    ? SF_FORMAT_OGG | SF_FORMAT_VORBIS
                       : extension == ".flac" ? SF_FORMAT_FLAC | SF_FORMAT_PCM_16
                                              : SF_FORMAT_WAV | SF_FORMAT_FLOAT;
    SndfileHandle file(path.string(), SFM_WRITE, format, channels, frequency);
    file.write(samples.data(), static_cast<sf_count_t>(samples.size()));
}
