#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/lever/LeverConfig.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Button;
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::LeverPuzzle
{

class Lever : public engine::Component
{
    REFLECT(Lever, engine::Component, _isPresent)
    NEEDS(_leverButton, _leverImage)

public:
    const LeverPuzzle::LeverModel& LeverModel() const { return _leverModel; }
    /// The player may have to find it first.
    bool IsPresent() const { return _isPresent; }
    void SetIsPresent(bool isPresent);

    void Initialize(const LeverPuzzle::LeverModel& model);
    void SetInteractable(bool isInteractable);
    /// To the middle of the place in which it is.
    void Slide(engine::Reaction onComplete);
    void EndSlide();

protected:
    void OnEnabled() override;

private:
    bool _isPresent = true;
    engine::Ref<engine::Button> _leverButton;
    engine::Ref<engine::Image> _leverImage;
    LeverPuzzle::LeverModel _leverModel;
    std::shared_ptr<engine::Tween> slide;

    /// Shown and ready for taps, or neither.
    void SetEnabled(bool isEnabled);
    void OnClicked();
};

struct LeverClickedEvent : Tinmoor2Event
{
    LeverPuzzle::Lever* Lever;
};

} // namespace Tinmoor2::MiniGames::LeverPuzzle
