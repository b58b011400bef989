#pragma once
#include "characters/animation/AnimEngine.h"

namespace Vel
{

/// Animates a sprite by states that are named after what the character does and the way it faces.
class AnimEngine_SpritesEngine : public AnimEngine
{
    REFLECT(AnimEngine_SpritesEngine, AnimEngine)

public:
    void Declare(Char* newCharacter) override;
};

} // namespace Vel
