/*
 * Declares the component that joins the formula, the stash and the canvas group they fade with.
 * Initialize gives the tiles their models; FadeIn and FadeOut both go through the private Fade,
 * which also switches the tiles.
 */
#pragma once
#include "engine/core/Reaction.h"
#include "engine/scene/Component.h"
#include <memory>

namespace engine
{
class CanvasGroup;
class Tween;
} // namespace engine

namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
{

class RiddleFormula;
class RiddleStash;
struct RiddleBoardModel;

class RiddleBoard : public engine::Component
{
    REFLECT(RiddleBoard, engine::Component, _riddleFormula, _riddleStash, _fadeDuration)
    NEEDS(_riddleFormula, _riddleStash, _canvasGroup)

public:
    // The accessor has the name of its type and hides it within the class, hence the qualified
    // name here and at the field.
    FarmRiddlesPuzzle::RiddleFormula& RiddleFormula() const { return *_riddleFormula; }

    void Initialize(const RiddleBoardModel& model);
    void FadeIn() { Fade(true, {}); }
    void FadeOut(engine::Reaction onComplete = {}) { Fade(false, std::move(onComplete)); }
    void SetTilesInteractable(bool isInteractable);

private:
    engine::Ref<FarmRiddlesPuzzle::RiddleFormula> _riddleFormula;
    engine::Ref<RiddleStash> _riddleStash;
    float _fadeDuration = 0.2f; ///< seconds
    engine::Ref<engine::CanvasGroup> _canvasGroup;
    // The latest fade, null before the first; kept so that the next one can stop it.
    std::shared_ptr<engine::Tween> fade;

    void Fade(bool isShown, engine::Reaction onComplete);
};

} // namespace Tinmoor2::MiniGames::FarmRiddlesPuzzle
