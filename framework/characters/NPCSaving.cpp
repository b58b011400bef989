// What is saved of every character
#include "characters/FollowSortingMap.h"
#include "characters/IKLimbController.h"
#include "characters/NPC.h"
#include "characters/SortingMap.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Angles.h"
#include "engine/scene/SceneObject.h"
#include "interaction/cursor/CursorIconBase.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include "persistence/CharData.h"
#include "persistence/NPCData.h"
#include "persistence/Serializer.h"
#include "persistence/remember/RememberAnimator.h"
#include "persistence/remember/RememberNPC.h"
#include "scripting/AssetLoader.h"

namespace Vel
{

namespace
{

/// On the child that carries the sprite, else on the character itself.
template <class T>
T* FindOnSprite(const Char& character)
{
    // Falls back to the character when there is no sprite child, and also when the child lacks the
    // component.
    T* found = character.spriteChild ? character.spriteChild->GetComponent<T>() : nullptr;
    return found ? found : character.GetComponent<T>();
}

// The callers take 0 as having no number, and so as something that can't be found again on
// loading.
int FindNumber(const engine::Component& component)
{
    return Serializer::GetConstantID(&component.Owner(), false);
}

} // namespace

// --- The record of an NPC ---

void NPC::SaveData(NPCData& data)
{
    const engine::Vector3 angles = TransformRotation().ToEuler();
    data.RotX = engine::NormalizeAngle(angles.x);
    data.RotY = engine::NormalizeAngle(angles.y);
    data.RotZ = engine::NormalizeAngle(angles.z);

    // Shared values go through a CharData that starts as a copy of the record and is then written
    // back into it.
    CharData shared(data);
    SaveShared(shared);
    shared.CopyTo(data);
    // Comes after CopyTo, so that the shared values can't overwrite what the animation engine
    // writes.
    if (const AnimEngine* engine = GetAnimEngine()) engine->SaveNPCData(data, *this);
}

void NPC::LoadData(const NPCData& data)
{
    // The reverse of saving: the animation engine loads first, and the shared state is set on top
    // of it.
    if (AnimEngine* engine = GetAnimEngine()) engine->LoadNPCData(data, *this);
    LoadShared(CharData(data));
}

// --- Saving ---

void NPC::SaveShared(CharData& data)
{
    const engine::Animator* animator = GetAnimator();
    // A custom state is kept only when the animator's object has a RememberAnimator. Otherwise the
    // character loads as Idle.
    data.inCustomCharState = charState == CharState::Custom && animator && animator->GetComponent<RememberAnimator>();
    data.walkSpeed = walkSpeedScale;
    data.runSpeed = runSpeedScale;
    data.walkSound = AssetLoader::GetAssetInstanceID(walkSound);
    data.runSound = AssetLoader::GetAssetInstanceID(runSound);
    data.portraitGraphic = AssetLoader::GetAssetInstanceID(portraitIcon ? portraitIcon->texture.Get() : nullptr);
    data.speechLabel = GetName(0);
    data.displayLineID = DisplayLineID();

    SaveSprite(data);
    SavePath(data);
    SaveFollowing(data);
    SaveHead(data);
    data.leftHandIKState = leftHandIKController ? leftHandIKController->CreateSaveData() : "";
    data.rightHandIKState = rightHandIKController ? rightHandIKController->CreateSaveData() : "";
}

void NPC::WarnOfMissingNumber(const std::string& part) const
{
    const std::string who = IsPlayer() ? "The Player" : "The NPC " + GetName();
    VelDebug::LogWarning(who + "'s " + part + ", was not saved because it has no Constant ID", this);
}

void NPC::SaveSprite(CharData& data)
{
    data.lockDirection = lockDirection;
    data.spriteDirection = GetSpriteDirectionToSave();
    data.spriteDirectionData = spriteDirectionData().SaveData();
    data.lockScale = lockScale;
    data.spriteScale = spriteScale;

    const auto* spriteFollower = FindOnSprite<FollowSortingMap>(*this);
    data.lockSorting = spriteFollower && spriteFollower->lockSorting;
    // Read only while the sorting is locked, which also ensures that there is a follower to read
    // it from.
    data.lockedSortingData = data.lockSorting ? spriteFollower->SaveSorting() : "";
    if (const auto* renderer = FindOnSprite<engine::Renderer>(*this))
    {
        data.sortingOrder = renderer->order;
        data.sortingLayer = renderer->GetSortingLayer();
    }

    const auto* follower = Owner().GetComponentInChildren<FollowSortingMap>();
    // A map of its own counts only when the follower doesn't take the general one. In the other
    // cases the number is 0, and no warning is due.
    const SortingMap* map = follower && !follower->followSortingMap ? follower->GetSortingMap() : nullptr;
    data.followSortingMap = follower && follower->followSortingMap;
    data.customSortingMapID = map ? FindNumber(*map) : 0;
    if (map && data.customSortingMapID == 0) WarnOfMissingNumber("SortingMap, " + map->GetName());
}

void NPC::SavePath(CharData& data) const
{
    // Cleared first, so that a record used before doesn't bring back an old path when there is
    // none now.
    data.pathID = data.lastPathID = 0;
    data.pathData.clear();
    data.moveSpeed = moveSpeed;
    data.pathPause = way.GetPauseLeft();
    if (activePath)
    {
        data.targetNode = way.targetNode;
        data.prevNode = way.prevNode;
        data.isRunning = isRunning;
        data.pathAffectY = activePath->affectY;
        // A way found by pathfinding is written out point by point, since it isn't a path placed
        // in the scene. A placed path is saved by its number.
        if (IsPathfinding()) data.pathData = Serializer::CreatePathData(*activePath);
        else data.pathID = FindNumber(*activePath);

        if (!IsPathfinding() && data.pathID == 0)
            VelDebug::LogWarning("Want to save path data for " + GetName() + " but path has no ID!", &Owner());
    }
    // The previous path is saved on its own account, whether or not the character is on a path
    // now.
    if (!way.last) return;

    data.lastTargetNode = way.lastTargetNode;
    data.lastPrevNode = way.lastPrevNode;
    data.lastPathID = FindNumber(*way.last);
    if (data.lastPathID == 0)
        VelDebug::LogWarning("Want to save previous path data for " + GetName() + " but path has no ID!", &Owner());
}

void NPC::SaveFollowing(CharData& data) const
{
    // The active player leads itself, and keeps its target for later.
    const bool follows = !IsActivePlayer() && (followTarget || followTargetIsPlayer);
    // The target is dereferenced only when it isn't the player, and then follows guarantees that
    // it is set. The player needs no number, as loading looks up whoever is active.
    const int number = follows && !followTargetIsPlayer ? FindNumber(*followTarget) : 0;
    if (follows && !followTargetIsPlayer && number == 0)
    {
        VelDebug::LogWarning(
            "Want to save follow data for " + GetName() + " but " + followTarget->GetName() + " has no ID!", &Owner());
        return;
    }
    data.followTargetID = number;
    data.followTargetIsPlayer = follows && followTargetIsPlayer;
    // Zeros and false values stand for no following; LoadFollowing then finds no target and stops.
    data.followFrequency = follows ? followFrequency : 0;
    data.followTimer = follows ? followUpdateTimer : 0;
    data.followDistance = follows ? followDistance : 0;
    data.followDistanceMax = follows ? followDistanceMax : 0;
    data.followFaceWhenIdle = follows && followFaceWhenIdle;
    data.followRandomDirection = follows && followRandomDirection;
}

void NPC::SaveHead(CharData& data) const
{
    // A turn towards a hotspot isn't saved, only one that was set by hand and has a target.
    data.isHeadTurning = head.facing == HeadFacing::Manual && head.target;
    data.headTargetID = data.isHeadTurning ? FindNumber(*head.target) : 0;
    const engine::Vector3 offset = data.isHeadTurning ? head.targetOffset : engine::Vector3();
    data.headTargetX = offset.x;
    data.headTargetY = offset.y;
    data.headTargetZ = offset.z;
    if (data.isHeadTurning && data.headTargetID == 0)
        WarnOfMissingNumber("head-turning target Transform, " + head.target->GetName());
}

// --- Loading ---

void NPC::LoadShared(const CharData& data)
{
    // The order below matters. Following and Halt can both end a path, so the saved path is
    // restored after them. Reversed, the character would lose the way it has just been given.
    charState = data.inCustomCharState ? CharState::Custom : CharState::Idle;
    EndPath();
    SetMoveDirectionAsForward();
    walkSpeedScale = data.walkSpeed;
    runSpeedScale = data.runSpeed;
    walkSound = AssetLoader::RetrieveAsset<engine::AudioClip>(walkSound, data.walkSound);
    runSound = AssetLoader::RetrieveAsset<engine::AudioClip>(runSound, data.runSound);
    LoadPortrait(data);
    // Without a saved label the character keeps its present name.
    if (!data.speechLabel.empty()) SetName(data.speechLabel, data.displayLineID);

    LoadSprite(data);
    LoadFollowing(data);
    Halt(true);
    LoadPath(data);

    const ConstantID* target = data.isHeadTurning ? ConstantID::GetComponent(data.headTargetID) : nullptr;
    const engine::Vector3 offset(data.headTargetX, data.headTargetY, data.headTargetZ);
    // Turns the head at once, without a movement after loading. A target that can't be found
    // clears the turn in the same way.
    if (target) SetHeadTurnTarget(&target->GetTransform(), offset, true);
    else ClearHeadTurnTarget(true);

    // The hands are restored only under an animation engine that uses IK; otherwise their
    // controllers stay as they are.
    if (!animEngine || !animEngine->IKEnabled()) return;
    if (leftHandIKController) leftHandIKController->LoadData(data.leftHandIKState);
    if (rightHandIKController) rightHandIKController->LoadData(data.rightHandIKState);
}

void NPC::LoadPortrait(const CharData& data)
{
    engine::Texture* portrait = portraitIcon ? portraitIcon->texture.Get() : nullptr;
    engine::Texture* saved = AssetLoader::RetrieveAsset(portrait, data.portraitGraphic);
    // Leaves the icon alone when nothing changes. It also keeps a character without a portrait
    // from getting an empty icon.
    if (saved == portrait) return;

    // The character had no icon but the save has a portrait, so there must be one to hold the
    // texture.
    if (!portraitIcon) portraitIcon = std::make_shared<CursorIconBase>();
    portraitIcon->ReplaceTexture(saved);
}

void NPC::LoadSprite(const CharData& data)
{
    if (!data.spriteDirectionData.empty()) spriteDirectionData().LoadData(data.spriteDirectionData);
    lockDirection = data.lockDirection;
    // Without a lock the saved direction isn't used and the sprite keeps its own.
    if (lockDirection)
    {
        spriteDirection = data.spriteDirection;
        UpdateFrameFlipping(true);
    }
    lockScale = data.lockScale;
    if (lockScale) spriteScale = data.spriteScale;

    auto* spriteFollower = FindOnSprite<FollowSortingMap>(*this);
    if (spriteFollower) spriteFollower->lockSorting = data.lockSorting;
    else ReleaseSorting();
    // A follower that isn't locked works out the order from its map, so the saved order and layer
    // are written only when no map is in charge.
    const bool isSortedByMap = spriteFollower && !data.lockSorting;
    if (auto* renderer = isSortedByMap ? nullptr : FindOnSprite<engine::Renderer>(*this))
    {
        renderer->order = data.sortingOrder;
        renderer->SetSortingLayer(data.sortingLayer);
    }
    // Comes after the lock is set and the renderer has its saved order, so the locked values have
    // the last word.
    if (spriteFollower && data.lockSorting) spriteFollower->LoadSorting(data.lockedSortingData);

    // Null when the general map was in use, and also when the saved one can't be found. Followers
    // among the children get the same result.
    auto* map = data.followSortingMap ? nullptr : ConstantID::GetComponent<SortingMap>(data.customSortingMapID);
    for (FollowSortingMap* follower : Owner().GetComponentsInChildren<FollowSortingMap>())
        follower->SetSortingMap(map);
}

void NPC::LoadFollowing(const CharData& data)
{
    // The number belongs to a RememberNPC, and the character is looked for on the same object.
    const auto* recorder = ConstantID::GetComponent<RememberNPC>(data.followTargetID);
    Char* target = recorder ? recorder->GetComponent<Char>() : nullptr;
    // A missing target is no hindrance when it was the player, because FollowAssign looks that one
    // up itself. There has to be an active player, though.
    if (!target && (!data.followTargetIsPlayer || !KickStarter::player())) return StopFollowing();

    FollowAssign(target, data.followTargetIsPlayer, data.followFrequency, data.followDistance, data.followDistanceMax,
                 data.followFaceWhenIdle, data.followRandomDirection);
    // FollowAssign has just set the timer to a full period. With a frequency of 2 and 0.5 seconds
    // left in the save, the next search comes after 0.5.
    if (data.followTimer > 0) followUpdateTimer = data.followTimer;
}

void NPC::LoadPath(const CharData& data)
{
    // Finds a path by its number. 0 means that none was saved and gives null quietly; another
    // number without a path gives null and a warning.
    const auto find = [this](int id, const std::string& kind)
    {
        auto* path = ConstantID::GetComponent<Paths>(id);
        if (!path && id != 0)
        {
            const std::string who = std::string(IsPlayer() ? "Player " : "NPC ") + GetName();
            VelDebug::LogWarning("Trying to assign " + kind + " path for " + who +
                                     ", but the path was not found - was it deleted?",
                                 &Owner());
        }
        return path;
    };
    // Forgets the path from before loading, which would otherwise remain when the save has no
    // previous one.
    way.last = nullptr;
    // Written-out points need the character's own Paths component to hold them. Without it the
    // number is tried instead.
    const bool hasFoundWay = !data.pathData.empty() && way.own;
    Paths* path = hasFoundWay ? Serializer::RestorePathData(way.own, data.pathData) : find(data.pathID, "a");
    // Only a restored way takes the saved value; a path from the scene keeps its own setting.
    if (hasFoundWay) path->affectY = data.pathAffectY;
    if (path)
    {
        // Sets it between the saved nodes, so the character goes on from there and not from the
        // start of the path.
        SetPath(path, data.targetNode, data.prevNode);
        isRunning = data.isRunning;
    }
    GoOnWalking(data);
    if (Paths* last = find(data.lastPathID, "the previous")) SetLastPath(last, data.lastTargetNode, data.lastPrevNode);
}

void NPC::GoOnWalking(const CharData& data)
{
    // Only the rest of the pause is waited: saved with 1.5 seconds left, it stands for 1.5 and not
    // for the whole pause. Without a path there is nothing to pause.
    if (activePath && data.pathPause > 0) PausePath(data.pathPause);
    Char::GoOnWalking(data.moveSpeed);
}

} // namespace Vel
