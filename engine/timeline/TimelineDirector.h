#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "engine/timeline/Timeline.h"

namespace engine
{

enum class TimelineWrap
{
    Stop, ///< and leaves things as they are
    Hold, ///< stays in its last moment until it is stopped
    Loop
};
ENUM_NAMES(TimelineWrap, Stop, Hold, Loop)

/// A name in a timeline for an object of the scene.
struct TimelineReference
{
    REFLECT_VALUE(TimelineReference, name, object)

    std::string name = {};
    Ref<SceneObject> object = {};
};

/// Plays a timeline with the objects of its scene, in game time.
///
/// In each frame, after the animators and before the late callbacks, the behaviours of the clips that the timeline is
/// in take their turn, track by track, and after those of a track its mixer. While it is paused only the mixers do.
class TimelineDirector : public Component
{
    REFLECT(TimelineDirector, Component, timeline, wrap, playOnEnabled, bindings, references)

public:
    TimelineWrap wrap = TimelineWrap::Stop;
    bool playOnEnabled = false;

    Timeline* GetTimeline() const { return timeline; }
    /// Stops first. The bindings stay with their tracks' numbers.
    void SetTimeline(Timeline* newTimeline);

    double GetTime() const { return time; }
    /// Shows when it plays on or is evaluated.
    void SetTime(double seconds);
    double GetDuration() const { return timeline ? timeline->GetDuration() : 0; }

    /// From its time on, or from the start when it had come to its end.
    void Play();
    void Pause();
    /// Stays at its time.
    void Stop();
    /// False while it is paused.
    bool IsPlaying() const { return state == State::Playing; }
    /// Shows its time once, whether it plays or not.
    void Evaluate();

    /// By the track's number in the timeline.
    SceneObject* GetBinding(int track) const;
    void SetBinding(int track, SceneObject* object);
    /// The object that the timeline calls by this name: in the list of references, else in the director's scene.
    SceneObject* FindReference(std::string_view name) const;

protected:
    void OnEnabled() override;
    void OnTimeline() override;
    void OnDisabled() override { Stop(); }

private:
    enum class State
    {
        Stopped,
        Paused,
        Playing
    };

    struct PlayedClip
    {
        std::shared_ptr<TimelineBehaviour> behaviour;
        bool isActive = false;
    };

    struct PlayedTrack
    {
        std::shared_ptr<TimelineTrack> track;
        std::shared_ptr<TimelineBehaviour> mixer;
        std::vector<PlayedClip> clips;
    };

    /// Everything that plays. Any behaviour may stop it.
    struct Graph
    {
        std::vector<PlayedTrack> tracks;
        bool isStopped = false;
    };

    Ref<Timeline> timeline;
    std::vector<Ref<SceneObject>> bindings;
    std::vector<TimelineReference> references;

    State state = State::Stopped;
    double time = 0;
    double lastTime = 0; ///< that was shown
    bool isNew = false;  ///< the first moment is shown before time passes
    std::shared_ptr<Graph> graph;

    std::shared_ptr<Graph> Build();
    void BeginAgain();
    bool IsIn(const TimelineClip& clip) const;
    void Process(bool isPlaying, float frameTime);
    void ProcessClips(const Graph& current, PlayedTrack& played, std::span<const TimelineInput> inputs,
                      TimelineFrame frame) const;
    static void Leave(PlayedClip& clip);
};

} // namespace engine
