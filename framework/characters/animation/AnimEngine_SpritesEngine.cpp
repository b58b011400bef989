#include "characters/animation/AnimEngine_SpritesEngine.h"
#include "characters/Char.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AnimEngine_SpritesEngine)

namespace Vel
{

void AnimEngine_SpritesEngine::Declare(Char* newCharacter)
{
    character = newCharacter;
    turningStyle = TurningStyle::Linear;
    isSpriteBased = true;
    updateHeadAlways = true;
}

} // namespace Vel
