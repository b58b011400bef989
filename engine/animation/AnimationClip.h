#pragma once
#include "engine/animation/AnimatedField.h"
#include "engine/math/Curve.h"
#include "engine/resources/Asset.h"
#include <string>
#include <vector>

namespace engine
{

/// What one field does in the course of a clip: a number follows the curve, anything else takes the values in turn.
struct AnimationTrack
{
    REFLECT_VALUE(AnimationTrack, child, component, field, curve, values)

    std::string child = {};     ///< by the names that lead to it, "Body/Arm"; empty for the animated object itself
    std::string component = {}; ///< its class; empty for the object's own "active", "position", "rotation" and "scale"
    std::string field = {};     ///< "color.a" for a part of one
    Curve curve = {};           ///< by seconds
    std::vector<std::string> values = {}; ///< names of assets or enumerators, or texts; each for the same time
};

/// Calls an operation of the animated object's components when the clip gets there.
struct AnimationEvent
{
    REFLECT_VALUE(AnimationEvent, time, operation, number, text)

    float time = 0; ///< in seconds
    std::string operation = {};
    // What it is given, when it takes anything
    int number = 0;
    std::string text = {};
};

/// How fields of an object and of those below it change with time.
class AnimationClip : public Asset
{
    REFLECT(AnimationClip, Asset, length, loop, tracks, events)

public:
    float length = 1; ///< in seconds
    bool loop = false;
    std::vector<AnimationTrack> tracks;
    std::vector<AnimationEvent> events;

    /// In seconds, for a time that counts how often the clip has been played.
    float GetTime(double normalizedTime) const;

    /// A track once its names have been looked up.
    struct Channel
    {
        AnimatedField field;
        std::vector<AnimatedValue> values; ///< empty for what follows the curve
    };
    /// One for each track. What the tracks say is settled from the first call on.
    const std::vector<Channel>& GetChannels();

private:
    std::vector<Channel> channels;
};

} // namespace engine
