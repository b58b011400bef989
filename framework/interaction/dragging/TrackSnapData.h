#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "interaction/dragging/TrackSnapConnection.h"
#include "scripting/ActionListSource.h"
#include <vector>

namespace engine
{
class AudioClip;
}

namespace Vel
{

class ActionListAsset;
class Cutscene;

/// A region of a track to whose middle draggables glide when they are let go.
class TrackSnapData : public engine::Object
{
    REFLECT(TrackSnapData, engine::Object, isDisabled, positionAlong, width, id, connections, cutsceneOnSnap,
            soundOnEnter, actionListAssetOnSnap)

public:
    bool isDisabled = false;
    float positionAlong = 0; ///< of its middle, as a value of the track
    float width = 0.1f;      ///< from the middle to each side
    int id = 0;              ///< unique within the track
    std::vector<TrackSnapConnection> connections;
    engine::Ref<Cutscene> cutsceneOnSnap;
    engine::Ref<engine::AudioClip> soundOnEnter;
    engine::Ref<ActionListAsset> actionListAssetOnSnap;

    TrackSnapData() = default;
    /// With an ID that is none of these.
    TrackSnapData(float positionAlong, const std::vector<int>& idArray);

    bool IsEnabled() const { return !isDisabled; }
    void SetEnabled(bool isEnabled) { isDisabled = !isEnabled; }

    engine::Vector3 GetWorldPosition(const DragTrack& track) const;
    /// Negative when the middle lies below the value; endless outside the region.
    float GetDistanceFrom(float trackValue) const;
    bool IsWithinRegion(float trackValue) const;

    void MoveTo(Moveable_Drag& draggable, float speed) const;
    void RunSnapCutscene(ActionListSource source) const;
    /// Hands the draggable over to the connected track that the player's drag fits better, if there is one.
    void EvaluateConnectionPoints(const DragTrack& track, Moveable_Drag& draggable,
                                  const engine::Vector3& dragForce) const;
};

} // namespace Vel
