/*
 * Shows a lever, slides it into place and posts an event when it is tapped. Image and button are
 * switched together by whether the lever is present, so an absent one is neither drawn nor open to
 * taps. SetInteractable can then lock the button alone and leave the lever in view.
 */
#include "game/minigames/lever/Lever.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LeverPuzzle::Lever)

namespace Tinmoor2::MiniGames::LeverPuzzle
{

void Lever::OnEnabled()
{
    // Taps stay locked until the lever has been set up.
    _leverButton->isInteractable = false;
    Listen(_leverButton->clicked, &Lever::OnClicked);
}

void Lever::Initialize(const LeverPuzzle::LeverModel& model)
{
    _leverModel = model;
    EndSlide();
    SetEnabled(_isPresent);
}

void Lever::SetIsPresent(bool isPresent)
{
    _isPresent = isPresent;
    SetEnabled(isPresent);
}

void Lever::SetEnabled(bool isEnabled)
{
    _leverImage->SetEnabled(isEnabled);
    SetInteractable(isEnabled);
}

void Lever::SetInteractable(bool isInteractable)
{
    _leverButton->isInteractable = isInteractable;
}

void Lever::Slide(engine::Reaction onComplete)
{
    if (slide) slide->Stop();
    // Glides from the present height to 0 in half a second, so the caller sets the starting height
    // beforehand.
    slide = engine::TweenPositionY(GetTransform(), 0, 0.5f, std::move(onComplete));
}

void Lever::EndSlide()
{
    // A lever at rest keeps its position. A slide that is cut short is brought to its end: stopped
    // at y = 40, the lever lands at 0 with x and z unchanged.
    if (!slide || !slide->IsRunning()) return;

    slide->Stop();
    const engine::Vector3 position = GetTransform().GetLocalPosition();
    GetTransform().SetLocalPosition({position.x, 0, position.z});
}

void Lever::OnClicked()
{
    EventAggregator::Post(this, LeverClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::LeverPuzzle
