#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "engine/scene/Layers.h"
#include <string>

namespace engine
{
class Animator;
class CharacterController;
} // namespace engine

namespace Vel
{
class Player;
}

namespace Vel::Templates::FirstPersonPlayer
{

/// Lets the player on its object crouch, and stand up again where there is room.
class FPCrouch : public engine::Component
{
    REFLECT(FPCrouch, engine::Component, inputButton, cameraParent, characterController, standLayerMask, speedReduction,
            heightReduction, transitionSpeed, preventRunning, animator, isCrouchingBool)

public:
    std::string inputButton = "Crouch"; ///< the named input that does both
    engine::Ref<engine::Transform> cameraParent;
    engine::Ref<engine::CharacterController> characterController;
    engine::LayerMask standLayerMask = 0; ///< what the player can bump its head against
    float speedReduction = 0.6f;          ///< a factor, as the next
    float heightReduction = 0.6f;
    float transitionSpeed = 5;
    bool preventRunning = false;
    engine::Ref<engine::Animator> animator;
    std::string isCrouchingBool; ///< its parameter

    // Unless they are forced, only where it can be done
    void Crouch(bool force);
    void Stand(bool force);
    void Stand() { Stand(true); }
    bool CanCrouch() const;
    bool CanStand() const;
    bool IsCrouching() const { return isCrouching; }

    /// What designers can call by name.
    template <class Visitor>
    static void VisitOperations(Visitor&& visit)
    {
        visit("Stand", static_cast<void (FPCrouch::*)()>(&FPCrouch::Stand));
    }

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnFrame() override;

private:
    engine::Ref<Player> player;
    bool isCrouching = false;

    // Standing
    float normalWalkSpeed = 0;
    float normalRunSpeed = 0;
    float radius = 0.3f;
    float standingHeight = 1.5f;
    float cameraStandingHeight = 1.4f;

    float targetHeight = 0;
    float targetCameraHeight = 0;

    void SetCrouching(bool shouldCrouch);
    void SetPosture(bool shouldCrouch);
    void OnFinishLoading(int saveID);
    void TakePostureFromSpeed();
    void MoveToTargets(float part);
};

} // namespace Vel::Templates::FirstPersonPlayer
