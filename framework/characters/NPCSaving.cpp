// What scenes remember of a character
#include "characters/FollowSortingMap.h"
#include "characters/IKLimbController.h"
#include "characters/NPC.h"
#include "characters/SortingMap.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/math/Angles.h"
#include "engine/scene/SceneObject.h"
#include "interaction/cursor/CursorIconBase.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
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
    T* found = character.spriteChild ? character.spriteChild->GetComponent<T>() : nullptr;
    return found ? found : character.GetComponent<T>();
}

int FindNumber(const engine::Component& component)
{
    const auto* number = component.GetComponent<ConstantID>();
    return number ? number->constantID : 0;
}

} // namespace

// --- Saving ---

void NPC::SaveData(NPCData& data)
{
    const engine::Vector3 angles = TransformRotation().ToEuler();
    data.RotX = engine::NormalizeAngle(angles.x);
    data.RotY = engine::NormalizeAngle(angles.y);
    data.RotZ = engine::NormalizeAngle(angles.z);

    const engine::Animator* animator = GetAnimator();
    data.inCustomCharState = charState == CharState::Custom && animator && animator->GetComponent<RememberAnimator>();
    if (const AnimEngine* engine = GetAnimEngine()) engine->SaveNPCData(data, *this);

    data.walkSound = AssetLoader::GetAssetInstanceID(walkSound);
    data.runSound = AssetLoader::GetAssetInstanceID(runSound);
    data.speechLabel = GetName(0);
    data.displayLineID = displayLineID;
    data.portraitGraphic = portraitIcon ? AssetLoader::GetAssetInstanceID(portraitIcon->texture) : "";
    data.walkSpeed = walkSpeedScale;
    data.runSpeed = runSpeedScale;

    data.lockScale = lockScale;
    data.spriteScale = spriteScale;
    data.lockDirection = lockDirection;
    data.spriteDirection = GetSpriteDirectionToSave();
    data.spriteDirectionData = spriteDirectionData().SaveData();

    SaveSorting(data);
    SavePath(data);
    SaveFollowing(data);
    SaveHead(data);
    data.leftHandIKState = leftHandIKController->CreateSaveData();
    data.rightHandIKState = rightHandIKController->CreateSaveData();
}

void NPC::SaveSorting(NPCData& data) const
{
    const auto* spriteFollower = FindOnSprite<FollowSortingMap>(*this);
    data.lockSorting = spriteFollower && spriteFollower->lockSorting;
    if (const auto* renderer = FindOnSprite<engine::Renderer>(*this))
    {
        data.sortingOrder = renderer->order;
        data.sortingLayer = renderer->GetSortingLayer();
    }

    const auto* follower = Owner().GetComponentInChildren<FollowSortingMap>();
    const SortingMap* map = follower && !follower->followSortingMap ? follower->GetSortingMap() : nullptr;
    data.followSortingMap = follower && follower->followSortingMap;
    data.customSortingMapID = map ? FindNumber(*map) : 0;
    if (map && data.customSortingMapID == 0)
    {
        VelDebug::LogWarning("The NPC " + GetName() + "'s SortingMap, " + map->GetName() +
                             ", was not saved because it has no Constant ID");
    }
}

void NPC::SavePath(NPCData& data) const
{
    data.pathID = data.lastPathID = 0;
    data.pathPause = 0;
    data.moveSpeed = moveSpeed;
    data.pathData.clear();
    if (activePath)
    {
        data.targetNode = targetNode;
        data.prevNode = prevNode;
        data.isRunning = isRunning;
        // A node with a command is reached once more, so that its script runs.
        const bool hasCommand = targetNode < std::ssize(activePath->nodeCommands);
        if (pausePath && !hasCommand) data.pathPause = static_cast<float>(pausePathTime - engine::clock.GetTime());
        data.pathAffectY = activePath->affectY;
        if (activePath == ownPath) data.pathData = Serializer::CreatePathData(*activePath);
        else data.pathID = FindNumber(*activePath);

        if (activePath != ownPath && data.pathID == 0)
            VelDebug::LogWarning("Want to save path data for " + GetName() + " but path has no ID!", &Owner());
    }
    if (!lastPathActivePath) return;

    data.lastTargetNode = lastPathTargetNode;
    data.lastPrevNode = lastPathPrevNode;
    data.lastPathID = FindNumber(*lastPathActivePath);
    if (data.lastPathID == 0)
        VelDebug::LogWarning("Want to save previous path data for " + GetName() + " but path has no ID!", &Owner());
}

void NPC::SaveFollowing(NPCData& data) const
{
    const int number = followTarget && !followTargetIsPlayer ? FindNumber(*followTarget) : 0;
    if (followTarget && !followTargetIsPlayer && number == 0)
    {
        VelDebug::LogWarning(
            "Want to save follow data for " + GetName() + " but " + followTarget->GetName() + " has no ID!", &Owner());
        return;
    }
    const bool isFollowing = followTarget;
    data.followTargetID = number;
    data.followTargetIsPlayer = isFollowing && followTargetIsPlayer;
    data.followFrequency = isFollowing ? followFrequency : 0;
    data.followTimer = isFollowing ? followUpdateTimer : 0;
    data.followDistance = isFollowing ? followDistance : 0;
    data.followDistanceMax = isFollowing ? followDistanceMax : 0;
    data.followFaceWhenIdle = isFollowing && followFaceWhenIdle;
    data.followRandomDirection = isFollowing && followRandomDirection;
}

void NPC::SaveHead(NPCData& data) const
{
    data.isHeadTurning = headFacing == HeadFacing::Manual && headTurnTarget;
    data.headTargetID = data.isHeadTurning ? FindNumber(*headTurnTarget) : 0;
    const engine::Vector3 offset = data.isHeadTurning ? headTurnTargetOffset : engine::Vector3();
    data.headTargetX = offset.x;
    data.headTargetY = offset.y;
    data.headTargetZ = offset.z;
    if (data.isHeadTurning && data.headTargetID == 0)
    {
        VelDebug::LogWarning("The NPC " + GetName() + "'s head-turning target Transform, " + headTurnTarget->GetName() +
                                 ", was not saved because it has no Constant ID",
                             &Owner());
    }
}

// --- Loading ---

void NPC::LoadData(const NPCData& data)
{
    charState = data.inCustomCharState ? CharState::Custom : CharState::Idle;
    EndPath();
    if (AnimEngine* engine = GetAnimEngine()) engine->LoadNPCData(data, *this);
    if (!data.speechLabel.empty()) SetName(data.speechLabel, data.displayLineID);
    walkSpeedScale = data.walkSpeed;
    runSpeedScale = data.runSpeed;

    LoadSprite(data);
    LoadFollowing(data);
    Halt(true);
    ForgetLastPath();
    LoadPath(data);

    const ConstantID* head = data.isHeadTurning ? ConstantID::GetComponent(data.headTargetID) : nullptr;
    if (head) SetHeadTurnTarget(&head->GetTransform(), {data.headTargetX, data.headTargetY, data.headTargetZ}, true);
    else ClearHeadTurnTarget(true);

    LoadSorting(data);
    if (animEngine && animEngine->IKEnabled())
    {
        leftHandIKController->LoadData(data.leftHandIKState);
        rightHandIKController->LoadData(data.rightHandIKState);
    }
    spriteDirectionData().LoadData(data.spriteDirectionData);
}

void NPC::LoadSprite(const NPCData& data)
{
    lockDirection = data.lockDirection;
    lockScale = data.lockScale;
    if (auto* follower = FindOnSprite<FollowSortingMap>(*this)) follower->lockSorting = data.lockSorting;
    else ReleaseSorting();

    if (lockDirection)
    {
        spriteDirection = data.spriteDirection;
        UpdateFrameFlipping(true);
    }
    if (lockScale) spriteScale = data.spriteScale;
    auto* renderer = data.lockSorting ? FindOnSprite<engine::Renderer>(*this) : nullptr;
    if (!renderer) return;

    renderer->order = data.sortingOrder;
    renderer->SetSortingLayer(data.sortingLayer);
}

void NPC::LoadFollowing(const NPCData& data)
{
    const auto* recorder = ConstantID::GetComponent<RememberNPC>(data.followTargetID);
    Char* target = recorder ? recorder->GetComponent<Char>() : nullptr;
    if (target || (data.followTargetIsPlayer && KickStarter::player()))
    {
        FollowAssign(target, data.followTargetIsPlayer, data.followFrequency, data.followDistance,
                     data.followDistanceMax, data.followFaceWhenIdle, data.followRandomDirection);
        if (data.followTimer > 0) followUpdateTimer = data.followTimer;
    }
    else StopFollowing();
}

void NPC::LoadPath(const NPCData& data)
{
    const auto find = [this](int id, const char* kind)
    {
        auto* path = ConstantID::GetComponent<Paths>(id);
        if (!path)
        {
            VelDebug::LogWarning(std::string("Trying to assign ") + kind + " path for NPC " + GetName() +
                                     ", but the path was not found - was it deleted?",
                                 &Owner());
        }
        return path;
    };
    if (!data.pathData.empty() && ownPath)
    {
        SetPath(Serializer::RestorePathData(ownPath, data.pathData), data.targetNode, data.prevNode, data.pathAffectY);
        isRunning = data.isRunning;
    }
    else if (data.pathID != 0)
    {
        if (Paths* path = find(data.pathID, "a")) SetPath(path, data.targetNode, data.prevNode);
    }
    GoOnWalking(data.moveSpeed);
    if (activePath && data.pathPause > 0) PausePath(data.pathPause);
    if (data.lastPathID == 0) return;
    if (Paths* path = find(data.lastPathID, "the previous")) SetLastPath(path, data.lastTargetNode, data.lastPrevNode);
}

void NPC::LoadSorting(const NPCData& data)
{
    auto* map = data.followSortingMap ? nullptr : ConstantID::GetComponent<SortingMap>(data.customSortingMapID);
    for (FollowSortingMap* follower : Owner().GetComponentsInChildren<FollowSortingMap>())
        follower->SetSortingMap(map);
}

} // namespace Vel
