#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/math/Angles.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>

REGISTER_TYPE(engine::ClipPlayer)

namespace engine
{

namespace
{

bool IsRotation(AnimatedValue value)
{
    return value >= AnimatedValue::RotationX && value <= AnimatedValue::RotationZ;
}

/// Puts what the function makes of the number in its place.
template <class Function>
void Change(Transform& transform, AnimatedValue value, const Function& function)
{
    const auto change = [&](Vector3 vector)
    {
        float* const numbers[] = {&vector.x, &vector.y, &vector.z};
        float& number = *numbers[static_cast<int>(value) % 3];
        number = function(number);
        return vector;
    };
    if (value <= AnimatedValue::PositionZ) transform.SetLocalPosition(change(transform.GetLocalPosition()));
    else if (IsRotation(value)) transform.SetLocalEuler(change(transform.GetLocalEuler()));
    else transform.SetLocalScale(change(transform.GetLocalScale()));
}

} // namespace

PlayedClip& ClipPlayer::Add(AnimationClip& clip, const std::string& name)
{
    PlayedClip* played = Find(name);
    if (!played) played = &clips.emplace_back();

    TakeBack(*played);
    const float weight = played->weight;
    *played = {};
    played->name = name;
    played->clip = &clip;
    played->weight = weight;
    return *played;
}

PlayedClip* ClipPlayer::Find(std::string_view name)
{
    const auto found = std::ranges::find(clips, name, &PlayedClip::name);
    return found == clips.end() ? nullptr : &*found;
}

void ClipPlayer::RemoveDisabled()
{
    clips.remove_if(
        [](PlayedClip& played)
        {
            if (!played.isEnabled) TakeBack(played);
            return !played.isEnabled;
        });
}

void ClipPlayer::CrossFade(std::string_view name, float seconds)
{
    const auto played = std::ranges::find(clips, name, &PlayedClip::name);
    if (played == clips.end()) return;

    const auto isAbove = [&](const PlayedClip& other) { return other.layer > played->layer; };
    clips.splice(std::ranges::find_if(clips, isAbove), clips, played);
    played->isEnabled = true;
    played->fadeTime = seconds;
    if (seconds <= 0) played->weight = 1;
}

// --- Each frame ---

void ClipPlayer::OnLateFrame()
{
    for (PlayedClip& played : clips)
        TakeBack(played);
    for (PlayedClip& played : clips)
    {
        if (played.isEnabled && played.clip) Advance(played);
    }
}

void ClipPlayer::Advance(PlayedClip& played)
{
    if (played.targets.empty()) FindTargets(played);
    if (played.fadeTime > 0) played.weight = std::min(played.weight + clock.GetFrameTime() / played.fadeTime, 1.0f);

    const float length = played.clip->length;
    const float time = played.time + clock.GetFrameTime() * played.speed;
    played.time = played.wrap == ClipWrap::Loop ? Repeat(time, length) : std::clamp(time, 0.0f, length);
    Apply(played);

    const bool isOver = played.speed < 0 ? time <= 0 : time >= length;
    if (isOver && played.wrap == ClipWrap::Once) played.isEnabled = false;
    if (played.weight < 1) return;

    for (PlayedClip& other : clips)
    {
        if (&other == &played) break;
        if (other.layer == played.layer) other.isEnabled = false;
    }
}

void ClipPlayer::FindTargets(PlayedClip& played) const
{
    for (const AnimationTrack& track : played.clip->tracks)
    {
        const SceneObject* object = track.child.empty() ? &Owner() : Owner().FindChild(track.child);
        const bool isMoved = object && (!played.part || object->IsChildOf(*played.part));
        played.targets.push_back({isMoved ? &object->transform : nullptr});
    }
}

void ClipPlayer::Apply(PlayedClip& played)
{
    for (std::size_t i = 0; i < played.targets.size(); ++i)
    {
        PlayedClip::Target& target = played.targets[i];
        const AnimationTrack& track = played.clip->tracks[i];
        if (!target.transform) continue;

        const float value = track.curve.Evaluate(played.time);
        if (played.blend == ClipBlend::Additive) target.added = (value - track.curve.Evaluate(0)) * played.weight;
        Change(*target.transform, track.value,
               [&](float current)
               {
                   if (played.blend == ClipBlend::Additive) return current + target.added;
                   return IsRotation(track.value) ? LerpAngle(current, value, played.weight)
                                                  : Lerp(current, value, played.weight);
               });
    }
}

void ClipPlayer::TakeBack(PlayedClip& played)
{
    for (std::size_t i = 0; i < played.targets.size(); ++i)
    {
        const float added = std::exchange(played.targets[i].added, 0.0f);
        Transform* transform = played.targets[i].transform;
        if (added == 0 || !transform || !played.clip) continue;

        Change(*transform, played.clip->tracks[i].value, [=](float current) { return current - added; });
    }
}

} // namespace engine
