#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class CharacterController;
}

namespace Vel
{
class Char;
}

namespace Vel::Templates::FirstPersonPlayer
{

/// Keeps a character on the ground that walks down a slope.
class FPSlopeMovement : public engine::Component
{
    REFLECT(FPSlopeMovement, engine::Component, character, characterController, correctionForce, rayLength)

public:
    engine::Ref<Char> character;
    engine::Ref<engine::CharacterController> characterController;
    float correctionForce = 5;
    float rayLength = 0.5f; ///< how far below its feet the ground may be

    bool IsOnSlope() const;

protected:
    void OnFrame() override;
};

} // namespace Vel::Templates::FirstPersonPlayer
