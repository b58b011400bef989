/*
 * Sets up one piece of the map from its model or a save, and turns it by a step when clicked. A
 * click posts MapFragmentTurnsEvent and starts the tween; OnTurned then reads the new angle and
 * posts MapFragmentClickedEvent.
 */
#include "game/minigames/map/MapFragment.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/minigames/PieceAngle.h"
#include "game/minigames/map/MapFragmentsSaveResult.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MapPuzzle::MapFragment)

namespace Tinmoor2::MiniGames::MapPuzzle
{

void MapFragment::OnEnabled()
{
    SetInteractable(false);
    Listen(_fragmentButton->clicked, &MapFragment::OnClicked);
}

void MapFragment::Initialize(const MapPuzzle::MapFragmentModel& model)
{
    // A turn left running would carry the piece away from the angle set below.
    if (turn) turn->Stop();
    _isRotating = false;
    _mapFragmentModel = model;
    SetIsPresent(model.IsInitiallyPresent);
    _rotationVector = {0, 0, model.RotationStep};
    _fragmentImage->sprite = model.FragmentsSprite;
    SetRotation(model.StartFragmentRotation);
    _correctFragmentIndex = model.CorrectFragmentIndex;
    // -1 stands for a piece that did not come from a save.
    _currentPlaceIndex = -1;
}

void MapFragment::InitializeFromLoad(const MapPuzzle::MapFragmentModel& model, const MapFragmentSaveModel& saved)
{
    // This must come first, since it would overwrite the saved values.
    Initialize(model);
    SetIsPresent(saved.IsPresent);
    SetRotation(saved.RotationValue);
    _currentPlaceIndex = saved.PlaceIndex;
}

void MapFragment::SetIsPresent(bool isPresent)
{
    _isPresent = isPresent;
    _fragmentImage->SetEnabled(isPresent);
    SetInteractable(isPresent);
}

void MapFragment::SetRotation(float degrees)
{
    GetTransform().SetLocalEuler({0, 0, degrees});
    UpdateAngle();
}

void MapFragment::UpdateAngle()
{
    // The plain z angle is what saves store; GetPieceAngle's reading is what IsCorrectRotation
    // compares.
    restingRotation = GetTransform().GetLocalEuler().z;
    _currentRotation = GetPieceAngle(GetTransform());
}

void MapFragment::SetInteractable(bool isInteractable)
{
    _fragmentButton->isInteractable = isInteractable;
}

void MapFragment::OnClicked()
{
    // A click during a turn starts no second tween; it locks the button until OnTurned frees it.
    if (_isRotating)
    {
        SetInteractable(false);
        return;
    }
    _isRotating = true;
    EventAggregator::Post(this, MapFragmentTurnsEvent());
    RotateFragment();
}

void MapFragment::RotateFragment()
{
    turn = engine::TweenTurn(GetTransform(), _rotationVector, _mapFragmentModel.RotationDuration,
                             {this, &MapFragment::OnTurned});
    turn->ease = engine::Ease::Linear;
}

void MapFragment::OnTurned()
{
    _isRotating = false;
    SetInteractable(true);
    // Read before the event is posted, because its listener saves the rotation and checks for a
    // win.
    UpdateAngle();
    EventAggregator::Post(this, MapFragmentClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::MapPuzzle
