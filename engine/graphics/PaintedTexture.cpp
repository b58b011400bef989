#include "engine/graphics/PaintedTexture.h"
#include "engine/core/Log.h"
#include "engine/graphics/Drawing.h"
#include <SDL.h>

namespace engine
{

std::vector<Pixel> MultiplyByAlpha(std::span<const std::uint8_t> pixels)
{
    std::vector<Pixel> result(pixels.size() / 4);
    for (std::size_t i = 0; i < result.size(); i++)
    {
        const std::uint8_t* source = &pixels[i * 4];
        const int alpha = source[3];
        const auto multiply = [alpha](int part) { return static_cast<std::uint8_t>((part * alpha + 127) / 255); };
        result[i] = {multiply(source[0]), multiply(source[1]), multiply(source[2]), source[3]};
    }
    return result;
}

namespace
{

/// Each new pixel is the mean of four old ones.
std::vector<Pixel> Halve(const std::vector<Pixel>& pixels, int& width, int& height)
{
    const int oldWidth = width, oldHeight = height;
    width = (width + 1) / 2;
    height = (height + 1) / 2;
    std::vector<Pixel> result(static_cast<std::size_t>(width) * height);
    for (int y = 0; y < height; y++)
    {
        const Pixel* above = &pixels[2ull * y * oldWidth];
        const Pixel* below = 2 * y + 1 < oldHeight ? above + oldWidth : above;
        for (int x = 0; x < width; x++)
        {
            const int left = 2 * x, right = std::min(left + 1, oldWidth - 1);
            Pixel& mean = result[static_cast<std::size_t>(y) * width + x];
            for (int i = 0; i < 4; i++)
                mean[i] = static_cast<std::uint8_t>(
                    (above[left][i] + above[right][i] + below[left][i] + below[right][i] + 2) / 4);
        }
    }
    return result;
}

const SDL_BlendMode multipliedColors =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                               SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);

/// Drawings that cover more than this many pixels may get soft.
constexpr float maxDetailedSide = 4096;

int FindMaxSide(SDL_Renderer* card)
{
    SDL_RendererInfo info{};
    if (card) SDL_GetRendererInfo(card, &info);
    return info.max_texture_width > 0 ? std::min(info.max_texture_width, info.max_texture_height) : Picture::maxSide;
}

} // namespace

PaintedTexture::PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, const Picture& picture,
                               const Drawing* drawing, float scale, std::vector<Pixel> multiplied)
    : owner(card)
{
    const float largest = static_cast<float>(std::max(picture.width, picture.height));
    const float maxSide = static_cast<float>(FindMaxSide(card.get()));
    scale = std::min({scale, std::max(1.0f, maxDetailedSide / largest), maxSide / largest});
    hasOwnSize = scale != 1;
    if (!drawing || !hasOwnSize)
    {
        if (multiplied.empty()) multiplied = MultiplyByAlpha(picture.pixels);
        int width = picture.width, height = picture.height;
        float rest = scale;
        for (; rest <= 0.5f; rest *= 2)
            multiplied = Halve(multiplied, width, height);
        if (rest == 1)
        {
            Upload(width, height, multiplied);
            return;
        }
    }

    const int width = std::max(1, static_cast<int>(picture.width * scale + 0.5f));
    const int height = std::max(1, static_cast<int>(picture.height * scale + 0.5f));
    const Picture resized = drawing ? drawing->Render(width, height) : Resize(picture, width, height);
    Upload(width, height, MultiplyByAlpha(resized.pixels));
}

PaintedTexture::PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, int width, int height)
    : owner(card), width(width), height(height), hasOwnSize(true)
{
    if (!card)
    {
        raster = std::make_unique<Raster>(width, height);
        inMemory.emplace(width, height, raster->GetPixels());
        return;
    }
    onCard = SDL_CreateTexture(card.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_TARGET, width, height);
    if (!onCard)
    {
        LogError(std::string("The graphics card can't draw into a texture: ") + SDL_GetError());
        return;
    }

    SDL_SetTextureScaleMode(onCard, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(onCard, multipliedColors);
    PaintInto(true, [](std::unique_ptr<Raster>&) {});
}

void PaintedTexture::PaintInto(bool isCleared, const std::function<void(std::unique_ptr<Raster>&)>& paint)
{
    changes++;
    if (!inMemory)
    {
        const std::shared_ptr<SDL_Renderer> card = owner.lock();
        if (!card || !onCard) return;

        SDL_SetRenderTarget(card.get(), onCard);
        SDL_SetRenderDrawColor(card.get(), 0, 0, 0, 0);
        if (isCleared) SDL_RenderClear(card.get());
        paint(raster);
        SDL_SetRenderTarget(card.get(), nullptr);
        return;
    }
    if (isCleared) raster = std::make_unique<Raster>(width, height);
    paint(raster);
    inMemory->Change(0, 0, width, height, raster->GetPixels());
}

std::vector<Pixel> PaintedTexture::ReadBack() const
{
    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    const std::shared_ptr<SDL_Renderer> card = owner.lock();
    if (raster) std::copy_n(raster->GetPixels().begin(), pixels.size(), pixels.begin());
    else if (card && onCard)
    {
        SDL_SetRenderTarget(card.get(), onCard);
        SDL_RenderReadPixels(card.get(), nullptr, SDL_PIXELFORMAT_RGBA32, pixels.data(), width * 4);
        SDL_SetRenderTarget(card.get(), nullptr);
    }
    return pixels;
}

PaintedTexture::~PaintedTexture()
{
    // The card's memory goes with its renderer.
    if (onCard && !owner.expired()) SDL_DestroyTexture(onCard);
}

void PaintedTexture::Upload(int width, int height, const std::vector<Pixel>& pixels)
{
    const std::shared_ptr<SDL_Renderer> card = owner.lock();
    if (!card)
    {
        inMemory.emplace(width, height, pixels);
        return;
    }

    onCard = SDL_CreateTexture(card.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    if (!onCard)
    {
        LogError(std::string("The graphics card has no room for a picture: ") + SDL_GetError());
        return;
    }
    SDL_SetTextureScaleMode(onCard, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(onCard, multipliedColors);
    SDL_UpdateTexture(onCard, nullptr, pixels.data(), width * 4);
}

bool PaintedTexture::Change(int x, int y, int width, int height, std::span<const std::uint8_t> pixels)
{
    if (hasOwnSize) return false;

    changes++;
    const std::vector<Pixel> multiplied = MultiplyByAlpha(pixels);
    if (inMemory) inMemory->Change(x, y, width, height, multiplied);
    if (!onCard || owner.expired()) return true;

    const SDL_Rect part = {x, y, width, height};
    SDL_UpdateTexture(onCard, &part, multiplied.data(), width * 4);
    return true;
}

} // namespace engine
