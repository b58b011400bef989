#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Routine.h"
#include "navigation/PathSpeed.h"
#include "navigation/Vel_PathType.h"
#include <optional>
#include <vector>

namespace Vel
{

class ActionList;
class ActionListAsset;
class Char;
class Cutscene;
class Paths;

/// The way of a character: where on its path it is, what it waits for there, and which path was interrupted. It says
/// where to go, and whether the character has arrived, whoever moves it.
class CharPath
{
public:
    explicit CharPath(Char& character) : character(character) {}

    engine::Ref<Paths> own; ///< takes up the ways that the character finds
    int targetNode = 0;
    int prevNode = 0;

    // Of a player who is locked to a path
    Vel_PathType lockedType = Vel_PathType::Loop; ///< that the path had before
    int lockedEnd = -1;                           ///< where it stays at the end; -1 elsewhere
    bool isLocked = false;                        ///< until it is sent on another way

    // --- Setting out ---

    void MoveToPoint(const engine::Vector3& point, bool run, bool usePathfinding);
    void MoveAlongPoints(const std::vector<engine::Vector3>& points, bool run, bool allowUpdating);
    void Follow(Paths* path);
    void Follow(Paths* path, PathSpeed speed);
    void Follow(Paths* path, PathSpeed speed, int newTargetNode, int newPrevNode);
    void LockTo(Paths& path, int newTargetNode, int newPrevNode);
    /// Nothing of it is left, but what `Remember` keeps.
    void Clear();
    /// It has come here by another way than its own.
    void SetOutFromHere();
    /// It was put here, wherever that is.
    void BeginAnywhere();

    // --- On the way ---

    void Update();
    /// Heads for the target node.
    void Steer();
    /// Once a frame, when whatever else moves the body has moved it: it goes along the edge of the ground, not over it.
    void StayOnGround();
    /// Whether it is at its target node, or has just gone past it.
    bool HasArrived() const;
    /// Goes on to the next node, or ends the path.
    void ReachNode();
    /// Whether it passes the target node without a stop, and exactly: a way that it has found leads closely around
    /// corners.
    bool IsLedAroundCorner() const;
    bool WillStopAtNextNode() const;
    engine::Vector3 GetTargetPosition(bool wantFinalDestination) const;

    // --- Waiting at a node ---

    bool IsPaused() const { return isPaused; }
    void Pause(float time);
    /// One of the two lists runs after that time.
    void Pause(float time, engine::Ref<Cutscene> cutscene, engine::Ref<ActionListAsset> asset);
    /// In seconds, without a list.
    float GetPauseLeft() const;

    // --- The path that was interrupted ---

    engine::Ref<Paths> last;
    int lastTargetNode = 0;
    int lastPrevNode = 0;

    /// Unless it is one that the character has found.
    void Remember();
    void ResumeLast();

    // --- A better way ---

    void Recalculate();
    void StopUpdating() { updateTime = 0; }
    /// The character isn't any longer on the straight line to its node.
    void LeaveLine() { hasLeftLine = true; }

    // --- Turning first ---

    bool IsTurningFirst();

private:
    Char& character;
    engine::Vector3 legStart;                 ///< where it set out for the target node
    std::optional<engine::Vector3> lastPlace; ///< in the last frame, if it was on its way then
    bool isPaused = false;
    double pauseEnd = 0;              ///< in game time
    engine::Ref<ActionList> nodeList; ///< that it waits for
    float updateTime = 0;             ///< until the next search; none when 0, -1 when it goes straight on
    bool hasLeftLine = false;
    bool isTurningFirst = false;

    bool HasTarget() const;
    void GoOn(bool justResumed);
    void EndPause();
    void StopAtNode();
    engine::Routine RunNodeList(float delay, engine::Ref<Cutscene> cutscene, engine::Ref<ActionListAsset> asset);
    void FindWayBack();
    bool CanTurnFirst() const;
    void TurnFirst();
};

} // namespace Vel
