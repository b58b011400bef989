#pragma once
#include "engine/animation/AnimationClip.h"
#include "engine/core/Ref.h"
#include <functional>
#include <vector>

namespace engine
{

class SceneObject;

/// Mixes what several clips say about the fields of an object and of those below it, and then changes these fields.
class Pose
{
public:
    /// Where a field is when no clip animates it any more.
    enum class Rest
    {
        Start, ///< it goes back, once, to what it was before
        Stay   ///< it stays where the clips left it
    };

    explicit Pose(Rest rest) : rest(rest) {}

    /// A clip's tracks by their numbers in the pose; -1 for those that lead nowhere or are left out.
    using Tracks = std::vector<int>;
    Tracks Bind(const SceneObject& root, AnimationClip& clip,
                const std::function<bool(const SceneObject&)>& isMoved = {});
    void Clear() { fields.clear(); }

    // In each frame, in this order

    void Begin();
    /// What is mixed next lies over what came before.
    void BeginLayer();
    /// The weights of one layer add up to at most 1.
    void Mix(const Tracks& tracks, AnimationClip& clip, float time, float weight);
    /// What has changed since the clip's start, on top of everything that is mixed.
    void Add(const Tracks& tracks, AnimationClip& clip, float time, float weight);
    /// Anything may happen then, since a clip may enable and activate others.
    void Write();

private:
    struct Field
    {
        AnimatedField names;
        Ref<Object> target;
        AnimatedValue start = {}; ///< before the clips took it
        float below = 0;          ///< what the layers below have made
        float number = 0;
        float added = 0;
        const AnimatedValue* value = nullptr; ///< that takes the place of the number
        float valueWeight = 0;
        bool isHeld = false; ///< by the clips, since some frame
        bool isUsed = false; ///< in this frame
    };

    Rest rest;
    std::vector<Field> fields;

    int Find(const AnimatedField& names, Object& target);
    Field* Use(int index);
    void Release(Field& field) const;
};

} // namespace engine
