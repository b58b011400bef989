/*
 * Gives a grabbable object its shared behaviour: switching it on and off by layer, holding it at a
 * point, zooming it, playing its sounds and starting its scripts. Being on is kept twice, as the
 * isOn flag and as the layer of the object, and a camera limit changes the layer alone. Grab
 * places a child object at the held point, and the screen, distance and icon code then read that
 * point back. Whichever player is current decides which contacts count and, along with the ignore
 * flags, which colliders are left out. The zoom methods read distanceToCamera without refreshing
 * it, so it has to be current before they run.
 */
#include "interaction/dragging/DragBase.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioSource.h"
#include "engine/bodies/Bodies.h"
#include "engine/bodies/Body3D.h"
#include "engine/bodies/Collider3D.h"
#include "engine/core/Clock.h"
#include "engine/core/Text.h"
#include "engine/graphics/Camera.h"
#include "engine/input/Input.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventManager.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/InteractiveBoundary.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "scripting/ActionList.h"
#include "scripting/ActionListAsset.h"
#include "scripting/ActionListAssetManager.h"
#include "scripting/ActionListManager.h"
#include "sound/Sound.h"

REGISTER_TYPE(Vel::DragBase)

namespace Vel
{

// --- Its life ---

void DragBase::OnCreated()
{
    Moveable::OnCreated();

    const auto addChild = [&](const std::string& purpose) -> engine::SceneObject&
    { return Owner().AddChild(std::make_unique<engine::SceneObject>(GetName() + purpose)); };
    grabPoint = &addChild(" (Grab point)");
    // A moveSound that is already assigned is kept. A new one goes on a child object, so the
    // search for a Sound on this object further down doesn't take it for the collision sound.
    if (moveSoundClip && !moveSound)
    {
        engine::SceneObject& object = addChild(" (Move sound)");
        object.AddComponent<engine::AudioSource>().spatialBlend = SceneSettings::IsEngine2D() ? 0 : 1;
        moveSound = &object.AddComponent<Sound>();
    }
    // The layer has to match an isOn that was false from the start, because the layer is what
    // RunList looks at.
    if (!isOn) TurnOff();
    collideSound = GetComponent<Sound>();
    if (collideSound) return;

    // The audio source goes on before the Sound, as it does for the movement sound, so that it is
    // there when the Sound is added.
    if (!GetComponent<engine::AudioSource>()) Owner().AddComponent<engine::AudioSource>();
    collideSound = &Owner().AddComponent<Sound>();
}

void DragBase::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
    Moveable::OnEnabled();
    Listen(EventManager::OnSwitchCamera, &DragBase::OnSwitchCamera);
    Listen(EventManager::OnSetPlayer, &DragBase::OnSetPlayer);
    OnSetPlayer(KickStarter::player()); // who may have come while it was hidden
}

void DragBase::OnStarted()
{
    // OnEnabled skips registration when there is no state handler yet. This second call makes up
    // for that.
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void DragBase::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);
    Moveable::OnDisabled();
}

// --- On and off ---

void DragBase::TurnOn(bool manualSet)
{
    // The layer changes in either case, but without manualSet the method ends before it touches
    // isOn or looks at the camera. That also keeps LimitToActiveCamera, which calls back with
    // false, from going round in a circle.
    PlaceOnLayer(engine::layers.Find(KickStarter::settingsManager()->hotspotLayer));
    if (!manualSet) return;

    isOn = true;
    // This comes after isOn is set, because LimitToActiveCamera reads it. If another camera is
    // active, the object goes straight back to the deactivated layer, with isOn still true for
    // when its own camera returns.
    if (const MainCamera* camera = KickStarter::mainCamera()) LimitToActiveCamera(camera->attachedCamera());
}

void DragBase::TurnOff(bool manualSet)
{
    PlaceOnLayer(engine::layers.Find(KickStarter::settingsManager()->deactivatedLayer));
    if (manualSet) isOn = false;
}

void DragBase::LimitToActiveCamera(const _Camera* camera)
{
    if (!limitToCamera || !camera) return;

    // An object that was turned off by hand stays off even under its own camera, since isOn has to
    // be true as well. Passing false leaves that flag untouched whichever way the camera switches.
    if (camera == limitToCamera && isOn) TurnOn(false);
    else TurnOff(false);
}

void DragBase::OnSwitchCamera(_Camera* /*oldCamera*/, _Camera* newCamera, float /*transitionTime*/)
{
    LimitToActiveCamera(newCamera);
}

bool DragBase::IsOn(bool accountForCamera) const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!Exists()) return false;
    // Both signs are needed to count as off here. An object put aside for the camera is on the
    // deactivated layer with isOn true, so it passes this test and is turned down by the camera
    // test below, unless accountForCamera is false.
    if (!isOn && Owner().layer == engine::layers.Find(settings->deactivatedLayer)) return false;

    const MainCamera* camera = KickStarter::mainCamera();
    return !accountForCamera || !limitToCamera || !camera || camera->attachedCamera() == limitToCamera;
}

void DragBase::PlaceOnLayer(int layer)
{
    // A negative index leaves all layers as they are. Otherwise the loop below reaches direct
    // children only, not their own children.
    if (layer < 0) return;

    Owner().layer = layer;
    if (!childrenShareLayer) return;
    for (const auto& child : Owner().GetChildren())
        child->layer = layer;
}

// --- Holding ---

bool DragBase::PlayerIsWithinBoundary() const
{
    // Without a boundary, or without a player to test, nothing restricts the grab.
    return !interactiveBoundary || !KickStarter::player() || interactiveBoundary->PlayerIsPresent();
}

void DragBase::Grab(const engine::Vector3& grabPosition)
{
    isHeld = true;
    StopWay();
    // The grab point is a child of this object, so once it is placed in world space it moves and
    // turns along with the object.
    grabPoint->transform.SetPosition(grabPosition);
    if (engine::Body3D* body = Rigidbody())
    {
        // The exchange stores the old value while setting the new one. LetGo in this class only
        // clears isHeld and raises the event, so the stored values stay available to derived
        // classes.
        originalDrag = std::exchange(body->drag, 20);
        originalAngularDrag = std::exchange(body->angularDrag, 20);
    }
    EventManager::Call_OnGrabMoveable(this);
}

void DragBase::LetGo(bool /*ignoreInteractions*/)
{
    isHeld = false;
    EventManager::Call_OnDropMoveable(this);
}

engine::Vector3 DragBase::GetGrabPosition() const
{
    return grabPoint ? grabPoint->transform.GetPosition() : GetTransform().GetPosition();
}

bool DragBase::IsHeldOnRight() const
{
    return !grabPoint || grabPoint->transform.GetLocalPosition().x >= 0;
}

bool DragBase::IsOnScreen() const
{
    const MainCamera* mainCamera = KickStarter::mainCamera();
    const engine::Camera* camera = KickStarter::CameraMain();
    // True means that there is no reason to let go, so a missing camera never forces a release.
    if (offScreenRelease == OffScreenRelease::DoNotRelease || !mainCamera || !camera) return true;

    const bool isByGrabPoint = offScreenRelease == OffScreenRelease::GrabPoint;
    const engine::Vector3 point = isByGrabPoint ? GetGrabPosition() : GetTransform().GetPosition();
    const engine::Vector3 onScreen = camera->WorldToScreen(point);
    const engine::Rect area = mainCamera->GetPlayableScreenArea(false, false);
    // The lower edges belong to the area and the upper ones don't. In an area from 0 to 800, x = 0
    // is inside and x = 800 is outside.
    return onScreen.x >= area.XMin() && onScreen.x < area.XMax() && onScreen.y >= area.YMin() &&
           onScreen.y < area.YMax();
}

bool DragBase::IsCloseToCamera(float maxDistance) const
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    return !camera || Distance(GetGrabPosition(), camera->GetPosition()) < maxDistance;
}

CursorIconBase* DragBase::GetMainIcon() const
{
    const CursorManager* cursorManager = KickStarter::cursorManager();
    return iconID >= 0 ? cursorManager->GetCursorIconFromID(iconID) : nullptr;
}

void DragBase::DrawGrabIcon()
{
    DrawIconAt(GetGrabPosition());
}

void DragBase::DrawIconAt(const engine::Vector3& point) const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    CursorIconBase* icon = isHeld && showIcon && camera ? GetMainIcon() : nullptr;
    // The depth test uses the centre of the object, even when the icon is drawn at another point.
    // At zero or less the centre isn't in front of the camera, and nothing is drawn.
    if (!icon || camera->WorldToScreen(GetTransform().GetPosition()).z <= 0) return;

    icon->Draw(engine::Vector2(camera->WorldToScreen(point)));
}

// --- Zooming ---

float DragBase::GetZoomInput()
{
    const engine::Input::State* input = engine::input.Find("ZoomMoveable");
    return input ? input->value : 0;
}

void DragBase::UpdateZoom()
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    const float zoom = GetZoomInput();
    if (!camera || zoom == 0) return;

    // It slows down towards the limits.
    engine::Vector3 way = (GetTransform().GetPosition() - camera->GetPosition()).Normalized();
    // Within one unit of a limit, the distance that is left becomes the strength. With minZoom at
    // 1 and the object 1.25 away, zooming in works at a quarter of its strength, and at exactly 1
    // it comes to nothing.
    if (zoom < 0 && distanceToCamera - minZoom < 1) way *= distanceToCamera - minZoom;
    else if (zoom > 0 && maxZoom - distanceToCamera < 1) way *= maxZoom - distanceToCamera;

    const bool isBeyond = (zoom < 0 && distanceToCamera < minZoom) || (zoom > 0 && distanceToCamera > maxZoom);
    engine::Body3D* body = Rigidbody();
    if (body)
    {
        body->AddForce(way * (isBeyond ? -zoom : zoom) * zoomSpeed);
        if (isBeyond) body->velocity = {};
    }
    else if (!isBeyond)
    {
        // Without a body there is no physics step to spread the motion over time, so the frame
        // time is multiplied in here.
        const engine::Vector3 motion = way * zoom * zoomSpeed * engine::clock.GetFrameTime();
        GetTransform().SetPosition(GetTransform().GetPosition() + motion);
    }
}

void DragBase::LimitZoom()
{
    const engine::Transform* camera = KickStarter::CameraMainTransform();
    // std::clamp needs its bounds in order, so a maxZoom below minZoom is raised to minZoom.
    const float wanted = std::clamp(distanceToCamera, minZoom, std::max(minZoom, maxZoom));
    if (!camera || distanceToCamera <= 0 || wanted == distanceToCamera) return;

    const engine::Vector3 way = GetTransform().GetPosition() - camera->GetPosition();
    // Scaling the way from the camera keeps the direction and changes only the distance. At 4
    // units with maxZoom at 3, the factor is 0.75. The result is exact only if distanceToCamera
    // matches the present positions.
    GetTransform().SetPosition(camera->GetPosition() + way * (wanted / distanceToCamera));
}

// --- Sounds and contacts ---

void DragBase::PlayMoveSound(float speed)
{
    engine::AudioSource* source = moveSound ? moveSound->audioSource() : nullptr;
    if (!source || !moveSoundClip) return;

    const float frameTime = engine::clock.GetFrameTime();
    // The factor for a speed of zero is a thousand times the one for movement, so stopping shows
    // in the smoothed speed far sooner than starting does.
    lerpSpeed = engine::Lerp(lerpSpeed, speed, frameTime * (speed > 0 ? 10 : 10000));
    if (lerpSpeed <= slideSoundThreshold)
    {
        // Below the threshold the sound fades out but isn't stopped, so if it is still playing
        // when movement resumes, it only has to get its volume back.
        moveSound->SetVolume(engine::Lerp(source->volume, 0, frameTime * 60));
        return;
    }
    // The target pitch is capped at 1. With the default factor of 50, any speed above the default
    // threshold of 0.03 gives at least 1.5 and so reaches the cap; the pitch varies with speed
    // only for smaller factors, such as 10.
    if (slidePitchFactor > 0)
        source->pitch = engine::Lerp(source->pitch, std::min(lerpSpeed * slidePitchFactor, 1.0f), frameTime * 3);
    if (!moveSound->IsPlaying())
    {
        source->SetClip(moveSoundClip);
        moveSound->Play(true);
    }
    moveSound->SetVolume(1);
}

void DragBase::PlayCollideSound() const
{
    engine::AudioSource* source = collideSound ? collideSound->audioSource() : nullptr;
    if (!source || !collideSoundClip) return;

    source->SetClip(collideSoundClip);
    collideSound->Play(false);
}

void DragBase::OnCollisionEntered(engine::Collider& other)
{
    const Player* player = KickStarter::player();
    if (!player || &other.Owner() == &player->Owner()) return;

    ++numCollisions;
    // Contacts while the clock is still at zero are counted but stay silent, so objects that begin
    // in touch make no noise.
    if (engine::clock.GetTime() > 0) PlayCollideSound();
}

void DragBase::OnCollisionLeft(engine::Collider& other)
{
    const Player* player = KickStarter::player();
    if (player && &other.Owner() != &player->Owner()) --numCollisions;
}

void DragBase::OnSetPlayer(Player* /*player*/)
{
    // The argument isn't needed, because LimitCollisions asks KickStarter for the current player
    // itself.
    LimitCollisions();
}

void DragBase::LimitCollisions() const
{
    const auto own = Owner().GetComponentsInChildren<engine::Collider3D>(true);
    // The list starts with the object's own colliders, so its parts don't push against one
    // another, whatever the two ignore flags say.
    std::vector<const engine::Collider3D*> ignored(own.begin(), own.end());
    const Player* player = KickStarter::player();
    if (ignorePlayerCollider && player)
    {
        for (const auto* part : player->Owner().GetComponentsInChildren<engine::Collider3D>())
            ignored.push_back(part);
    }
    if (ignoreMoveableRigidbodies)
    {
        for (const auto* other : engine::scenes.FindAll<engine::Collider3D>())
        {
            const bool isElsewhere = &other->Owner() != &Owner();
            // Another collider qualifies only if a body and a Moveable sit on the very same object
            // as it does.
            if (isElsewhere && other->GetComponent<engine::Body>() && other->GetComponent<Moveable>())
                ignored.push_back(other);
        }
    }
    for (const engine::Collider3D* part : own)
    {
        // Triggers are left out on both sides, so their overlaps are unaffected. Pairs are only
        // ever added here: clearing a flag later and calling this again doesn't restore a
        // collision.
        for (const engine::Collider3D* other : ignored)
            if (!part->isTrigger && !other->isTrigger) engine::bodies.IgnoreCollision(*part, *other);
    }
}

// --- Scripts ---

void DragBase::RunList(ActionListSource source, ActionList* list, ActionListAsset* asset, int parameterID, bool repeats)
{
    const bool isInScene = source == ActionListSource::InScene;
    const SettingsManager* settings = KickStarter::settingsManager();
    if (isInScene ? !list : !asset) return;
    // The layer is tested rather than isOn, so an object put aside for the camera starts no
    // scripts either.
    if (!IsActiveAndEnabled() || Owner().layer == engine::layers.Find(settings->deactivatedLayer)) return;

    if (isInScene)
    {
        const ActionListManager* lists = KickStarter::actionListManager();
        if (repeats && lists && lists->IsListRunning(list)) return;

        ActionParameter* parameter = parameterID >= 0 ? list->GetParameter(parameterID) : nullptr;
        // The parameter has to be set before Interact, so that the list starts with this object in
        // it. A parameter of another type is left alone, and the list runs all the same.
        if (parameter && parameter->parameterType == ParameterType::SceneObject) parameter->SetValue(&Owner());
        return list->Interact();
    }

    const ActionListAssetManager* assets = KickStarter::actionListAssetManager();
    if (repeats && assets->IsListRunning(asset)) return;

    ActionParameter* parameter = parameterID >= 0 ? asset->GetParameter(parameterID) : nullptr;
    if (parameter && parameter->parameterType == ParameterType::SceneObject)
    {
        const auto* id = GetComponent<ConstantID>();
        // An asset's parameter gets the constant ID along with the object. Without that component
        // the ID is 0 and a warning is logged, but the asset still runs.
        parameter->SetValue(&Owner(), id ? id->constantID : 0);
        if (!id)
            VelDebug::LogWarning("Cannot set the value of parameter " + engine::ToText(parameterID) + " ('" +
                                     parameter->label + "') as " + GetName() + " has no Constant ID component.",
                                 this);
    }
    asset->Interact();
}

} // namespace Vel
