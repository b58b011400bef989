/*
 * Declares a step that sets one character on the trail of another, or ends that. Each of the two
 * can be given as a reference, an ID, a parameter or a player, and binding boils these down to the
 * two runtime references, which the run then uses. The distances, the interval and the other
 * options count only when following starts.
 */
#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

class Char;
class NPC;

/// Makes a character follow another one, or no longer.
class ActionCharFollow : public Action
{
public:
    enum class FollowType
    {
        StartFollowing,
        StopFollowing
    };

private:
    REFLECT(ActionCharFollow, Action, npcToMove, npcToMoveID, npcToMoveParameterID, movePlayer, movePlayerID,
            charToFollow, charToFollowID, charToFollowParameterID, followPlayer, followPlayerID, followType,
            followDistance, followDistanceMax, updateFrequency, randomDirection, faceWhenIdle, followAcrossScenes)
    STEP(Character, "NPC follow",
         "Makes an NPC follow another Character, whether it be a fellow NPC or the Player. If they exceed a maximum "
         "distance from their target, they will run towards them.")

public:
    engine::Ref<NPC> npcToMove;
    int npcToMoveID = 0;
    // Serves for the player to move as well, if `movePlayer` applies.
    int npcToMoveParameterID = -1;
    bool movePlayer = false; ///< where players can be switched, one who isn't active may follow
    int movePlayerID = -1;

    engine::Ref<Char> charToFollow;
    int charToFollowID = 0;
    int charToFollowParameterID = -1;
    bool followPlayer = false;
    int followPlayerID = -1; ///< -1 for the active one

    FollowType followType = FollowType::StartFollowing;
    // With the defaults, a follower 1 away from its target stands, and one 5 away runs.
    float followDistance = 2;    ///< nearer, it stands
    float followDistanceMax = 4; ///< further away, it runs
    float updateFrequency = 2;   ///< seconds between two searches for the way
    bool randomDirection = false;
    bool faceWhenIdle = false;
    // `CreateNew_Start` has no argument for it, so a step made there keeps false unless the caller
    // sets it.
    bool followAcrossScenes = false;

    static std::shared_ptr<ActionCharFollow> CreateNew_Start(NPC* npcToMove, Char* characterToFollow,
                                                             float minimumDistance, float maximumDistance,
                                                             float updateFrequency = 2, bool randomisePosition = false,
                                                             bool faceCharacterWhenIdle = false);
    static std::shared_ptr<ActionCharFollow> CreateNew_Stop(NPC* npcToMove);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // Emptied while binding if the follower would be the active player or its own target.
    engine::Ref<NPC> runtimeNpcToMove;
    engine::Ref<Char> runtimeCharToFollow;
};
ENUM_NAMES(ActionCharFollow::FollowType, StartFollowing, StopFollowing)

} // namespace Vel
