/*
 * Runs a character: it finds the parts on its object, chooses its animation and carries out
 * commands to stop, skip a way or teleport. _Awake comes first, as the rest relies on the
 * animation engine and the Paths of its own that it sets up. In a frame BaseUpdate handles
 * animation, speed, path and physics, and _LateUpdate then adjusts sprite and scale; _FixedUpdate
 * moves the rigid body. Commands such as Halt and EndPath mostly change charState and the path,
 * and the next AnimUpdate shows the new state.
 */
#include "characters/Char.h"
#include "characters/Expression.h"
#include "characters/FollowSortingMap.h"
#include "characters/IKLimbController.h"
#include "characters/animation/AnimEngine.h"
#include "characters/animation/CharacterAnimationShot.h"
#include "engine/animation/Animator.h"
#include "engine/animation/ClipPlayer.h"
#include "engine/app/TypeHelp.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/Body2D.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/CapsuleCollider.h"
#include "engine/bodies/CharacterController.h"
#include "engine/core/Clock.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/shapes/CircleCollider.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "navigation/Paths.h"
#include "scripting/AdvGame.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AnimLayer.h"
#include "scripting/Cutscene.h"
#include "sound/Sound.h"
#include "sound/SoundType.h"
#include <utility>

REGISTER_TYPE(Vel::Char)

namespace Vel
{

namespace
{

// The constant exists for its initialiser, which adds the note when the program starts.
const bool isFacingExplained = engine::TypeHelp::AddNote(
    &Char::StaticType, "In a flat scene it looks up the screen, and with the object's \"rotation\": [0, 180, 0] down.");

} // namespace

/// A flat collider has no width when it is seen from its side.
static void WarnOfThinCollider(const Char& character, bool isTurned)
{
    // Matters only to a character that has both a hotspot and a 2D collider on its own object.
    const bool isClicked = character.GetComponent<Hotspot>() && character.GetComponent<engine::Collider2D>();
    if (!isClicked || !SceneSettings::IsEngine2D() || !isTurned) return;

    VelDebug::LogWarning("'" + character.GetName() +
                             "' can't be clicked once it turns, as its 'animationEngine' turns it with its flat "
                             "collider: a sprite engine only changes its picture",
                         &character);
}

// --- Its life ---

void Char::_Awake()
{
    // Only when the data names no points. The hands then get the IDs 0 and 1.
    if (attachmentPoints.empty())
        attachmentPoints = {{0, "Left hand", leftHandBone, {}}, {1, "Right hand", rightHandBone, {}}};

    actualRotation = newRotation = GetTransform().GetRotation();
    FindBodyShape();
    _spriteDirectionData.CalcDirections();
    // A character needs a Paths of its own to hold the nodes of a way that was found for it;
    // FinishWay reads them and EndPath clears them.
    way.own = GetComponent<Paths>();
    if (!way.own) way.own = &Owner().AddComponent<Paths>();

    followSortingMap = spriteChild ? spriteChild->GetComponent<FollowSortingMap>() : nullptr;
    if (!followSortingMap) followSortingMap = Owner().GetComponentInChildren<FollowSortingMap>(true);
    // Has to come before originalScale is read: with a sorting map the original scale is thus 1,
    // whatever the object was given.
    if (followSortingMap) GetTransform().SetLocalScale(engine::Vector3::One);
    originalScale = GetTransform().GetLocalScale();
    charState = CharState::Idle;

    face.FindParts();
    ResetAnimationEngine();
    ResetBaseClips();
    GetAnimation();
    GetAnimator();
    // Moving only when the picture changes takes a sprite-based engine and no root motion. It is
    // decided after ResetAnimationEngine, which creates the engine, and before FindBodies, which
    // gives up the 2D body of a character that moves this way.
    if (!animEngine || !animEngine->isSpriteBased || GetRootMotionType() != RootMotionType::None) antiGlideMode = false;
    FindSprite();
    FindAudio();
    FindBodies();
    WarnOfThinCollider(*this, CanPhysicallyRotate());
    if (retroPathfinding && _characterController)
        VelDebug::LogWarning("Retro-mode pathfinding will be disabled if a Character Controller is present.", this);

    if (_animation)
    {
        AdvGame::PlayAnimClip(_animation, AdvGame::GetAnimLayerInt(AnimLayer::Base), idleAnim, engine::ClipBlend::Blend,
                              engine::ClipWrap::Loop);
    }
    else if (spriteChild) InitSpriteChild();
    UpdateScale();
    // Without an engine there is nothing to play, and the character is ready as it is.
    if (!animEngine) return;

    animEngine->TurnHead({});
    animEngine->PlayIdle();
}

/// A ray for walls begins at the edge of the body.
void Char::FindBodyShape()
{
    circleCollider = GetComponent<engine::CircleCollider>();
    _characterController = GetComponent<engine::CharacterController>();
    _collider = GetComponent<engine::Collider3D>();
    for (engine::CapsuleCollider* capsule : Owner().GetComponentsInChildren<engine::CapsuleCollider>(true))
        capsuleColliders.emplace_back(capsule);

    // The first shape found wins: character controller, capsule, circle, then whatever collider
    // there is. With none of them the ray keeps its default origin and length.
    const auto* capsule = engine::Cast<engine::CapsuleCollider>(_collider.Get());
    if (_characterController)
    {
        wallRayOrigin = _characterController->center;
        wallRayForward = _characterController->radius;
    }
    else if (capsule)
    {
        wallRayOrigin = capsule->center;
        wallRayForward = capsule->radius;
    }
    else if (circleCollider)
    {
        wallRayOrigin = circleCollider->GetOffset();
        wallRayForward = circleCollider->GetRadius();
    }
    else if (const auto* collider = GetComponent<engine::Collider>())
    {
        const engine::Bounds bounds = collider->GetBounds();
        // Bounds lie in the world, while the origin is relative to the character, so its position
        // is taken off. Half the width along x stands in for a radius.
        wallRayOrigin = bounds.center - GetTransform().GetPosition();
        wallRayForward = bounds.extents.x;
    }
}

void Char::FindBodies()
{
    _rigidbody = GetComponent<engine::Body3D>();
    // A 2D body is looked for only when there is no 3D one, so a character with a 3D body leaves
    // here.
    if (!_rigidbody) _rigidbody2D = GetComponent<engine::Body2D>();
    if (!_rigidbody2D) return;

    // A scale of 0 isn't taken over, so originalGravityScale keeps its default then.
    if (_rigidbody2D->gravityScale > 0) originalGravityScale = _rigidbody2D->gravityScale;
    if (SceneSettings::CameraPerspective() != CameraPerspective::TwoD)
    {
        VelDebug::LogWarning("The sprite-based character '" + GetName() +
                                 "' moves in 3D, and must not have a 2D rigid body on its base.",
                             this);
    }
    else if (antiGlideMode)
    {
        // Kinematic, so that physics doesn't push the object while the character sets its place
        // itself. Dropping the reference makes the rest of the class treat it as having no 2D
        // body.
        _rigidbody2D->isKinematic = true;
        _rigidbody2D = nullptr;
        VelDebug::LogWarning("The 2D rigid body of '" + GetName() +
                                 "' is disabled, as it conflicts with 'Only move when sprite changes'.",
                             this);
    }
}

void Char::FindSprite()
{
    if (!spriteChild)
    {
        // With no sprite there is nothing to turn in 3D, whatever the data says.
        turn2DCharactersIn3DSpace = false;
        return;
    }
    _spriteRenderer = spriteChild->GetComponent<engine::SpriteRenderer>();

    // An offset along z brings no warning, nor does a sprite on the root itself, whose place is
    // the character's own.
    const engine::Vector3& place = spriteChild->GetLocalPosition();
    if (spriteChild != &GetTransform() && (place.x != 0 || place.y != 0))
    {
        VelDebug::LogWarning("The sprite child of '" + GetName() + "' is not positioned at (0,0,0) - is this correct?",
                             this);
    }
    if (!SceneSettings::IsEngine2D() && !SceneSettings::IsTopDown() && !turn2DCharactersIn3DSpace)
    {
        VelDebug::LogWarning("2D character in 3D scene detected - should 'Turn root object in 3D?' be checked? In data "
                             "this is 'turn2DCharactersIn3DSpace'.",
                             this);
    }
}

void Char::FindAudio()
{
    speechSound = GetComponent<Sound>();
    // Sources set in the data go first; the components on the object and the sound child only fill
    // what is empty. The mixer groups are assigned last, so that they reach the sources found
    // here.
    if (!speechAudioSource) speechAudioSource = GetComponent<engine::AudioSource>();
    if (!audioSource && soundChild) audioSource = soundChild->audioSource();
    AdvGame::AssignMixerGroup(speechAudioSource, SoundType::Speech);
    AdvGame::AssignMixerGroup(audioSource, SoundType::SFX);
}

void Char::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
    Listen(EventManager::OnManuallyTurnVelOff, &Char::OnManuallyTurnVelOff);
    Listen(EventManager::OnStartSpeech_Alt, &Char::OnStartSpeech);
    Listen(EventManager::OnStopSpeech_Alt, &Char::OnStopSpeech);
}

void Char::OnStarted()
{
    // A second try, for a state handler that wasn't there yet in OnEnabled.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Char::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
}

void Char::OnApplicationQuit()
{
    if (portraitIcon) portraitIcon->ClearCache();
    for (const auto& expression : expressions)
    {
        // The list may hold empty entries, and an expression may have no portrait.
        if (expression && expression->portraitIcon) expression->portraitIcon->ClearCache();
    }
}

void Char::OnInitialiseScene()
{
    head.facing = HeadFacing::None;
    lockDirection = false;
    lockScale = false;
    face.EndLipSync();
    ReleaseSorting();
}

std::string Char::ToString() const
{
    return GetName() + " (" + std::string(GetType().GetShortName()) + ")";
}

// --- Its frame ---

void Char::BaseUpdate()
{
    head.Update();
    UpdateWallReductionFactor();

    const float height = GetUpAmount(GetTransform().GetPosition());
    // Stores the new height and gets the old one back in one step: from 1 to 1.5 the change is
    // 0.5. Teleport sets prevHeight too, so a jump to another place doesn't count as a climb.
    heightChange = height - std::exchange(prevHeight, height);

    PrepareSpriteChild(SceneSettings::IsTopDown(), SceneSettings::IsEngine2D());
    AnimUpdate();
    SpeedUpdate();
    way.Update();
    PhysicsUpdate();
    // The move happens once a frame, either here or, with antiGlideMode, in _LateUpdate.
    if (!antiGlideMode) MoveUpdate();
}

void Char::_LateUpdate()
{
    const bool isTopDown = SceneSettings::IsTopDown();
    const bool isEngine2D = SceneSettings::IsEngine2D();
    if (antiGlideMode)
    {
        // The animation shows by now which picture is next.
        MoveUpdate();
        // BaseUpdate prepared the sprite before this move, so it is done again for the new place.
        PrepareSpriteChild(isTopDown, isEngine2D);
    }
    way.StayOnGround();
    if (spriteChild) UpdateSpriteChild(isTopDown, isEngine2D);
    UpdateScale();
}

void Char::_FixedUpdate()
{
    MoveRigidbody();
    DoTurn(true);
}

// --- Its animation ---

void Char::AnimUpdate()
{
    if (!animEngine) return;

    if (isTalking()) face.Update();
    // Face and head come before the check for an animation shot, so they go on moving while a shot
    // controls the body.
    if (IsMovingHead() || animEngine->updateHeadAlways) head.Animate();
    if (AnimationControlledByAnimationShot()) return;

    // The first case that fits wins: a jump hides walking, and turning hides talking. Only walking
    // and running keep the footsteps; each other case silences them.
    if (isJumping)
    {
        animEngine->PlayJump();
        StopStandardAudio();
    }
    else if (charState == CharState::Move)
    {
        isRunning ? animEngine->PlayRun() : animEngine->PlayWalk();
        PlayStandardAudio();
    }
    else
    {
        // With other talking animations, talking doesn't change the body, which goes on to idle; a
        // custom engine gets PlayTalk in any case.
        const bool showsTalk =
            talkingAnimation == TalkingAnimation::Standard || animationEngine == AnimationEngine::Custom;
        // Left empty on purpose of the state: in Custom the body keeps what was played on it, and
        // only the footsteps stop.
        if (charState == CharState::Custom)
        {
        }
        else if (IsTurning()) turnFloat < 0 ? animEngine->PlayTurnLeft() : animEngine->PlayTurnRight();
        else if (isTalking() && showsTalk) animEngine->PlayTalk();
        else animEngine->PlayIdle();
        StopStandardAudio();
    }
    animEngine->PlayVertical();
    // When the engine has IK, both hand controllers have to exist, as they are used here and in
    // OnAnimatorIK without a test.
    if (!animEngine->IKEnabled()) return;

    leftHandIKController->Update();
    rightHandIKController->Update();
}

void Char::SetActiveCharacterAnimationShot(CharacterAnimationShot* shot)
{
    activeCharacterAnimationShot = shot;
}

void Char::PlayStandardAudio()
{
    if (!audioSource) return;

    // Running without a sound of its own falls back to the walking sound, and the event then
    // reports walking.
    const bool isRunSound = isRunning && runSound;
    engine::AudioClip* clip = isRunSound ? runSound : walkSound;
    // The right clip is left to finish. As it doesn't loop, the next frame on the ground starts it
    // again, and a change between walking and running swaps it at once.
    if (!clip || (audioSource->IsPlaying() && audioSource->GetClip() == clip) || !IsGrounded()) return;

    audioSource->loop = false;
    audioSource->SetClip(clip);
    audioSource->Play();
    EventManager::Call_OnPlayFootstepSound(this, nullptr, !isRunSound, audioSource, clip);
}

void Char::StopStandardAudio()
{
    if (!audioSource || !audioSource->IsPlaying()) return;

    const engine::AudioClip* clip = audioSource->GetClip();
    // Another clip on the same source isn't a footstep and plays on.
    if (clip && (clip == walkSound || clip == runSound)) audioSource->Stop();
}

AnimEngine* Char::GetAnimEngine()
{
    // Created on first use, so it may be asked for before _Awake has run.
    if (!animEngine) ResetAnimationEngine();
    return animEngine.get();
}

void Char::SetAnimEngine(AnimationEngine engine, const std::string& customClassName)
{
    animationEngine = engine;
    customAnimationClass = customClassName;
    ResetAnimationEngine();
}

void Char::ResetAnimationEngine()
{
    animEngine = AnimEngine::Create(animationEngine, customAnimationClass);
    if (animEngine) animEngine->Declare(this);

    engine::Animator* animator = GetAnimator();
    if (!animator) return;
    // Removed first, so that repeated resets don't add the handler twice and a new engine without
    // IK isn't left with it.
    animator->goalsDue.Remove(this, &Char::OnAnimatorIK);
    if (animEngine && animEngine->IKEnabled()) animator->goalsDue.Add(this, &Char::OnAnimatorIK);
}

engine::Animator* Char::GetAnimator()
{
    // The result is kept, so a customAnimator set later has no effect while this one lives. The
    // sprite child's animator goes before the custom one, and that before the one on the
    // character's object.
    if (_animator) return _animator;

    animatorIsOnRoot = false;
    if (spriteChild) _animator = spriteChild->GetComponent<engine::Animator>();
    if (_animator) return _animator;

    _animator = customAnimator ? customAnimator.Get() : GetComponent<engine::Animator>();
    animatorIsOnRoot = _animator && &_animator->Owner() == &Owner();
    return _animator;
}

engine::ClipPlayer* Char::GetAnimation()
{
    if (!_animation) _animation = GetComponent<engine::ClipPlayer>();
    return _animation;
}

void Char::ResetBaseClips()
{
    const auto reset = [this](engine::ClipPlayer* player)
    {
        // Leaves just the three standard clips, on the sprite child as well as on the character.
        if (player) player->RemoveExcept({idleAnim, walkAnim, runAnim});
    };
    if (spriteChild) reset(spriteChild->GetComponent<engine::ClipPlayer>());
    reset(GetComponent<engine::ClipPlayer>());
}

void Char::OnAnimatorIK(int layerIndex)
{
    // What is set holds for all layers.
    if (layerIndex != 0 || !_animator || !animEngine || !animEngine->IKEnabled()) return;

    head.SetGoals(_animator->goals);
    leftHandIKController->OnAnimatorIK(*_animator, engine::Goal::LeftHand);
    rightHandIKController->OnAnimatorIK(*_animator, engine::Goal::RightHand);
}

void Char::OnEnterTimeline(engine::TimelineDirector* director, int trackIndex)
{
    // A character may be on several tracks; only the first entry sends the event, and below only
    // the first exit after it.
    if (std::exchange(isUnderTimelineControl, true)) return;
    EventManager::Call_OnCharacterTimeline(this, director, trackIndex, true);
}

void Char::OnExitTimeline(engine::TimelineDirector* director, int trackIndex)
{
    if (!std::exchange(isUnderTimelineControl, false)) return;
    EventManager::Call_OnCharacterTimeline(this, director, trackIndex, false);
}

// --- Its parts ---

void Char::SetPath(Paths* path, int newTargetNode, int newPrevNode)
{
    way.Follow(path, path ? path->pathSpeed : PathSpeed::Walk, newTargetNode, newPrevNode);
}

void Char::SetPath(Paths* path, int newTargetNode, int newPrevNode, bool affectY)
{
    // Written into the path itself, so it holds for whoever follows that path later.
    if (path) path->affectY = affectY;
    SetPath(path, newTargetNode, newPrevNode);
}

void Char::PausePath(float pauseTime, Cutscene* pauseCutscene)
{
    way.Pause(pauseTime, pauseCutscene, nullptr);
}

void Char::PausePath(float pauseTime, ActionListAsset* pauseAsset)
{
    way.Pause(pauseTime, nullptr, pauseAsset);
}

void Char::SetLastPath(Paths* path, int newTargetNode, int newPrevNode)
{
    // Only notes the path; the character doesn't start to follow it.
    way.last = path;
    way.lastTargetNode = newTargetNode;
    way.lastPrevNode = newPrevNode;
}

float Char::PathfindUpdateFrequency() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // 0 is a value of its own; only a negative one hands over to the settings.
    return pathfindUpdateFrequency >= 0 ? pathfindUpdateFrequency : settings->pathfindUpdateFrequency;
}

int Char::GetExpressionID() const
{
    return face.expression ? face.expression->ID : 0;
}

engine::Vector3 Char::GetHeadTurnTarget() const
{
    // Without a target this is the origin, so HasTarget has to tell it from a real target there.
    return head.HasTarget() ? head.target->GetPosition() + head.targetOffset : engine::Vector3();
}

// --- Commands ---

void Char::Halt(bool haltTurning)
{
    // Remember needs the path that Clear takes away, so the order matters, here as in EndPath.
    way.Remember();
    way.Clear();
    moveSpeed = 0;
    if (haltTurning) StopTurning();
    exactDestination = defaultExactDestination;
    // A character in the Custom state keeps it, and with it the animation that was set.
    if (charState == CharState::Move || charState == CharState::Decelerate) charState = CharState::Idle;
}

void Char::EndPath(const Paths* optionalPath, bool stopTurningToo)
{
    // Someone who ends a path that is no longer the active one must not stop the new one. With no
    // path given, the active one ends, whichever it is.
    if (optionalPath && activePath && activePath != optionalPath) return;

    if (stopTurningToo) StopTurning();
    // Held here because Clear empties activePath, while the event below still has to name the
    // path.
    const engine::Ref<Paths> path = activePath;
    way.Remember();
    way.Clear();
    // Only who is there already may move onto the exact place.
    const SettingsManager* settings = KickStarter::settingsManager();
    const float distance = Distance(GetTransform().GetPosition(), GetSmartPosition(exactDestination));
    if (distance > settings->GetDestinationThreshold(0.1f)) exactDestination = defaultExactDestination;
    if (charState == CharState::Move)
    {
        // Retro mode stops on the spot; otherwise the character slows down first.
        if (retroPathfinding) Halt(true);
        else charState = CharState::Decelerate;
    }
    if (!path) return;

    // Who hears of it may send it elsewhere.
    EventManager::Call_OnCharacterEndPath(this, path);
    // Tested again, as a listener may have destroyed the path. The nodes go only if they are the
    // character's own and no listener has set a new path, which could be using them.
    if (path && path == way.own && !activePath) path->nodes.clear();
}

void Char::StartDecelerating()
{
    // Only the state changes here, and the speed falls in later frames. Retro mode stops at once
    // like Halt, but keeps the path.
    if (!retroPathfinding)
    {
        charState = CharState::Decelerate;
        return;
    }
    moveSpeed = 0;
    exactDestination = defaultExactDestination;
    if (charState == CharState::Move || charState == CharState::Decelerate) charState = CharState::Idle;
}

void Char::FinishWay()
{
    if (!IsPathfinding() || way.own->nodes.empty()) return;

    // A copy, because EndPath may clear the original.
    const std::vector<engine::Vector3> nodes = way.own->nodes;
    // The character ends up facing as if it had walked: for nodes (0,0,0), (4,0,0), (4,0,3) the
    // last part is (0,0,3). With two nodes or fewer it is taken from where the character stands.
    const engine::Vector3 from = nodes.size() > 2 ? nodes[nodes.size() - 2] : GetTransform().GetPosition();
    const engine::Vector3 lastPart = GetFacing(nodes.back() - from);
    EndPath();
    // EndPath may leave it decelerating; this sets the speed to 0 and the state to idle before the
    // jump.
    Halt(false);
    // A last part without length gives no direction, so the character keeps the one it has.
    if (!(lastPart == engine::Vector3())) SetLookDirection(lastPart, true);
    Teleport(SceneSettings::IsEngine2D() ? GetSmartPosition(nodes.back()) : nodes.back());
}

void Char::Teleport(const engine::Vector3& position, bool recalculateActivePathFind)
{
    GetTransform().SetPosition(position);
    // What was free before it doesn't count here.
    freeDistance = 0;
    way.BeginAnywhere();
    if (!activePath) exactDestination = defaultExactDestination; // nor does the place where it was stopping
    // After the new position is set, so that the way is found from there.
    if (recalculateActivePathFind) RecalculateActivePathfind();
    // Keeps the next BaseUpdate from seeing the jump: from height 0 to 5, heightChange would
    // otherwise be 5 for a frame.
    prevHeight = GetUpAmount(position);
    Owner().SendMessage("OnTeleport");
    EventManager::Call_OnCharacterTeleport(this, position, GetTargetRotation());
}

} // namespace Vel
