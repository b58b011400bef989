/*
 * Turns picture files into sprites and converts a sprite's part from pixels to units and to
 * fractions of its texture. GetPlace builds on GetPixelRect, and both fall back to the whole
 * picture when the part is empty.
 */
#include "engine/graphics/Sprite.h"
#include "engine/core/Log.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"

REGISTER_TYPE(engine::Sprite)

namespace engine
{
namespace
{

std::unique_ptr<Asset> ImportSprite(const std::filesystem::path& file)
{
    // Relative to the resource folder and without its ending: "ui/button.png" there becomes
    // "ui/button".
    const std::string name = file.lexically_relative(resources.GetFolder()).replace_extension().generic_string();
    auto* texture = resources.Load<Texture>(name);
    if (!texture) return nullptr;

    auto sprite = std::make_unique<Sprite>();
    sprite->texture = texture;
    return sprite;
}

const bool isImporterAdded =
    (Resources::AddImporter(&Sprite::StaticType, {"png", "jpg", "jpeg", "svg"}, &ImportSprite), true);

} // namespace

void Sprite::OnLoaded()
{
    // GetPlace divides by this, so it must be above 0.
    if (pixelsPerUnit > 0) return;

    LogError("The sprite '" + name + "' needs 'pixelsPerUnit' above 0");
    pixelsPerUnit = 100;
}

Rect Sprite::GetPixelRect() const
{
    if (!texture) return {};
    if (part.width > 0 && part.height > 0) return part;
    return {0, 0, static_cast<float>(texture->GetWidth()), static_cast<float>(texture->GetHeight())};
}

Rect Sprite::GetPlace() const
{
    // 200 by 100 pixels at 100 per unit, with the pivot in the middle, give x -1, y -0.5, width 2
    // and height 1.
    const Vector2 size = GetPixelRect().Size() / pixelsPerUnit;
    return {-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
}

Rect Sprite::GetTexturePart() const
{
    if (!texture || texture->GetWidth() == 0 || part.width <= 0 || part.height <= 0) return {0, 0, 1, 1};

    const auto width = static_cast<float>(texture->GetWidth()), height = static_cast<float>(texture->GetHeight());
    return {part.x / width, part.y / height, part.width / width, part.height / height};
}

} // namespace engine
