#include "camera/FirstPersonCamera.h"
#include "characters/FollowSortingMap.h"
#include "characters/IKLimbController.h"
#include "characters/Player.h"
#include "characters/SortingMap.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "interaction/cursor/CursorIconBase.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include "persistence/ConstantID.h"
#include "persistence/LevelStorage.h"
#include "persistence/PlayerData.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberAnimator.h"
#include "persistence/remember/RememberNPC.h"
#include "persistence/remember/RememberSceneItem.h"
#include "scripting/AssetLoader.h"

namespace Vel
{

engine::Renderer* Player::GetSortedRenderer() const
{
    engine::Renderer* renderer = spriteChild ? spriteChild->GetComponent<engine::Renderer>() : nullptr;
    return renderer ? renderer : GetComponent<engine::Renderer>();
}

// --- Into a record ---

void Player::SaveData(PlayerData& playerData)
{
    playerData.playerID = id;
    const engine::Vector3 position = GetTransform().GetPosition();
    playerData.playerLocX = position.x;
    playerData.playerLocY = position.y;
    playerData.playerLocZ = position.z;
    playerData.playerRotY = TransformRotation().ToEuler().y;

    const engine::Animator* animator = GetAnimator();
    playerData.inCustomCharState =
        charState == CharState::Custom && animator && animator->GetComponent<RememberAnimator>();
    playerData.playerWalkSpeed = walkSpeedScale;
    playerData.playerRunSpeed = runSpeedScale;
    playerData.playerRunLock = static_cast<int>(runningLocked);
    playerData.playerUpLock = upMovementLocked;
    playerData.playerDownLock = downMovementLocked;
    playerData.playerLeftlock = leftMovementLocked;
    playerData.playerRightLock = rightMovementLocked;
    playerData.playerFreeAimLock = freeAimLocked;
    playerData.playerJumpLock = jumpingLocked;

    if (animEngine) animEngine->SavePlayerData(playerData, *this);
    playerData.playerWalkSound = AssetLoader::GetAssetInstanceID(walkSound);
    playerData.playerRunSound = AssetLoader::GetAssetInstanceID(runSound);
    playerData.playerPortraitGraphic =
        AssetLoader::GetAssetInstanceID(portraitIcon ? portraitIcon->texture.Get() : nullptr);
    playerData.playerSpeechLabel = GetName(0);
    playerData.playerDisplayLineID = displayLineID;

    SaveSorting(playerData);
    SavePath(playerData);
    playerData.playerIgnoreGravity = ignoreGravity;
    playerData.playerLockHotspotHeadTurning = LockHotspotHeadTurning;
    SaveHead(playerData);
    playerData.fpCameraPitch = FirstPersonCameraComponent() ? firstPersonCamera->GetTargetTilt() : 0;
    SaveFollowing(playerData);

    playerData.leftHandIKState = leftHandIKController ? leftHandIKController->CreateSaveData() : "";
    playerData.rightHandIKState = rightHandIKController ? rightHandIKController->CreateSaveData() : "";
    playerData.attachmentPointDatas.clear();
    for (const AttachmentPoint& point : attachmentPoints)
    {
        const auto* item = point.heldObject ? point.heldObject->GetComponent<RememberSceneItem>() : nullptr;
        playerData.attachmentPointDatas.push_back({point.ID, item ? item->constantID : 0});
    }
    playerData.spriteDirectionData = spriteDirectionData().SaveData();

    const LevelStorage* storage = KickStarter::levelStorage();
    if (!IsLocalPlayer() && Owner().IsActive()) storage->SavePlayerData(*this, playerData);
}

void Player::SaveSorting(PlayerData& playerData) const
{
    playerData.playerLockDirection = lockDirection;
    playerData.playerLockScale = lockScale;
    playerData.playerLockSorting = followSortingMap && followSortingMap->lockSorting;
    playerData.playerSpriteDirection = GetSpriteDirectionToSave();
    playerData.playerSpriteScale = spriteScale;
    if (const engine::Renderer* renderer = GetSortedRenderer())
    {
        playerData.playerSortingOrder = renderer->order;
        playerData.playerSortingLayer = renderer->GetSortingLayer();
    }

    const auto* follower = Owner().GetComponentInChildren<FollowSortingMap>();
    const SortingMap* map = follower && !follower->followSortingMap ? follower->GetSortingMap() : nullptr;
    playerData.followSortingMap = follower && follower->followSortingMap;
    playerData.customSortingMapID = map ? Serializer::GetConstantID(&map->Owner(), false) : 0;
    if (map && playerData.customSortingMapID == 0)
    {
        VelDebug::LogWarning(
            "The Player's SortingMap, " + map->GetName() + ", was not saved because it has no Constant ID", this);
    }
}

void Player::SavePath(PlayerData& playerData) const
{
    playerData.ClearPathData();
    playerData.playerLockedPath = false;
    playerData.playerMoveSpeed = moveSpeed;
    if (activePath)
    {
        playerData.playerTargetNode = targetNode;
        playerData.playerPrevNode = prevNode;
        playerData.playerIsRunning = isRunning;
        playerData.playerPathAffectY = activePath->affectY;
        if (IsPathfinding()) playerData.playerPathData = Serializer::CreatePathData(*ownPath);
        else
        {
            playerData.playerActivePath = Serializer::GetConstantID(&activePath->Owner());
            playerData.playerLockedPath = lockedPath;
            playerData.playerLockedPathReversing = lockedPathCanReverse;
            playerData.playerLockedPathType = static_cast<int>(lockedPathType);
        }
    }
    if (!lastPathActivePath) return;
    playerData.lastPlayerTargetNode = lastPathTargetNode;
    playerData.lastPlayerPrevNode = lastPathPrevNode;
    playerData.lastPlayerActivePath = Serializer::GetConstantID(&lastPathActivePath->Owner());
}

void Player::SaveHead(PlayerData& playerData) const
{
    playerData.isHeadTurning = headFacing == HeadFacing::Manual && headTurnTarget;
    const engine::Vector3 offset = playerData.isHeadTurning ? headTurnTargetOffset : engine::Vector3();
    playerData.headTargetID = 0;
    playerData.headTargetX = offset.x;
    playerData.headTargetY = offset.y;
    playerData.headTargetZ = offset.z;
    if (!playerData.isHeadTurning) return;

    playerData.headTargetID = Serializer::GetConstantID(&headTurnTarget->Owner(), false);
    if (playerData.headTargetID != 0) return;
    VelDebug::LogWarning("The Player's head-turning target Transform, " + headTurnTarget->GetName() +
                             ", was not saved because it has no Constant ID",
                         this);
}

void Player::SaveFollowing(PlayerData& playerData) const
{
    int targetID = 0;
    const bool follows = !IsActivePlayer() && (followTarget || followTargetIsPlayer);
    if (follows && !followTargetIsPlayer)
    {
        targetID = Serializer::GetConstantID(&followTarget->Owner(), false);
        if (targetID == 0)
        {
            return VelDebug::LogWarning(
                "Want to save follow data for " + GetName() + " but " + followTarget->GetName() + " has no ID!", this);
        }
    }
    playerData.followTargetID = targetID;
    playerData.followTargetIsPlayer = follows && followTargetIsPlayer;
    playerData.followFrequency = follows ? followFrequency : 0;
    playerData.followDistance = follows ? followDistance : 0;
    playerData.followDistanceMax = follows ? followDistanceMax : 0;
    playerData.followFaceWhenIdle = follows && followFaceWhenIdle;
    playerData.followRandomDirection = follows && followRandomDirection;
    playerData.followAcrossScenes = follows && followTargetIsPlayer && followAcrossScenes;
}

// --- Out of a record ---

engine::Routine Player::LoadData(PlayerData& playerData)
{
    const engine::Ref<Player> self = this;
    playerData.UpdateFromTempPosition(this);
    // The record may move while this waits.
    const PlayerData data = playerData;

    LoadLocks(data);
    charState = data.inCustomCharState ? CharState::Custom : CharState::Idle;
    Teleport(data.PlayerPosition());
    SetRotation(data.playerRotY);
    SetMoveDirectionAsForward();

    walkSpeedScale = data.playerWalkSpeed;
    runSpeedScale = data.playerRunSpeed;
    if (animEngine) animEngine->LoadPlayerData(data, *this);
    LoadLooks(data);

    LoadFollowing(data);
    Halt();
    if (!data.inCustomCharState) ForceIdle();
    LoadPath(data);
    SetTilt(data.fpCameraPitch, true);
    LockHotspotHeadTurning = data.playerLockHotspotHeadTurning;
    LoadHead(data);
    ignoreGravity = data.playerIgnoreGravity;
    LoadSortingMap(data);
    if (animEngine && animEngine->IKEnabled() && leftHandIKController && rightHandIKController)
    {
        leftHandIKController->LoadData(data.leftHandIKState);
        rightHandIKController->LoadData(data.rightHandIKState);
    }

    const auto heldItems = MakeHeldItems(data);
    LevelStorage* storage = KickStarter::levelStorage();
    if (!IsLocalPlayer()) co_await storage->LoadPlayerData(self, data.playerScriptData);
    else if (engine::Animator* ownAnimator = GetAnimator()) ownAnimator->Advance(0);
    for (const auto& [pointID, item] : heldItems)
    {
        if (self && item) HoldObject(item, pointID);
    }
}

// --- What it holds ---

void Player::OnBeforeLoading(SaveFile* /*saveFile*/)
{
    for (std::size_t index = 0; index < attachmentPoints.size(); ++index)
    {
        const engine::Ref<engine::SceneObject> object = attachmentPoints[index].heldObject;
        if (object && object->GetComponent<RememberSceneItem>()) engine::DestroyNow(object);
    }
}

std::vector<std::pair<int, engine::Ref<engine::SceneObject>>> Player::MakeHeldItems(const PlayerData& playerData)
{
    std::vector<AttachmentPointData> records = playerData.attachmentPointDatas;
    if (records.empty())
        records = {{0, playerData.leftHandSceneItemConstantID}, {1, playerData.rightHandSceneItemConstantID}};

    std::vector<std::pair<int, engine::Ref<engine::SceneObject>>> items;
    for (const AttachmentPointData& record : records)
    {
        const AttachmentPoint* point = GetAttachmentPoint(record.attachmentPointID);
        // Unless a game was loaded, the player has come here with what it holds.
        if (record.heldSceneItemConstantID == 0 || !point || !point->transform || point->heldObject) continue;

        const InvItem* item = nullptr;
        for (const ScriptData& script : playerData.playerScriptData)
        {
            if (script.objectID != record.heldSceneItemConstantID) continue;
            const auto data = Serializer::LoadScriptData<SceneItemData>(script.data);
            const auto instance = data ? InvInstance::LoadData(data->invInstanceData) : nullptr;
            if (InvInstance::IsValid(instance.get())) item = instance->invItem;
        }
        if (!item || !item->linkedTemplate) continue;

        engine::SceneObject& object = engine::scenes.Instantiate(*item->linkedTemplate, &point->transform->Owner());
        object.name = item->linkedTemplate->name;
        object.transform.SetLocalPosition({});
        object.transform.SetLocalEuler({});
        ConstantID::Renumber(object, record.heldSceneItemConstantID);
        items.emplace_back(record.attachmentPointID, &object);
    }
    return items;
}

void Player::LoadLocks(const PlayerData& playerData)
{
    upMovementLocked = playerData.playerUpLock;
    downMovementLocked = playerData.playerDownLock;
    leftMovementLocked = playerData.playerLeftlock;
    rightMovementLocked = playerData.playerRightLock;
    runningLocked = static_cast<PlayerMoveLock>(playerData.playerRunLock);
    freeAimLocked = playerData.playerFreeAimLock;
    jumpingLocked = playerData.playerJumpLock;
}

void Player::LoadLooks(const PlayerData& playerData)
{
    if (!playerData.playerSpeechLabel.empty()) SetName(playerData.playerSpeechLabel, playerData.playerDisplayLineID);
    walkSound = AssetLoader::RetrieveAsset<engine::AudioClip>(walkSound, playerData.playerWalkSound);
    runSound = AssetLoader::RetrieveAsset<engine::AudioClip>(runSound, playerData.playerRunSound);
    engine::Texture* portrait = portraitIcon ? portraitIcon->texture.Get() : nullptr;
    engine::Texture* savedPortrait = AssetLoader::RetrieveAsset(portrait, playerData.playerPortraitGraphic);
    if (savedPortrait != portrait)
    {
        if (!portraitIcon) portraitIcon = std::make_shared<CursorIconBase>();
        portraitIcon->ReplaceTexture(savedPortrait);
    }

    if (!playerData.spriteDirectionData.empty()) spriteDirectionData().LoadData(playerData.spriteDirectionData);
    lockDirection = playerData.playerLockDirection;
    lockScale = playerData.playerLockScale;
    if (lockDirection)
    {
        spriteDirection = playerData.playerSpriteDirection;
        UpdateFrameFlipping(true);
    }
    if (lockScale) spriteScale = playerData.playerSpriteScale;

    if (followSortingMap) followSortingMap->lockSorting = playerData.playerLockSorting;
    engine::Renderer* renderer = GetSortedRenderer();
    if (!playerData.playerLockSorting || !renderer) return;
    renderer->order = playerData.playerSortingOrder;
    renderer->SetSortingLayer(playerData.playerSortingLayer);
}

void Player::LoadSortingMap(const PlayerData& playerData)
{
    auto* customMap =
        playerData.followSortingMap ? nullptr : ConstantID::GetComponent<SortingMap>(playerData.customSortingMapID);
    for (FollowSortingMap* follower : Owner().GetComponentsInChildren<FollowSortingMap>())
        follower->SetSortingMap(customMap);
}

void Player::LoadFollowing(const PlayerData& playerData)
{
    const auto* recorder = ConstantID::GetComponent<RememberNPC>(playerData.followTargetID);
    Char* target = recorder ? recorder->GetComponent<Char>() : nullptr;
    if (!target && (!playerData.followTargetIsPlayer || !KickStarter::player())) return StopFollowing();

    FollowAssign(target, playerData.followTargetIsPlayer, playerData.followFrequency, playerData.followDistance,
                 playerData.followDistanceMax, playerData.followFaceWhenIdle, playerData.followRandomDirection,
                 playerData.followAcrossScenes);
}

void Player::LoadPath(const PlayerData& playerData)
{
    ReleasePathLock();
    if (!LoadActivePath(playerData) && !playerData.inCustomCharState) ForceIdle();
    GoOnWalking(playerData.playerMoveSpeed);

    auto* lastPath = ConstantID::GetComponent<Paths>(playerData.lastPlayerActivePath);
    if (lastPath) SetLastPath(lastPath, playerData.lastPlayerTargetNode, playerData.lastPlayerPrevNode);
}

bool Player::LoadActivePath(const PlayerData& playerData)
{
    if (!playerData.playerPathData.empty() && ownPath)
    {
        Serializer::RestorePathData(ownPath, playerData.playerPathData);
        SetPath(ownPath, playerData.playerTargetNode, playerData.playerPrevNode, playerData.playerPathAffectY);
        isRunning = playerData.playerIsRunning;
        return true;
    }
    auto* path = ConstantID::GetComponent<Paths>(playerData.playerActivePath);
    if (!path) return false;
    if (!playerData.playerLockedPath)
    {
        SetPath(path, playerData.playerTargetNode, playerData.playerPrevNode);
        isRunning = playerData.playerIsRunning;
        return true;
    }

    path->pathType = Vel_PathType::ForwardOnly;
    SetLockedPath(path, playerData.playerLockedPathReversing, PathSnapping::SnapToStart, 0);
    if (!lockedPath) return false;

    lockedPathType = static_cast<Vel_PathType>(playerData.playerLockedPathType);
    Teleport(playerData.PlayerPosition());
    SetRotation(playerData.playerRotY);
    targetNode = playerData.playerTargetNode;
    prevNode = playerData.playerPrevNode;
    return true;
}

void Player::LoadHead(const PlayerData& playerData)
{
    auto* target = playerData.isHeadTurning ? ConstantID::GetComponent(playerData.headTargetID) : nullptr;
    if (!target) return ClearHeadTurnTarget(true);

    const engine::Vector3 offset(playerData.headTargetX, playerData.headTargetY, playerData.headTargetZ);
    SetHeadTurnTarget(&target->GetTransform(), offset, true, HeadFacing::Manual);
}

} // namespace Vel
