/*
 * Runs one state machine for each layer of a controller and turns what plays into a pose. Play,
 * CrossFade and the parameter setters only store what is asked for; Advance then lets each layer
 * take its request, move, fade and look for a transition, mixes the layers, writes the pose and
 * has the goals set. Behaviour calls and clip events gather in `notices` meanwhile and run at the
 * very end, when they can't disturb the lists being walked. Public methods that use layers or
 * parameters pass through Prepare first, which gives this animator its own copies, matched by
 * index with the controller's.
 */
#include "engine/animation/Animator.h"
#include "engine/core/Clock.h"
#include "engine/math/Angles.h"
#include "engine/reflect/Copy.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>
#include <cmath>

REGISTER_TYPE(engine::Animator)

namespace engine
{

namespace
{

// A missing clip or one of length 0 counts as one second, so that dividing by the result is always
// defined.
float LengthOf(const AnimatorState& state)
{
    return state.clip && state.clip->length > 0 ? state.clip->length : 1;
}

bool Holds(AnimatorComparison test, double value, double expected)
{
    switch (test)
    {
    case AnimatorComparison::IsTrue: return value != 0;
    case AnimatorComparison::IsFalse: return value == 0;
    case AnimatorComparison::Above: return value > expected;
    case AnimatorComparison::Below: return value < expected;
    case AnimatorComparison::Equal: return value == expected;
    case AnimatorComparison::NotEqual: return value != expected;
    }
    return false;
}

} // namespace

// --- Set-up ---

void Animator::SetController(AnimatorController* newController)
{
    controller = newController;
    // Makes the next Prepare build everything again, even if the same controller is set; until
    // then the old layers and parameters stay in place.
    prepared = nullptr;
}

// Once it is done it only compares pointers, so it can stand before every access; a controller
// exchanged through the reflected field is noticed too.
bool Animator::Prepare()
{
    if (!controller) return false;
    if (prepared == controller) return true;

    prepared = controller;
    controller->Prepare();
    // What played under the former controller goes without OnStateLeft being told.
    layers.clear();
    for (const AnimatorLayer& layer : controller->layers)
        layers.push_back({.weight = layer.weight, .behaviours = std::vector<Behaviours>(layer.states.size())});
    // A copy, since animators that share a controller each change their own values.
    parameters = controller->parameters;
    return true;
}

// Needs a successful Prepare, because it reads the controller and pairs both lists of layers by
// index. The behaviours stay, so OnCreated isn't told again; with nothing left in `played`, the
// next AdvanceLayer begins state 0.
void Animator::Reset()
{
    parameters = controller->parameters;
    for (std::size_t index = 0; index < layers.size(); ++index)
    {
        layers[index].weight = controller->layers[index].weight;
        layers[index].played.clear();
        layers[index].request.reset();
    }
}

void Animator::OnDisabled()
{
    const bool isKept = keepStateWhenDisabled || Owner().IsActive();
    if (!isKept && Prepare()) Reset();
}

// --- Parameters ---

std::span<const AnimatorParameter> Animator::GetParameters()
{
    // The span points into `parameters`, so it must not be kept beyond a change of controller.
    return Prepare() ? std::span<const AnimatorParameter>(parameters) : std::span<const AnimatorParameter>();
}

double Animator::GetNumber(std::string_view name)
{
    const int index = Prepare() ? controller->FindParameter(name) : -1;
    return index < 0 ? 0 : parameters[index].value;
}

int Animator::GetInteger(std::string_view name)
{
    return TruncateToInt(GetNumber(name));
}

void Animator::SetNumber(std::string_view name, double value)
{
    const int index = Prepare() ? controller->FindParameter(name) : -1;
    if (index < 0) return;

    AnimatorParameter& parameter = parameters[index];
    // All types are stored as a double: for an integer 2.7 becomes 2 and -2.7 becomes -2; for a
    // flag or trigger anything but 0 becomes 1.
    switch (parameter.type)
    {
    case AnimatorParameterType::Float: parameter.value = value; break;
    case AnimatorParameterType::Integer: parameter.value = std::trunc(value); break;
    case AnimatorParameterType::Boolean:
    case AnimatorParameterType::Trigger: parameter.value = value != 0 ? 1 : 0; break;
    }
}

// --- Layers and states ---

int Animator::GetLayerCount()
{
    return Prepare() ? static_cast<int>(layers.size()) : 0;
}

float Animator::GetLayerWeight(int layer)
{
    // GetLayerCount runs Prepare, so `layers` is up to date before it is indexed.
    if (layer < 0 || layer >= GetLayerCount()) return 0;
    return layer == 0 ? 1 : layers[layer].weight;
}

void Animator::SetLayerWeight(int layer, float weight)
{
    if (layer >= 0 && layer < GetLayerCount()) layers[layer].weight = Clamp01(weight);
}

// FindState refuses a layer out of range as well, so after a true result callers may index
// `layers` without a test of their own.
bool Animator::HasState(int nameHash, int layer)
{
    return Prepare() && controller->FindState(layer, nameHash) >= 0;
}

void Animator::Play(int nameHash, int layer, std::optional<float> normalizedTime)
{
    if (!HasState(nameHash, layer)) return;
    // The empty `fade` tells TakeRequest that this is a Play. A request that still waits is
    // overwritten.
    layers[layer].request = {.state = controller->FindState(layer, nameHash), .time = normalizedTime, .fade = {}};
}

void Animator::CrossFade(int nameHash, float fraction, int layer, float normalizedTime)
{
    if (!HasState(nameHash, layer)) return;
    layers[layer].request = {
        .state = controller->FindState(layer, nameHash), .time = normalizedTime, .fade = std::max(fraction, 0.0f)};
}

// The time isn't wrapped: 2.25 means a quarter into the third round.
AnimatorStateInfo Animator::Describe(int layer, const PlayedState& played) const
{
    const AnimatorState& state = controller->layers[layer].states[played.state];
    return {.nameHash = state.nameHash,
            .normalizedTime = static_cast<float>(played.time),
            .length = LengthOf(state),
            .loop = state.clip && state.clip->loop};
}

AnimatorStateInfo Animator::GetCurrentState(int layer)
{
    if (layer < 0 || layer >= GetLayerCount() || layers[layer].played.empty()) return {};
    return Describe(layer, layers[layer].played.front());
}

AnimatorStateInfo Animator::GetNextState(int layer)
{
    if (layer < 0 || layer >= GetLayerCount() || layers[layer].played.size() < 2) return {};
    return Describe(layer, layers[layer].played.back());
}

// --- Each frame ---

void Animator::OnAnimation()
{
    Advance(usesRealTime ? clock.GetRealFrameTime() : clock.GetFrameTime());
}

void Animator::Advance(float seconds)
{
    if (!Prepare()) return;

    for (int layer = 0; layer < GetLayerCount(); ++layer)
        AdvanceLayer(layer, seconds * speed);

    goals.Relax();
    // AddRootMotion sums into this while the layers are mixed, so it must be zero before the first
    // of them.
    rootMotion = {};
    pose.Begin();
    for (int layer = 0; layer < GetLayerCount(); ++layer)
        MixLayer(layer);
    if (applyRootMotion) MoveRoot();
    // Taken out into a list of its own: a callback that calls Advance queues new notices, which
    // would otherwise change the list while the loop below walks it.
    const auto toTell = std::exchange(notices, {});
    pose.Write();
    if (goalsDue.HasHandlers())
    {
        for (int layer = 0; layer < GetLayerCount(); ++layer)
            goalsDue(layer);
        goals.Reach(Owner(), limbs);
    }

    for (const auto& notice : toTell)
    {
        // Asked before each notice, since an earlier one may have destroyed the animator.
        if (Exists()) notice();
    }
}

void Animator::AdvanceLayer(int layer, float seconds)
{
    if (controller->layers[layer].states.empty()) return;

    std::vector<PlayedState>& played = layers[layer].played;
    // Cleared before a request is taken, so that afterwards only what begins in this frame counts
    // as new.
    for (PlayedState& each : played)
        each.isNew = false;
    if (layers[layer].request) TakeRequest(layer);
    if (played.empty()) Begin(layer, 0, 0, 0);

    for (PlayedState& each : played)
        Move(layer, each, seconds);
    Fade(layer, seconds);
    // No transition is looked for while states blend or in the frame in which a request begins
    // one. So a layer takes at most one transition in a frame, and only a request can break into a
    // blend.
    const bool isSettled = played.size() == 1 && !played.front().isNew;
    if (isSettled) TakeTransition(layer);
}

void Animator::TakeRequest(int layer)
{
    const Request request = *std::exchange(layers[layer].request, {});
    if (request.fade) return Begin(layer, request.state, request.time.value_or(0), *request.fade);

    std::vector<PlayedState>& played = layers[layer].played;
    // If a state was blended into itself, this finds the older of the two.
    const auto found = std::ranges::find(played, request.state, &PlayedState::state);
    if (found == played.end()) return Begin(layer, request.state, request.time.value_or(0), 0);

    Keep(layer, static_cast<int>(found - played.begin()));
    if (!request.time) return;

    // Being new, the state isn't moved on by the clock in this frame, and Move sets `lastTime` to
    // the same time, so the jump itself brings no root motion.
    played.front().time = *request.time;
    played.front().isNew = true;
}

void Animator::Begin(int layer, int state, float time, float fade)
{
    const AnimatorLayer& data = controller->layers[layer];
    std::vector<PlayedState>& played = layers[layer].played;
    // With nothing to blend from, or without a fade, it is a cut: all others are left and the new
    // state has its full weight at once.
    const bool isCovered = !played.empty() && fade > 0;
    if (!isCovered) Keep(layer, -1);
    else if (played.back().weight <= 0)
    {
        // Nothing has been seen of it.
        Tell(layer, played.back(), &StateBehaviour::OnStateLeft);
        // This can't empty the list, because the first state in it has weight 1.
        played.pop_back();
    }

    PlayedState& begun = played.emplace_back(PlayedState{.state = state, .time = time});
    // A fade of 0.25 into a clip of 2 seconds takes 0.5 seconds. As LengthOf is above 0, a state
    // that begins with weight 0 has a fade time that Fade can divide by.
    begun.fadeTime = fade * LengthOf(data.states[state]);
    begun.weight = isCovered ? 0.0f : 1.0f;
    if (AnimationClip* clip = data.states[state].clip)
    {
        // With a mask, an object is moved if it belongs to one of the named children; a name that
        // isn't found adds nothing.
        const auto isMoved = [&](const SceneObject& object)
        {
            return data.mask.empty() || std::ranges::any_of(data.mask,
                                                            [&](const std::string& name)
                                                            {
                                                                const SceneObject* part = Owner().FindChild(name);
                                                                return part && object.IsChildOf(*part);
                                                            });
        };
        begun.tracks = pose.Bind(Owner(), *clip, isMoved);
        // Root channels are taken out of the pose in all layers, since the first one applies them
        // as movement in AddRootMotion. This is settled when the state begins, and its tracks keep
        // it.
        for (std::size_t index = 0; applyRootMotion && index < begun.tracks.size(); ++index)
        {
            if (clip->GetChannels()[index].field.GetRootAxis() >= 0) begun.tracks[index] = -1;
        }
    }

    Behaviours& behaviours = layers[layer].behaviours[state];
    // The sizes differ only until the state is first played; then this animator gets its own
    // copies. An empty entry keeps its place as null, so that the sizes match afterwards and
    // nothing is copied twice.
    if (behaviours.size() != data.states[state].behaviours.size())
    {
        for (const auto& original : data.states[state].behaviours)
        {
            const auto behaviour = behaviours.emplace_back(original ? CopyOf(*original) : nullptr);
            // Queued before OnStateEntered below, so a behaviour is told of its creation first.
            if (behaviour) notices.emplace_back([this, behaviour] { behaviour->OnCreated(*this); });
        }
    }
    Tell(layer, begun, &StateBehaviour::OnStateEntered);
}

/// Lets go of all others, or of all.
void Animator::Keep(int layer, int kept)
{
    std::vector<PlayedState>& played = layers[layer].played;
    std::vector<PlayedState> remaining;
    for (int index = 0; index < static_cast<int>(played.size()); ++index)
    {
        if (index == kept) remaining.push_back(std::move(played[index]));
        else Tell(layer, played[index], &StateBehaviour::OnStateLeft);
    }
    played = std::move(remaining);
    // The first state has nothing beneath it and must have its full weight: Fade and MixLayer rely
    // on that.
    if (!played.empty()) played.front().weight = 1;
}

void Animator::Move(int layer, PlayedState& played, float seconds)
{
    const AnimatorState& state = controller->layers[layer].states[played.state];
    // Kept before the time changes: CallEvents and AddRootMotion work on the way from `lastTime`
    // to `time`.
    played.lastTime = played.time;
    // A time parameter replaces the clock, even for a new state. Otherwise 0.1 seconds at speed 2
    // in a clip of 4 seconds add 0.1 * 2 / 4 = 0.05 rounds.
    if (state.timeParameterIndex >= 0) played.time = parameters[state.timeParameterIndex].value;
    else if (!played.isNew) played.time += seconds * state.speed / LengthOf(state);

    if (state.clip) CallEvents(layer, played, *state.clip);
    if (!played.isNew) Tell(layer, played, &StateBehaviour::OnStateUpdated);
}

void Animator::Fade(int layer, float seconds)
{
    std::vector<PlayedState>& played = layers[layer].played;
    // The amount of time counts and not its sign, so a blend also comes to its end when the
    // animator runs backwards.
    for (PlayedState& each : played)
    {
        if (!each.isNew && each.weight < 1)
            each.weight = std::min(each.weight + std::abs(seconds) / each.fadeTime, 1.0f);
    }
    // What is covered has ended.
    std::size_t covering = played.size() - 1;
    // Looks for the newest state with full weight, which hides all before it. The first state has
    // weight 1, so the search can't run past the start.
    while (played[covering].weight < 1)
        --covering;
    for (std::size_t index = 0; index < covering; ++index)
        Tell(layer, played[index], &StateBehaviour::OnStateLeft);
    played.erase(played.begin(), played.begin() + static_cast<std::ptrdiff_t>(covering));
}

void Animator::TakeTransition(int layer)
{
    const AnimatorLayer& data = controller->layers[layer];
    // Begin changes the list that this points into, so it must not be used after that call; the
    // loop returns at once.
    const PlayedState& from = layers[layer].played.back();
    for (const auto* transitions : {&data.transitions, &data.states[from.state].transitions})
    {
        const bool isFromAny = transitions == &data.transitions;
        for (const AnimatorTransition& transition : *transitions)
        {
            // A transition from any state back to the one that plays is passed over, or it would
            // begin anew again and again while its conditions hold. A state's own transition may
            // lead to itself.
            if (!CanTake(transition, from) || (isFromAny && transition.target == from.state)) continue;

            for (const AnimatorCondition& condition : transition.conditions)
            {
                // The index is valid, as CanTake refuses a condition without one. Triggers are
                // taken back only for the transition that is really taken.
                AnimatorParameter& parameter = parameters[condition.parameterIndex];
                if (parameter.type == AnimatorParameterType::Trigger) parameter.value = 0;
            }
            return Begin(layer, transition.target, 0, transition.fade);
        }
    }
}

bool Animator::CanTake(const AnimatorTransition& transition, const PlayedState& from) const
{
    const auto holds = [this](const AnimatorCondition& condition)
    {
        return condition.parameterIndex >= 0 &&
               Holds(condition.test, parameters[condition.parameterIndex].value, condition.value);
    };
    // As the time isn't wrapped, an exit time of 1.5 waits for the middle of the second round.
    // Without conditions, the exit time alone decides.
    return transition.target >= 0 && from.time >= transition.exitTime &&
           std::ranges::all_of(transition.conditions, holds);
}

void Animator::MixLayer(int layer)
{
    const AnimatorLayer& data = controller->layers[layer];
    float weight = GetLayerWeight(layer);
    // Such a layer has still been advanced, so its events and behaviours go on unseen.
    if (weight <= 0) return;

    pose.BeginLayer();
    const std::vector<PlayedState>& played = layers[layer].played;
    // From the newest to the oldest, each takes its part of what is left. With a layer weight of
    // 0.5 and a new state at 0.25, the new one gets 0.125 and the old one 0.375.
    for (auto each = played.rbegin(); each != played.rend(); ++each)
    {
        AnimationClip* clip = data.states[each->state].clip;
        const float time = clip ? clip->GetTime(each->time) : 0;
        if (clip && data.blend == AnimatorBlend::Additive) pose.Add(each->tracks, *clip, time, weight * each->weight);
        else if (clip) pose.Mix(each->tracks, *clip, time, weight * each->weight);
        if (clip && applyRootMotion && layer == 0) AddRootMotion(*clip, *each, weight * each->weight);
        // Also without a clip, so an empty state fades out what lies beneath it.
        weight *= 1 - each->weight;
    }
}

void Animator::AddRootMotion(AnimationClip& clip, const PlayedState& played, float weight)
{
    for (std::size_t index = 0; index < clip.tracks.size(); ++index)
    {
        const int axis = clip.GetChannels()[index].field.GetRootAxis();
        if (axis < 0) continue;

        const Curve& curve = clip.tracks[index].curve;
        // Rounds that were completed are added, as the curve falls back to its start. If it rises
        // steadily from 0 to 2, going from 0.9 to 1.1 reads 0.2 - 1.8 = -1.6, and one round of 2
        // makes it 0.4.
        const float wayOfRound = curve.Evaluate(clip.length) - curve.Evaluate(0);
        const double rounds = clip.loop ? std::floor(played.time) - std::floor(played.lastTime) : 0;
        const float way = curve.Evaluate(clip.GetTime(played.time)) - curve.Evaluate(clip.GetTime(played.lastTime)) +
                          static_cast<float>(rounds) * wayOfRound;
        // Axes 0 to 2 are the way and 3 to 5 the turn: axis 4 is the y of the turn.
        Vector3& motion = rootMotion[axis / 3];
        float* const parts[] = {&motion.x, &motion.y, &motion.z};
        *parts[axis % 3] += way * weight;
    }
}

void Animator::MoveRoot()
{
    const auto& [way, turn] = rootMotion;
    Transform& transform = GetTransform();
    // The way follows the rotation from before this frame's turn, so the position comes first.
    if (way.LengthSquared() > 0)
        transform.SetLocalPosition(transform.GetLocalPosition() + transform.GetLocalRotation() * way);
    if (turn.LengthSquared() > 0) transform.Rotate(turn);
}

// --- Telling others ---

void Animator::CallEvents(int layer, const PlayedState& played, const AnimationClip& clip)
{
    const double from = played.lastTime, to = played.time;
    for (const AnimationEvent& event : clip.events)
    {
        const double time = clip.length > 0 ? event.time / clip.length : 0;
        // Everything is captured by value, because the call runs after the pose is written, when
        // the played state may be gone.
        const auto call = [this, event, source = EventSource{layer, Describe(layer, played)}]
        {
            eventSource = source;
            Owner().SendMessage(event.operation, event.text.empty() ? Argument(event.number) : Argument(event.text));
            eventSource = {};
        };

        // After a leap over very many rounds, only the last ones count.
        constexpr double mostRounds = 100;
        // Going from 0.9 to 2.3 with an event at 0.25, rounds 0 to 2 are tried: 0.25 is too early,
        // 1.25 and 2.25 are called. A clip that doesn't loop has round 0 alone.
        const double last = clip.loop ? std::floor(std::max(from, to)) : 0;
        const double first = clip.loop ? std::max(std::floor(std::min(from, to) - time), last - mostRounds) : 0;
        for (int round = 0; round <= last - first; ++round)
        {
            const double due = first + round + time;
            // The end of the step belongs to it and its start doesn't, in both directions, so an
            // event on the border between two frames isn't called twice.
            const bool isPassed = to < from ? due >= to && due < from : due > from && due <= to;
            if (isPassed || (played.isNew && due == to)) notices.emplace_back(call);
        }
    }
}

void Animator::Tell(int layer, const PlayedState& played, BehaviourCall call)
{
    for (const std::shared_ptr<StateBehaviour>& behaviour : layers[layer].behaviours[played.state])
    {
        if (!behaviour) continue;
        // The state is described now, as it was when this happened. Sharing the behaviour keeps it
        // alive until the notice runs, even if the layers are rebuilt before.
        notices.emplace_back([this, behaviour, call, layer, state = Describe(layer, played)]
                             { (behaviour.get()->*call)(*this, state, layer); });
    }
}

} // namespace engine
