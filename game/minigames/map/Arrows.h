/*
 * Declares a clickable arrow that carries the data of one swap, and the event that announces its
 * click. Whoever listens reads the two places and the duration from the arrow in the event, so the
 * arrow itself needs to know nothing of the fragments.
 */
#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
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

/// The two places whose fragments change.
struct ArrowsModel
{
    REFLECT_VALUE(ArrowsModel, FragmentIndexFrom, FragmentIndexTo, FragmentSwapDuration)

    int FragmentIndexFrom = 0;
    int FragmentIndexTo = 0;
    float FragmentSwapDuration = 0.5f; ///< seconds
};

class Arrows : public engine::Component
{
    REFLECT(Arrows, engine::Component, _arrowsModel, _fadeDuration)
    NEEDS(_arrowButton, _arrowsImage)

public:
    const MapPuzzle::ArrowsModel& ArrowsModel() const { return _arrowsModel; }

    void SetInteractable(bool isInteractable);
    void FadeOut();
    /// As before it faded.
    void Show();

protected:
    void OnEnabled() override;

private:
    MapPuzzle::ArrowsModel _arrowsModel;
    float _fadeDuration = 0.2f; ///< seconds
    engine::Ref<engine::Button> _arrowButton;
    engine::Ref<engine::Image> _arrowsImage;
    // Null until the first FadeOut; kept so that Show can stop it.
    std::shared_ptr<engine::Tween> fade;

    void OnClicked();
};

struct ArrowsClickedEvent : Tinmoor2Event
{
    MapPuzzle::Arrows* Arrows;
};

} // namespace Tinmoor2::MiniGames::MapPuzzle
