#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Quaternion.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class AudioSource;
}

namespace Vel
{

class Char;

/// A part of a rotation's quaternion.
enum class Coord
{
    W,
    X,
    Y,
    Z
};
ENUM_NAMES(Coord, W, X, Y, Z)

/// Opens the jaw of who speaks as far as the voice is loud.
class AutoLipSync : public engine::Component
{
    REFLECT(AutoLipSync, engine::Component, jawBone, coordinateToAffect, rotationFactor, isAdditive, bin, width)

public:
    engine::Ref<engine::Transform> jawBone;
    Coord coordinateToAffect = Coord::W;
    float rotationFactor = 10; ///< how fast the jaw follows; below 0 it turns the other way
    bool isAdditive = true;    ///< to what an animation does; else to how the jaw was in the beginning
    float bin = 0.04f;         ///< a smaller change of loudness doesn't count
    int width = 64;            ///< samples to hear at a time

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    engine::Ref<Char> _character;
    engine::Ref<engine::AudioSource> _audio;
    std::vector<float> array;
    engine::Quaternion originalRotation;
    float volume = 0;
    float output = 0; ///< how far the jaw is open

    void Hear();
};

} // namespace Vel
