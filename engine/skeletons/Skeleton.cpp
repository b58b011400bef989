/*
 * Takes down how the objects below the skeleton's own stand when it is created, and puts that back
 * on request. `OnCreated` fills `bones`, parents before their children; `ResetBones` and
 * `ResetSlots` only read it, so objects added later are not reset. A skin changes sprites alone:
 * `SetSkin` stores its number, and the next `ResetSlots` looks up the path of each bone in it.
 */
#include "engine/skeletons/Skeleton.h"
#include "engine/animation/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>

REGISTER_TYPE(engine::SkinPart)
REGISTER_TYPE(engine::Skin)
REGISTER_TYPE(engine::SkeletonData)
REGISTER_TYPE(engine::Skeleton)

namespace engine
{
namespace
{

/// Calls it with the sprite and the colour of a slot; not for a bone that shows none.
template <class Function>
void WithSlot(SceneObject& object, Function&& use)
{
    // An object with both has only the renderer's slot read and written.
    if (auto* renderer = object.GetComponent<SpriteRenderer>()) use(renderer->sprite, renderer->color);
    else if (auto* image = object.GetComponent<Image>()) use(image->sprite, image->color);
}

} // namespace

void Skeleton::OnCreated()
{
    // The notes come first: `ResetSlots` walks them, and the skin's sprites must not be noted as
    // the set-up pose.
    Remember(Owner(), {});
    if (skin >= 0) ResetSlots();
}

void Skeleton::Remember(const SceneObject& parent, const std::string& path)
{
    for (const auto& child : parent.GetChildren())
    {
        const Transform& transform = child->transform;
        Bone& bone = bones.emplace_back(Bone{child.get(),
                                             path + child->name,
                                             transform.GetLocalPosition(),
                                             transform.GetLocalEuler(),
                                             transform.GetLocalScale(),
                                             {},
                                             {}});
        WithSlot(*child,
                 [&bone](const Ref<Sprite>& sprite, const Color& color)
                 {
                     bone.sprite = sprite;
                     bone.color = color;
                 });
        // Only after the last use of `bone`, since the calls below add to `bones` and may move its
        // elements.
        Remember(*child, path + child->name + "/");
    }
}

bool Skeleton::SetSkin(int index)
{
    if (!data || index < 0 || index >= static_cast<int>(data->skins.size())) return false;

    skin = index;
    return true;
}

const SkinPart* Skeleton::FindInSkin(const std::string& slot) const
{
    // Checked again here, since `data` may have been replaced after `SetSkin`.
    if (!data || skin < 0 || skin >= static_cast<int>(data->skins.size())) return nullptr;

    const std::vector<SkinPart>& parts = data->skins[static_cast<std::size_t>(skin)].parts;
    const auto part = std::ranges::find(parts, slot, &SkinPart::slot);
    return part == parts.end() ? nullptr : &*part;
}

void Skeleton::ResetSlots()
{
    for (const Bone& bone : bones)
    {
        if (!bone.object) continue;

        const SkinPart* worn = FindInSkin(bone.path);
        WithSlot(*bone.object,
                 [&](Ref<Sprite>& sprite, Color& color)
                 {
                     // A part without a sprite still counts and hides the slot; only a slot that
                     // the skin doesn't name gets its set-up sprite.
                     sprite = worn ? worn->sprite : bone.sprite;
                     color = bone.color;
                 });
    }
}

void Skeleton::RaiseEvent(const std::string& name)
{
    const auto* animator = GetComponent<Animator>();
    const Animator::EventSource source = animator ? animator->GetEventSource() : Animator::EventSource();
    raised({this, source.layer, source.state}, name);
}

void Skeleton::ResetBones()
{
    for (const Bone& bone : bones)
    {
        if (!bone.object) continue;

        bone.object->transform.SetLocalPosition(bone.position);
        bone.object->transform.SetLocalEuler(bone.euler);
        bone.object->transform.SetLocalScale(bone.scale);
    }
}

} // namespace engine
