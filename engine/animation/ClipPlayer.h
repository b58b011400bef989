#pragma once
#include "engine/animation/Pose.h"
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include <initializer_list>
#include <list>
#include <optional>
#include <string_view>

namespace engine
{

enum class ClipWrap
{
    Once, ///< then it is over, and leaves things where they are
    Loop,
    ClampForever ///< holds its end
};
ENUM_NAMES(ClipWrap, Once, Loop, ClampForever)

enum class ClipBlend
{
    Blend,
    Additive ///< what changes from the clip's start on is added to what the others do
};
ENUM_NAMES(ClipBlend, Blend, Additive)

/// A clip of one player.
struct PlayedClip
{
    std::string name;
    Ref<AnimationClip> clip;
    int layer = 0; ///< a higher one covers those below
    ClipWrap wrap = ClipWrap::Once;
    ClipBlend blend = ClipBlend::Blend;
    Ref<SceneObject> part; ///< moves only this one and what is below it; none for everything

    bool isEnabled = false;
    float time = 0;    ///< in seconds
    int timesOver = 0; ///< how often a loop has begun again
    float speed = 1;
    float weight = 0;   ///< how much it shows, from 0 to 1
    float fadeTime = 0; ///< until it shows in full, or no more
    bool isFadingOut = false;

    /// Found when the clip begins
    std::optional<Pose::Tracks> tracks;

    /// How often it has been played: from 1 on, it has been seen to its end.
    float GetNormalizedTime() const;
};

/// Plays clips on its object and those below it.
class ClipPlayer : public Component
{
    REFLECT(ClipPlayer, Component)

public:
    /// The one of this name begins anew, but shows as much as before.
    PlayedClip& Add(AnimationClip& clip, const std::string& name);
    /// None when there is none.
    PlayedClip* Find(std::string_view name);
    void RemoveDisabled();
    void RemoveExcept(std::initializer_list<const AnimationClip*> kept);

    /// Over the others of its layer, which end once it covers them. At once without a time.
    void CrossFade(std::string_view name, float seconds);
    void Play(std::string_view name) { CrossFade(name, 0); }
    /// It ends when it shows no more.
    void FadeOut(std::string_view name, float seconds);
    void StopLayer(int layer);

protected:
    void OnAnimation() override;

private:
    std::list<PlayedClip> clips; ///< by layer, and in one layer the newest last

    Pose pose{Pose::Rest::Stay};

    void MoveToTop(std::list<PlayedClip>::iterator moved);
    void Advance(PlayedClip& played);
    void Mix(PlayedClip& played);
};

} // namespace engine
