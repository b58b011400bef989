/*
 * Turns a character's head towards the targets of timeline clips. Each shot looks up its target by
 * name and stores it with an offset in a behaviour; the mixer combines the active behaviours in
 * each frame and hands the result to the character as an override. When no clip is active, or the
 * mixer stops, the override is released.
 */
#include "characters/animation/HeadTurnTrack.h"
#include "characters/Char.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/ActiveInputs.h"
#include "engine/timeline/TimelineDirector.h"

REGISTER_TYPE(Vel::HeadTurnTrack)
REGISTER_TYPE(Vel::HeadTurnShot)
REGISTER_TYPE(Vel::HeadTurnPlayableBehaviour)
REGISTER_TYPE(Vel::HeadTurnMixer)

namespace Vel
{

std::shared_ptr<engine::TimelineBehaviour> HeadTurnTrack::CreateMixer(engine::TimelineDirector& /*director*/)
{
    return std::make_shared<HeadTurnMixer>();
}

std::shared_ptr<engine::TimelineBehaviour> HeadTurnShot::CreateBehaviour(engine::TimelineDirector& director)
{
    auto behaviour = std::make_shared<HeadTurnPlayableBehaviour>();
    if (engine::SceneObject* target = director.FindReference(headTurnTarget))
        behaviour->headTurnTarget = &target->transform;
    behaviour->headTurnOffset = localSpaceOffset;
    return behaviour;
}

void HeadTurnMixer::ProcessFrame(const engine::TimelineFrame& frame)
{
    // Kept once found, so that OnStop, which gets no frame, can still release the override.
    if (!_character && frame.binding) _character = frame.binding->GetComponent<Char>();
    if (!_character) return;

    const ActiveInputs<HeadTurnPlayableBehaviour> active(frame);
    const HeadTurnPlayableBehaviour *latest = active.latest, *earlier = active.earlier;
    if (!latest) return _character->ReleaseTimelineHeadTurnOverride();

    engine::Vector3 offset = latest->headTurnOffset;
    // With weights of 0.75 and 0.25, offsets of 4 and 0 along an axis give 3. The target isn't
    // blended: the latest clip's is used.
    if (earlier) offset = offset * active.latestInput.weight + earlier->headTurnOffset * active.earlierInput.weight;
    _character->SetTimelineHeadTurnOverride(latest->headTurnTarget, offset, active.latestInput.weight);
}

void HeadTurnMixer::OnStop()
{
    if (_character) _character->ReleaseTimelineHeadTurnOverride();
}

} // namespace Vel
