/*
 * Draws a light as a square with a glow texture, turned and scaled with its object and tinted by
 * its own colour and that of its material. The texture is made at the first use and shared by all
 * lights.
 */
#include "engine/graphics/Light.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::Light)

namespace engine
{

namespace
{

/// White, and fainter towards the edge.
const Texture& GetGlow()
{
    static Texture glow;
    if (!glow.GetPixels().empty()) return glow;

    constexpr int size = 64;
    std::vector<std::uint8_t> pixels(4ull * size * size, 255);
    for (int i = 0; i < size * size; i++)
    {
        // The middle of the pixel, from -1 to 1 across the texture: column 0 is at about -0.984,
        // column 63 at 0.984.
        const Vector2 place((i % size + 0.5f) / size * 2 - 1, (i / size + 0.5f) / size * 2 - 1);
        const float strength = SmoothStep(0, 1, 1 - place.Length());
        // Only alpha changes; the colours stay at 255, so the tint alone decides the hue.
        pixels[4ull * i + 3] = static_cast<std::uint8_t>(strength * 255);
    }
    glow.SetPixels(size, size, std::move(pixels));
    return glow;
}

} // namespace

Bounds Light::GetBounds() const
{
    const float reach = range * GetTransform().GetWorldScale().x;
    return {GetTransform().GetPosition(), {reach, reach, 0}};
}

void Light::Draw(const CameraView& view) const
{
    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    const std::array<Vector3, 4> corners = {
        toWorld.MultiplyPoint({-range, -range}), toWorld.MultiplyPoint({range, -range}),
        toWorld.MultiplyPoint({range, range}), toWorld.MultiplyPoint({-range, range})};
    view.DrawQuad(GetGlow(), corners, {0, 0, 1, 1}, color * GetMaterial().color);
}

} // namespace engine
