/*
 * Declares a cover whose open state, visibility and readiness for taps are set separately.
 * CoversContainer keeps the three in step, so code that changes one of them has to look after the
 * others as well.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"
#include "game/services/Tinmoor2Event.h"
#include <memory>

namespace engine
{
class Button;
class Image;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

enum class CoverType
{
    None,
    Left,
    Middle,
    Right
};
ENUM_NAMES(CoverType, None, Left, Middle, Right)

/// Lies over some cards. It can be tapped while it is shut.
class Cover : public engine::Component
{
    REFLECT(Cover, engine::Component, _coverType, _fadingTime)
    NEEDS(_coverButton, _coverImage)

public:
    LighthousePuzzle::CoverType CoverType() const { return _coverType; }
    bool IsOpen() const { return _isOpen; }
    // Sets the flag alone. The button follows at the next SetInteractable, which reads the flag.
    void SetIsOpen(bool isOpen) { _isOpen = isOpen; }

    void SetInteractable(bool isInteractable);
    void FadeIn(engine::Reaction onComplete) { Fade(1, std::move(onComplete)); }
    void FadeOut(engine::Reaction onComplete) { Fade(0, std::move(onComplete)); }

protected:
    void OnEnabled() override;

private:
    LighthousePuzzle::CoverType _coverType = LighthousePuzzle::CoverType::None;
    float _fadingTime = 0.2f; ///< seconds
    engine::Ref<engine::Button> _coverButton;
    engine::Ref<engine::Image> _coverImage;
    bool _isOpen = false;
    // Held so that the next fade can stop this one.
    std::shared_ptr<engine::Tween> fade;

    void Fade(float alpha, engine::Reaction onComplete);
    void OnClicked();
};

struct CoverClickedEvent : Tinmoor2Event
{
    // Qualified because the member takes the name of its own type.
    LighthousePuzzle::Cover* Cover;
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
