#pragma once
#include "camera/_Camera.h"
#include "engine/reflect/EnumNames.h"
#include "scripting/LerpUtils.h"

namespace engine
{
class Animator;
}

namespace Vel
{

class Player;

enum class FirstPersonHeadBobMethod
{
    BuiltIn,
    CustomAnimation,
    CustomScript
};
ENUM_NAMES(FirstPersonHeadBobMethod, BuiltIn, CustomAnimation, CustomScript)

/// What a player sees with its own eyes. Lies on a child of the player.
class FirstPersonCamera : public _Camera
{
    REFLECT(FirstPersonCamera, _Camera, sensitivity, minY, maxY, allowMouseWheelZooming, minimumZoom, maximumZoom,
            headBob, headBobMethod, headBobTransform, builtInSpeedFactor, bobbingAmount, headBobAnimator,
            headBobSpeedParameter, headBobSpeedSideParameter, headBobLerpSpeed)

public:
    engine::Vector2 sensitivity = {15, 15};
    float minY = -60; ///< how far it can look up, in degrees
    float maxY = 60;  ///< and down
    bool allowMouseWheelZooming = false;
    float minimumZoom = 13; ///< fields of view
    float maximumZoom = 65;
    bool headBob = true;
    FirstPersonHeadBobMethod headBobMethod = FirstPersonHeadBobMethod::BuiltIn;
    engine::Ref<engine::Transform> headBobTransform; ///< the own one when none is set
    float builtInSpeedFactor = 1;
    float bobbingAmount = 0.2f;
    engine::Ref<engine::Animator> headBobAnimator; ///< gets the player's speeds, with the method CustomAnimation
    std::string headBobSpeedParameter;             ///< forwards
    std::string headBobSpeedSideParameter;
    float headBobLerpSpeed = 5; ///< 0 for at once

    /// Called by the player, twice a frame.
    void _UpdateFPCamera(bool fromLateUpdate);

    void SetPitch(float angle, bool isInstant);
    void IncreasePitch(float increase);
    bool IsTilting() const { return actualTilt != 0; }
    float GetTilt() const { return actualTilt; }
    float GetTargetTilt() const { return targetTilt; }
    float GetHeadBobSpeed() const;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    float actualTilt = 0; ///< downwards, in degrees
    float targetTilt = 0;
    LerpUtils::FloatLerp tiltLerp;
    float bobTimer = 0; ///< in radians
    float height = 0;   ///< without bobbing
    bool isHeightKnown = false;
    engine::Ref<Player> player;

    void FindParts();
    void ApplyTilt();
    void Bob();
    void UpdateAnimator();
    void UpdateZoom();
};

} // namespace Vel
