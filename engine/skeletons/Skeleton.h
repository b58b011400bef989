#pragma once
#include "engine/animation/StateBehaviour.h"
#include "engine/core/Event.h"
#include "engine/math/Color.h"
#include "engine/math/Vector3.h"
#include "engine/resources/Asset.h"
#include "engine/scene/Component.h"

namespace engine
{

class Skeleton;
class Sprite;

/// What one part of a body looks like in a skin.
struct SkinPart
{
    REFLECT_VALUE(SkinPart, slot, sprite)

    std::string slot = {};   ///< the names of the objects that lead to it, "Hip/Arm/Hand"
    Ref<Sprite> sprite = {}; ///< none hides it
};

struct Skin
{
    REFLECT_VALUE(Skin, name, parts)

    std::string name = {};
    std::vector<SkinPart> parts = {}; ///< what is not named stays as it is set up
};

/// What skeletons of a kind can wear.
class SkeletonData : public Asset
{
    REFLECT(SkeletonData, Asset, skins)

public:
    std::vector<Skin> skins;
};

/// What plays on a skeleton when it raises an event.
struct TrackEntry
{
    Ref<Skeleton> skeleton;
    int track = 0;                ///< the layer of its animator
    AnimatorStateInfo state = {}; ///< none when it wasn't an animation that called
};

/// A figure of many parts. Its bones are the objects below it, and its slots those of them that show a sprite, in the
/// scene or on a canvas. An `Animator` beside it moves them. How everything stands at the start is its set-up pose.
class Skeleton : public Component
{
    REFLECT(Skeleton, Component, data, skin)
    REFLECT_OPERATIONS(RaiseEvent)

public:
    Ref<SkeletonData> data;

    /// When the animation comes to a named event. In a clip that is a call of `RaiseEvent`.
    Event<void(const TrackEntry& entry, const std::string& name)> raised;

    int GetSkin() const { return skin; }
    /// Shown from `ResetSlots` on. False when there is no such skin; nothing changes then.
    bool SetSkin(int index);
    /// Sprites and colours of the set-up pose, in the current skin.
    void ResetSlots();
    /// Bones as they stood at the start.
    void ResetBones();

    void RaiseEvent(const std::string& name);

protected:
    void OnCreated() override;

private:
    struct Bone
    {
        Ref<SceneObject> object;
        std::string path;
        Vector3 position;
        Vector3 euler;
        Vector3 scale;
        Ref<Sprite> sprite;
        Color color;
    };

    int skin = -1; ///< none
    std::vector<Bone> bones;

    void Remember(const SceneObject& parent, const std::string& path);
    const SkinPart* FindInSkin(const std::string& slot) const; ///< none where the skin leaves the slot alone
};

} // namespace engine
