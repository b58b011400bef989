#pragma once
#include "engine/animation/AnimatorController.h"
#include "engine/animation/Goals.h"
#include "engine/animation/Pose.h"
#include "engine/core/Event.h"
#include "engine/scene/Component.h"
#include <array>
#include <functional>
#include <optional>
#include <span>

namespace engine
{

/// Animates its object and those below it as a controller says.
///
/// It advances once in each frame, after the frame callbacks and routines and before the timelines and late callbacks.
/// `Play` and `CrossFade` take effect then, the last request for a layer alone; until then `GetCurrentState` tells of
/// the state before. A state that begins shows its first picture in that frame.
///
/// Everything may be called at any time. A name that the controller doesn't have is passed over: it reads as 0 and
/// false and can't be set or played. Names and their hashes do the same.
class Animator : public Component
{
    REFLECT(Animator, Component, controller, speed, keepStateWhenDisabled, applyRootMotion, limbs)

public:
    float speed = 1;                    ///< of everything; 0 holds the picture
    bool keepStateWhenDisabled = false; ///< else all begins anew when the object has been inactive
    /// Clips move and turn the object on from where it is, rather than to a certain place. Only the first layer does.
    bool applyRootMotion = false;
    Limbs limbs;
    bool usesRealTime = false; ///< goes on while the game is paused

    /// The time to set goals, for each layer in turn: when everything is animated, in each frame.
    Event<void(int layer)> goalsDue;
    Goals goals;

    AnimatorController* GetController() const { return controller; }
    /// Begins anew, with the controller's own values of the parameters.
    void SetController(AnimatorController* newController);

    // Parameters, in the controller's order. Numbers are converted to the parameter's type.

    std::span<const AnimatorParameter> GetParameters();
    float GetFloat(std::string_view name) { return static_cast<float>(GetNumber(name)); }
    int GetInteger(std::string_view name);
    bool GetBool(std::string_view name) { return GetNumber(name) != 0; }
    void SetFloat(std::string_view name, float value) { SetNumber(name, value); }
    void SetInteger(std::string_view name, int value) { SetNumber(name, value); }
    void SetBool(std::string_view name, bool value) { SetNumber(name, value ? 1 : 0); }
    /// Stays set until a transition has used it.
    void SetTrigger(std::string_view name) { SetNumber(name, 1); }

    // Layers

    int GetLayerCount();
    float GetLayerWeight(int layer);
    void SetLayerWeight(int layer, float weight);

    // States

    static int HashName(std::string_view name) { return AnimatorController::HashName(name); }
    bool HasState(int nameHash, int layer = 0);
    bool HasState(std::string_view name, int layer = 0) { return HasState(HashName(name), layer); }

    /// Switches to the state at once. Without a time, the state that plays already goes on undisturbed, and another one
    /// begins at its start; with a normalised time, it goes there in any case.
    void Play(int nameHash, int layer = 0, std::optional<float> normalizedTime = {});
    void Play(std::string_view name, int layer = 0, std::optional<float> normalizedTime = {})
    {
        Play(HashName(name), layer, normalizedTime);
    }
    /// Begins the state anew, also when it plays already, and blends into it for this part of its length.
    void CrossFade(int nameHash, float fraction, int layer = 0, float normalizedTime = 0);
    void CrossFade(std::string_view name, float fraction, int layer = 0, float normalizedTime = 0)
    {
        CrossFade(HashName(name), fraction, layer, normalizedTime);
    }

    /// None before the first frame. While states blend, it is the one that is left.
    AnimatorStateInfo GetCurrentState(int layer = 0);
    /// The one that the layer blends into; none when it doesn't blend.
    AnimatorStateInfo GetNextState(int layer = 0);

    /// Where an event comes from, while it calls its operation; otherwise none.
    struct EventSource
    {
        int layer = 0;
        AnimatorStateInfo state = {};
    };
    const EventSource& GetEventSource() const { return eventSource; }

    /// Lets time pass at once; 0 only carries out what has been asked for.
    void Advance(float seconds);

protected:
    void OnAnimation() override;
    void OnDisabled() override;

private:
    /// A state that plays. Of several in a layer, each covers those before it by its weight.
    struct PlayedState
    {
        int state;
        double time = 0; ///< normalised
        float weight = 1;
        float fadeTime = 0;  ///< in seconds, until it has its full weight
        bool isNew = true;   ///< in this frame
        double lastTime = 0; ///< that was shown
        Pose::Tracks tracks = {};
    };

    struct Request
    {
        int state;
        std::optional<float> time;
        std::optional<float> fade; ///< none for `Play`
    };

    using Behaviours = std::vector<std::shared_ptr<StateBehaviour>>;

    struct Layer
    {
        float weight;
        std::vector<PlayedState> played = {};
        std::optional<Request> request = {};
        std::vector<Behaviours> behaviours = {}; ///< by state, made when it is first played
    };

    Ref<AnimatorController> controller;
    Ref<AnimatorController> prepared; ///< whom the rest belongs to
    std::vector<AnimatorParameter> parameters;
    std::vector<Layer> layers;
    Pose pose{Pose::Rest::Start};
    std::array<Vector3, 2> rootMotion; ///< of this frame: along the object's axes, and in degrees
    /// Whom to tell what has happened, once the fields are animated: anything may happen then.
    std::vector<std::function<void()>> notices;
    EventSource eventSource;

    bool Prepare(); ///< false without a controller
    void Reset();
    double GetNumber(std::string_view name);
    void SetNumber(std::string_view name, double value);
    AnimatorStateInfo Describe(int layer, const PlayedState& played) const;

    void AdvanceLayer(int layer, float seconds);
    void TakeRequest(int layer);
    void Move(int layer, PlayedState& played, float seconds);
    void Fade(int layer, float seconds);
    void TakeTransition(int layer);
    bool CanTake(const AnimatorTransition& transition, const PlayedState& from) const;
    void Begin(int layer, int state, float time, float fade);
    void Keep(int layer, int played);
    void MixLayer(int layer);
    void AddRootMotion(AnimationClip& clip, const PlayedState& played, float weight);
    void MoveRoot();
    void CallEvents(int layer, const PlayedState& played, const AnimationClip& clip);

    using BehaviourCall = void (StateBehaviour::*)(Animator&, const AnimatorStateInfo&, int);
    void Tell(int layer, const PlayedState& played, BehaviourCall call);
};

} // namespace engine
