#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/minigames/map/MapConfig.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Button;
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::MapPuzzle
{

struct MapFragmentSaveModel;

/// Turns by a step with each tap, once the player has found it.
class MapFragment : public engine::Component
{
    REFLECT(MapFragment, engine::Component, _fragmentButton)
    NEEDS(_fragmentButton, _fragmentImage)

public:
    void Initialize(const MapPuzzle::MapFragmentModel& model);
    void InitializeFromLoad(const MapPuzzle::MapFragmentModel& model, const MapFragmentSaveModel& saved);

    const MapPuzzle::MapFragmentModel& MapFragmentModel() const { return _mapFragmentModel; }
    int CorrectFragmentIndex() const { return _correctFragmentIndex; }
    int CurrentFragmentIndex() const { return _currentPlaceIndex; }

    bool IsPresent() const { return _isPresent; }
    void SetIsPresent(bool isPresent);
    /// Where it rests; while it turns, the rotation from which it does.
    float Rotation() const { return restingRotation; }
    void SetRotation(float degrees);
    bool IsCorrectRotation() const { return _currentRotation == _mapFragmentModel.CorrectFragmentRotation; }
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    engine::Ref<engine::Button> _fragmentButton;
    engine::Ref<engine::Image> _fragmentImage;
    MapPuzzle::MapFragmentModel _mapFragmentModel;
    int _correctFragmentIndex = 0;
    int _currentPlaceIndex = -1; ///< in the save from which it came
    bool _isPresent = false;
    bool _isRotating = false;
    engine::Vector3 _rotationVector;
    float _currentRotation = 0; ///< the angle, clockwise
    float restingRotation = 0;
    std::shared_ptr<engine::Tween> turn;

    void OnClicked();
    void RotateFragment();
    void OnTurned();
    void UpdateAngle();
};

/// Before the fragment turns.
struct MapFragmentTurnsEvent : Tinmoor2Event
{
};

/// Once it has turned.
struct MapFragmentClickedEvent : Tinmoor2Event
{
    MapPuzzle::MapFragment* MapFragment;
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
