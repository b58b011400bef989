#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/shapes/CollisionHandler.h"
#include "interaction/dragging/Moveable.h"
#include "scripting/ActionListSource.h"

namespace engine
{
class AudioClip;
class Collider;
} // namespace engine

namespace Vel
{

class ActionList;
class ActionListAsset;
class CursorIconBase;
class InteractiveBoundary;
class Player;
class Sound;
class _Camera;

/// Which point has to stay on the screen while an object is held.
enum class OffScreenRelease
{
    GrabPoint,
    TransformCentre,
    DoNotRelease
};
ENUM_NAMES(OffScreenRelease, GrabPoint, TransformCentre, DoNotRelease)

/// Something that the player can grab and move.
class DragBase : public Moveable, public engine::CollisionHandler
{
    REFLECT(DragBase, Moveable, interactiveBoundary, limitToCamera, invertInput, maxSpeed,
            playerMovementReductionFactor, playerMovementInfluence, allowZooming, zoomSpeed, minZoom, maxZoom,
            rotationFactor, showIcon, iconID, moveSoundClip, collideSoundClip, slideSoundThreshold, slidePitchFactor,
            onlyPlayLowerCollisionSound, ignoreMoveableRigidbodies, ignorePlayerCollider, childrenShareLayer,
            offScreenRelease, moveSound, isOn)

public:
    engine::Ref<InteractiveBoundary> interactiveBoundary; ///< in which the player has to stand to grab it
    engine::Ref<_Camera> limitToCamera;                   ///< the only one under which it can be used
    bool isHeld = false;
    bool invertInput = false; ///< for the mouse
    float maxSpeed = 200;
    float playerMovementReductionFactor = 0; ///< by how much it slows its bearer down
    float playerMovementInfluence = 1;       ///< how much it follows the camera
    bool allowZooming = false;               ///< "ZoomMoveable" moves it nearer or farther
    float zoomSpeed = 60;
    float minZoom = 1; ///< from the camera
    float maxZoom = 3;
    float rotationFactor = 1; ///< the larger, the harder it turns
    bool showIcon = false;    ///< where it is held
    int iconID = -1;
    engine::Ref<engine::AudioClip> moveSoundClip;
    engine::Ref<engine::AudioClip> collideSoundClip;
    float slideSoundThreshold = 0.03f;
    float slidePitchFactor = 50;
    bool onlyPlayLowerCollisionSound = false; ///< not at the upper end of a track
    bool ignoreMoveableRigidbodies = false;
    bool ignorePlayerCollider = false;
    bool childrenShareLayer = false;
    OffScreenRelease offScreenRelease = OffScreenRelease::GrabPoint;
    engine::Ref<Sound> moveSound;

    // Called by the frame driver
    virtual void UpdateMovement() {}
    virtual void _FixedUpdate() {}
    virtual void DrawGrabIcon();

    virtual bool CanToggleCursor() const { return false; }
    virtual void Grab(const engine::Vector3& grabPosition);
    virtual void LetGo(bool ignoreInteractions = false);
    /// For one physics step, while it is held.
    virtual void ApplyDragForce(const engine::Vector3& /*force*/, const engine::Vector3& /*mousePosition*/,
                                float /*distanceToCamera*/)
    {
    }

    void TurnOn() { TurnOn(true); }
    void TurnOff() { TurnOff(true); }
    /// Without `manualSet`, it is only put aside until the camera changes.
    void TurnOn(bool manualSet);
    void TurnOff(bool manualSet);
    bool IsOn(bool accountForCamera = true) const;
    /// Off, it answers nobody, and nobody can hold it.
    bool IsUsable() const { return IsActiveAndEnabled() && IsOn(true); }
    bool CanGrab() const { return IsUsable() && PlayerIsWithinBoundary(); }
    bool PlayerIsWithinBoundary() const;
    bool IsOnScreen() const;
    bool IsCloseToCamera(float maxDistance) const;
    engine::Vector3 GetGrabPosition() const;
    /// As the object itself sees it, so that it stays the same however the object turns.
    bool IsHeldOnRight() const;
    CursorIconBase* GetMainIcon() const;
    void PlaceOnLayer(int layer);

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("TurnOn", static_cast<void (DragBase::*)()>(&DragBase::TurnOn));
        visit("TurnOff", static_cast<void (DragBase::*)()>(&DragBase::TurnOff));
    }

protected:
    engine::Ref<engine::SceneObject> grabPoint;
    engine::Ref<Sound> collideSound;
    float distanceToCamera = 0;
    static constexpr float speedFactor = 0.16f;
    float originalDrag = 0; ///< of the body, before it was held
    float originalAngularDrag = 0;
    int numCollisions = 0; ///< but for those with the player
    bool isOn = true;

    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
    void OnCollisionEntered(engine::Collider& other) override;
    void OnCollisionLeft(engine::Collider& other) override;
    virtual void OnSetPlayer(Player* player);

    void PlayMoveSound(float speed);
    void PlayCollideSound() const;
    static float GetZoomInput();
    virtual void UpdateZoom();
    void LimitZoom();
    void LimitCollisions() const;
    void DrawIconAt(const engine::Vector3& point) const;

    /// Starts a script that gets this object as its parameter. One that repeats doesn't start anew while it runs.
    void RunList(ActionListSource source, ActionList* list, ActionListAsset* asset, int parameterID, bool repeats);

private:
    float lerpSpeed = 0; ///< for the sound

    void LimitToActiveCamera(const _Camera* camera);
    void OnSwitchCamera(_Camera* oldCamera, _Camera* newCamera, float transitionTime);
};

} // namespace Vel
