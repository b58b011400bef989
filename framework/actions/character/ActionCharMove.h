/*
 * Declares a step that starts a character on a path, resumes its last one or stops it. Binding
 * turns the public fields into `runtimeChar` and `runtimeMovePath`, which running and skipping
 * share. Both go through the same helpers, so a skipped step picks its start and sets the path as
 * a run does. Only a path with an end can be waited for, or finished on skipping.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

class Char;
class Paths;

/// Where on a path a character begins.
enum class MovePathNode
{
    First,
    Random,
    Specific,
    // Measured from where the character is when the start is chosen.
    Closest
};
ENUM_NAMES(MovePathNode, First, Random, Specific, Closest)

/// Sends a character along a path, or stops it.
class ActionCharMove : public Action
{
public:
    enum class MovePathMethod
    {
        MoveOnNewPath,
        StopMoving,
        ResumeLastSetPath
    };

private:
    REFLECT(ActionCharMove, Action, charToMove, charToMoveID, charToMoveParameterID, isPlayer, playerID,
            playerParameterID, movePath, movePathID, movePathParameterID, movePathMethod, movePathNode, nodeIndex,
            nodeIndexParameterID, doTeleport, stopInstantly, startRandom)
    NEEDS(charToMove)
    STEP(Character, "Move along path",
         "Moves the Character along a pre-determined path. Will adhere to the speed setting selected in the relevant "
         "Paths object. Can also be used to stop a character from moving, or resume moving along a path if it was "
         "previously stopped.")

public:
    engine::Ref<Char> charToMove;
    int charToMoveID = 0;
    int charToMoveParameterID = -1;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    int playerParameterID = -1;

    engine::Ref<Paths> movePath;
    int movePathID = 0;
    int movePathParameterID = -1;
    MovePathMethod movePathMethod = MovePathMethod::MoveOnNewPath;
    MovePathNode movePathNode = MovePathNode::First;
    // Used by `Specific` alone and clamped to the path: 9 means node 4 if there are 5 nodes.
    int nodeIndex = 0;
    int nodeIndexParameterID = -1;
    bool doTeleport = false; ///< begins at the node, rather than going there
    bool stopInstantly = false;
    bool startRandom = false; ///< of older data; see `movePathNode`

    using Pointer = std::shared_ptr<ActionCharMove>;
    static Pointer CreateNew_NewPath(Char* characterToMove, Paths* pathToFollow, bool teleportToStart = false);
    static Pointer CreateNew_ResumeLastPath(Char* characterToMove);
    static Pointer CreateNew_StopMoving(Char* characterToStop, bool stopInstantly = false);

    void AssignValues(const ActionParameters& parameters) override;
    void Upgrade() override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    // A step that doesn't wait, or whose path has no end, reports no time.
    float SkippedTime() const override { return willWait && IsLinear() ? wayTime : 0; }

private:
    engine::Ref<Char> runtimeChar;
    // When resuming, replaced by the last path that the character was on.
    engine::Ref<Paths> runtimeMovePath;
    float wayTime = 0; ///< seconds that the whole way takes

    static Pointer Create(Char* character, MovePathMethod method);
    void StopMoving();
    void ResumeLastPath();
    /// Whether it ever comes to an end.
    bool IsLinear() const;
    int GetStartNode() const;
    // This and `PlaceAt` need a path with nodes and an index within it, as `GetStartNode` gives.
    void MoveFrom(int node);
    void PlaceAt(int node);
    void GoToEnd();
    void ReachNode(int node) const;
};
ENUM_NAMES(ActionCharMove::MovePathMethod, MoveOnNewPath, StopMoving, ResumeLastSetPath)

} // namespace Vel
