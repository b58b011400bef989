#include "engine/graphics/Texture.h"
#include "engine/core/Log.h"
#include "engine/files/Files.h"
#include "engine/graphics/Drawing.h"
#include "engine/graphics/PaintedTexture.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"

REGISTER_TYPE(engine::Texture)

namespace engine
{
namespace
{

std::unique_ptr<Asset> Report(const std::filesystem::path& file, std::string_view fault)
{
    LogError("The picture '" + file.string() + "' can't be read: " + std::string(fault));
    return nullptr;
}

std::unique_ptr<Asset> ImportPicture(const std::filesystem::path& file)
{
    std::error_code unreadable;
    const std::optional<std::string> data = ReadFile(file, unreadable);
    if (!data) return Report(file, unreadable.message());

    std::string fault;
    std::optional<Picture> picture = DecodePicture(*data, fault);
    if (!picture) return Report(file, fault);

    auto texture = std::make_unique<Texture>();
    texture->SetPicture(std::move(*picture));
    return texture;
}

std::unique_ptr<Asset> ImportDrawing(const std::filesystem::path& file)
{
    std::string fault;
    std::shared_ptr<const Drawing> drawing = Drawing::Load(file, fault);
    if (!drawing) return Report(file, fault);

    auto texture = std::make_unique<Texture>();
    texture->SetDrawing(std::move(drawing));
    return texture;
}

const bool areImportersAdded = []
{
    Resources::AddImporter(&Texture::StaticType, {"png", "jpg", "jpeg"}, ImportPicture);
    Resources::AddImporter(&Texture::StaticType, {"svg"}, ImportDrawing);
    return true;
}();

} // namespace

Texture::Texture() = default;
Texture::~Texture() = default;

void Texture::SetPicture(Picture newPicture)
{
    picture = std::move(newPicture);
    picture.pixels.resize(static_cast<std::size_t>(picture.width) * picture.height * 4);
    drawing = nullptr;
    painted.fill(nullptr);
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
    for (std::shared_ptr<PaintedTexture>& copy : painted)
    {
        if (copy && !copy->Change(x, y, width, height, pixels)) copy = nullptr;
    }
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

} // namespace engine
