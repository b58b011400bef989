#pragma once
#include "engine/reflect/Type.h"
#include "engine/timeline/TimelineBehaviour.h"

namespace Vel
{

/// The clips that a track's mixer blends: the first two that count.
template <class Behaviour>
struct ActiveInputs
{
    const Behaviour* earlier = nullptr;
    const Behaviour* latest = nullptr; ///< the only one when there is one
    engine::TimelineInput earlierInput = {};
    engine::TimelineInput latestInput = {};

    explicit ActiveInputs(const engine::TimelineFrame& frame)
    {
        constexpr float leastWeight = 0.0001f;
        if (!frame.isPlaying) return;

        for (const engine::TimelineInput& input : frame.inputs)
        {
            const auto* behaviour = engine::Cast<Behaviour>(input.behaviour);
            if (!behaviour || !behaviour->IsValid() || input.weight <= leastWeight) continue;

            earlier = std::exchange(latest, behaviour);
            earlierInput = std::exchange(latestInput, input);
            if (earlier) return;
        }
    }
};

} // namespace Vel
