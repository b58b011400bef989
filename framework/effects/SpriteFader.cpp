/*
 * Fades sprites in and out by moving their opacity between minAlpha and maxAlpha. The alpha in
 * most methods is a progress from 0 to 1 between those limits, and ToProgress and SetAlpha convert
 * in the two directions. Fade works out how much is already done and starts DoFade, which sets the
 * sprites each frame until EndFade puts them at the exact end value.
 */
#include "effects/SpriteFader.h"
#include "engine/core/Clock.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/math/Numbers.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "scripting/AdvGame.h"
#include "scripting/MoveMethod.h"

REGISTER_TYPE(Vel::SpriteFader)

namespace Vel
{

void SpriteFader::OnCreated()
{
    spriteRenderer = GetComponent<engine::SpriteRenderer>();
    if (affectChildren)
    {
        for (engine::SpriteRenderer* sprite : Owner().GetComponentsInChildren<engine::SpriteRenderer>())
            childSprites.emplace_back(sprite);
    }
    // Reading and writing back brings the opacity within the limits: with 0.2 and 0.8, a sprite at
    // 1 goes to 0.8.
    SetAlpha(spriteRenderer ? GetAlpha() : 1);
}

/// Nobody sees the rest.
void SpriteFader::OnDisabled()
{
    // If the object is still active and just this component was disabled, the fade isn't ended
    // here.
    if (isFading && !Owner().IsActive()) EndFade();
}

std::vector<engine::Ref<engine::SpriteRenderer>> SpriteFader::GetSprites() const
{
    if (affectChildren) return childSprites;
    return {spriteRenderer};
}

/// The own one, or else the first of the children.
const engine::SpriteRenderer* SpriteFader::GetFirstSprite() const
{
    if (spriteRenderer) return spriteRenderer;

    const auto first = std::ranges::find_if(childSprites, [](const auto& sprite) { return sprite.Get() != nullptr; });
    return first == childSprites.end() ? nullptr : first->Get();
}

float SpriteFader::GetOpacity() const
{
    const engine::SpriteRenderer* sprite = GetFirstSprite();
    return sprite ? sprite->color.a : maxAlpha;
}

float SpriteFader::GetAlpha() const
{
    return ToProgress(GetOpacity());
}

float SpriteFader::ToProgress(float opacity) const
{
    // With limits of 0.2 and 0.8, an opacity of 0.5 is a progress of 0.5. Equal limits would
    // divide by zero, so they count as fully shown.
    return minAlpha == maxAlpha ? 1 : engine::Clamp01((opacity - minAlpha) / (maxAlpha - minAlpha));
}

void SpriteFader::SetAlpha(float alpha)
{
    for (const auto& sprite : GetSprites())
    {
        if (sprite) sprite->color.a = minAlpha + (maxAlpha - minAlpha) * alpha;
    }
}

void SpriteFader::SetEnabledState(bool state)
{
    for (const auto& sprite : GetSprites())
    {
        if (sprite) sprite->SetEnabled(state);
    }
}

void SpriteFader::Fade(Vel::FadeType newFadeType, float newFadeTime, float startAlpha)
{
    StopAllRoutines();
    // A negative startAlpha means going on from what shows now. A disabled sprite shows nothing,
    // whatever its colour holds, so a fade in then begins at 0.
    if (startAlpha >= 0) SetAlpha(startAlpha);
    else if (const auto* sprite = GetFirstSprite(); sprite && !sprite->IsEnabled())
    {
        SetEnabledState(true);
        if (newFadeType == FadeType::fadeIn) SetAlpha(0);
    }

    const float alpha = startAlpha >= 0 ? startAlpha : GetAlpha();
    const float done = newFadeType == FadeType::fadeIn ? alpha : 1 - alpha;
    fadeType = newFadeType;
    fadeTime = newFadeTime;
    // The start is moved back by the part already done. At alpha 0.25, a fade in of 4 seconds
    // starts 1 second ago and has 3 left; a fade out counts 0.75 as done and has 1 left.
    fadeStartTime = engine::clock.GetTime() - done * newFadeTime;
    // With no time to spend, or on an inactive object, the end state is set at once.
    if (newFadeTime > 0 && Owner().IsActive()) StartRoutine(DoFade());
    else EndFade();
}

void SpriteFader::EndFade()
{
    StopAllRoutines();
    // This relies on fadeType, so Fade sets that before it can come here. After a fade out the
    // sprites stay enabled, at minAlpha.
    SetAlpha(fadeType == FadeType::fadeIn ? 1 : 0);
    isFading = false;
}

engine::Routine SpriteFader::DoFade()
{
    SetEnabledState(true);
    isFading = true;
    while (true)
    {
        const float done = AdvGame::Interpolate(fadeStartTime, fadeTime, MoveMethod::Linear);
        if (done >= 1) break;

        SetAlpha(fadeType == FadeType::fadeIn ? done : 1 - done);
        co_await engine::NextFrame();
    }
    EndFade();
}

} // namespace Vel
