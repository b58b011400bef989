#pragma once
#include "actions/character/ActionCharMove.h"
#include "engine/math/Vector3.h"
#include "navigation/PathSpeed.h"
#include <optional>

namespace Vel
{

class Marker;

/// Sends a character to a place.
class ActionCharPathFind : public Action
{
public:
    enum class OnReachTimeLimit
    {
        TeleportToDestination,
        StopMoving
    };

private:
    REFLECT(ActionCharPathFind, Action, charToMove, charToMoveID, charToMoveParameterID, isPlayer, playerID,
            playerParameterID, marker, markerID, markerParameterID, speed, pathFind, doFloat, positionOffset,
            positionOffsetParameterID, movePathNode, nodeIndex, nodeIndexParameterID, minDistance, doTimeLimit, maxTime,
            maxTimeParameterID, onReachTimeLimit, faceAfter)
    NEEDS(charToMove)
    STEP(Character, "Move to point",
         "Moves a character to a given Marker object. By default, the character will attempt to pathfind their way to "
         "the marker, but can optionally just move in a straight line.")

public:
    engine::Ref<Char> charToMove;
    int charToMoveID = 0;
    int charToMoveParameterID = -1;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    int playerParameterID = -1;

    engine::Ref<Marker> marker;
    int markerID = 0;
    int markerParameterID = -1; ///< may also name a hotspot, for the marker where one stands to use it
    engine::Vector3 positionOffset;
    int positionOffsetParameterID = -1;
    MovePathNode movePathNode = MovePathNode::First; ///< of a path that the marker carries
    int nodeIndex = 0;
    int nodeIndexParameterID = -1;

    PathSpeed speed = PathSpeed::Walk;
    bool pathFind = true;   ///< rather than straight on
    bool doFloat = false;   ///< straight on, it may leave the ground
    float minDistance = 0;  ///< stops so far away
    bool faceAfter = false; ///< turns where the marker does

    bool doTimeLimit = false;
    float maxTime = 10; ///< seconds
    int maxTimeParameterID = -1;
    OnReachTimeLimit onReachTimeLimit = OnReachTimeLimit::TeleportToDestination;

    static std::shared_ptr<ActionCharPathFind> CreateNew(Char* charToMove, Marker* marker,
                                                         PathSpeed pathSpeed = PathSpeed::Walk,
                                                         bool usePathfinding = true, bool waitUntilFinish = true,
                                                         bool turnToFaceAfter = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    float SkippedTime() const override { return willWait ? wayTime : 0; }

private:
    engine::Ref<Char> runtimeChar;
    engine::Ref<Marker> runtimeMarker;
    engine::Vector3 target; ///< of this run
    engine::Vector3 wayEnd; ///< of the way that this run has begun
    float currentTimer = 0; ///< what is left of the time
    float wayTime = 0;      ///< seconds that the whole way takes
    bool isFacingAfter = false;

    Marker* FindMarker(const ActionParameters& parameters) const;
    engine::Vector3 GetPlaceOfMarker() const;
    /// None when there is nothing to go to.
    std::optional<engine::Vector3> GetPathPosition() const;
    /// As near to the target as it shall come.
    void Move();
    /// Where a straight way comes so near to the target; none when it doesn't.
    std::optional<engine::Vector3> FindNearPlace(const engine::Vector3& from, const engine::Vector3& to) const;
    /// Whether there is still a way to go.
    bool GoesOn();
    bool HasMetMarker() const;
    bool IsTurningAfter();
};
ENUM_NAMES(ActionCharPathFind::OnReachTimeLimit, TeleportToDestination, StopMoving)

} // namespace Vel
