/*
 * Rates how well the player's drag suits another track, and moves a draggable over to it. A caller
 * first compares the scores of several connections, then calls MakeConnection on the winner, which
 * must have a track, as it isn't checked again there.
 */
#include "interaction/dragging/TrackSnapConnection.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include <limits>

REGISTER_TYPE(Vel::TrackSnapConnection)

namespace Vel
{

bool TrackSnapConnection::IsValid() const
{
    return connectedTrack && connectedTrack->TypeSupportsSnapConnections() && !connectedTrack->allTrackSnapData.empty();
}

float TrackSnapConnection::EvaluateInputScore(DragMovementCalculation calculation, const Moveable_Drag& draggable,
                                              const engine::Vector3& dragForce) const
{
    if (calculation == DragMovementCalculation::DragVector)
        return IsValid() ? connectedTrack->GetForceDotProduct(dragForce, draggable) : 0;

    const PlayerInput* input = KickStarter::playerInput();
    // Infinity is the worst cursor distance, as 0 is the weakest force above, so an unusable
    // connection can't beat the current track.
    if (!IsValid() || !input) return std::numeric_limits<float>::infinity();
    return connectedTrack->GetMinDistanceToScreenPoint(input->GetMousePosition(), draggable);
}

void TrackSnapConnection::MakeConnection(Moveable_Drag& draggable) const
{
    const engine::Vector3 position = draggable.GetTransform().GetPosition();
    const TrackSnapData* nearest = nullptr;
    float leastSquared = std::numeric_limits<float>::infinity();
    // Squared distances give the same order without a root: regions 2 and 3 units away compare as
    // 4 and 9. On a tie the earlier region stays.
    for (const auto& region : connectedTrack->allTrackSnapData)
    {
        if (!region || region->isDisabled) continue;

        const float distanceSquared = (region->GetWorldPosition(*connectedTrack) - position).LengthSquared();
        if (distanceSquared >= leastSquared) continue;
        nearest = region.get();
        leastSquared = distanceSquared;
    }
    // IsValid doesn't look at disabled regions, so there may be none to snap to; the draggable
    // then stays where it is.
    if (nearest) draggable.SnapToTrack(connectedTrack, nearest->id);
}

} // namespace Vel
