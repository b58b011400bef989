#pragma once
#include "engine/graphics/ScaledPicture.h"
#include <functional>
#include <memory>
#include <optional>
#include <utility>

struct SDL_Renderer;
struct SDL_Texture;

namespace engine
{

/// The painter's copy of a texture, on the graphics card where there is one. Its colours are multiplied by alpha.
class PaintedTexture
{
public:
    PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, const ScaledPicture& picture);
    /// Clear, to draw into.
    PaintedTexture(const std::shared_ptr<SDL_Renderer>& card, int width, int height);
    ~PaintedTexture();
    PaintedTexture(const PaintedTexture&) = delete;
    PaintedTexture& operator=(const PaintedTexture&) = delete;

    /// False when it was made for another screen.
    bool IsFor(const std::shared_ptr<SDL_Renderer>& card) const
    {
        return !card.owner_before(owner) && !owner.owner_before(card);
    }

    /// Draws with what `paint` does: on the card, or else with a raster of this texture.
    void PaintInto(bool isCleared, const std::function<void(std::unique_ptr<Raster>& raster)>& paint);
    /// The same with what comes only once somebody shows it, in place of what was to come before.
    void PaintLater(std::function<void(PaintedTexture& texture)> paint);
    /// All of its pixels, without a card.
    void SetPixels(std::span<const Pixel> pixels);
    /// What has been drawn into it, multiplied by alpha.
    std::vector<Pixel> ReadBack() const;

    /// False when its pixels are not those of the picture.
    bool Change(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);

    float GetScale() const { return scale; } ///< of the picture
    /// Counts up.
    int GetChanges() const { return changes; }

    bool IsOpaque() const { return isOpaque; } ///< as far as it is known

    SDL_Texture* GetOnCard() const
    {
        FinishPainting();
        return onCard;
    }
    const RasterTexture& GetInMemory() const
    {
        FinishPainting();
        return *inMemory;
    }

private:
    std::weak_ptr<SDL_Renderer> owner;
    SDL_Texture* onCard = nullptr;
    std::optional<RasterTexture> inMemory;
    std::unique_ptr<Raster> raster; ///< to draw into, without a card
    int width = 0;
    int height = 0;
    float scale = 0; ///< 0 for what is drawn into
    int changes = 0;
    bool isOpaque = false;
    mutable std::function<void()> awaited; ///< what is still to be painted

    void FinishPainting() const
    {
        if (awaited) std::exchange(awaited, nullptr)();
    }
};

} // namespace engine
