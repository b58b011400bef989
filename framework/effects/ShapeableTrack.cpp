/*
 * Lets the clips of a timeline set the looks of a figure. Each shot copies its settings into a
 * behaviour, and the track's mixer reads the active behaviours every frame and overrides the group
 * they name. The mixer notes each group it takes over, because a group stays overridden until
 * OnStop releases it.
 */
#include "effects/ShapeableTrack.h"
#include "effects/Shapeable.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/ActiveInputs.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::ShapeableTrack)
REGISTER_TYPE(Vel::ShapeableShot)
REGISTER_TYPE(Vel::ShapeablePlayableBehaviour)
REGISTER_TYPE(Vel::ShapeableMixer)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour> ShapeableTrack::CreateMixer(engine::TimelineDirector& /*director*/)
{
    return std::make_shared<ShapeableMixer>();
}

std::shared_ptr<engine::TimelineBehaviour> ShapeableShot::CreateBehaviour(engine::TimelineDirector& /*director*/)
{
    auto behaviour = std::make_shared<ShapeablePlayableBehaviour>();
    behaviour->groupID = groupID;
    behaviour->keyID = keyID;
    behaviour->intensity = intensity;
    return behaviour;
}

void ShapeableMixer::ProcessFrame(const engine::TimelineFrame& frame)
{
    if (!shapeable && frame.binding) shapeable = frame.binding->GetComponent<Shapeable>();
    const ActiveInputs<ShapeablePlayableBehaviour> active(frame);
    if (!shapeable) return;
    // Key 0 at intensity 0 puts every key of the group at 0, whatever its ID. The groups stay
    // noted, so that OnStop still releases them.
    if (!active.latest)
    {
        // Between two clips the face is at rest; a paused timeline holds its look.
        for (const int groupID : groups)
            if (frame.isPlaying) shapeable->SetTimelineOverride(groupID, 0, 0);
        return;
    }

    const ShapeablePlayableBehaviour &latest = *active.latest, *earlier = active.earlier;
    groups.insert(latest.groupID);
    // The fraction is cut off: a weight of 0.25 and an intensity of 50 give 12.5, which becomes
    // 12.
    const int intensity = engine::TruncateToInt(active.latestInput.weight * static_cast<float>(latest.intensity));
    if (earlier && earlier->groupID == latest.groupID)
    {
        const int earlierIntensity =
            engine::TruncateToInt(active.earlierInput.weight * static_cast<float>(earlier->intensity));
        // Both keys go into one call, as an override sets the keys it doesn't name to 0. Two clips
        // of intensity 100 at weights 0.25 and 0.75 give 25 and 75.
        shapeable->SetTimelineOverride(latest.groupID, earlier->keyID, earlierIntensity, latest.keyID, intensity);
        return;
    }
    // Across two groups just the later clip is applied. An earlier clip of intensity 0 has no look
    // to lose, so it brings no warning.
    if (earlier && earlier->intensity >= 1)
        VelDebug::LogWarning("Mismatching shape group IDs - cannot blend between them in Timeline");
    shapeable->SetTimelineOverride(latest.groupID, latest.keyID, intensity);
}

void ShapeableMixer::OnStop()
{
    for (const int groupID : groups)
    {
        // Groups are noted only after a Shapeable was found, so none here means that it has gone
        // since.
        ShapeGroup* group = shapeable ? shapeable->GetGroup(groupID) : nullptr;
        if (group) group->ReleaseTimelineOverride();
    }
    groups.clear();
}

} // namespace Vel
