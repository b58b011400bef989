// Clip animation
#include "engine/animation/ClipPlayer.h"
#include "engine/scene/SceneObject.h"
#include "scripting/AdvGame.h"
#include "scripting/AnimLayer.h"

namespace Vel
{

// Scoped enumerators compare by their values, so the order within AnimLayer matters: whatever
// comes up to Neck keeps its number, and whatever comes after it moves up by one. If Neck were 5,
// then 5 would stay 5 and 6 would become 7, which leaves 6 free.
int AdvGame::GetAnimLayerInt(AnimLayer animLayer)
{
    // The layer before the head's is for looking up and down.
    const int layer = static_cast<int>(animLayer);
    return animLayer > AnimLayer::Neck ? layer + 1 : layer;
}

void AdvGame::AddAnimClip(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                          engine::ClipBlend blendMode, engine::ClipWrap wrapMode, engine::SceneObject* mixingBone)
{
    if (!animation || !clip) return;

    // The clip's name is the key under which PlayAnimClip and PlayAnimClipFrame look the entry up
    // again.
    engine::PlayedClip& played = animation->Add(*clip, clip->name);
    played.layer = layer;
    played.blend = blendMode;
    played.wrap = wrapMode;
    played.part = mixingBone;
    // Both callers end with CleanUnusedClips, which removes disabled entries, so the new one has
    // to be enabled by then.
    played.isEnabled = true;
}

void AdvGame::PlayAnimClip(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                           engine::ClipBlend blendMode, engine::ClipWrap wrapMode, float fadeTime,
                           engine::SceneObject* mixingBone, bool reverse)
{
    if (!animation || !clip) return;

    AddAnimClip(animation, layer, clip, blendMode, wrapMode, mixingBone);
    if (reverse)
    {
        // Find can be dereferenced unchecked because AddAnimClip has just added the clip under
        // this name.
        engine::PlayedClip& played = *animation->Find(clip->name);
        played.speed = -1;
        // Playing backwards has to begin at the end: a clip of 2 seconds runs from 2 down to 0.
        played.time = clip->length;
    }
    animation->CrossFade(clip->name, fadeTime);
    CleanUnusedClips(animation);
}

void AdvGame::PlayAnimClipFrame(engine::ClipPlayer* animation, int layer, engine::AnimationClip* clip,
                                engine::ClipBlend blendMode, engine::ClipWrap wrapMode, engine::SceneObject* mixingBone,
                                float normalisedFrame)
{
    if (!animation || !clip) return;

    AddAnimClip(animation, layer, clip, blendMode, wrapMode, mixingBone);
    engine::PlayedClip& played = *animation->Find(clip->name);
    // A part of 0.25 in a clip of 2 seconds gives 0.5 seconds, where the speed of 0 then holds it.
    // The part isn't clamped.
    played.time = clip->length * normalisedFrame;
    played.speed = 0;
    animation->Play(clip->name);
    CleanUnusedClips(animation);
}

void AdvGame::CleanUnusedClips(engine::ClipPlayer* animation)
{
    if (animation) animation->RemoveDisabled();
}

} // namespace Vel
