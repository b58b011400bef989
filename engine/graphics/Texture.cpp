#include "engine/graphics/Texture.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/PaintedTexture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::Texture)

namespace engine
{

Texture::Texture() = default;
Texture::~Texture() = default;

void Texture::SetPicture(Picture newPicture)
{
    picture = std::move(newPicture);
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
    drawing = nullptr;
    painted = nullptr;
}

void Texture::SetPixels(int width, int height, std::vector<std::uint8_t> pixels)
{
    SetPicture({width, height, std::move(pixels)});
}

void Texture::SetPixels(int x, int y, int width, int height, std::span<const std::uint8_t> pixels)
{
    const std::size_t rowSize = static_cast<std::size_t>(width) * 4;
    for (int row = 0; row < height; row++)
    {
        const std::size_t place = (static_cast<std::size_t>(y + row) * picture.width + x) * 4;
        std::ranges::copy(pixels.subspan(row * rowSize, rowSize), picture.pixels.begin() + place);
    }
    drawing = nullptr;
    if (painted && !painted->Change(x, y, width, height, pixels)) painted = nullptr;
}

Color Texture::GetPixel(int x, int y) const
{
    if (x < 0 || y < 0 || x >= picture.width || y >= picture.height) return Color::Clear;

    const std::uint8_t* pixel = &picture.pixels[(static_cast<std::size_t>(y) * picture.width + x) * 4];
    return {pixel[0] / 255.0f, pixel[1] / 255.0f, pixel[2] / 255.0f, pixel[3] / 255.0f};
}

void Texture::SetDrawing(std::shared_ptr<const Drawing> newDrawing)
{
    SetPicture(newDrawing->Render(newDrawing->GetWidth(), newDrawing->GetHeight()));
    drawing = std::move(newDrawing);
}

}
