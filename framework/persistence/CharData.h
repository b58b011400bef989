#pragma once
#include <string>

namespace Vel
{

struct NPCData;
struct PlayerData;

/// What every character saves. It lies in the records of players and of others, under the names that they have for it.
struct CharData
{
    bool inCustomCharState = false;
    float walkSpeed = 0, runSpeed = 0;
    std::string walkSound, runSound; ///< assets by saved name
    std::string portraitGraphic;
    std::string speechLabel;
    int displayLineID = 0; ///< line ID of the speech label

    // Its sprite
    bool lockDirection = false;
    std::string spriteDirection;
    std::string spriteDirectionData;
    bool lockScale = false;
    float spriteScale = 0;
    bool lockSorting = false;
    int sortingOrder = 0;
    std::string sortingLayer;
    std::string lockedSortingData; ///< of all its parts, while they are locked
    bool followSortingMap = false;
    int customSortingMapID = 0; ///< constant ID; 0 for the scene's own

    // Its way
    int pathID = 0; ///< constant ID of the path that it follows; 0 for none or its own
    int targetNode = 0, prevNode = 0;
    std::string pathData; ///< the nodes of its own path
    bool pathAffectY = false;
    bool isRunning = false;
    float moveSpeed = 0;
    float pathPause = 0; ///< what is left of it, at a node
    int lastPathID = 0, lastTargetNode = 0, lastPrevNode = 0;

    // Whom it follows
    int followTargetID = 0; ///< constant ID; 0 for none or the player
    bool followTargetIsPlayer = false;
    float followFrequency = 0, followDistance = 0, followDistanceMax = 0;
    float followTimer = 0; ///< until it looks for the way again
    bool followFaceWhenIdle = false, followRandomDirection = false;

    // Its body
    bool isHeadTurning = false;
    int headTargetID = 0; ///< constant ID
    float headTargetX = 0, headTargetY = 0, headTargetZ = 0;
    std::string leftHandIKState, rightHandIKState;

    explicit CharData(const NPCData& data);
    explicit CharData(const PlayerData& data);
    void CopyTo(NPCData& data) const;
    void CopyTo(PlayerData& data) const;
};

} // namespace Vel
