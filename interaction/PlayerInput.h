#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"
#include "interaction/MouseState.h"

namespace Vel
{

class Conversation;

/// What the player asks for, whatever the device.
class PlayerInput : public engine::Component
{
    REFLECT(PlayerInput, engine::Component)

public:
    float timeScale = 1; ///< that of the game when it is not paused
    engine::Ref<Conversation> activeConversation; ///< whose options are shown

    void OnInitGameEngine() {}
    // Called by the frame driver
    void UpdateInput() {}
    void UpdateDirectInput(bool /*isInGameplay*/) {}
    void DetectConversationInputs() {}
    void DetectConversationNumerics() {}
    void DrawDragLine() {}
    /// Its lines in the status window.
    void DrawStatus() {}
    void _FixedUpdate() {}

    MouseState GetMouseState(bool /*forScene*/ = false) const { return MouseState::Normal; }
    /// In pixels from the lower left.
    engine::Vector2 GetMousePosition() const { return mousePosition; }
    void SetSimulatedCursorPosition(const engine::Vector2& position) { mousePosition = position; }
    bool IsInConversation(bool /*alsoPendingOption*/ = false) const { return activeConversation.Get(); }
    /// Of every object that is held.
    void LetGo() {}

private:
    engine::Vector2 mousePosition;
};

} // namespace Vel
