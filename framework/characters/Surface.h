#pragma once
#include "engine/core/Object.h"
#include "engine/reflect/Reflect.h"
#include "engine/core/Ref.h"
#include <string>
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{

/// A kind of ground, and how steps sound on it.
class Surface : public engine::Object
{
    REFLECT(Surface, engine::Object, ID, label, walkSounds, runSounds)

public:
    int ID = 0;
    std::string label;
    std::vector<engine::Ref<engine::AudioClip>> walkSounds;
    std::vector<engine::Ref<engine::AudioClip>> runSounds;
};

} // namespace Vel
