/*
 * Computes a rounded square pixel by pixel from each one's distance to the edge, which softens the
 * outline and sets the rim apart from the fill.
 */
#include "engine/graphics/Plate.h"
#include "engine/math/Color.h"
#include "engine/math/Vector2.h"
#include <cmath>

namespace engine
{

Picture DrawPlate(int side, float radius, const Color& fill, const Color& rim)
{
    const float half = static_cast<float>(side) / 2;
    Picture picture{side, side, {}};
    picture.pixels.reserve(4ull * side * side);
    for (int y = 0; y < side; y++)
    {
        for (int x = 0; x < side; x++)
        {
            // How far the pixel's middle lies within the edge
            const Vector2 toCorner(std::max(std::abs(x + 0.5f - half) - half + radius, 0.0f),
                                   std::max(std::abs(y + 0.5f - half) - half + radius, 0.0f));
            // With side 10 and radius 3, the leftmost pixel of a middle row has a depth of 0.5,
            // thus full coverage and pure rim; the next has 1.5 and is pure fill.
            const float depth = radius - toCorner.Length();
            const Color color = Lerp(rim, fill, std::clamp(depth - 0.5f, 0.0f, 1.0f));
            const float alpha = color.a * std::clamp(depth + 0.5f, 0.0f, 1.0f);
            for (const float part : {color.r, color.g, color.b, alpha})
                picture.pixels.push_back(static_cast<std::uint8_t>(std::lround(part * 255)));
        }
    }
    return picture;
}

} // namespace engine
