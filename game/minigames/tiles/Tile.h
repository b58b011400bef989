/*
 * Declares a puzzle tile that keeps its angle, turning step and tween, along with two events that
 * each point to a tile. TilesPuzzleController listens for both: a click makes it switch off the
 * tiles of the current board, and a finished turn makes it play a sound and check that board.
 */
#pragma once
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Button;
class RichLabel;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::TilesPuzzle
{

/// Turns by a step with each tap.
class Tile : public engine::Component
{
    REFLECT(Tile, engine::Component, _rotationStep, _rotationDuration, _rotationTarget, _degreesText)
    NEEDS(_rotationTarget, _degreesText, _tileButton)

public:
    float CurrentRotation() const { return _currentRotation; }

    void ResetTileRotation();
    /// Where it stands.
    void StopTurning();
    void SetInteractable(bool isInteractable);

protected:
    void OnEnabled() override;

private:
    // Four steps of the default 90 degrees make one full turn of 360.
    static constexpr int MaxRotationMultiplier = 4;

    float _rotationStep = 90;    ///< degrees, anticlockwise
    float _rotationDuration = 1; ///< seconds
    // Separate from the tile's own object, and required along with the text and the button.
    engine::Ref<engine::SceneObject> _rotationTarget;
    engine::Ref<engine::RichLabel> _degreesText;
    engine::Ref<engine::Button> _tileButton;
    engine::Vector3 _rotationVector;
    float _currentRotation = 0;
    std::shared_ptr<engine::Tween> turn;

    void OnClicked();
    void RotateTile();
    void OnTurned();
};

struct TileClickedEvent : Tinmoor2Event
{
    TilesPuzzle::Tile* Tile;
};

struct TileFinishedRotatingEvent : Tinmoor2Event
{
    TilesPuzzle::Tile* Tile;
};

} // namespace Tinmoor2::MiniGames::TilesPuzzle
