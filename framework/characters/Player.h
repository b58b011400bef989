#pragma once
#include "characters/NPC.h"
#include "characters/PathSnapping.h"
#include "characters/PlayerMoveLock.h"

namespace engine
{
class MeshRenderer;
}

namespace Vel
{

class DetectHotspots;
class FirstPersonCamera;
class InvCollection;
class SaveFile;
struct PlayerData;

/// A character whom the player controls, or could: while another player is the active one, it acts on its own.
class Player : public NPC
{
    REFLECT(Player, NPC, jumpAnim, hotspotDetector, id, autoSyncHotspotState, jumpSpeed, autoStickToNavMesh)

public:
    engine::Ref<engine::AnimationClip> jumpAnim;
    engine::Ref<DetectHotspots> hotspotDetector; ///< the first one on a child when none is set
    int id = -1;                      ///< below -1 for one placed in a scene, 0 or more for one of the settings' list
    bool autoSyncHotspotState = true; ///< its own hotspots are on while it isn't the active player
    float jumpSpeed = 4;
    bool autoStickToNavMesh = false; ///< can't be led off the ground by hand

    // What scripts take away from the player
    bool upMovementLocked = false;
    bool downMovementLocked = false;
    bool leftMovementLocked = false;
    bool rightMovementLocked = false;
    PlayerMoveLock runningLocked = PlayerMoveLock::Free;
    bool freeAimLocked = false; ///< can't look around
    bool jumpingLocked = false;
    bool LockHotspotHeadTurning = false;

    bool toggleRun = false;                                  ///< runs where it would walk
    bool lockedPath = false;                                 ///< is moved along a path; see `SetLockedPath`
    engine::Ref<engine::Transform> directMovementTargetLock; ///< faces it while it is moved directly

    Player() { minPlayerDistance = 1; }

    int ID() const { return id; }
    /// Takes up what was saved for this player, which may need several frames.
    engine::Routine SetID(int value);
    bool IsLocalPlayer() const { return id < -1; }
    std::string ToString() const override;

    // Called by the frame driver
    void _Update() override;
    void _LateUpdate() override;
    void _FixedUpdate() override;

    bool IsPlayer() const override { return true; }
    bool IsActivePlayer() const override;
    bool CanBeDirectControlled() const override;
    bool IsCapableOfJumping() const override;
    bool IsMovingToHotspot() const;
    bool IsLockedToPath() const { return lockedPath; }
    /// Rather than one on which a script has sent it meanwhile.
    bool FollowsPathOfLock() const { return lockedPath && activePath && way.isLocked; }
    /// On a path along which it goes by itself, however the player moves it otherwise.
    bool IsOnItsWay() const { return activePath && FollowsPath(); }
    /// `RemoveFromScene` was called: it is there only until the end of the frame.
    bool IsLeaving() const { return isLeaving; }
    bool IsFollowingActivePlayerAcrossScenes() const { return followAcrossScenes && followTargetIsPlayer; }
    bool AllDirectionsLocked() const
    {
        return upMovementLocked && downMovementLocked && leftMovementLocked && rightMovementLocked;
    }
    AttachmentPoint* GetAttachmentPoint(int ID);
    /// What it carries. While another player is the active one, this is a copy.
    std::shared_ptr<InvCollection> Inventory() const;

    using NPC::EndPath;
    void EndPath() override;
    /// Keeps a player who is moved directly on a path.
    void SetLockedPath(Paths* path, bool canReverse, PathSnapping pathSnapping, int startingNode);
    /// Where that path allows it.
    void ReverseDirectPathDirection();
    void CancelPathfindRecalculations() { way.StopUpdating(); }

    /// False when it can't.
    bool Jump(bool mustBeGrounded = true, bool mustNotBeMidJump = true);
    void TankTurnLeft(float intensity = 1);
    void TankTurnRight(float intensity = 1);
    void StopTankTurning() override;
    float GetTurnFloat() const override;
    /// By the player's own input. A way on which it was sent goes on.
    void StopBeingLed();
    void ForceTurnFloat(float value) { turnFloat = value; }

    void SetHeadTurnTarget(engine::Transform* newHeadTurnTarget, const engine::Vector3& newOffset, bool isInstant,
                           HeadFacing newHeadFacing = HeadFacing::Manual) override;

    /// None when this player has no view of its own.
    engine::Transform* FirstPersonCamera();
    void SetFirstPersonCamera(engine::Transform* transform) { firstPersonCameraTransform = transform; }
    Vel::FirstPersonCamera* FirstPersonCameraComponent();
    bool IsTilting();
    float GetTilt();
    void SetTilt(const engine::Vector3& lookAtPosition, bool isInstant);
    void SetTilt(float pitchAngle, bool isInstant);
    /// Turns to the side, and its eyes up and down.
    void LookAround(engine::Vector2 freeAim);

    // Its own meshes
    virtual void Hide() { SetVisible(false); }
    virtual void Show() { SetVisible(true); }
    /// At the end of the frame, unless told to do so at once.
    void RemoveFromScene(bool immediately);

    void SaveData(PlayerData& playerData);
    /// It needs several frames when its own objects are restored.
    engine::Routine LoadData(PlayerData& playerData);

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void Accelerate() override;

private:
    bool lockedPathCanReverse = false;
    engine::Ref<Paths> pathOfLock;
    bool isLeaving = false;
    float tankTurnFloat = 0;    ///< negative to the left
    bool prepareToJump = false; ///< in the next physics step
    bool hasLeftGround = false; ///< since it jumped
    engine::Ref<engine::Transform> firstPersonCameraTransform;
    engine::Ref<Vel::FirstPersonCamera> firstPersonCamera;
    std::vector<engine::Ref<engine::MeshRenderer>> meshes; ///< that `Hide` and `Show` switch

    void WarnOfMisplacedDetector() const;
    bool FollowsPath() const;
    void AutoSyncHotspot();
    void OnSetPlayer(Player* /*player*/) { AutoSyncHotspot(); }
    void StickToNavMesh();
    void UpdateOwnView(bool fromLateUpdate);
    void WarnOfMissingView();
    void FindMeshes();
    void SetVisible(bool isVisible);

    void ReleasePathLock();
    void RefusePathLock(const Paths& path, const std::string& reason);

    // --- PlayerJumping.cpp ---

    void HandleJumpInput();
    bool HasLanded();
    bool JumpByController(bool mustBeGrounded);
    bool JumpByBody();
    void AnnounceJump();

    // --- PlayerSaving.cpp ---

    void LoadLocks(const PlayerData& playerData);
    void LoadPathLock(const PlayerData& playerData);
    /// Scene items that the hands shall hold once their recorders are done.
    std::vector<std::pair<int, engine::Ref<engine::SceneObject>>> MakeHeldItems(const PlayerData& playerData);
    void OnBeforeLoading(SaveFile* /*saveFile*/);
};

} // namespace Vel
