/*
 * Places a sprite's rectangle in the world by its object's matrix and draws it as a quad. Bounds
 * and drawing share the same corners, so they agree on flips and turns.
 */
#include "engine/graphics/SpriteRenderer.h"
#include "engine/graphics/CameraView.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Transform.h"

REGISTER_TYPE(engine::SpriteRenderer)

namespace engine
{

std::array<Vector3, 4> SpriteRenderer::GetCorners() const
{
    const Rect place = sprite->GetPlace();
    // Flipping negates the coordinates but keeps the order of the corners, so the picture's left
    // edge at -1 moves to 1 and the picture is mirrored. The sprite must be set.
    const float x = flipX ? -1 : 1, y = flipY ? -1 : 1;
    const Matrix4& toWorld = GetTransform().GetLocalToWorld();
    return {toWorld.MultiplyPoint({x * place.XMin(), y * place.YMin()}),
            toWorld.MultiplyPoint({x * place.XMax(), y * place.YMin()}),
            toWorld.MultiplyPoint({x * place.XMax(), y * place.YMax()}),
            toWorld.MultiplyPoint({x * place.XMin(), y * place.YMax()})};
}

Bounds SpriteRenderer::GetBounds() const
{
    if (!sprite) return {GetTransform().GetPosition(), {}};

    const std::array<Vector3, 4> corners = GetCorners();
    Bounds bounds{corners[0], {}};
    for (const Vector3& corner : corners)
        bounds.Encapsulate(corner);
    return bounds;
}

void SpriteRenderer::Draw(const CameraView& view) const
{
    if (!sprite) return;

    const Material& material = GetMaterial();
    const Texture* texture = material.texture ? material.texture : sprite->texture;
    if (!texture) return;

    // A material's texture replaces the picture and is shown whole, while the size still comes
    // from the sprite.
    const Rect part = material.texture ? Rect{0, 0, 1, 1} : sprite->GetTexturePart();
    view.DrawQuad(*texture, GetCorners(), part, color * material.color);
}

} // namespace engine
