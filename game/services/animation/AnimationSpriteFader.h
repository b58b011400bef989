#pragma once
#include "effects/SpriteFader.h"

/// Lets an animation fade a sprite.
class AnimationSpriteFader : public Vel::SpriteFader
{
    REFLECT(AnimationSpriteFader, Vel::SpriteFader, Alpha)

public:
    float Alpha = 0; ///< what the animation changes: the progress of the fade

    float LastAlpha() const { return lastAlpha; }
    void SetLastAlpha(float value);

protected:
    void OnEnabled() override { SetLastAlpha(Alpha); }
    void OnLateFrame() override;

private:
    float lastAlpha = 0; ///< what shows
};
