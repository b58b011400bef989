/*
 * Places a camera round its target from a spin and a pitch, and faces it to a focal point above
 * the target. There are two sets of angles: input, the target's movement and the snap methods
 * change the target angles, and DoUpdate lets the actual angles follow and then moves the
 * transform. Snapping and automatic turns write both sets, so nothing is left to ease. A look-at
 * override is blended on top, timed by two numbers whose sign tells coming from leaving. The steps
 * of DoUpdate hand values on through fields, so their order matters.
 */
#include "camera/GameCameraThirdPerson.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/bodies/Bodies.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::GameCameraThirdPerson)
REGISTER_TYPE(Vel::GameCameraThirdPerson::RegionInfluence)

namespace Vel
{

// --- Its life ---

void GameCameraThirdPerson::OnEnabled()
{
    Listen(EventManager::OnSetPlayer, &GameCameraThirdPerson::OnSetPlayer);
    Listen(EventManager::OnSwitchCamera, &GameCameraThirdPerson::OnSwitchCamera);
    Listen(EventManager::OnOccupyPlayerStart, &GameCameraThirdPerson::OnOccupyPlayerStart);
    Listen(EventManager::OnFinishLoading, &GameCameraThirdPerson::OnFinishLoading);
    Listen(EventManager::OnTeleport, &GameCameraThirdPerson::OnTeleport);
    Listen(EventManager::OnCharacterTeleport, &GameCameraThirdPerson::OnCharacterTeleport);
    _Camera::OnEnabled();
}

void GameCameraThirdPerson::OnStarted()
{
    _Camera::OnStarted();
    // The field of view is noted only once, while originalFOV is still 0, because UpdateZoom
    // changes the camera's own value later and needs the unzoomed one to return to.
    if (const engine::Camera* camera = Camera(); camera && originalFOV == 0)
    {
        if (&camera->Owner() == &Owner() && !engine::Approximately(horizontalOffset, 0))
            VelDebug::LogWarning("The GameCameraThirdPerson component on " + GetName() +
                                     " shares its object with the camera, which should be on a child object.",
                                 this);
        originalFOV = camera->fieldOfView;
    }
    else if (!camera) VelDebug::LogWarning("Camera '" + GetName() + "' has no camera component!", this);

    // After ReturnTo the angles are already set, so the camera only picks up its player.
    // OnSetPlayer would replace them with the initial direction.
    if (hasReturned) FollowPlayer(nullptr);
    else if (Player* current = KickStarter::player()) OnSetPlayer(current);
}

void GameCameraThirdPerson::OnDisabled()
{
    // The main view would go on leaving the player out if this camera stopped while a wall was
    // close behind it.
    LeaveOut(nullptr);
    _Camera::OnDisabled();
}

void GameCameraThirdPerson::OnSetPlayer(Player* newPlayer)
{
    FollowPlayer(newPlayer);
    SetInitialDirection();
}

void GameCameraThirdPerson::FollowPlayer(Player* newPlayer)
{
    // A null player means the current one, which OnStarted relies on. The target stays as it is
    // unless targetIsPlayer is set.
    player = newPlayer ? newPlayer : KickStarter::player();
    if (targetIsPlayer && player) target = &player->GetTransform();
}

void GameCameraThirdPerson::OnSwitchCamera(_Camera* /*fromCamera*/, _Camera* toCamera, float /*transitionTime*/)
{
    if (toCamera == this && initialOnSwitch) SetInitialDirection();
}

void GameCameraThirdPerson::OnOccupyPlayerStart(Player* /*player*/, PlayerStart* /*start*/)
{
    // Only now the target looks where it will.
    if (initialDirection == InitialDirection::BehindTarget && !hasReturned) SnapBehindTarget(0);
    else SnapAngle();
}

/// A leap is no speed.
void GameCameraThirdPerson::OnTeleport(engine::SceneObject* object)
{
    // Moving the last point along makes the next CalculateTargetVelocity measure from the new
    // place. Otherwise the leap would count as a burst of speed and swing the spin and the
    // distance.
    if (target && object && target->Owner().IsChildOf(*object)) lastTargetPoint = target->GetPosition();
}

void GameCameraThirdPerson::OnCharacterTeleport(Char* character, const engine::Vector3& /*position*/,
                                                const engine::Quaternion& /*rotation*/)
{
    if (character) OnTeleport(&character->Owner());
}

void GameCameraThirdPerson::OnFrame()
{
    if (updateMethod == UpdateMethod::Update) DoUpdate();
}

void GameCameraThirdPerson::OnLateFrame()
{
    if (updateMethod == UpdateMethod::LateUpdate) DoUpdate();
}

// --- Each frame ---

void GameCameraThirdPerson::DoUpdate()
{
    // The influence comes first because it scales the input: at 0.25, three quarters of the input
    // are left. Zoom and velocity must be known before CalculateDistance, and the position must be
    // set before UpdateRotation, which looks from there to the focal point. CalculateDistance uses
    // the normalDistance that CalculatePitchInfluence left in the frame before.
    lookAtInfluence = GetOverrideInfluence();
    engine::Vector2 input;
    if (CanAcceptInput())
    {
        UpdateZoom();
        input = ReadInput() * (1 - lookAtInfluence);
    }
    AddOverrideInfluence(lookAtInfluence);
    CalculateTargetVelocity();
    AddTargetInfluence(input);
    CalculateDistance();
    AddInputInfluence(input);
    CalculatePitchInfluence(false);
    UpdateActualAngles();
    UpdatePosition();
    UpdateRotation(lookAtInfluence);
}

float GameCameraThirdPerson::GetOverrideInfluence()
{
    if (lookAtTransitionTotalTime == 0) return lookAtOverride ? 1 : 0;

    const float time = engine::clock.GetFrameTime();
    const bool isComing = lookAtTransitionTotalTime > 0;
    // The time runs towards 0 from either side, and dividing by a total of the same sign gives the
    // part still left. With a total of 2 and 0.5 seconds gone, 1.5 / 2 leaves 0.75, so the curve
    // is read at 0.25. On the way back, -1.5 / -2 also leaves 0.75, and the curve is read there.
    lookAtTransitionTime =
        isComing ? std::max(lookAtTransitionTime - time, 0.0f) : std::min(lookAtTransitionTime + time, 0.0f);
    const float left = lookAtTransitionTime / lookAtTransitionTotalTime;
    if (lookAtTransitionTime == 0)
    {
        // A total of 0 marks the end of a transition. From then on the influence is 1 if an
        // override is set and 0 if not, and the object looked at is let go only after the way
        // back.
        lookAtTransitionTotalTime = 0;
        if (!isComing) lookAtOverride = nullptr;
    }
    return lookAtCurve.Evaluate(isComing ? 1 - left : left);
}

bool GameCameraThirdPerson::CanAcceptInput() const
{
    return !KickStarter::mainCamera() || IsActive();
}

bool GameCameraThirdPerson::AllowsControl() const
{
    const StateHandler* stateHandler = KickStarter::stateHandler();

    const GameState state = stateHandler->gameState();
    return state == GameState::Normal || (state == GameState::Cutscene && allowCutsceneControl) ||
           (state == GameState::DialogOptions && allowConversationControl);
}

void GameCameraThirdPerson::UpdateZoom()
{
    PlayerInput* input = KickStarter::playerInput();
    engine::Camera* camera = Camera();
    if (zoomMethod == ZoomMethod::None || !input || !camera) return;

    if (zoomMethod == ZoomMethod::ButtonControlsFOV)
    {
        const bool isZooming = AllowsControl() && input->InputGetButton(zoomAxis);
        // Losing control counts as letting go of the button, so the view widens again. With a
        // zoomLimit of 0.5, a field of view of 60 goes to 30. The axis method below keeps its
        // zoomAmount instead.
        camera->fieldOfView =
            zoomLerp.Update(camera->fieldOfView, isZooming ? zoomLimit * originalFOV : originalFOV, zoomSpeed);
    }
    else if (AllowsControl())
    {
        const float change = input->InputGetAxisRaw(zoomAxis) * zoomSpeed * engine::clock.GetFrameTime();
        zoomAmount = std::max(std::min(zoomAmount - change, 1.0f), zoomLimit);
    }
}

engine::Vector2 GameCameraThirdPerson::ReadInput()
{
    const PlayerInput* input = KickStarter::playerInput();
    // Forgetting the last input lets smoothing start from rest once control comes back, rather
    // than carry on an old turn.
    if (!input || !AllowsControl() || (requireLockedCursor && !input->IsCursorLocked())) return lastFrameInput = {};

    engine::Vector2 raw;
    if (!isDragControlled) raw = {input->InputGetAxis(spinAxis), input->InputGetAxis(pitchAxis)};
    else if (input->GetDragState() == DragState::_Camera)
        raw = input->IsCursorLocked() ? input->GetFreeAim() : input->GetDragVector() / 500;

    // The maximum and the smoothing are meant for steps of 0.02 seconds and are scaled to the real
    // frame. A frame of 0.01 seconds is half a step, so a maximum of 3 allows 1.5.
    const float steps = engine::clock.GetFrameTime() / 0.02f;
    const auto process = [steps](float value, float last, float maximum, float smoothing)
    {
        value = std::max(-maximum * steps, std::min(value, maximum * steps));
        return smoothing > 0 ? engine::Lerp(last, value, steps * smoothing) : value;
    };
    // The smoothed value is kept without inputInfluence. Storing the scaled one would feed the
    // factor into the next frame's smoothing again.
    lastFrameInput = {process(raw.x, lastFrameInput.x, maxInput.x, inputSmoothing.x),
                      process(raw.y, lastFrameInput.y, maxInput.y, inputSmoothing.y)};
    return lastFrameInput * inputInfluence;
}

/// The same direction, but not more than half a turn away.
static float TakeShortWay(float spin, float from)
{
    // Whole turns are taken off: for a spin of 350 seen from 10, 340 / 360 rounds to 1, which
    // gives -10, a turn of 20 degrees instead of 340.
    return spin - 360 * std::round((spin - from) / 360);
}

void GameCameraThirdPerson::AddOverrideInfluence(float influence)
{
    if (!lookAtOverride) return;

    const engine::Vector3 direction = lookAtOverride->GetPosition() - GetTransform().GetPosition();
    const float spin = GetSpinAngle(direction, Cross(engine::Vector3::Up, direction));
    // With limits, GetSpinAngle has already fitted the spin into them, and the short way could
    // lead out again. Only the actual angles are written here, so the target angles stay as the
    // start of the blend and as the place to come back to. The blend is unclamped, so lookAtCurve
    // may overshoot.
    const float goal = doLimitSpin ? spin : TakeShortWay(spin, targetSpinAngle);
    actualSpinAngle = engine::LerpUnclamped(targetSpinAngle, goal, influence);
    actualPitchAngle = engine::LerpUnclamped(targetPitchAngle, GetPitchAngle(direction), influence);
}

void GameCameraThirdPerson::CalculateTargetVelocity()
{
    const float time = engine::clock.GetFrameTime();
    // A frame without time would divide by zero. lastTargetPoint is kept then, so movement
    // meanwhile counts in the next frame that has time.
    if (time <= 0 || !target) return;

    const engine::Vector3 point = target->GetPosition();
    // The result is units per second divided by 2500: one unit per second over 0.02 seconds is
    // 0.02 / 1 / 50 = 0.0004. The constants in AddTargetInfluence, CalculateDistance and
    // UpdateActualAngles are tuned to this scale and must change with it.
    const engine::Vector3 velocity = (point - lastTargetPoint) / (time / 0.02f) / 50;
    lastTargetPoint = point;
    targetVelocity = targetVelocityLerp.Update(targetVelocity, velocity, targetSpinAcceleration);
}

void GameCameraThirdPerson::AddTargetInfluence(engine::Vector2 input)
{
    const StateHandler* stateHandler = KickStarter::stateHandler();
    if (stateHandler->IsInCutscene() || lookAtOverride) return;

    const float time = engine::clock.GetFrameTime();
    // Each sideways input restarts the wait, and until it has run out neither spin nor pitch
    // drifts. Pitch input alone does not restart it.
    if (!engine::Approximately(input.x, 0)) targetSpinTimer = targetSpinDelay;
    else if (targetSpinTimer > 0) targetSpinTimer -= time;
    else
    {
        const engine::Vector3 right = GetTransform().GetRight();
        // Only movement across the view turns the camera. A target going sideways at one unit per
        // second has 0.0004 here, which makes 28.8 degrees per second at a targetSpinInfluence of
        // 1.
        const float sideways = right.x * targetVelocity.x + right.z * targetVelocity.z;
        constexpr float degreesPerSecond = 20 * 60 * 60;
        if (targetMovementInfluencesSpin) targetSpinAngle += sideways * targetSpinInfluence * degreesPerSecond * time;
        if (targetMovementInfluencesPitch)
            targetPitchAngle = engine::Lerp(targetPitchAngle, targetPitchRestAngle, targetPitchInfluence * time);
    }
}

void GameCameraThirdPerson::CalculateDistance()
{
    constexpr float fullSpeedSquared = 0.0000024f;
    // Squared speed is compared, which saves a root. The influence is full from about 3.9 units
    // per second on, where the scaled velocity is about 0.00155.
    const float speed = std::min(targetVelocity.LengthSquared() / fullSpeedSquared, 1.0f);
    distanceInfluence = distanceInfluenceLerp.Update(distanceInfluence, speed, distanceInfluenceAcceleration);

    // Zoom acts on the resting distance only. With a normalDistance of 2, a zoomAmount of 0.5 and
    // a factor of 2, the distance is 1 at rest, 2.5 at half influence and 4 at full influence.
    float distance = normalDistance * zoomAmount;
    if (fastDistanceFactor > 0)
        distance = engine::LerpUnclamped(distance, fastDistanceFactor * normalDistance, distanceInfluence);
    actualDistance =
        distanceAcceleration > 0 ? distanceLerp.Update(actualDistance, distance, distanceAcceleration) : distance;
    // This is the distance before UpdatePosition shortens it for a wall.
    if (focalPointIsTarget) focalDistance = actualDistance;
}

void GameCameraThirdPerson::AddInputInfluence(engine::Vector2 input)
{
    targetSpinAngle += input.x;
    // The spin is limited before ClampAngles, which takes its depth in the edge zone from a spin
    // within the limits.
    if (doLimitSpin) targetSpinAngle = ConstrainAxis(targetSpinAngle, OffsetSpinLimits(), false);

    // It slows down over the last tenth before a limit.
    const float part = targetPitchAngle > 0 ? targetPitchAngle / maxPitch : -targetPitchAngle / minPitch;
    // A negative product means the input leads towards the nearer limit; moving away from it keeps
    // full speed. At a pitch of 76 with a maxPitch of 80, part is 0.95 and half the input is left.
    if (input.y * part < 0 && std::abs(part) > 0.9f) input.y *= 1 - engine::Clamp01((std::abs(part) - 0.9f) * 10);
    SetTargetAngles(ClampAngles(targetPitchAngle - input.y, targetSpinAngle));
}

void GameCameraThirdPerson::CalculatePitchInfluence(bool isInstant)
{
    RegionInfluence region = midRegion;
    // Equal limits would divide by zero, and with a single pitch the middle region is all there
    // is.
    if (!engine::Approximately(minPitch, maxPitch))
    {
        // The height is 1 at maxPitch, where the camera looks down from above, 0 in the middle and
        // -1 at minPitch. With limits of -80 and 80, a pitch of 40 gives 0.5, and a linear curve
        // then mixes midRegion and topRegion half and half.
        const float height = ((maxPitch - targetPitchAngle) / (minPitch - maxPitch) + 0.5f) * 2;
        const float blend = heightOffsetCurve.Evaluate(height);
        const RegionInfluence& other = blend > 0 ? topRegion : bottomRegion;
        region.heightOffset = engine::Lerp(region.heightOffset, other.heightOffset, std::abs(blend));
        region.distance = engine::Lerp(region.distance, other.distance, std::abs(blend));
    }
    const float speed = isInstant ? 1 : engine::clock.GetFrameTime() * 10;
    pivotHeightOffset = engine::Lerp(pivotHeightOffset, region.heightOffset, speed);
    // normalDistance is a result as well as a setting: it is drawn to the region's distance, so a
    // lasting change belongs in the regions.
    normalDistance = engine::Lerp(normalDistance, region.distance, speed);
}

void GameCameraThirdPerson::UpdateActualAngles()
{
    if (IsAutoMoving())
    {
        // The automatic turn replaces whatever input added to the target angles in this frame.
        // Both sets of angles move together, so the camera does not swing back when the turn ends.
        const float goal = TakeShortWay(autoMoveTargetAngles.spin, actualSpinAngle);
        const float spin = autoMoveSpinLerp.Update(actualSpinAngle, goal, autoMoveSpeed);
        const float pitch = autoMovePitchLerp.Update(actualPitchAngle, autoMoveTargetAngles.pitch, autoMoveSpeed);
        actualSpinAngle = targetSpinAngle = spin;
        actualPitchAngle = targetPitchAngle = pitch;
        if (!engine::Approximately(pitch, autoMoveTargetAngles.pitch) || !engine::Approximately(spin, goal)) return;

        autoMoveSpeed = 0;
        // The ordinary smoothing was idle during the turn and must not go on from a state of
        // before it.
        spinLerp.Reset();
        pitchLerp.Reset();
        return;
    }
    // AddOverrideInfluence has already set the actual angles for this frame.
    if (lookAtOverride) return;

    actualSpinAngle =
        spinAcceleration > 0 ? spinLerp.Update(actualSpinAngle, targetSpinAngle, spinAcceleration) : targetSpinAngle;
    if (doLimitSpin) actualSpinAngle = ConstrainAxis(actualSpinAngle, OffsetSpinLimits(), false);

    // This lean is added to the pitch but not to the target angle, so it fades once the target is
    // level again. Falling at one unit per second leads to 0.0004 * 20000 = 8 degrees further
    // down.
    heightChangeInfluence =
        engine::Lerp(heightChangeInfluence, targetVelocity.y * -20000, engine::clock.GetFrameTime() * 5);
    if (heightChangeInfluence <= -heightChangeInfluenceLimit)
        heightChangeInfluence = -std::abs(heightChangeInfluenceLimit);

    const float pitch = targetPitchAngle + heightChangeInfluence;
    actualPitchAngle = pitchAcceleration > 0 ? pitchLerp.Update(actualPitchAngle, pitch, pitchAcceleration) : pitch;
    const Angles clamped = ClampAngles(actualPitchAngle, actualSpinAngle);
    actualPitchAngle = clamped.pitch;
    actualSpinAngle = clamped.spin;
}

GameCameraThirdPerson::Angles GameCameraThirdPerson::ClampAngles(float pitchAngle, float spinAngle) const
{
    float pitch = ConstrainAxis(pitchAngle, {minPitch, maxPitch}, false);
    if (!doLimitSpin || edgeCurvature <= 0) return {pitch, spinAngle};

    // How deep it is in the zone at either end, from 0 to 1
    const engine::Vector2 limits = OffsetSpinLimits();
    // Limits of -80 and 80 with an edgeCurvature of 0.5 give zones below -40 and above 40. A spin
    // of 60 is then 0.5 deep.
    const float middle = (limits.x + limits.y) / 2, part = engine::Clamp01(edgeCurvature);
    const float low = engine::Lerp(limits.x, middle, part), high = engine::Lerp(limits.y, middle, part);
    float depth = 0;
    if (spinAngle < low) depth = (low - spinAngle) / (low - limits.x);
    else if (spinAngle > high) depth = (high - spinAngle) / (high - limits.y);
    if (depth <= 0) return {pitch, spinAngle};

    const float narrowing = engine::Clamp01(edgeCurve.Evaluate(depth)), middlePitch = (minPitch + maxPitch) / 2;
    const float top = engine::Lerp(maxPitch, middlePitch, narrowing);
    const float bottom = engine::Lerp(minPitch, middlePitch, narrowing);
    // Pitch that no longer fits is turned into spin towards the middle, so the camera slides along
    // the curved edge. If the range has narrowed to -60 to 60, a pitch of 70 at a spin of 60
    // becomes a pitch of 60 at a spin of 50.
    const float excess = std::max({pitch - top, bottom - pitch, 0.0f});
    pitch = ConstrainAxis(pitch, {bottom, top}, false);
    return {pitch, spinAngle > high ? spinAngle - excess : spinAngle + excess};
}

engine::Vector3 GameCameraThirdPerson::FocalPosition() const
{
    const engine::Vector3 point = target ? target->GetPosition() : engine::Vector3::Zero;
    return point + engine::Vector3::Up * (heightOffset + pivotHeightOffset);
}

std::optional<float> GameCameraThirdPerson::FindWall(const engine::Vector3& way) const
{
    constexpr float radius = 0.2f;
    // A sphere keeps some room round the camera where a thin ray would slip past edges. The length
    // of the way is the reach of the cast, so callers must not pass a bare direction.
    const auto hit =
        engine::bodies.SphereCast({FocalPosition(), way.Normalized()}, radius, way.Length(), collisionLayerMask, false);
    if (!hit) return std::nullopt;
    // With the default settings a hit at 1.5 gives 1.4, and one at 0.15 gives 0.2, since
    // minimumDistance wins over the separator.
    return std::max(hit->distance - wallSeparator, minimumDistance);
}

void GameCameraThirdPerson::LeaveOut(engine::SceneObject* object)
{
    // The view is remembered so that the later call with null clears the same one, even if this
    // camera is no longer in use. With nothing left out, that call does nothing.
    if (object) narrowView = KickStarter::mainCamera()->Camera();
    if (narrowView) narrowView->leftOut = object;
    if (!object) narrowView = nullptr;
}

void GameCameraThirdPerson::UpdatePosition()
{
    const engine::Quaternion rotation = engine::Quaternion::FromEuler({actualPitchAngle, actualSpinAngle, 0});
    const engine::Vector3 forward = rotation * engine::Vector3::Forward, focus = FocalPosition();
    const std::optional<float> distance = detectCollisions ? FindWall(forward * -maxRaycastDistance) : std::nullopt;
    // A wall only ever shortens the distance. As the shortened value is stored, CalculateDistance
    // eases out from it when the wall is gone, if distanceAcceleration is above 0.
    if (distance) actualDistance = std::min(actualDistance, *distance);
    // With a wall at its back, the player would fill the picture.
    const bool isPlayerTooNear = distance && *distance < normalDistance / 3 && targetIsPlayer && player && IsActive();
    // Running this in each frame brings the player back as soon as there is room or the camera is
    // no longer active.
    LeaveOut(isPlayerTooNear ? &player->Owner() : nullptr);
    GetTransform().SetPosition(focus - forward * actualDistance);

    engine::Camera* camera = Camera();
    if (!camera || &camera->Owner() == &Owner() || engine::Approximately(horizontalOffset, 0)) return;

    if (detectCollisions)
    {
        // The shifted camera may hit a wall that the pivot misses, so its own line from the focal
        // point is tested too. On a hit it moves in along that line and not just sideways.
        const engine::Vector3 way =
            GetTransform().GetPosition() + rotation * engine::Vector3::Right * horizontalOffset - focus;
        if (const std::optional<float> distance = FindWall(way))
            return camera->GetTransform().SetPosition(focus + way.Normalized() * *distance);
    }
    // Setting the local position also undoes a world position that a wall forced in an earlier
    // frame.
    camera->GetTransform().SetLocalPosition({horizontalOffset, 0, 0});
}

void GameCameraThirdPerson::UpdateRotation(float influence)
{
    engine::Transform& transform = GetTransform();
    const engine::Vector3 position = transform.GetPosition(), focus = FocalPosition();
    // At a negative distance the camera stands in front of the focal point, and looking away from
    // it keeps the direction of the angles.
    const engine::Vector3 way = normalDistance < 0 ? position - focus : focus - position;
    if ((normalDistance < 0 || target) && !(way == engine::Vector3::Zero))
        transform.SetRotation(engine::Quaternion::LookRotation(way));
    if (!lookAtOverride) return;

    const engine::Vector3 toOverride = (lookAtOverride->GetPosition() - position).Normalized();
    const engine::Vector3 forward = LerpUnclamped(transform.GetForward(), toOverride, influence);
    // Two opposite directions cancel out halfway, and a zero vector has no rotation to look along.
    if (!(forward == engine::Vector3::Zero)) transform.SetRotation(engine::Quaternion::LookRotation(forward));
}

// --- Angles of directions ---

float GameCameraThirdPerson::GetSpinAngle(const engine::Vector3& direction, const engine::Vector3& right) const
{
    float angle = Angle(engine::Vector3(direction.x, 0, direction.z), engine::Vector3::Forward);
    // The angle between two vectors has no sign, so the right vector supplies it: facing +X, right
    // points to -Z and the spin is 90; facing -X it is -90.
    if (right.z > 0) angle = -angle;
    if (!doLimitSpin) return angle;

    const engine::Vector2 limits = OffsetSpinLimits();
    // The same direction may lie within the limits only a full turn away. With limits of 100 and
    // 260, a spin of -170 is returned as 190.
    for (const float turned : {angle - 360, angle + 360})
    {
        if (turned > limits.x && turned < limits.y) return turned;
    }
    return ConstrainAxis(angle, limits, false);
}

float GameCameraThirdPerson::GetPitchAngle(const engine::Transform& transform) const
{
    const engine::Vector3 right = transform.GetRight(), forward = transform.GetForward();
    // Past the vertical the up vector points down, and side turns the level direction round. A
    // pitch of 100 is thus read as 80.
    const float side = transform.GetUp().y >= 0 ? 1.0f : -1.0f;
    const engine::Vector3 level = Cross(engine::Vector3(right.x, 0, right.z) * side, engine::Vector3::Up).Normalized();
    const float angle = Angle(level, forward);
    return ConstrainAxis(forward.y >= 0 ? -angle : angle, {minPitch, maxPitch}, false);
}

float GameCameraThirdPerson::GetPitchAngle(const engine::Vector3& direction) const
{
    // Level gives 0, straight down 180 - 90 = 90 and straight up -90, before the limits apply.
    const float angle = direction == engine::Vector3::Zero ? 0 : Angle(direction, engine::Vector3::Up) - 90;
    return ConstrainAxis(angle, {minPitch, maxPitch}, false);
}

GameCameraThirdPerson::Angles GameCameraThirdPerson::GenerateTargetAngles(const engine::Transform& transform) const
{
    return {GetPitchAngle(transform), GetSpinAngle(transform.GetForward(), transform.GetRight())};
}

float GameCameraThirdPerson::GetTargetSpin() const
{
    return target ? GetSpinAngle(target->GetForward(), target->GetRight()) : 0;
}

// --- Turning at once ---

void GameCameraThirdPerson::SetTargetAngles(Angles angles)
{
    targetPitchAngle = angles.pitch;
    targetSpinAngle = angles.spin;
}

void GameCameraThirdPerson::SetBothAngles(Angles angles)
{
    SetTargetAngles(angles);
    actualPitchAngle = targetPitchAngle;
    actualSpinAngle = targetSpinAngle;
    // Setting the angles by hand ends an automatic turn, which would otherwise pull them away
    // again in the next update.
    autoMoveSpeed = 0;
}

void GameCameraThirdPerson::SnapAngle()
{
    // Passing the target angles to SetBothAngles moves the actual ones there. The rest clears what
    // still carries movement: smoothing, speed and lean. The transform itself follows in the next
    // DoUpdate.
    SetBothAngles({targetPitchAngle, targetSpinAngle});
    spinLerp.Reset();
    pitchLerp.Reset();
    // This must come before actualDistance is set, because it works out normalDistance for the new
    // pitch.
    CalculatePitchInfluence(true);
    distanceInfluence = 0;
    actualDistance = normalDistance;
    targetVelocity = {};
    targetVelocityLerp.Reset();
    if (target) lastTargetPoint = target->GetPosition();
    heightChangeInfluence = 0;
}

void GameCameraThirdPerson::SnapBehindTarget(float newDistance)
{
    if (!target) return;

    SetTargetAngles({0, GetTargetSpin()});
    SnapAngle();
    // A shorter distance is only a start, from which later updates move out again. 0 leaves the
    // normal distance.
    if (newDistance > 0 && newDistance < actualDistance) actualDistance = newDistance;
}

void GameCameraThirdPerson::SnapToCurrentCamera(bool fromRelativePosition)
{
    // The override goes first, since clearing it can overwrite the target angles that are set
    // below.
    ClearLookAtOverride(0);
    const engine::Transform* view = KickStarter::CameraMainTransform();
    if (!view) return;

    // The spin comes either from where the view stands round the focal point or from where it
    // looks. The pitch is that of the view in both cases.
    const engine::Vector3 direction = fromRelativePosition ? FocalPosition() - view->GetPosition() : view->GetForward();
    const engine::Vector3 right = fromRelativePosition ? Cross(engine::Vector3::Up, direction) : view->GetRight();
    SetTargetAngles({GetPitchAngle(*view), GetSpinAngle(direction, right)});
    SnapAngle();
}

void GameCameraThirdPerson::SnapToCurrentCameraSpin(float newPitchAngle)
{
    ClearLookAtOverride(0);
    const engine::Transform* view = KickStarter::CameraMainTransform();
    if (!view) return;

    SetTargetAngles({newPitchAngle, GetSpinAngle(view->GetForward(), view->GetRight())});
    SnapAngle();
}

void GameCameraThirdPerson::SnapToOwnCameraAngle()
{
    ClearLookAtOverride(0);
    SetTargetAngles(GenerateTargetAngles(GetTransform()));
    SnapAngle();
}

void GameCameraThirdPerson::ReturnTo(const engine::Quaternion& rotation)
{
    // OnStarted and OnOccupyPlayerStart check this flag, so that neither replaces the restored
    // direction.
    hasReturned = true;
    SnapToDirection(rotation * engine::Vector3::Forward, rotation * engine::Vector3::Right);
}

void GameCameraThirdPerson::SnapToDirection(const engine::Vector3& forward, const engine::Vector3& right)
{
    const float spin = GetSpinAngle(forward, right), pitch = GetPitchAngle(forward);
    ClearLookAtOverride(0);
    SetBothAngles(ClampAngles(pitch, spin));
    SnapAngle();
}

void GameCameraThirdPerson::SnapToRotation(float newSpinAngle, float newPitchAngle, bool spinIsRelativeToTarget)
{
    ClearLookAtOverride(0);
    if (spinIsRelativeToTarget) newSpinAngle += GetTargetSpin();
    SetBothAngles(ClampAngles(newPitchAngle, newSpinAngle));
}

void GameCameraThirdPerson::SetInitialDirection()
{
    switch (initialDirection)
    {
    case InitialDirection::BehindTarget: return SnapBehindTarget(0);
    case InitialDirection::PreviousCameraSpin: return SnapToCurrentCameraSpin(0);
    case InitialDirection::PreviousCameraDirection: return SnapToCurrentCamera(false);
    case InitialDirection::PreviousCameraRelativePosition: return SnapToCurrentCamera(true);
    // SnapToRotation sets angles only, so this case goes on to SnapAngle for the distance and the
    // smoothing. The cases that return call it themselves once they have a target or a view.
    case InitialDirection::SetAngles: SnapToRotation(intialDirectionAngles.x, intialDirectionAngles.y, false); break;
    case InitialDirection::None: break;
    }
    SnapAngle();
}

void GameCameraThirdPerson::BeginAutoMove(float speed, engine::Vector2 targetAngles, bool relativeToTarget)
{
    if (speed <= 0) return SnapToRotation(targetAngles.x, targetAngles.y, relativeToTarget);

    autoMoveSpeed = speed;
    autoMoveTargetAngles = {.pitch = targetAngles.y, .spin = targetAngles.x};
    // The target's spin is read once, at the start. If the target turns later, the goal stays.
    if (relativeToTarget) autoMoveTargetAngles.spin += GetTargetSpin();
    autoMoveSpinLerp.Reset();
    autoMovePitchLerp.Reset();
}

// --- Looking at something else ---

/// How much of the way it has turned there. On the way, it may turn round at any time.
float GameCameraThirdPerson::GetPartOfLookAt() const
{
    if (lookAtTransitionTotalTime == 0) return lookAtOverride ? 1 : 0;

    const float left = lookAtTransitionTime / lookAtTransitionTotalTime;
    return lookAtTransitionTotalTime > 0 ? 1 - left : left;
}

void GameCameraThirdPerson::SetLookAtOverride(engine::Transform* newLookAtOverride, float transitionTime)
{
    if (!newLookAtOverride) return VelDebug::LogWarning("No LookAt transform set!", this);
    const bool isSame = newLookAtOverride == lookAtOverride, isLeaving = lookAtTransitionTotalTime < 0;
    // Asking again for the same object on the way there, or after arrival, must not restart the
    // turn.
    if (isSame && !isLeaving) return;

    const float part = isSame ? GetPartOfLookAt() : 0;
    lookAtInfluence = 0;
    lookAtOverride = newLookAtOverride;
    lookAtTransitionTotalTime = std::max(transitionTime, 0.0f);
    // On the way back to the same object, the part already turned is kept: with 0.75 still turned
    // and a new time of 2, only 0.5 seconds remain. A different object starts from 0.
    lookAtTransitionTime = lookAtTransitionTotalTime * (1 - part);
}

void GameCameraThirdPerson::ClearLookAtOverride(float transitionTime)
{
    if (!lookAtOverride) return;

    const float part = GetPartOfLookAt();
    lookAtInfluence = 0;
    // After a full turn, or when cut short at once, the camera stays at the angles it has now. A
    // partial turn with time left goes back to the older target angles.
    if (part >= 1 || transitionTime <= 0) SetTargetAngles({actualPitchAngle, actualSpinAngle});
    lookAtTransitionTotalTime = std::min(-transitionTime, 0.0f);
    // Negative times mark the way back. Half turned with a transition of 2, this is -1 of -2, so
    // it starts from the same half.
    lookAtTransitionTime = lookAtTransitionTotalTime * part;
    if (transitionTime > 0) return;

    lookAtOverride = nullptr;
    // The transform faces the focal point again at once, without waiting for the next update.
    UpdateRotation(0);
}

} // namespace Vel
