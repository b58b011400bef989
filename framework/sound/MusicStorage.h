#pragma once
#include "engine/core/Object.h"
#include "engine/core/Ref.h"
#include "engine/reflect/Reflect.h"
#include <span>
#include <string>

namespace engine
{
class AudioClip;
class MixerGroup;
} // namespace engine

namespace Vel
{

/// A track of music or ambience.
class MusicStorage : public engine::Object
{
    REFLECT(MusicStorage, engine::Object, ID, label, audioClip, relativeVolume, overrideMixerGroup)

public:
    MusicStorage() = default;
    /// With the first ID that none has yet.
    explicit MusicStorage(std::span<const int> idArray);

    int ID = 0;
    std::string label;
    engine::Ref<engine::AudioClip> audioClip;
    float relativeVolume = 1;
    engine::Ref<engine::MixerGroup> overrideMixerGroup; ///< in place of that for music or ambience

    std::string Label() const;
};

} // namespace Vel
