/*
 * Draws the thread through one maze cell by filling an image and swapping its sprite. SetThread
 * turns the image towards the side of entry and fills it to the middle, then UpdateThread picks a
 * straight or bent picture from the entry and exit sides. A mirrored bend stays mirrored until
 * ResetThread, which has to run before the cell takes another path.
 */
#include "game/minigames/maze/MazeThread.h"
#include "engine/canvas/Image.h"
#include "engine/graphics/Sprite.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::MazePuzzle::MazeThread)

namespace Tinmoor2::MiniGames::MazePuzzle
{

void MazeThread::ResetThread()
{
    // A fill still running would go on writing fillAmount after it is zeroed below.
    if (filling) filling->Stop();
    GetTransform().SetLocalEuler({});
    GetTransform().SetLocalScale(engine::Vector3::One);
    _threadImage->SetEnabled(false);
    _threadImage->fillAmount = 0;
}

void MazeThread::SetThread(MazeConnectionAnchor startAnchor)
{
    _threadImage->fillAmount = 0;
    _threadImage->sprite = _halfThreadImage;
    _threadImage->SetEnabled(true);
    switch (startAnchor)
    {
    case MazeConnectionAnchor::Up: GetTransform().SetLocalEuler({0, 0, 180}); break;
    case MazeConnectionAnchor::Right: GetTransform().SetLocalEuler({0, 0, 90}); break;
    case MazeConnectionAnchor::Left: GetTransform().SetLocalEuler({0, 0, 270}); break;
    // The pictures already enter from below, so the zero rotation left by ResetThread fits.
    case MazeConnectionAnchor::Down:
    case MazeConnectionAnchor::None: break;
    }
    _startAnchor = startAnchor;
    Fill(1, _fillingDuration, {this, [this] { EventAggregator::Post(this, MazeClickFinishEvent()); }});
}

void MazeThread::UpdateThread(MazeConnectionAnchor exitAnchor, const engine::Reaction& onComplete)
{
    // Quarter turns from entry to exit; the 4 keeps the value from being negative. Down (2) to Up
    // (0) gives 2, straight on; Down to Left (3) gives 1, the mirrored bend; Down to Right (1)
    // gives 3.
    const int turn = (static_cast<int>(exitAnchor) - static_cast<int>(_startAnchor) + 4) % 4;
    _startAnchor = exitAnchor;
    if (turn == 2)
    {
        // The first half is already drawn, so the full picture starts half filled and takes half
        // the time.
        _threadImage->fillAmount = 0.5f;
        _threadImage->sprite = _fullThreadImage;
        Fill(1, _fillingDuration / 2, onComplete);
        return;
    }
    _threadImage->sprite = _angledThreadImage;
    if (turn == 1) GetTransform().SetLocalScale(InvertedImageVector);
    // A bend appears at once, so the reaction runs before this method returns.
    onComplete();
}

void MazeThread::UpdateExitThread(engine::Reaction onComplete)
{
    GetTransform().SetLocalEuler({0, 0, 90});
    _threadImage->SetEnabled(true);
    Fill(1, _fillingDuration, std::move(onComplete));
}

std::shared_ptr<engine::Tween> MazeThread::GetResetVisitedTween()
{
    // The caller shares this tween with the thread, so ResetThread can still stop it.
    Fill(0, _resetVisitedDuration);
    return filling;
}

void MazeThread::Fill(float amount, float seconds, engine::Reaction onComplete)
{
    const auto get = [](engine::Image& image) { return image.fillAmount; };
    const auto set = [](engine::Image& image, float value) { image.fillAmount = value; };
    filling = engine::TweenValue(*_threadImage, get, set, amount, seconds, std::move(onComplete));
}

} // namespace Tinmoor2::MiniGames::MazePuzzle
