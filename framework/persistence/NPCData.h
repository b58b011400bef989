#pragma once
#include "persistence/RememberData.h"
#include <string>

namespace Vel
{

/// A character that isn't a player, as scenes remember it.
struct NPCData : RememberData
{
    REFLECT_RECORD(NPCData, RememberData, isOn, LocX, LocY, LocZ, RotX, RotY, RotZ, ScaleX, ScaleY, ScaleZ, idleAnim,
                   walkAnim, talkAnim, runAnim, walkSound, runSound, portraitGraphic, walkSpeed, runSpeed,
                   lockDirection, spriteDirection, lockScale, spriteScale, lockSorting, sortingOrder, sortingLayer,
                   pathID, targetNode, prevNode, pathData, isRunning, pathAffectY, lastPathID, lastTargetNode,
                   lastPrevNode, followTargetID, followTargetIsPlayer, followFrequency, followDistance,
                   followDistanceMax, followFaceWhenIdle, followRandomDirection, inCustomCharState, isHeadTurning,
                   headTargetID, headTargetX, headTargetY, headTargetZ, followSortingMap, customSortingMapID,
                   speechLabel, displayLineID, leftHandIKState, rightHandIKState, spriteDirectionData, moveSpeed,
                   pathPause, followTimer, lockedSortingData)

    bool isOn = false; ///< its own hotspot is on
    float LocX = 0, LocY = 0, LocZ = 0;
    float RotX = 0, RotY = 0, RotZ = 0; ///< degrees
    float ScaleX = 0, ScaleY = 0, ScaleZ = 0;
    std::string idleAnim, walkAnim, talkAnim, runAnim; ///< as its animation engine knows them
    std::string walkSound, runSound;                   ///< assets by saved name
    std::string portraitGraphic;
    float walkSpeed = 0, runSpeed = 0;
    bool lockDirection = false;
    std::string spriteDirection;
    bool lockScale = false;
    float spriteScale = 0;
    bool lockSorting = false;
    int sortingOrder = 0;
    std::string sortingLayer;
    std::string lockedSortingData; ///< of all its parts, while they are locked
    int pathID = 0;                ///< constant ID of the path that it follows; 0 for none or its own
    int targetNode = 0, prevNode = 0;
    std::string pathData; ///< the nodes of its own path
    bool isRunning = false;
    float moveSpeed = 0;
    float pathPause = 0; ///< what is left of it, at a node
    bool pathAffectY = false;
    int lastPathID = 0, lastTargetNode = 0, lastPrevNode = 0;
    int followTargetID = 0; ///< constant ID; 0 for none or the player
    bool followTargetIsPlayer = false;
    float followFrequency = 0, followDistance = 0, followDistanceMax = 0;
    float followTimer = 0; ///< until it looks for the way again
    bool followFaceWhenIdle = false, followRandomDirection = false;
    bool inCustomCharState = false;
    bool isHeadTurning = false;
    int headTargetID = 0; ///< constant ID
    float headTargetX = 0, headTargetY = 0, headTargetZ = 0;
    bool followSortingMap = false;
    int customSortingMapID = 0; ///< constant ID; 0 for the scene's own
    std::string speechLabel;
    int displayLineID = 0; ///< line ID of the speech label
    std::string leftHandIKState, rightHandIKState;
    std::string spriteDirectionData;
};

} // namespace Vel
