#pragma once
#include "engine/core/Reaction.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Image;
class Sprite;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::MazePuzzle
{

/// A side of a cell.
enum class MazeConnectionAnchor
{
    None = -1,
    Up,
    Right,
    Down,
    Left
};

/// When the thread has reached the middle of a new cell.
struct MazeClickFinishEvent : Tinmoor2Event
{
};

/// The piece of thread within a cell. Its pictures are drawn for a thread that comes from below and turns right.
class MazeThread : public engine::Component
{
    REFLECT(MazeThread, engine::Component, InvertedImageVector, _halfThreadImage, _fullThreadImage, _angledThreadImage,
            _resetVisitedDuration, _fillingDuration, _exitFillingDuration)
    NEEDS(_threadImage)

public:
    engine::Vector3 InvertedImageVector = {-1, 1, 1}; ///< the scale of a thread that turns left

    void ResetThread();
    /// From a side to the middle.
    void SetThread(MazeConnectionAnchor startAnchor);
    /// On from the middle to another side.
    void UpdateThread(MazeConnectionAnchor exitAnchor, const engine::Reaction& onComplete = {});
    /// Outside the maze.
    void UpdateExitThread(engine::Reaction onComplete);
    std::shared_ptr<engine::Tween> GetResetVisitedTween();

private:
    engine::Ref<engine::Sprite> _halfThreadImage;
    engine::Ref<engine::Sprite> _fullThreadImage;
    engine::Ref<engine::Sprite> _angledThreadImage;
    // Seconds
    float _resetVisitedDuration = 0.05f;
    float _fillingDuration = 0.05f;
    float _exitFillingDuration = 0.2f; ///< kept for designers
    engine::Ref<engine::Image> _threadImage;
    MazeConnectionAnchor _startAnchor = MazeConnectionAnchor::None;
    std::shared_ptr<engine::Tween> filling;

    void Fill(float amount, float seconds, engine::Reaction onComplete = {});
};

} // namespace Tinmoor2::MiniGames::MazePuzzle
