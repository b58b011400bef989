/*
 * Reports taps on a card and shows or hides its face through the image's alpha; a tap alone
 * reveals nothing, as ShowAnswer has to be called for that.
 */
#include "game/minigames/lighthouse/Answer.h"
#include "engine/canvas/Button.h"
#include "engine/canvas/Image.h"
#include "engine/reflect/Register.h"
#include "engine/tweens/TweenTo.h"
#include "game/services/EventAggregator.h"

REGISTER_TYPE(Tinmoor2::MiniGames::LighthousePuzzle::Answer)

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

void Answer::OnEnabled()
{
    Listen(_answerButton->clicked, &Answer::OnClicked);
}

void Answer::SetInteractable(bool isInteractable)
{
    _answerButton->isInteractable = isInteractable;
}

void Answer::FadeOut()
{
    // A running fade would go on raising the alpha after it is set to 0.
    if (fade) fade->Stop();
    _answerImage->color.a = 0;
}

void Answer::ShowAnswer(engine::Reaction onComplete)
{
    fade = engine::TweenAlpha(*_answerImage, 1, _fadingTime, std::move(onComplete));
}

void Answer::OnClicked()
{
    EventAggregator::Post(this, AnswerClickedEvent{{}, this});
}

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
