/*
 * Holds a picture either as a texture of an SDL renderer or, when there is no renderer, in memory.
 * One constructor takes finished pixels; the other makes an empty surface, which PaintInto fills
 * at once, while PaintLater only stores the work. Pixels are kept with their colours multiplied by
 * alpha, and Change converts what it is given. The renderer is not kept alive from here, so the
 * methods that use it first look whether it still exists.
 */
#include "engine/graphics/PaintedTexture.h"
#include "engine/core/Log.h"
#include <SDL.h>

namespace engine
{
namespace
{

// The source is added as it is, and the target is weakened by the source's alpha. Half-covered
// white is stored as 128 in all four parts and gives 128 over black; the usual blending would
// multiply by alpha again and give about 64.
const SDL_BlendMode multipliedColors =
    SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD,
                               SDL_BLENDFACTOR_ONE, SDL_BLENDFACTOR_ONE_MINUS_SRC_ALPHA, SDL_BLENDOPERATION_ADD);

} // namespace

PaintedTexture::PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, const ScaledPicture& picture)
    : owner(card), scale(picture.scale), isOpaque(picture.isOpaque)
{
    if (!card)
    {
        inMemory.emplace(picture.width, picture.height, picture.pixels);
        return;
    }
    onCard =
        SDL_CreateTexture(card.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, picture.width, picture.height);
    // `onCard` stays null then, and the other methods leave the card alone.
    if (!onCard)
    {
        LogError(std::string("The graphics card has no room for a picture: ") + SDL_GetError());
        return;
    }
    SDL_SetTextureScaleMode(onCard, SDL_ScaleModeLinear);
    SDL_SetTextureBlendMode(onCard, multipliedColors);
    SDL_UpdateTexture(onCard, nullptr, picture.pixels.data(), picture.width * 4);
}

PaintedTexture::PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, int width, int height)
    : owner(card), width(width), height(height)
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
    // A new target texture has undefined content, so it is cleared once with nothing painted.
    PaintInto(true, [](std::unique_ptr<Raster>&) {});
}

void PaintedTexture::PaintInto(bool isCleared, const std::function<void(std::unique_ptr<Raster>&)>& paint)
{
    changes++;
    if (!inMemory)
    {
        // Holding the renderer here keeps it alive until the painting is done.
        const std::shared_ptr<SDL_Renderer> card = owner.lock();
        if (!card || !onCard) return;

        SDL_SetRenderTarget(card.get(), onCard);
        SDL_SetRenderDrawColor(card.get(), 0, 0, 0, 0);
        if (isCleared) SDL_RenderClear(card.get());
        // No raster is made on this path, so what is painted has to go through the renderer, whose
        // target is the texture now.
        paint(raster);
        // Back to the default target, or later drawing would still land in this texture.
        SDL_SetRenderTarget(card.get(), nullptr);
        return;
    }
    if (isCleared) raster = std::make_unique<Raster>(width, height);
    paint(raster);
    // Read only after painting, as `paint` gets the owning pointer itself and may have put another
    // raster there.
    inMemory->Change(0, 0, width, height, raster->GetPixels());
}

void PaintedTexture::PaintLater(std::function<void(PaintedTexture&)> paint)
{
    changes++;
    // It holds a bare `this`, so it must not run after the texture is gone.
    awaited = [this, paint = std::move(paint)] { paint(*this); };
}

void PaintedTexture::SetPixels(std::span<const Pixel> pixels)
{
    // Only for a texture made without a renderer, as `inMemory` is used unchecked.
    inMemory->Change(0, 0, width, height, pixels);
}

std::vector<Pixel> PaintedTexture::ReadBack() const
{
    // They stay zero, thus transparent, when there is neither a raster nor a living renderer with
    // a texture.
    std::vector<Pixel> pixels(static_cast<std::size_t>(width) * height);
    const std::shared_ptr<SDL_Renderer> card = owner.lock();
    if (raster) std::copy_n(raster->GetPixels().begin(), pixels.size(), pixels.begin());
    else if (card && onCard)
    {
        // SDL reads from the current target, so the texture has to be that for a moment.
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

bool PaintedTexture::Change(int x, int y, int width, int height, std::span<const std::uint8_t> pixels)
{
    // The place and size count pixels of the unscaled picture, which don't fit one stored at
    // another scale.
    if (scale != 1) return false;

    changes++;
    const std::vector<Pixel> multiplied = MultiplyByAlpha(pixels);
    // Once false it stays so, because only the changed part is looked at and the rest may still be
    // transparent.
    isOpaque = isOpaque && std::ranges::all_of(multiplied, [](const Pixel& pixel) { return pixel[3] == 255; });
    if (inMemory) inMemory->Change(x, y, width, height, multiplied);
    if (!onCard || owner.expired()) return true;

    const SDL_Rect part = {x, y, width, height};
    SDL_UpdateTexture(onCard, &part, multiplied.data(), width * 4);
    return true;
}

} // namespace engine
