/*
 * Declares a card that is right or wrong, and the event that carries it to listeners when it is
 * tapped. The card leaves it to others to call ShowAnswer, whose reaction follows the fade.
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

enum class AnswerType
{
    Right,
    Wrong
};
ENUM_NAMES(AnswerType, Right, Wrong)

/// A card, of which nothing is seen until it is tapped.
class Answer : public engine::Component
{
    REFLECT(Answer, engine::Component, _answerType, _fadingTime)
    NEEDS(_answerImage, _answerButton)

public:
    // The accessor hides the enum of the same name inside the class, hence the qualified type here
    // and at the field.
    LighthousePuzzle::AnswerType AnswerType() const { return _answerType; }

    void SetInteractable(bool isInteractable);
    /// At once.
    void FadeOut();
    void ShowAnswer(engine::Reaction onComplete);

protected:
    void OnEnabled() override;

private:
    LighthousePuzzle::AnswerType _answerType = LighthousePuzzle::AnswerType::Right;
    float _fadingTime = 0.2f; ///< seconds
    engine::Ref<engine::Image> _answerImage;
    engine::Ref<engine::Button> _answerButton;
    // Kept so that FadeOut can stop a face that is still appearing.
    std::shared_ptr<engine::Tween> fade;

    void OnClicked();
};

struct AnswerClickedEvent : Tinmoor2Event
{
    LighthousePuzzle::Answer* Answer;
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
