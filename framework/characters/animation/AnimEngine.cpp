/*
 * Creates animation engines by class name and holds the behaviour that derived engines fall back
 * on. Declare binds an engine to its character, whose current expression ShapeExpression then
 * passes on to the blend shapes.
 */
#include "characters/animation/AnimEngine.h"
#include "characters/Char.h"
#include "characters/Expression.h"
#include "characters/animation/AnimationEngine.h"
#include "effects/Shapeable.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AnimEngine)

namespace Vel
{

std::shared_ptr<AnimEngine> AnimEngine::Create(AnimationEngine choice, const std::string& customClassName)
{
    // The class is found by its name, so an engine class must be called AnimEngine_ plus the name
    // of its choice.
    if (choice != AnimationEngine::Custom)
        return engine::CreateByName<AnimEngine>("AnimEngine_" + std::string(engine::NameOf(choice)));
    return engine::CreateByName<AnimEngine>(customClassName.empty() ? "AnimEngine" : customClassName);
}

void AnimEngine::Declare(Char* newCharacter)
{
    character = newCharacter;
    turningStyle = TurningStyle::Script;
    isSpriteBased = false;
}

const engine::Component* AnimEngine::AnimatedBy() const
{
    return character;
}

void AnimEngine::ShapeExpression() const
{
    Shapeable* face = character && character->mapExpressionsToShapeable ? character->GetShapeable() : nullptr;
    if (!face) return;

    const Expression* expression = character->CurrentExpression();
    const float time = character->expressionTransitionTime;
    // Without a current expression the group is cleared, or else the last face would remain.
    if (expression) face->SetActiveKey(character->expressionGroupID, expression->label, 100, time);
    else face->DisableAllKeys(character->expressionGroupID, time);
}

} // namespace Vel
