/*
 * Fades a prompt's arrows in, lets a key or click choose one, then runs its script while the
 * chosen arrow grows and the prompt fades out. `activeArrows` of the player's input refers to the
 * prompt from `TurnOn` on, but `isOn` is set only once the fade has ended. `DrawArrows` also
 * stores the places that `ChooseByClick` tests, so clicks depend on an earlier draw.
 */
#include "interaction/input/ArrowPrompt.h"
#include "camera/MainCamera.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::ArrowPrompt)

namespace Vel
{

void ArrowPrompt::OnEnabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);

    // They were turned on while they were hidden, or hidden while they faded in.
    const PlayerInput* input = KickStarter::playerInput();
    if (input && input->activeArrows == this && !isOn) TurnOn();
}

void ArrowPrompt::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
    if (!isOn) alpha = 0; // its fade has ended
}

void ArrowPrompt::TurnOn()
{
    if (std::ranges::none_of(Arrows(), [](const Arrow* arrow) { return arrow->isPresent; })) return;

    // Set even while the prompt is inactive, so that `OnEnabled` can turn it on later.
    if (PlayerInput* input = KickStarter::playerInput()) input->activeArrows = this;
    directionToAnimate = Vel_Direction::None;
    arrowSize = restingSize;
    fade.Stop();
    if (IsActiveAndEnabled()) fade = StartRoutine(FadeIn());
}

void ArrowPrompt::TurnOff()
{
    Disable();
    fade.Stop();
    alpha = 0;
}

void ArrowPrompt::Disable()
{
    PlayerInput* input = KickStarter::playerInput();
    if (input && input->activeArrows == this) input->activeArrows = nullptr;
    isOn = false;
}

engine::Routine ArrowPrompt::FadeIn()
{
    for (alpha = 0; alpha < 0.95f; alpha += 0.05f)
        co_await engine::PhysicsStep();
    alpha = 1;
    isOn = true;
}

engine::Routine ArrowPrompt::FadeOut()
{
    arrowSize = restingSize;
    // Over some 19 steps the size grows from 0.05 to about 0.145, nearly three times.
    for (alpha = 1; alpha > 0.05f; alpha -= 0.05f)
    {
        co_await engine::PhysicsStep();
        arrowSize += 0.005f;
    }
    alpha = 0;
}

void ArrowPrompt::Choose(Vel_Direction direction)
{
    const Arrow& arrow = GetArrow(direction);
    if (!arrow.isPresent || !isOn) return;

    directionToAnimate = direction;
    // The script comes last because it may turn a prompt on, even this one; `Disable` and the fade
    // would undo that.
    Disable();
    fade = StartRoutine(FadeOut());
    arrow.Run(source);
}

void ArrowPrompt::ChooseByKeys(engine::Vector2 push, float threshold)
{
    if (arrowPromptType == ArrowPromptType::ClickOnly) return;

    // Sideways goes first: with a threshold of 0.5, a push of (0.6, 0.9) chooses right, not down.
    if (push.x > threshold) DoRight();
    else if (push.x < -threshold) DoLeft();
    else if (push.y < -threshold) DoUp();
    else if (push.y > threshold) DoDown();
}

bool ArrowPrompt::ChooseByClick(engine::Vector2 point)
{
    if (arrowPromptType == ArrowPromptType::KeyOnly) return false;

    using enum Vel_Direction;
    for (const Vel_Direction direction : {Up, Down, Left, Right})
    {
        if (!GetArrow(direction).rect.Contains(point)) continue;

        // The click is used up even when `Choose` ignores it because the arrows are still fading
        // in.
        Choose(direction);
        return true;
    }
    return false;
}

// --- Drawing ---

void ArrowPrompt::DrawArrows()
{
    if (alpha <= 0) return;

    const engine::Color color = std::exchange(engine::gui.color, {1, 1, 1, alpha});
    using enum Vel_Direction;
    for (const Vel_Direction direction : {Up, Down, Left, Right})
    {
        Arrow& arrow = GetArrow(direction);
        // Before a choice, every present arrow is placed; afterwards only the chosen one, so that
        // the others fade without growing.
        const bool isMoved = directionToAnimate == None ? arrow.isPresent : directionToAnimate == direction;
        if (isMoved) arrow.rect = GetRect(direction);
        arrow.Draw();
    }
    engine::gui.color = color;
}

engine::Rect ArrowPrompt::GetRect(Vel_Direction direction) const
{
    // At rest with both factors at 1, up asks for 0.1 by 0.05 at (0.5, 0.1), and left for 0.05 by
    // 0.1 at (0.1, 0.5).
    const float size = arrowSize * scaleFactor;
    const float edge = 0.1f * positionFactor;
    const auto place = [&]
    {
        switch (direction)
        {
        case Vel_Direction::Up: return AdvGame::GUIRect(0.5f, edge, 2 * size, size);
        case Vel_Direction::Down: return AdvGame::GUIRect(0.5f, 1 - edge, 2 * size, size);
        case Vel_Direction::Left: return AdvGame::GUIRect(edge, 0.5f, size, 2 * size);
        case Vel_Direction::Right: return AdvGame::GUIRect(1 - edge, 0.5f, size, 2 * size);
        default: return engine::Rect();
        }
    }();
    const MainCamera* camera = KickStarter::mainCamera();
    return camera ? camera->LimitMenuToAspect(place) : place;
}

} // namespace Vel
