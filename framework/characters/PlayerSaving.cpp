/*
 * Copies a player's state into a PlayerData record and back, together with the objects it holds.
 * SaveData stores a number for what each attachment point holds and, for an active player who
 * isn't local, the transform data of copies made from templates. LoadData restores the locks, the
 * place, the animation and the path, makes missing held objects with MakeHeldItems, waits for the
 * LevelStorage to go through the script data and only then puts them in hand. OnBeforeLoading
 * removes held scene items beforehand, since a point that still holds something is passed over.
 */
#include "camera/FirstPersonCamera.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "kernel/KickStarter.h"
#include "navigation/Paths.h"
#include "persistence/CharData.h"
#include "persistence/ConstantID.h"
#include "persistence/LevelStorage.h"
#include "persistence/PlayerData.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberSceneItem.h"
#include "persistence/remember/RememberTransform.h"
#include "scripting/AssetLoader.h"

namespace Vel
{

/// By which the object can be made again elsewhere; 0 when it can't, or when somebody else has it by now.
static int GetNumberOfHeld(const engine::SceneObject* object, const engine::SceneObject& holder)
{
    if (!object || !object->IsChildOf(holder)) return 0;
    if (const auto* item = object->GetComponent<RememberSceneItem>()) return item->constantID;

    const auto* remember = object->GetComponent<RememberTransform>();
    return remember && remember->saveParent && remember->saveScenePresence ? remember->constantID : 0;
}

/// A copy's number doesn't tell of which template it is, and no scene remembers that for who is sent away.
static void RecordHeldCopy(const engine::SceneObject& object, PlayerData& playerData)
{
    const auto* remember = object.GetComponent<RememberTransform>();
    if (!remember || remember->linkedTemplateID == 0) return;

    TransformData data = remember->SaveTransformData();
    // The saved rotation is replaced by the one relative to the hand, because MakeHeldItems puts
    // these three values back as local angles.
    const engine::Vector3 inHand = object.transform.GetLocalEuler();
    data.RotX = inHand.x, data.RotY = inHand.y, data.RotZ = inHand.z;
    playerData.playerScriptData.push_back({data.objectID, Serializer::SaveScriptData(data)});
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

    CharData shared(playerData);
    SaveShared(shared);
    shared.CopyTo(playerData);
    // A template, from whose record a player begins, has none yet.
    if (const AnimEngine* engine = GetAnimEngine()) engine->SavePlayerData(playerData, *this);

    // Without a locked path these fields become false and 0, so a record that is used again keeps
    // nothing of an earlier lock.
    const bool isLocked = FollowsPathOfLock();
    playerData.playerLockedPath = isLocked;
    playerData.playerLockedPathReversing = isLocked && lockedPathCanReverse;
    playerData.playerLockedPathType = isLocked ? static_cast<int>(way.lockedType) : 0;
    playerData.followAcrossScenes = playerData.followTargetIsPlayer && followAcrossScenes;

    playerData.playerRunLock = static_cast<int>(runningLocked);
    playerData.playerUpLock = upMovementLocked;
    playerData.playerDownLock = downMovementLocked;
    playerData.playerLeftlock = leftMovementLocked;
    playerData.playerRightLock = rightMovementLocked;
    playerData.playerFreeAimLock = freeAimLocked;
    playerData.playerJumpLock = jumpingLocked;
    playerData.playerIgnoreGravity = ignoreGravity;
    playerData.playerLockHotspotHeadTurning = LockHotspotHeadTurning;
    playerData.fpCameraPitch = FirstPersonCameraComponent() ? firstPersonCamera->GetTargetTilt() : 0;

    // Saving into the same record again would otherwise pile up entries. A point that holds
    // nothing still gets one, with the number 0.
    playerData.attachmentPointDatas.clear();
    for (const AttachmentPoint& point : attachmentPoints)
        playerData.attachmentPointDatas.push_back({point.ID, GetNumberOfHeld(point.heldObject, Owner())});

    const LevelStorage* storage = KickStarter::levelStorage();
    // For a local or inactive player the record ends here, with the numbers of held objects but
    // without script data from the storage. LoadData likewise asks the storage only for players
    // who aren't local.
    if (IsLocalPlayer() || !Owner().IsActive()) return;

    storage->SavePlayerData(*this, playerData);
    for (const AttachmentPoint& point : attachmentPoints)
    {
        if (GetNumberOfHeld(point.heldObject, Owner()) != 0) RecordHeldCopy(*point.heldObject, playerData);
    }
}

// --- Out of a record ---

engine::Routine Player::LoadData(PlayerData& playerData)
{
    // Tested again after the wait below, during which the player may be destroyed.
    const engine::Ref<Player> self = this;
    // Has to come before the copy is taken, or data would lack what this changes in the record.
    playerData.UpdateFromTempPosition(this);
    // The record may move while this waits.
    const PlayerData data = playerData;

    LoadLocks(data);
    Teleport(data.PlayerPosition());
    SetRotation(data.playerRotY);
    if (AnimEngine* engine = GetAnimEngine()) engine->LoadPlayerData(data, *this);

    LoadShared(CharData(data));
    // LocalPlayerID gives -2 for scene index 0 and lower numbers for later scenes, so the test of
    // the ID keeps a scene's own player from following into others.
    followAcrossScenes = data.followAcrossScenes && followTargetIsPlayer && id >= -1;
    if (data.playerLockedPath) LoadPathLock(data);
    SetTilt(data.fpCameraPitch, true);
    LockHotspotHeadTurning = data.playerLockHotspotHeadTurning;
    ignoreGravity = data.playerIgnoreGravity;

    // Made before the wait, so that the objects already bear their recorded numbers when the
    // storage goes through the script data.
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
        // Only objects with RememberSceneItem go. One that is saved through RememberTransform
        // alone stays in the hand, and MakeHeldItems then leaves its point as it is.
        if (object && object->GetComponent<RememberSceneItem>()) engine::DestroyNow(object);
    }
}

/// The template of what isn't in the scene, from which the player would take it.
static const engine::SceneObject* FindAbsent(int constantID, int linkedTemplateID)
{
    if (ConstantID::GetComponent(constantID)) return nullptr;

    // A copy numbered 5012 whose linked template is 77 is looked for as 77; if the link is 0, it
    // is looked for under its own 5012.
    const int wantedID = linkedTemplateID != 0 ? linkedTemplateID : constantID;
    for (const engine::SceneObject* original : AssetLoader::GetSaveableTemplates())
    {
        const auto* remember = original->GetComponent<RememberTransform>();
        if (remember && remember->constantID == wantedID) return original;
    }
    return nullptr;
}

// Gives back the new objects with the IDs of their points. They are already children of the
// point's transform, but the player doesn't hold them until LoadData calls HoldObject.
std::vector<std::pair<int, engine::Ref<engine::SceneObject>>> Player::MakeHeldItems(const PlayerData& playerData)
{
    std::vector<AttachmentPointData> records = playerData.attachmentPointDatas;
    // A record without entries for points falls back on its two hand fields, which serve as points
    // 0 and 1.
    if (records.empty())
        records = {{0, playerData.leftHandSceneItemConstantID}, {1, playerData.rightHandSceneItemConstantID}};

    std::vector<std::pair<int, engine::Ref<engine::SceneObject>>> items;
    for (const AttachmentPointData& record : records)
    {
        const AttachmentPoint* point = GetAttachmentPoint(record.attachmentPointID);
        // Unless a game was loaded, the player has come here with what it holds.
        if (record.heldSceneItemConstantID == 0 || !point || !point->transform || point->heldObject) continue;

        const InvItem* item = nullptr;
        std::optional<TransformData> copy;
        // Several scripts can bear the object's number: the first transform data found is kept,
        // while the last valid inventory instance decides the item.
        for (const ScriptData& script : playerData.playerScriptData)
        {
            if (script.objectID != record.heldSceneItemConstantID) continue;
            if (!copy) copy = Serializer::LoadScriptData<TransformData>(script.data);
            const auto data = Serializer::LoadScriptData<SceneItemData>(script.data);
            const auto instance = data ? InvInstance::LoadData(data->invInstanceData) : nullptr;
            if (InvInstance::IsValid(instance.get())) item = instance->invItem;
        }
        // The template linked to an inventory item goes before the search by number, so
        // FindAbsent's test for an object already in the scene applies only without an item.
        const engine::SceneObject* original =
            item ? item->linkedTemplate.Get()
                 : FindAbsent(record.heldSceneItemConstantID, copy ? copy->linkedTemplateID : 0);
        if (!original) continue;

        engine::SceneObject& object = engine::scenes.Instantiate(*original, &point->transform->Owner());
        object.name = original->name;
        object.transform.SetLocalPosition({});
        object.transform.SetLocalEuler(copy ? engine::Vector3(copy->RotX, copy->RotY, copy->RotZ) : engine::Vector3());
        if (copy) object.transform.SetLocalScale({copy->ScaleX, copy->ScaleY, copy->ScaleZ});
        // The recorded number is also the objectID of the object's script data, so the two belong
        // together again.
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
    // The lock is saved as a plain number, so the values of PlayerMoveLock must keep their order
    // or saved locks change their meaning.
    runningLocked = static_cast<PlayerMoveLock>(playerData.playerRunLock);
    freeAimLocked = playerData.playerFreeAimLock;
    jumpingLocked = playerData.playerJumpLock;
}

void Player::LoadPathLock(const PlayerData& playerData)
{
    Paths* path = activePath;
    if (!path || IsPathfinding()) return;

    // The lock is taken with a path that runs forward only; the recorded type goes into
    // way.lockedType once the lock has succeeded.
    path->pathType = Vel_PathType::ForwardOnly;
    SetLockedPath(path, playerData.playerLockedPathReversing, PathSnapping::SnapToStart, 0);
    if (!lockedPath) return;

    way.lockedType = static_cast<Vel_PathType>(playerData.playerLockedPathType);
    // Taking the lock snaps the player to the start of the path, so the recorded place and
    // rotation are set a second time. The nodes follow before GoOnWalking, which continues from
    // them.
    Teleport(playerData.PlayerPosition());
    SetRotation(playerData.playerRotY);
    way.targetNode = playerData.playerTargetNode;
    way.prevNode = playerData.playerPrevNode;
    GoOnWalking(CharData(playerData));
}

} // namespace Vel
