#pragma once
#include "characters/AttachmentPoint.h"
#include "characters/CharChoices.h"
#include "characters/CharHead.h"
#include "characters/CharPath.h"
#include "characters/CharSpeech.h"
#include "characters/CharState.h"
#include "characters/animation/AnimationEngine.h"
#include "characters/animation/SpriteDirectionData.h"
#include "engine/math/Color.h"
#include "engine/math/Quaternion.h"
#include "engine/scene/Component.h"
#include "engine/scene/Transform.h"
#include "scripting/LerpUtils.h"
#include "speech/DesignedText.h"
#include "speech/ITranslatable.h"
#include "speech/Vel_TextType.h"
#include <limits>
#include <memory>
#include <optional>
#include <string>
#include <vector>

namespace engine
{
class AnimationClip;
class Animator;
class AudioClip;
class AudioSource;
class Body2D;
class Body3D;
class CapsuleCollider;
class CharacterController;
class CircleCollider;
class ClipPlayer;
class Collider;
class Collider3D;
class Sprite;
class SpriteRenderer;
class TimelineDirector;
} // namespace engine

namespace Vel
{

class AnimEngine;
class CharacterAnimationShot;
class FollowSortingMap;
class IKLimbController;
class Sound;
enum class CharDirection;

/// Somebody who walks, talks and holds things. `StateHandler` drives it; a subclass decides what it does, and its
/// `AnimEngine` shows that.
///
/// Its way, its head and its face are parts with a state of their own. What else it does has a source file for each
/// section of this header.
class Char : public engine::Component, public ITranslatable
{
    REFLECT(Char, engine::Component, animationEngine, customAnimationClass, motionControl, talkingAnimation,
            separateTalkingLayer, speechLabel, lineID, speechColor, portraitIcon, useExpressions, expressions,
            speechMenuPlacement, mapExpressionsToShapeable, expressionGroupID, expressionTransitionTime,
            lipSyncBlendShapeSpeedFactor, phonemeParameter, phonemeNormalisedParameter, lipSyncGroupID, leftHandBone,
            rightHandBone, attachmentPoints, idleAnim, walkAnim, runAnim, talkAnim, turnLeftAnim, turnRightAnim,
            headLookLeftAnim, headLookRightAnim, headLookUpAnim, headLookDownAnim, upperBodyBone, leftArmBone,
            rightArmBone, neckBone, animCrossfadeSpeed, moveSpeedParameter, verticalMovementParameter,
            isGroundedParameter, jumpParameter, turnParameter, talkParameter, directionParameter, angleParameter,
            headYawParameter, headPitchParameter, expressionParameter, rootTurningFactor, headLayer, mouthLayer,
            customAnimator, turningAngleThreshold, turn2DCharactersIn3DSpace, spriteChild, rotateSprite3D,
            idleAnimSprite, walkAnimSprite, runAnimSprite, talkAnimSprite, doDirections, crossfadeAnims, doDiagonals,
            frameFlipping, flipCustomAnims, _spriteDirectionData, angleSnapping, walkSpeedScale, runSpeedScale,
            reverseSpeedFactor, canRunInReverse, turnSpeed, acceleration, deceleration, turnBeforeWalking,
            runDistanceThreshold, antiGlideMode, retroPathfinding, pathfindUpdateFrequency, affectedByVerticalReduction,
            ignoreGravity, freezeRigidbodyWhenIdle, useRigidbodyForMovement, useRigidbody2DForMovement,
            groundCheckLayerMask, simulatedMass, doWallReduction, wallLayer, wallDistance, wallReductionOnlyParameter,
            walkSound, runSound, textScrollClip, soundChild, audioSource, speechAudioSource, headIKTurnFactor,
            bodyIKTurnFactor, eyesIKTurnFactor, ikHeadTurning, headTurnSpeed)

public:
    // --- What the designers choose ---

    AnimationEngine animationEngine = AnimationEngine::SpritesEngine; ///< changed by `SetAnimEngine`
    std::string customAnimationClass;
    MotionControl motionControl = MotionControl::Automatic;

    // Walking
    float walkSpeedScale = 2; ///< units per second
    float runSpeedScale = 6;
    float reverseSpeedFactor = 1;
    bool canRunInReverse = true;
    float acceleration = 6;
    float deceleration = 0;          ///< 0 for the same as the acceleration
    float turnSpeed = 7;             ///< below 0, turns at once
    float turningAngleThreshold = 4; ///< in degrees; a smaller turn isn't shown as one
    bool turnBeforeWalking = false;
    float runDistanceThreshold = 1;     ///< walks the last part of a run
    float pathfindUpdateFrequency = -1; ///< seconds between two searches on the way; below 0, as the settings say
    bool retroPathfinding = false;      ///< moves at an even speed, without easing
    bool antiGlideMode = false;         ///< moves only when the sprite shows another picture
    bool affectedByVerticalReduction = true;

    // Walls
    bool doWallReduction = false; ///< slows down in front of them
    std::string wallLayer = "Default";
    float wallDistance = 0.5f;
    bool wallReductionOnlyParameter = true; ///< only the animation slows down

    // Physics
    bool ignoreGravity = false;
    bool freezeRigidbodyWhenIdle = false;
    bool useRigidbodyForMovement = true;
    bool useRigidbody2DForMovement = false;
    int groundCheckLayerMask = 1; ///< the layers that it can stand on
    float simulatedMass = 1;      ///< how fast it falls when it has no body of its own

    // Sprites
    engine::Ref<engine::Transform> spriteChild; ///< carries the sprite
    bool turn2DCharactersIn3DSpace = false;     ///< the root turns, too
    RotateSprite3D rotateSprite3D = RotateSprite3D::CameraFacingDirection;
    std::string idleAnimSprite = "idle"; ///< animation states, without the direction
    std::string walkAnimSprite = "walk";
    std::string runAnimSprite = "run";
    std::string talkAnimSprite = "talk";
    bool doDirections = true; ///< of older data, as the diagonals; see `spriteDirectionData`
    bool doDiagonals = false;
    bool crossfadeAnims = false;
    Vel_2DFrameFlipping frameFlipping = Vel_2DFrameFlipping::None;
    bool flipCustomAnims = false;
    AngleSnapping angleSnapping = AngleSnapping::None;

    // An animator and its parameters; the empty name is for one that it doesn't have
    engine::Ref<engine::Animator> customAnimator;
    std::string moveSpeedParameter = "Speed";
    std::string verticalMovementParameter;
    std::string isGroundedParameter;
    std::string jumpParameter;
    std::string turnParameter;
    std::string talkParameter = "IsTalking";
    std::string directionParameter = "Direction";
    std::string angleParameter = "Angle";
    std::string headYawParameter;
    std::string headPitchParameter;
    std::string expressionParameter;
    std::string phonemeParameter;
    std::string phonemeNormalisedParameter;
    float rootTurningFactor = 0; ///< how much of a turn the animation does
    int headLayer = 1;
    int mouthLayer = 2;

    // Clips, and the parts of the body that some of them move
    engine::Ref<engine::AnimationClip> idleAnim;
    engine::Ref<engine::AnimationClip> walkAnim;
    engine::Ref<engine::AnimationClip> runAnim;
    engine::Ref<engine::AnimationClip> talkAnim;
    engine::Ref<engine::AnimationClip> turnLeftAnim;
    engine::Ref<engine::AnimationClip> turnRightAnim;
    engine::Ref<engine::AnimationClip> headLookLeftAnim;
    engine::Ref<engine::AnimationClip> headLookRightAnim;
    engine::Ref<engine::AnimationClip> headLookUpAnim;
    engine::Ref<engine::AnimationClip> headLookDownAnim;
    engine::Ref<engine::Transform> upperBodyBone;
    engine::Ref<engine::Transform> leftArmBone;
    engine::Ref<engine::Transform> rightArmBone;
    engine::Ref<engine::Transform> neckBone;
    float animCrossfadeSpeed = 0.2f; ///< seconds

    // Speech
    std::string speechLabel; ///< the name that the player reads; that of the object when empty
    int lineID = -1;
    engine::Color speechColor = engine::Color::White;
    std::shared_ptr<CursorIconBase> portraitIcon;
    TalkingAnimation talkingAnimation = TalkingAnimation::Standard;
    bool separateTalkingLayer = false;
    engine::Ref<engine::Transform> speechMenuPlacement; ///< where its subtitles are
    bool useExpressions = false;
    std::vector<std::shared_ptr<Expression>> expressions;
    bool mapExpressionsToShapeable = false;
    int expressionGroupID = 0;
    float expressionTransitionTime = 0.2f;
    float lipSyncBlendShapeSpeedFactor = 1;
    int lipSyncGroupID = 0;

    // Head
    bool ikHeadTurning = false;
    float headIKTurnFactor = 1;
    float bodyIKTurnFactor = 0;
    float eyesIKTurnFactor = 1;
    float headTurnSpeed = 4;

    // Hands
    engine::Ref<engine::Transform> leftHandBone;
    engine::Ref<engine::Transform> rightHandBone;
    std::vector<AttachmentPoint> attachmentPoints; ///< when there are none, the two hands

    // Sounds
    engine::Ref<engine::AudioClip> walkSound;
    engine::Ref<engine::AudioClip> runSound;
    engine::Ref<engine::AudioClip> textScrollClip;
    engine::Ref<Sound> soundChild;
    engine::Ref<engine::AudioSource> audioSource;       ///< of the steps; that of the sound child when none is set
    engine::Ref<engine::AudioSource> speechAudioSource; ///< its own when none is set

    // --- What it does now ---

    CharState charState = CharState::Idle;
    bool isRunning = false;
    engine::Ref<Paths> activePath; ///< that it follows
    // Locked by a script until the scene begins anew
    bool lockDirection = false;
    bool lockScale = false;
    float spriteScale = 1;

    // --- Char.cpp: its life, its frame and its animation ---

    // Called by the frame driver
    virtual void _Update() { BaseUpdate(); }
    virtual void _LateUpdate();
    virtual void _FixedUpdate();
    /// When the scene begins.
    void OnInitialiseScene();

    virtual bool IsPlayer() const { return false; }
    virtual bool IsActivePlayer() const { return false; }
    virtual bool IsCapableOfJumping() const { return false; }
    virtual bool CanBeDirectControlled() const { return false; }
    virtual std::string ToString() const;

    /// Made when there is none yet; none when there is no such class.
    AnimEngine* GetAnimEngine();
    void SetAnimEngine(AnimationEngine engine, const std::string& customClassName = {});
    void ResetAnimationEngine();
    engine::Animator* GetAnimator();
    void ResetAnimator() { _animator = nullptr; }
    engine::ClipPlayer* GetAnimation();
    /// Drops all clips but those for standing, walking and running.
    void ResetBaseClips();

    /// Stands still at once.
    void Halt(bool haltTurning = true);
    virtual void EndPath() { EndPath(nullptr, true); }
    virtual void StopFollowing() {}
    /// Only when it is this one, if a path is given.
    void EndPath(const Paths* optionalPath, bool stopTurningToo);
    void StartDecelerating();
    /// Stands at the end of the way that it has found, as if it had gone there.
    void FinishWay();
    void ForceIdle() { charState = CharState::Idle; }
    void Teleport(const engine::Vector3& position, bool recalculateActivePathFind = false);

    bool IsJumping() const { return isJumping; }
    float GetHeightChange() const { return heightChange; } ///< since the last frame
    const engine::Vector3& UpDirection() const { return upDirection; }
    void SetUpDirection(const engine::Vector3& direction) { upDirection = direction; }
    engine::CircleCollider* CircleCollider() const { return circleCollider; }
    CharacterAnimationShot* ActiveCharacterAnimationShot() const { return activeCharacterAnimationShot; }
    void SetActiveCharacterAnimationShot(CharacterAnimationShot* shot);
    /// A timeline shows what it does.
    bool AnimationControlledByAnimationShot() const { return activeCharacterAnimationShot; }

    void OnEnterTimeline(engine::TimelineDirector* director, int trackIndex);
    void OnExitTimeline(engine::TimelineDirector* director, int trackIndex);

    // --- CharSpeed.cpp ---

    /// On its way already when the game was saved.
    void GoOnWalking(float speed);

    /// 1 for walking pace.
    float MoveSpeed() const { return moveSpeed; }
    /// As the animation shows it; negative backwards.
    float GetMoveSpeed(bool reduceNonFacing = false);
    float GetTargetSpeed() const;
    float GetDeceleration() const { return deceleration > 0 ? deceleration : acceleration; }
    /// Less than 1 while it faces elsewhere than it goes.
    float GetNonFacingReductionFactor() const;
    /// Less than 1 where a scene is foreshortened.
    float GetVerticalReductionFactor() const;

    // --- CharMovement.cpp ---

    /// Across the ground, of length 1 unless it draws near to an exact place.
    const engine::Vector3& GetMoveDirection() const { return moveDirection; }
    void SetMoveDirection(const engine::Vector3& direction, bool useSmoothing = false, bool flatten3D = true);
    void SetMoveDirectionAsForward();
    void SetMoveDirectionAsBackward();
    bool IsReversing() const { return isReversing; }
    bool IsGrounded(bool reportError = false) const;
    /// Whether the animation moves the body.
    RootMotionType GetRootMotionType();
    MotionControl GetMotionControl() const { return motionControl; }

    /// Without its part along the up direction.
    engine::Vector3 Flatten3D(const engine::Vector3& vector) const;
    /// The point at the character's own depth or height.
    engine::Vector3 GetSmartPosition(const engine::Vector3& point) const;
    float GetUpAmount(const engine::Vector3& vector) const { return Dot(vector, upDirection); }

    // --- CharTurning.cpp: in 2D scenes, z leads up the screen ---

    // Which way the character faces. The root of a flat sprite never turns.
    engine::Quaternion TransformRotation() const;
    engine::Vector3 TransformForward() const;
    engine::Vector3 TransformRight() const;
    /// The direction to face for going this way.
    static engine::Vector3 GetFacing(const engine::Vector3& way);
    /// The one to face for looking there, across the ground.
    engine::Vector3 GetLookVector(const engine::Vector3& place) const;
    void SetRotation(const engine::Quaternion& rotation);
    /// About the up direction, in degrees.
    void SetRotation(float angle);

    void SetLookDirection(const engine::Vector3& direction, bool isInstant);
    /// Faces where it does now.
    void StopTurning();
    virtual void StopTankTurning() {}
    bool IsTurning() { return IsTurning(turningAngleThreshold); }
    /// By at least so many degrees.
    bool IsTurning(float maxAngleThreshold) const;
    /// How strongly it turns; negative to the left.
    virtual float GetTurnFloat() const { return turnFloat; }
    engine::Quaternion GetTargetRotation() const;
    const engine::Quaternion& GetFrameRotation() const { return newRotation; }
    /// In radians, from the look direction to where it faces.
    float GetAngleDifference() const;
    float GetScriptTurningFactor();

    // --- Its way ---

    /// Finds its way there, or goes straight on.
    void MoveToPoint(const engine::Vector3& point, bool run = false, bool usePathfinding = false)
    {
        way.MoveToPoint(point, run, usePathfinding);
    }
    /// With updating, it looks for a better way from time to time.
    void MoveAlongPoints(const std::vector<engine::Vector3>& pointData, bool run, bool allowUpdating = true)
    {
        way.MoveAlongPoints(pointData, run, allowUpdating);
    }
    // Follows the path, in its own way unless told otherwise
    void SetPath(Paths* path) { way.Follow(path); }
    void SetPath(Paths* path, PathSpeed speed) { way.Follow(path, speed); }
    void SetPath(Paths* path, int newTargetNode, int newPrevNode);
    void SetPath(Paths* path, int newTargetNode, int newPrevNode, bool affectY);
    void SetPath(Paths* path, PathSpeed speed, int newTargetNode, int newPrevNode)
    {
        way.Follow(path, speed, newTargetNode, newPrevNode);
    }
    void ReverseDirection() { std::swap(way.targetNode, way.prevNode); }

    // Waits where it is, and then runs the list, if any, to its end
    void PausePath(float pauseTime) { way.Pause(pauseTime); }
    void PausePath(float pauseTime, Cutscene* pauseCutscene);
    void PausePath(float pauseTime, ActionListAsset* pauseAsset);

    // The path that was interrupted
    void ResumeLastPath() { way.ResumeLast(); }
    void SetLastPath(Paths* path, int newTargetNode, int newPrevNode);
    void ForgetLastPath() { way.last = nullptr; }
    Paths* GetLastPath() const { return way.last; }
    int GetLastTargetNode() const { return way.lastTargetNode; }
    int GetLastPrevNode() const { return way.lastPrevNode; }

    Paths* GetPath() const { return activePath; }
    int GetTargetNode() const { return way.targetNode; }
    int GetPreviousNode() const { return way.prevNode; }
    /// Where it stays at the end of a path that it is locked to; -1 elsewhere.
    int LockedEndIndex() const { return way.lockedEnd; }
    /// The place that it goes to, or the end of its way.
    engine::Vector3 GetTargetPosition(bool wantFinalDestination = false) const
    {
        return way.GetTargetPosition(wantFinalDestination);
    }
    bool IsPathfinding() const { return activePath && activePath == way.own; }
    bool IsMovingAlongPath() const { return activePath && !way.IsPaused(); }
    bool WillStopAtNextNode() const { return way.WillStopAtNextNode(); }
    bool IsTurningBeforeWalking() { return way.IsTurningFirst(); }
    float PathfindUpdateFrequency() const;
    void SetPathfindUpdateFrequency(float seconds) { pathfindUpdateFrequency = seconds; }
    /// Looks for the way anew.
    void RecalculateActivePathfind() { way.Recalculate(); }

    // --- CharSprite.cpp ---

    /// "L", "UR" and so on; with `ignoreFrameFlipping`, as it looks to the player.
    std::string GetSpriteDirectionSuffix(bool ignoreFrameFlipping = false) const;
    std::string GetSpriteDirection(bool ignoreFrameFlipping = false) const
    {
        return "_" + GetSpriteDirectionSuffix(ignoreFrameFlipping);
    }
    /// As animators know it.
    int GetSpriteDirectionInt(bool ignoreFrameFlipping = false) const;
    /// In degrees and clockwise: 0 faces the player, 90 left.
    float GetSpriteAngle() const { return spriteAngle; }
    static float FlattenSpriteAngle(float angle, AngleSnapping snapping);
    void SetSpriteDirection(CharDirection direction);
    void UpdateFrameFlipping(bool ignoreLockDirectionOption = false);
    SpriteDirectionData& spriteDirectionData();
    void InitSpriteChild();
    void SetSorting(int order);
    void SetSorting(const std::string& layer);
    void ReleaseSorting();

    // --- CharName.cpp: its name, its voice and where its subtitles are ---

    using engine::Component::GetName;
    /// As the player reads it; 0 for the language that the game was written in.
    std::string GetName(int languageNumber) const;
    /// Without a line ID, only the designed name is translated.
    void SetName(const std::string& newName, int newLineID);
    /// Of the translations of the name that is shown.
    int DisplayLineID() const { return displayLineID.value_or(lineID); }
    std::string GetTranslatableString(int /*index*/) const override { return speechLabel; }
    int GetTranslationID(int /*index*/) const override { return lineID; }
    Vel_TextType GetTranslationType(int /*index*/) const { return Vel_TextType::Character; }

    void StopSpeaking();
    void SetSpeechVolume(float volume);
    engine::Vector3 GetSpeechWorldPosition() const;
    /// From 0 to 1, from the upper left.
    engine::Vector2 GetSpeechScreenPosition(bool keepWithinScreen = true) const;

    // --- Its face ---

    bool isTalking() const { return face.IsTalking(); }
    Speech* GetCurrentSpeech() const { return face.line; }
    void StartLipSync(std::vector<LipSyncShape> shapes) { face.StartLipSync(std::move(shapes)); }
    void EndLipSync() { face.EndLipSync(); }
    int GetLipSyncFrame() const { return face.GetFrame(); }
    float GetLipSyncNormalised() const { return face.GetFrameNormalised(); }
    bool LipSyncSceneObject() const { return face.MovesSceneObject(); }

    CursorIconBase* GetPortrait() const { return face.GetPortrait(); }
    engine::Sprite* GetPortraitSprite() { return face.GetPortraitSprite(); }
    void SetExpression(int ID) { face.SetExpression(ID); }
    void SetExpression(const std::string& name) { face.SetExpression(name); }
    void ClearExpression() { face.ClearExpression(); }
    Expression* CurrentExpression() const { return face.expression; }
    int GetExpressionID() const;
    int GetExpressionID(const std::string& label) const { return face.GetExpressionID(label); }
    /// The blend shapes of its face; may be none.
    Shapeable* GetShapeable() const { return face.shapeable; }

    // --- Its head ---

    virtual void SetHeadTurnTarget(engine::Transform* newHeadTurnTarget, const engine::Vector3& newOffset,
                                   bool isInstant, HeadFacing newHeadFacing = HeadFacing::Manual)
    {
        head.SetTarget(newHeadTurnTarget, newOffset, isInstant, newHeadFacing);
    }
    void ClearHeadTurnTarget(bool isInstant) { head.ClearTarget(isInstant); }
    /// Only when it faces something for that reason.
    void ClearHeadTurnTarget(bool isInstant, HeadFacing oldHeadFacing)
    {
        if (head.facing == oldHeadFacing) head.ClearTarget(isInstant);
    }
    void SnapHeadMovement() { head.Snap(); }
    engine::Vector3 GetHeadTurnTarget() const;
    bool IsMovingHead() const { return head.IsMoving(); }
    /// None releases it.
    void SetTimelineHeadTurnOverride(engine::Transform* target, const engine::Vector3& offset, float weight)
    {
        head.SetOverride(target, offset, weight);
    }
    void ReleaseTimelineHeadTurnOverride() { head.ReleaseOverride(); }

    // --- CharHands.cpp ---

    /// False when there is no such hand.
    bool HoldObject(engine::SceneObject* object, int attachmentPointID);
    engine::SceneObject* ReleaseHeldObject(int attachmentPointID, bool isDestroyed = false);
    void ReleaseHeldObjects(bool areDestroyed = false);
    engine::Transform* GetHandTransform(int attachmentPointID) const;
    IKLimbController* LeftHandIKController() const { return leftHandIKController.get(); }
    IKLimbController* RightHandIKController() const { return rightHandIKController.get(); }

protected:
    friend class CharHead;
    friend class CharPath;
    friend class CharSpeech;

    CharPath way{*this};
    CharHead head{*this};
    CharSpeech face{*this};

    // --- Char.cpp ---

    static constexpr engine::Vector3 defaultExactDestination{0, 0, 1234.5f}; ///< stands for none
    static constexpr float unknownDistance = std::numeric_limits<float>::infinity();

    std::shared_ptr<AnimEngine> animEngine;
    engine::Ref<engine::Animator> _animator;
    engine::Ref<engine::ClipPlayer> _animation;
    engine::Ref<engine::CircleCollider> circleCollider;
    engine::Ref<CharacterAnimationShot> activeCharacterAnimationShot;
    bool animatorIsOnRoot = false;
    bool isJumping = false;
    bool isUnderTimelineControl = false;
    engine::Vector3 upDirection = engine::Vector3::Up;
    float prevHeight = 0;
    float heightChange = 0;

    void OnCreated() override { _Awake(); }
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnApplicationQuit() override;

    virtual void _Awake();
    /// The common part of a frame, once the subclass has chosen the state.
    void BaseUpdate();

    // --- CharSpeed.cpp ---

    float moveSpeed = 0;
    LerpUtils::FloatLerp moveSpeedLerp;
    LerpUtils::FloatLerp nonFacingFactorLerp;
    LerpUtils::FloatLerp wallReductionLerp;
    LerpUtils::Vector3Lerp exactPositionLerp;
    float nonFacingFactor = 1;
    float wallReductionFactor = 1;
    engine::Vector3 wallRayOrigin;
    float wallRayForward = 0;
    engine::Vector3 exactDestination = defaultExactDestination;
    float lastDist = 0;          ///< to the exact destination, in the last frame
    bool isExactLerping = false; ///< is moved onto it

    virtual void Accelerate();
    bool AccurateDestination() const;
    void AccurateAcc(float targetSpeed, bool canStop);

    // --- CharMovement.cpp ---

    engine::Vector3 moveDirection;
    engine::Vector3 newVel;
    float freeDistance = unknownDistance; ///< that it can go on straight ahead: on a way, to the next node
    bool isReversing = false;
    float sortingMapScale = 1;
    float simulatedVerticalSpeed = 0;
    engine::Ref<engine::Body3D> _rigidbody;
    engine::Ref<engine::Body2D> _rigidbody2D;
    engine::Ref<engine::Collider3D> _collider;
    engine::Ref<engine::CharacterController> _characterController;
    std::vector<engine::Ref<engine::CapsuleCollider>> capsuleColliders; ///< its own, and those of its children
    float originalGravityScale = 1;
    float settlingTime = 0; ///< after it was in the air, until its body may be frozen

    /// Whether it can stand on that: not on itself, nor on triggers other than walkable areas.
    bool IsGround(const engine::Collider* collider) const;
    /// Its solid body, on whatever layer that is.
    bool LiesOnSomething() const;

    // --- CharTurning.cpp ---

    engine::Vector3 lookDirection;
    engine::Quaternion newRotation;    ///< that it has at the end of this frame
    engine::Quaternion actualRotation; ///< the root's, unless that never turns
    float turnFloat = 0;
    LerpUtils::FloatLerp turnFloatLerp;
    bool tankTurning = false;

    bool CanPhysicallyRotate() const;
    void SetTransformRotation(const engine::Quaternion& rotation);
    void Turn(bool isInstant);
    void DoTurn(bool fromFixedUpdate);

    // --- CharSprite.cpp ---

    engine::Ref<engine::SpriteRenderer> _spriteRenderer;
    engine::Ref<FollowSortingMap> followSortingMap;
    SpriteDirectionData _spriteDirectionData;
    std::string spriteDirection = "D";
    float spriteAngle = 0;
    bool flipFrames = false;
    engine::Vector3 originalScale = engine::Vector3::One;
    std::string currentSpriteName; ///< with which it moved last in anti-glide mode

    /// Of a locked direction, as the player sees it.
    std::string GetSpriteDirectionToSave() const;
    void PrepareSpriteChild(bool isTopDown, bool isEngine2D);
    void UpdateSpriteChild(bool isTopDown, bool isEngine2D);
    void UpdateScale();

    // --- CharName.cpp ---

    DesignedText designedName;
    std::optional<int> displayLineID; ///< of the translations of a name that has replaced the designed one
    engine::Ref<Sound> speechSound;

    // --- CharHands.cpp ---

    std::shared_ptr<IKLimbController> leftHandIKController = MakeLimbController();
    std::shared_ptr<IKLimbController> rightHandIKController = MakeLimbController();

    static std::shared_ptr<IKLimbController> MakeLimbController();

private:
    // --- Char.cpp ---

    void FindBodyShape();
    void FindBodies();
    void FindSprite();
    void FindAudio();
    void OnManuallyTurnVelOff() { EndPath(); }
    void AnimUpdate();
    void OnStartSpeech(Speech* speech) { face.OnStart(speech); }
    void OnStopSpeech(Speech* speech) { face.OnStop(speech); }
    /// Places the head and the hands, in each pass of the animator.
    void OnAnimatorIK(int layerIndex);
    void PlayStandardAudio();
    void StopStandardAudio();

    // --- CharSpeed.cpp ---

    /// In units per second, for a move speed of 1.
    float GetPaceUnit() const;
    /// The move speed at which it walks or runs.
    float GetPace() const;
    void SpeedUpdate();
    bool StopsShort() const;
    float GetBraking() const;
    void Decelerate();
    void UpdateWallReductionFactor();
    /// None when nothing is near.
    std::optional<float> GetDistanceToWall() const;

    // --- CharMovement.cpp ---

    void MoveUpdate();
    void Move();
    void MoveFreely(float time);
    /// What it may go in that time: not beyond the end of a way, where the ground may end too.
    engine::Vector3 TakeStep(float time);
    /// Stands at its target node, and goes on from there if it can do so without a stop.
    bool PassCorner();
    void MoveController(engine::Vector3 velocity, float time);
    void PhysicsUpdate();
    void SteerBody();
    void MoveRigidbody();
    bool DoRigidbodyMovement() const;
    bool DoRigidbodyMovement2D() const;
    /// Along a path at an even speed, without easing.
    bool IsMovingRetro() const;
    /// Walks around others.
    void UpdatePushChars(float time);
    bool IsStandingOn(const engine::Collider3D& shape) const;
    engine::Vector3 CalcVelocity();
    void LeaveToRootMotion(engine::Vector3& velocity) const;
    /// 1 across the scene, less along the axis that is foreshortened.
    float GetReductionAlong(const engine::Vector3& direction, const engine::Vector3& axis) const;

    // --- CharName.cpp ---

    /// Of a solid one; 0 for a flat one.
    float GetBodyHeight() const;
};

} // namespace Vel
