/*
 * Hands Alpha on to SetAlpha in a late frame only if it differs from the value last shown.
 */
#include "game/services/animation/AnimationSpriteFader.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(AnimationSpriteFader)

void AnimationSpriteFader::SetLastAlpha(float value)
{
    lastAlpha = value;
    SetAlpha(value);
}

void AnimationSpriteFader::OnLateFrame()
{
    if (Alpha != lastAlpha) SetLastAlpha(Alpha);
}
