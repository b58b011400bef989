/*
 * Finds the tint for a place by laying a texture over the bounds of the object's renderer and
 * blending between its pixels. OnCreated has to fetch the renderer before it calls AssignTexture,
 * which reaches the material through it. AssignTexture keeps the texture in use for GetColorData,
 * which multiplies it with the modifier and weakens the result by the intensity.
 */
#include "characters/TintMap.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include <algorithm>
#include <cmath>

REGISTER_TYPE(Vel::TintMap)

namespace Vel
{

namespace
{

/// Between the four nearest pixels; (0, 0) is the lower left corner.
engine::Color GetBlendedPixel(const engine::Texture& texture, engine::Vector2 place)
{
    const auto lastX = static_cast<float>(texture.GetWidth() - 1);
    const auto lastY = static_cast<float>(texture.GetHeight() - 1);
    // Pixel centres lie half a pixel inside: at a width of 4, 0.5 becomes 1.5, halfway between
    // pixels 1 and 2. The clamp repeats the border pixels at the edges.
    const float x = std::clamp(place.x * (lastX + 1) - 0.5f, 0.0f, lastX);
    // Rows count from the top but places from the bottom, hence the flip.
    const float y = std::clamp((1 - place.y) * (lastY + 1) - 0.5f, 0.0f, lastY);
    const int left = static_cast<int>(x);
    const int top = static_cast<int>(y);
    const int right = std::min(left + 1, texture.GetWidth() - 1);
    const int bottom = std::min(top + 1, texture.GetHeight() - 1);

    const auto across = [&](int row)
    { return Lerp(texture.GetPixel(left, row), texture.GetPixel(right, row), x - std::floor(x)); };
    return Lerp(across(top), across(bottom), y - std::floor(y));
}

} // namespace

void TintMap::OnCreated()
{
    renderer = GetComponent<engine::Renderer>();
    AssignTexture(tintMapTexture);
    if (renderer && disableRenderer) renderer->SetEnabled(false);
}

void TintMap::AssignTexture(engine::Texture* texture)
{
    engine::Material* material = renderer ? renderer->GetOwnMaterial() : nullptr;
    if (!material) return;

    if (texture) material->texture = texture;
    actualTexture = material->texture;
}

engine::Color TintMap::GetColorData(engine::Vector2 position, float intensity, float alpha) const
{
    engine::Color tint = colorModifier;
    if (actualTexture && intensity > 0)
    {
        const engine::Bounds area = renderer ? renderer->GetBounds() : engine::Bounds();
        const engine::Vector2 size = engine::Vector2(area.extents) * 2;
        const engine::Vector2 corner = engine::Vector2(area.center - area.extents);
        const engine::Vector2 place = {(position.x - corner.x) / size.x, (position.y - corner.y) / size.y};
        const bool isCovered = place.x >= 0 && place.x <= 1 && place.y >= 0 && place.y <= 1;
        if (isCovered) tint = GetBlendedPixel(*actualTexture, place) * colorModifier;
        // Outside the texture the modifier tints alone and in full, whatever the intensity.
        if (!isCovered || intensity >= 1) return {tint.r, tint.g, tint.b, alpha * colorModifier.a};
    }
    const float part = engine::Clamp01(intensity);
    // White is the neutral tint, so a channel moves from 1 towards its tint: 0.4 at half intensity
    // gives 0.7.
    return {(tint.r - 1) * part + 1, (tint.g - 1) * part + 1, (tint.b - 1) * part + 1, alpha};
}

} // namespace Vel
