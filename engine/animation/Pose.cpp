/*
 * Collects in numbered slots what clips say about fields, and writes the mixed result once per
 * frame. Bind turns a clip's channels into slot numbers, which Mix and Add later pass to Use. Use
 * takes hold of a field when the first clip of a frame touches it, and Write lets go of those that
 * were held but not touched. Numbers are blended by weight over the layers below, while a value
 * that can't be blended is taken whole from one clip.
 */
#include "engine/animation/Pose.h"
#include "engine/math/Angles.h"
#include "engine/scene/SceneObject.h"
#include <algorithm>
#include <tuple>

namespace engine
{

namespace
{

/// Of several in turn, each for the same time.
const AnimatedValue& Sample(const std::vector<AnimatedValue>& values, float time, float length)
{
    const float part = length > 0 ? time / length : 0;
    const int last = static_cast<int>(values.size()) - 1;
    // With 4 values over 2 seconds, time 1 gives index 2. Time 2 would give 4, so it is held at
    // the last one, 3. There must be at least one value.
    return values[std::clamp(TruncateToInt(part * static_cast<float>(values.size())), 0, last)];
}

} // namespace

Pose::Tracks Pose::Bind(const SceneObject& root, AnimationClip& clip,
                        const std::function<bool(const SceneObject&)>& isMoved)
{
    Tracks tracks;
    for (const AnimationClip::Channel& channel : clip.GetChannels())
    {
        Object* target = channel.field.FindTarget(root);
        const auto* component = Cast<Component>(target);
        // A channel may animate a component or the scene object itself; isMoved is asked about the
        // scene object in both cases.
        const auto* object = component ? &component->Owner() : Cast<SceneObject>(target);
        const bool isLeftOut = !object || (isMoved && !isMoved(*object));
        // Channels left out still get an entry, because Mix and Add use one index for tracks and
        // channels alike.
        tracks.push_back(isLeftOut ? -1 : Find(channel.field, *target));
    }
    return tracks;
}

int Pose::Find(const AnimatedField& names, Object& target)
{
    const auto isSame = [&](const Field& field) { return field.target == &target && field.names == names; };
    // Clips that animate the same field share its slot; that is how they blend.
    const auto found = std::ranges::find_if(fields, isSame);
    if (found != fields.end()) return static_cast<int>(found - fields.begin());

    // Slots are only appended, so the numbers in bound tracks hold until Clear.
    fields.push_back({.names = names, .target = &target});
    return static_cast<int>(fields.size()) - 1;
}

void Pose::Begin()
{
    for (Field& field : fields)
        field.isUsed = false;
}

void Pose::BeginLayer()
{
    for (Field& field : fields)
    {
        field.below = field.number;
        // A value from a lower layer gives way only to a clip that weighs more than half.
        field.valueWeight = field.value ? 0.5f : 0;
    }
}

/// The field, ready to be mixed; none when it is gone.
Pose::Field* Pose::Use(int index)
{
    Field* field = index < 0 ? nullptr : &fields[index];
    if (!field || !field->target) return nullptr;
    // A second clip in the same frame must find what the first has mixed.
    if (field->isUsed) return field;

    // With Start, the value from before the clips is read once and kept as long as they hold the
    // field. With Stay, each frame goes on from what the field holds now.
    if (!field->isHeld || rest == Rest::Stay)
    {
        field->start = field->names.Read(*field->target);
        // The last Write left the added part in the field: 12 with 2 added starts again from 10.
        // Otherwise the addition would pile up frame by frame.
        field->start.number -= field->added;
    }
    field->isHeld = true;
    field->isUsed = true;
    field->added = 0;
    field->number = field->below = field->start.number;
    field->value = nullptr;
    field->valueWeight = 0;
    return field;
}

void Pose::Mix(const Tracks& tracks, AnimationClip& clip, float time, float weight)
{
    const std::vector<AnimationClip::Channel>& channels = clip.GetChannels();
    for (std::size_t index = 0; index < tracks.size(); ++index)
    {
        Field* field = Use(tracks[index]);
        if (!field) continue;

        if (!channels[index].values.empty())
        {
            // The heaviest clip wins, and of equal ones the first. A weight of 0 never sets a
            // value.
            if (weight <= field->valueWeight) continue;
            field->value = &Sample(channels[index].values, time, clip.length);
            field->valueWeight = weight;
            continue;
        }
        const float number = clip.tracks[index].curve.Evaluate(time);
        // Differences are taken from the layers below, not from the sum so far: over 10, a clip at
        // 20 with 0.25 and one at 30 with 0.75 give 10 + 2.5 + 15 = 27.5. Angles take the short
        // way, from 350 to 10 by +20.
        if (weight >= 1) field->number = number;
        else if (field->names.IsAngle()) field->number += DeltaAngle(field->below, number) * weight;
        else field->number += (number - field->below) * weight;
    }
}

void Pose::Add(const Tracks& tracks, AnimationClip& clip, float time, float weight)
{
    for (std::size_t index = 0; index < tracks.size(); ++index)
    {
        // Only curves have a difference that can be added.
        if (!clip.GetChannels()[index].values.empty()) continue;

        const Curve& curve = clip.tracks[index].curve;
        if (Field* field = Use(tracks[index])) field->added += (curve.Evaluate(time) - curve.Evaluate(0)) * weight;
    }
}

void Pose::Write()
{
    // Copies, written after all other fields: a switch may set off code that changes this pose or
    // destroys later targets.
    std::vector<std::tuple<AnimatedField, Ref<Object>, AnimatedValue>> switches;
    Component* changed = nullptr;
    for (Field& field : fields)
    {
        if (!field.target || !field.isHeld) continue;

        // A released field is still written this one time, to come to rest.
        if (!field.isUsed) Release(field);
        const AnimatedValue number{.number = field.number + field.added};
        const AnimatedValue& value = field.value ? *field.value : field.names.IsNumber() ? number : field.start;
        if (field.names.IsSwitch()) switches.emplace_back(field.names, field.target, value);
        else if (field.names.Write(*field.target, value))
        {
            auto* component = static_cast<Component*>(field.target.Get());
            // Neighbouring fields of one component share a single call; the last component gets
            // its call after the loop.
            if (changed && changed != component) changed->OnFieldsChanged();
            changed = component;
        }
    }
    if (changed) changed->OnFieldsChanged();

    for (const auto& [names, target, value] : switches)
    {
        if (target) names.Write(*target, value);
    }
}

void Pose::Release(Field& field) const
{
    field.isHeld = false;
    field.value = nullptr;
    field.number = field.start.number;
    if (rest == Rest::Stay)
    {
        field.start = field.names.Read(*field.target);
        // The clips' last mix stays, but what was added on top is taken out again.
        field.number = field.start.number - field.added;
    }
    field.added = 0;
}

} // namespace engine
