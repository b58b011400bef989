#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include "game/services/GameEvents.h"

namespace engine
{
class Animator;
class Canvas;
} // namespace engine

namespace Tinmoor2::Utility
{

/// Shows the player that the game is being saved.
class SaveLogoModule : public engine::Component
{
    REFLECT(SaveLogoModule, engine::Component, saveLogoAnimator, logoCanvas)

public:
    engine::Ref<engine::Animator> saveLogoAnimator; ///< with the trigger "show"
    engine::Ref<engine::Canvas> logoCanvas;

protected:
    void OnEnabled() override;
    void OnStarted() override { FollowMainCamera(); }
    void OnDisabled() override;

private:
    void FollowMainCamera();
    void ShowLogo(engine::Object* sender, const SaveLogo::SaveEvent& event);
    void SetLogoCamera(engine::Object* sender, const SaveLogo::SetMainCamera& event);
};

} // namespace Tinmoor2::Utility
