/*
 * Shows a flag from its model, and on a click toggles its selection and posts an event. Clicks
 * count only when the flag and the place above it agree that it lies there.
 */
#include "game/minigames/flags/Flag.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "game/minigames/flags/FlagPlace.h"
#include "game/services/EventAggregator.h"
#include "game/services/PuzzleLog.h"

REGISTER_TYPE(Tinmoor2::MiniGames::FlagsPuzzle::Flag)

namespace Tinmoor2::MiniGames::FlagsPuzzle
{

void Flag::OnCreated()
{
    // Later it may be on its way.
    offset = GetTransform().GetLocalPosition();
}

void Flag::OnEnabled()
{
    Listen(_flagButton->clicked, &Flag::OnClicked);
}

void Flag::Initialize(const FlagsPuzzle::FlagModel& model)
{
    _flagModel = model;
    _flagImage->sprite = model.FlagSprite;
}

void Flag::SetIsSelected(bool isSelected)
{
    _isSelected = isSelected;
    engine::Transform& transform = GetTransform();
    // The scale comes from the model, so Initialize must run before a selection. Deselecting sets
    // One, whatever the scale was.
    transform.SetLocalScale(isSelected ? transform.GetLocalScale() * _flagModel.SelectedScale : engine::Vector3::One);
}

void Flag::SetInteractable(bool isInteractable)
{
    _flagButton->isInteractable = isInteractable;
}

void Flag::OnClicked()
{
    // Looked up at each click, since the flag's parent may have changed.
    const auto* place = Owner().GetComponentInParents<FlagPlace>();
    if (!place || place->InnerFlag() != this) return; // before the start

    LogPuzzle("Flag Clicked, color: " + std::string(engine::NameOf(_flagModel.FlagColor)) +
              ", form: " + std::string(engine::NameOf(_flagModel.FlagForm)));
    // Toggled before the event is posted, so listeners meet the new state.
    SetIsSelected(!_isSelected);
    EventAggregator::Post(this, FlagClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::FlagsPuzzle
