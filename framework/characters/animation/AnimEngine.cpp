#include "characters/animation/AnimEngine.h"
#include "characters/Char.h"
#include "characters/animation/AnimationEngine.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AnimEngine)

namespace Vel
{

std::shared_ptr<AnimEngine> AnimEngine::Create(AnimationEngine choice, const std::string& customClassName)
{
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

} // namespace Vel
