#pragma once
#include "engine/graphics/ScaledPicture.h"
#include <functional>
#include <memory>
#include <optional>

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
    /// What has been drawn into it, multiplied by alpha.
    std::vector<Pixel> ReadBack() const;

    /// False when its pixels are not those of the picture.
    bool Change(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);

    float GetScale() const { return scale; } ///< of the picture
    /// Counts up.
    int GetChanges() const { return changes; }

    SDL_Texture* GetOnCard() const { return onCard; }
    const RasterTexture& GetInMemory() const { return *inMemory; }

private:
    std::weak_ptr<SDL_Renderer> owner;
    SDL_Texture* onCard = nullptr;
    std::optional<RasterTexture> inMemory;
    std::unique_ptr<Raster> raster; ///< to draw into, without a card
    int width = 0;
    int height = 0;
    float scale = 0; ///< 0 for what is drawn into
    int changes = 0;
};

} // namespace engine
