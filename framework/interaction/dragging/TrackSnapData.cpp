/*
 * Describes a stretch of a track by its middle and half-width, and lets a draggable glide to it or
 * leave through it for another track. The distance and region tests work in track values, while
 * choosing a connection compares drag forces or screen distances, depending on the current track's
 * calculation.
 */
#include "interaction/dragging/TrackSnapData.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"
#include "interaction/dragging/DragTrack.h"
#include "interaction/dragging/Moveable_Drag.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Cutscene.h"
#include <limits>

REGISTER_TYPE(Vel::TrackSnapData)

namespace Vel
{

// `id` starts at its default of 0 and rises until it is free, so gaps are filled: with 0, 1 and 3
// taken it becomes 2.
TrackSnapData::TrackSnapData(float positionAlong, const std::vector<int>& idArray) : positionAlong(positionAlong)
{
    while (std::ranges::find(idArray, id) != idArray.end())
        ++id;
}

engine::Vector3 TrackSnapData::GetWorldPosition(const DragTrack& track) const
{
    return track.GetGizmoPosition(positionAlong);
}

float TrackSnapData::GetDistanceFrom(float trackValue) const
{
    // With the middle at 0.5 and a width of 0.1, a value of 0.55 gives -0.05, while 0.7 gives
    // infinity. Unlike IsWithinRegion, this ignores `isDisabled`.
    const float distance = positionAlong - trackValue;
    return std::abs(distance) <= width ? distance : std::numeric_limits<float>::infinity();
}

bool TrackSnapData::IsWithinRegion(float trackValue) const
{
    return !isDisabled && std::abs(positionAlong - trackValue) <= width;
}

void TrackSnapData::MoveTo(Moveable_Drag& draggable, float speed) const
{
    draggable.AutoMoveAlongTrack(positionAlong, speed, true, engine::Layers::MaskOf(0), id);
}

void TrackSnapData::RunSnapCutscene(ActionListSource source) const
{
    // The source decides alone: a reference of the other kind isn't used as a fallback, even if
    // this one is unset.
    if (source == ActionListSource::AssetFile && actionListAssetOnSnap) actionListAssetOnSnap->Interact();
    if (source == ActionListSource::InScene && cutsceneOnSnap) cutsceneOnSnap->Interact();
}

void TrackSnapData::EvaluateConnectionPoints(const DragTrack& track, Moveable_Drag& draggable,
                                             const engine::Vector3& dragForce) const
{
    if (connections.empty() || isDisabled || !draggable.track) return;

    const DragMovementCalculation calculation = draggable.track->dragMovementCalculation;
    const bool followsCursor = calculation == DragMovementCalculation::CursorPosition;
    float bestScore = 0;
    if (followsCursor)
    {
        const PlayerInput* input = KickStarter::playerInput();
        const engine::Camera* camera = KickStarter::CameraMain();
        if (!input || !camera) return;

        const engine::Vector2 cursor = input->GetMousePosition();
        const engine::Vector2 place(camera->WorldToScreen(draggable.GetTransform().GetPosition()));
        // With the cursor practically on the object, the distances say nothing about where the
        // player wants to go, so it keeps its track.
        if (Distance(place, cursor) < 0.05f) return;
        // The current track sets the mark to beat, so the draggable changes only for a better fit.
        bestScore = draggable.track->GetMinDistanceToScreenPoint(cursor, draggable);
    }
    else bestScore = draggable.track->GetForceDotProduct(dragForce, draggable);

    const TrackSnapConnection* best = nullptr;
    float strongest = std::abs(bestScore);
    for (const TrackSnapConnection& connection : connections)
    {
        const float score = connection.EvaluateInputScore(calculation, draggable, dragForce);
        const float strength = std::abs(score);
        // For a force the size counts before the sign. Against a current score of -0.4, a
        // connection with 0.3 loses, -0.6 wins, and 0.4 wins the tie because it is positive.
        const bool isBetter =
            followsCursor ? score < bestScore : strength > strongest || (strength == strongest && score > bestScore);
        if (!isBetter) continue;

        best = &connection;
        bestScore = score;
        if (!followsCursor) strongest = strength;
    }
    // The draggable must still be on the track that this region was evaluated for, or a region of
    // some other track could carry it off.
    if (best && strongest > 0 && draggable.track == &track) best->MakeConnection(draggable);
}

} // namespace Vel
