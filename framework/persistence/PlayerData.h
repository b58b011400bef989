#pragma once
#include "engine/reflect/Reflect.h"
#include "persistence/AttachmentPointData.h"
#include "persistence/ScriptData.h"
#include "persistence/TeleportPlayerStartMethod.h"
#include <string>
#include <vector>

namespace engine
{
struct Quaternion;
struct Vector3;
} // namespace engine

namespace Vel
{

class Player;
class PlayerStart;

/// One player character in a saved game. It lives on while the player is in no open scene, and can be moved then.
struct PlayerData
{
    REFLECT_VALUE(PlayerData, playerID, currentScene, currentSceneName, previousScene, previousSceneName, openSubScenes,
                  openSubSceneNames, playerLocX, playerLocY, playerLocZ, playerRotY, playerWalkSpeed, playerRunSpeed,
                  playerIdleAnim, playerWalkAnim, playerTalkAnim, playerRunAnim, playerWalkSound, playerRunSound,
                  playerPortraitGraphic, playerSpeechLabel, playerDisplayLineID, playerTargetNode, playerPrevNode,
                  playerPathData, playerIsRunning, playerLockedPath, playerLockedPathReversing, playerLockedPathType,
                  playerActivePath, playerPathAffectY, lastPlayerTargetNode, lastPlayerPrevNode, lastPlayerActivePath,
                  playerUpLock, playerDownLock, playerLeftlock, playerRightLock, playerRunLock, playerFreeAimLock,
                  playerIgnoreGravity, playerLockDirection, playerSpriteDirection, playerLockScale, playerSpriteScale,
                  playerLockSorting, playerSortingOrder, playerSortingLayer, inventoryData, inCustomCharState,
                  playerLockHotspotHeadTurning, isHeadTurning, headTargetID, headTargetX, headTargetY, headTargetZ,
                  gameCamera, lastNavCamera, lastNavCamera2, mainCameraLocX, mainCameraLocY, mainCameraLocZ,
                  mainCameraRotX, mainCameraRotY, mainCameraRotZ, fpCameraPitch, isSplitScreen, isTopLeftSplit,
                  splitIsVertical, splitCameraID, splitAmountMain, splitAmountOther, shakeIntensity, shakeDuration,
                  shakeEffect, overlayRectX, overlayRectY, overlayRectWidth, overlayRectHeight, followSortingMap,
                  customSortingMapID, activeDocumentID, collectedDocumentData, lastOpenDocumentPagesData,
                  playerObjectivesData, followTargetID, followTargetIsPlayer, followFrequency, followDistance,
                  followDistanceMax, followFaceWhenIdle, followRandomDirection, followAcrossScenes, leftHandIKState,
                  rightHandIKState, spriteDirectionData, leftHandSceneItemConstantID, rightHandSceneItemConstantID,
                  attachmentPointDatas, playerScriptData, tempPlayerStart, tempTeleportPlayerStartMethod,
                  playerJumpLock, playerMoveSpeed, playerPathPause, followTimer, playerLockedSortingData)

    int playerID = 0;

    // Where the player is, and where it came from
    int currentScene = -1;
    std::string currentSceneName;
    int previousScene = -1;
    std::string previousSceneName;
    std::string openSubScenes; ///< numbers of the scenes that are open beside it, joined with "|"
    std::string openSubSceneNames;
    float playerLocX = 0, playerLocY = 0, playerLocZ = 0;
    float playerRotY = 0; ///< heading in degrees

    // The character
    float playerWalkSpeed = 0, playerRunSpeed = 0;
    std::string playerIdleAnim, playerWalkAnim, playerTalkAnim, playerRunAnim;
    std::string playerWalkSound, playerRunSound; ///< assets by saved name
    std::string playerPortraitGraphic;
    std::string playerSpeechLabel;
    int playerDisplayLineID = 0; ///< line ID of the speech label

    // The path that it follows
    int playerTargetNode = 0, playerPrevNode = 0;
    std::string playerPathData; ///< the nodes of its own path
    bool playerIsRunning = false;
    float playerMoveSpeed = 0; ///< it takes a moment to set out
    float playerPathPause = 0; ///< what is left of it, at a node
    bool playerLockedPath = false;
    bool playerLockedPathReversing = false;
    int playerLockedPathType = 0;
    int playerActivePath = 0; ///< constant ID; 0 for none
    bool playerPathAffectY = false;
    int lastPlayerTargetNode = 0, lastPlayerPrevNode = 0;
    int lastPlayerActivePath = 0;

    // What is locked
    bool playerUpLock = false, playerDownLock = false, playerLeftlock = false, playerRightLock = false;
    int playerRunLock = 0;
    bool playerFreeAimLock = false;
    bool playerJumpLock = false;
    bool playerIgnoreGravity = false;
    bool playerLockDirection = false;
    std::string playerSpriteDirection;
    bool playerLockScale = false;
    float playerSpriteScale = 0;
    bool playerLockSorting = false;
    int playerSortingOrder = 0;
    std::string playerSortingLayer;
    std::string playerLockedSortingData; ///< of all its parts, while they are locked

    std::string inventoryData;

    bool inCustomCharState = false;
    bool playerLockHotspotHeadTurning = false;
    bool isHeadTurning = false;
    int headTargetID = 0; ///< constant ID
    float headTargetX = 0, headTargetY = 0, headTargetZ = 0;

    // The main camera
    int gameCamera = 0; ///< constant ID; 0 for none
    int lastNavCamera = 0, lastNavCamera2 = 0;
    float mainCameraLocX = 0, mainCameraLocY = 0, mainCameraLocZ = 0;
    float mainCameraRotX = 0, mainCameraRotY = 0, mainCameraRotZ = 0;
    float fpCameraPitch = 0;
    bool isSplitScreen = false, isTopLeftSplit = false, splitIsVertical = false;
    int splitCameraID = 0;
    float splitAmountMain = 0, splitAmountOther = 0;
    float shakeIntensity = 0, shakeDuration = 0;
    int shakeEffect = 0;
    float overlayRectX = 0, overlayRectY = 0, overlayRectWidth = 0, overlayRectHeight = 0;

    bool followSortingMap = false;
    int customSortingMapID = 0; ///< constant ID; 0 for the scene's own

    int activeDocumentID = -1; ///< the one that is open; -1 for none
    std::string collectedDocumentData;
    std::string lastOpenDocumentPagesData;
    std::string playerObjectivesData;

    // Following another character
    int followTargetID = 0;
    bool followTargetIsPlayer = false;
    float followFrequency = 0, followDistance = 0, followDistanceMax = 0;
    float followTimer = 0; ///< until it looks for the way again
    bool followFaceWhenIdle = false, followRandomDirection = false, followAcrossScenes = false;

    std::string leftHandIKState, rightHandIKState;
    std::string spriteDirectionData;
    int leftHandSceneItemConstantID = 0, rightHandSceneItemConstantID = 0; ///< from older saves, only read
    std::vector<AttachmentPointData> attachmentPointDatas;
    std::vector<ScriptData> playerScriptData; ///< the recorders on the player's object

    // A start that waits until the player's object exists
    int tempPlayerStart = 0; ///< constant ID of the start, -1 when the method chooses it, 0 for none
    TeleportPlayerStartMethod tempTeleportPlayerStartMethod = TeleportPlayerStartMethod::SceneDefault;

    /// The scene that was the current one becomes the previous one.
    void UpdateCurrentAndShiftPrevious(int newSceneIndex);
    void UpdateCurrentAndShiftPrevious(const std::string& newSceneName);

    void UpdatePosition(int newSceneIndex, TeleportPlayerStartMethod method, int playerStartID);
    void UpdatePosition(const std::string& newSceneName, TeleportPlayerStartMethod method, int playerStartID);
    /// Into the open scene.
    void UpdatePosition(TeleportPlayerStartMethod method, const PlayerStart* playerStart);
    void OnUpdatePosition(bool inScene, TeleportPlayerStartMethod method, int playerStartID);
    void UpdatePositionFromPlayerStart(const PlayerStart* playerStart);
    /// Takes the start that was waiting for the player's object.
    void UpdateFromTempPosition(const Player* sceneInstance);
    void CopyPosition(const PlayerData& other);
    void ClearPathData();

    engine::Vector3 PlayerPosition() const;
    engine::Quaternion PlayerRotation() const;
};

} // namespace Vel
