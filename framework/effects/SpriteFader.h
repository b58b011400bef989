#pragma once
#include "camera/FadeType.h"
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class SpriteRenderer;
}

namespace Vel
{

/// Fades a sprite in and out. The progress of a fade goes from 0, at the lowest opacity, to 1, at the highest.
class SpriteFader : public engine::Component
{
    REFLECT(SpriteFader, engine::Component, affectChildren, minAlpha, maxAlpha)

public:
    bool affectChildren = false; ///< also the sprites of the object's active children
    float minAlpha = 0;
    float maxAlpha = 1;

    /// From the given progress; a negative one is the current one. The time is that of a whole fade, in seconds.
    void Fade(FadeType newFadeType, float newFadeTime, float startAlpha = -1);
    /// Jumps to the end.
    void EndFade();

    float GetAlpha() const; ///< the progress
    void SetAlpha(float alpha);
    float GetOpacity() const;
    /// The progress at which the sprite has this opacity.
    float ToProgress(float opacity) const;
    void SetEnabledState(bool state);

    bool IsFading() const { return isFading; }
    double FadeStartTime() const { return fadeStartTime; }
    float FadeTime() const { return fadeTime; }
    Vel::FadeType FadeType() const { return fadeType; }

protected:
    void OnCreated() override;
    void OnDisabled() override;

private:
    engine::Ref<engine::SpriteRenderer> spriteRenderer;
    std::vector<engine::Ref<engine::SpriteRenderer>> childSprites; ///< with `affectChildren`, also the own one
    bool isFading = false;
    double fadeStartTime = 0; ///< as if the fade had begun with all of it to do
    float fadeTime = 0;
    Vel::FadeType fadeType = Vel::FadeType::fadeIn;

    std::vector<engine::Ref<engine::SpriteRenderer>> GetSprites() const;
    const engine::SpriteRenderer* GetFirstSprite() const;
    engine::Routine DoFade();
};

} // namespace Vel
