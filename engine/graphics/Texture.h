#pragma once
#include "engine/math/Color.h"
#include "engine/resources/Asset.h"
#include <cstdint>
#include <vector>

struct SDL_Texture;

namespace engine
{

/// A picture. Its pixels can always be read; the graphics card gets a copy when it is first drawn.
class Texture : public Asset
{
    REFLECT(Texture, Asset)

public:
    Texture() = default;
    ~Texture() override;

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }

    /// Four bytes a pixel (red, green, blue, alpha; not multiplied by alpha), rows from the top.
    const std::vector<std::uint8_t>& GetPixels() const { return pixels; }
    void SetPixels(int width, int height, std::vector<std::uint8_t> pixels);
    /// (0, 0) is the top left pixel; outside the picture it is clear.
    Color GetPixel(int x, int y) const;

private:
    friend class Painter;

    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> pixels;
    SDL_Texture* uploaded = nullptr;
    bool isChanged = false;
};

} // namespace engine
