/*
 * Plays named clips over each other, in the order of one list: later entries lie over earlier
 * ones. CrossFade and FadeOut only set weights, fade times and flags; OnAnimation then advances
 * each enabled clip, mixes it into the pose and writes the pose once. A clip that ends is disabled
 * but stays in the list until it is removed.
 */
#include "engine/animation/ClipPlayer.h"
#include "engine/core/Clock.h"
#include "engine/math/Angles.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>
#include <ranges>
#include <vector>

REGISTER_TYPE(engine::ClipPlayer)

namespace engine
{

// Counts the rounds as well: after 2 rounds, 0.5 seconds into a clip of 2 seconds give 2.25.
// Without a clip or length it is 1, as if it were over.
float PlayedClip::GetNormalizedTime() const
{
    const float length = clip ? clip->length : 0;
    return length > 0 ? static_cast<float>(timesOver) + time / length : 1;
}

PlayedClip& ClipPlayer::Add(AnimationClip& clip, const std::string& name)
{
    PlayedClip* played = Find(name);
    if (!played) played = &clips.emplace_back();

    // An entry of the same name keeps its place and weight; all else is reset, including the
    // tracks, so Mix binds the new clip.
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
    clips.remove_if([](const PlayedClip& played) { return !played.isEnabled; });
}

void ClipPlayer::RemoveExcept(std::initializer_list<const AnimationClip*> kept)
{
    clips.remove_if([&](const PlayedClip& played) { return std::ranges::find(kept, played.clip.Get()) == kept.end(); });
}

void ClipPlayer::CrossFade(std::string_view name, float seconds)
{
    const auto played = std::ranges::find(clips, name, &PlayedClip::name);
    if (played == clips.end()) return;

    MoveToTop(played);
    played->isEnabled = true;
    played->fadeTime = seconds;
    played->isFadingOut = false;
    // Advance changes weights only for a fade time above 0, so the full weight must be set here.
    if (seconds <= 0) played->weight = 1;
}

/// Of its layer. How much is seen of each clip stays, so that a fade can be reversed in its middle.
void ClipPlayer::MoveToTop(std::list<PlayedClip>::iterator moved)
{
    std::vector<PlayedClip*> fromTop;
    for (PlayedClip& clip : clips | std::views::reverse)
    {
        const bool isShown = clip.blend == ClipBlend::Blend && (clip.isEnabled || &clip == &*moved);
        if (clip.layer == moved->layer && isShown) fromTop.push_back(&clip);
    }
    std::vector<float> seen;
    float uncovered = 1;
    for (const PlayedClip* clip : fromTop)
    {
        // With A at 0.25 over B at 1, 0.25 is seen of A and 0.75 of B. If B moves to the top, it
        // gets 0.75 and A 0.25 / 0.25 = 1, so the picture stays the same.
        seen.push_back(clip->weight * uncovered);
        uncovered -= seen.back();
    }
    // An additive clip isn't among them, and the others then keep their order.
    if (const auto place = std::ranges::find(fromTop, &*moved); place != fromTop.end())
    {
        const auto seenPlace = seen.begin() + (place - fromTop.begin());
        std::rotate(fromTop.begin(), place, place + 1);
        std::rotate(seen.begin(), seenPlace, seenPlace + 1);
    }
    uncovered = 1;
    for (std::size_t index = 0; index < fromTop.size(); ++index)
    {
        // Beneath full cover nothing is left to divide by, and the weight makes no difference.
        fromTop[index]->weight = uncovered > 0 ? Clamp01(seen[index] / uncovered) : 1;
        uncovered -= seen[index];
    }
    const auto isAbove = [&](const PlayedClip& other) { return other.layer > moved->layer; };
    // Splicing moves the entry without copying it, so pointers to it stay valid. It goes before
    // the first clip of a higher layer, or to the end.
    clips.splice(std::ranges::find_if(clips, isAbove), clips, moved);
}

void ClipPlayer::FadeOut(std::string_view name, float seconds)
{
    PlayedClip* played = Find(name);
    if (!played) return;

    played->isFadingOut = true;
    played->fadeTime = seconds;
    if (seconds <= 0) played->isEnabled = false;
}

void ClipPlayer::StopLayer(int layer)
{
    for (PlayedClip& played : clips)
    {
        if (played.layer == layer) played.isEnabled = false;
    }
}

// --- Each frame ---

void ClipPlayer::OnAnimation()
{
    pose.Begin();
    for (PlayedClip& played : clips)
    {
        if (played.isEnabled && played.clip) Advance(played);
    }
    pose.Write();
}

void ClipPlayer::Advance(PlayedClip& played)
{
    if (played.fadeTime > 0)
    {
        const float change = clock.GetFrameTime() / played.fadeTime;
        played.weight = Clamp01(played.weight + (played.isFadingOut ? -change : change));
    }

    const float length = played.clip->length;
    const float time = played.time + clock.GetFrameTime() * played.speed;
    if (played.wrap == ClipWrap::Loop && time >= length) ++played.timesOver;
    played.time = played.wrap == ClipWrap::Loop ? Repeat(time, length) : std::clamp(time, 0.0f, length);
    // Mixed before the end is tested, so a clip that ends still shows its last picture in this
    // frame.
    Mix(played);

    const bool isOver = played.speed < 0 ? time <= 0 : time >= length;
    if ((isOver && played.wrap == ClipWrap::Once) || (played.isFadingOut && played.weight <= 0))
        played.isEnabled = false;
    if (played.weight < 1 || played.isFadingOut) return;

    // Once it has its full weight, the clips before it in its layer are disabled; they are already
    // in this frame's pose, so it tells from the next one on.
    for (PlayedClip& other : clips)
    {
        if (&other == &played) break;
        if (other.layer == played.layer) other.isEnabled = false;
    }
}

void ClipPlayer::Mix(PlayedClip& played)
{
    // Bound at the first use and kept, limited to what lies under `part` if there is one.
    if (!played.tracks)
        played.tracks =
            pose.Bind(Owner(), *played.clip,
                      [&](const SceneObject& object) { return !played.part || object.IsChildOf(*played.part); });

    pose.BeginLayer();
    if (played.blend == ClipBlend::Additive) pose.Add(*played.tracks, *played.clip, played.time, played.weight);
    else pose.Mix(*played.tracks, *played.clip, played.time, played.weight);
}

} // namespace engine
