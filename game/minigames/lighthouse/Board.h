#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include "game/minigames/lighthouse/Cover.h"
#include <memory>
#include <vector>

namespace engine
{
class CanvasGroup;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::LighthousePuzzle
{

class Answer;

/// The cards of one round.
class Board : public engine::Component
{
    REFLECT(Board, engine::Component, _leftAnswers, _middleAnswers, _rightAnswers, _fadeDuration)
    NEEDS(_leftAnswers, _middleAnswers, _rightAnswers, _canvasGroup)

public:
    void FadeIn(engine::Reaction onComplete = {}) { Fade(true, std::move(onComplete)); }
    void FadeOut() { Fade(false, {}); }

    /// The cards below this cover can be tapped from now on, the others can't. Those that lie under a shut one turn
    /// their faces down again.
    void ResetAnswers(CoverType coverType, bool isLeftOpen, bool isMiddleOpen, bool isRightOpen);
    bool HasAnswers(CoverType coverType) const;

private:
    using Answers = std::vector<engine::Ref<Answer>>;

    Answers _leftAnswers;
    Answers _middleAnswers;
    Answers _rightAnswers;
    float _fadeDuration = 0.2f; ///< seconds
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    std::shared_ptr<engine::Tween> fade;

    void Fade(bool isShown, engine::Reaction onComplete);
    static void ResetColumn(const Answers& answers, bool isInteractable, bool isOpen);
};

} // namespace Tinmoor2::MiniGames::LighthousePuzzle
