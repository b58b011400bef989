#pragma once
#include "engine/math/Vector2.h"
#include <algorithm>
#include <array>
#include <cstdint>
#include <memory>
#include <span>
#include <vector>

namespace engine
{

/// Red, green, blue and alpha; the colour is multiplied by alpha.
using Pixel = std::array<std::uint8_t, 4>;

struct RasterVertex
{
    Vector2 position;
    Pixel color;
    Vector2 texturePosition;
};

struct PixelArea
{
    int left = 0;
    int top = 0;
    int right = 0;
    int bottom = 0;

    bool operator==(const PixelArea&) const = default;
};

/// The same with parts from 0 to 255 that can be calculated with.
using TexelColor = float __attribute__((vector_size(16)));

/// A texture as `Raster` reads it: its outermost pixels are doubled, so that the four neighbours of any place exist.
class RasterTexture
{
public:
    /// The pixels are already multiplied by alpha.
    RasterTexture(int width, int height, std::span<const Pixel> source);

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }

    void Change(int x, int y, int changedWidth, int changedHeight, std::span<const Pixel> source);

    /// The colour at a place in pixels, where neighbours on the screen are so many pixels apart.
    TexelColor Sample(float x, float y, float density) const;

private:
    friend class Raster;

    /// Half as large, for what is far away.
    mutable std::unique_ptr<RasterTexture> smaller;

    int width;
    int height;
    std::vector<Pixel> pixels;

    const RasterTexture& GetSmaller() const;
    TexelColor SampleSmoothly(float x, float y) const;
    Pixel* Row(int y) { return &pixels[static_cast<std::size_t>(y + 1) * (width + 2) + 1]; }
};

/// Draws triangles in memory, as a graphics card does: to a fraction of a pixel, and smoothly scaled.
class Raster
{
public:
    // One more pixel, since two are read at once.
    Raster(int width, int height) : width(width), height(height), pixels(static_cast<std::size_t>(width) * height + 1)
    {
    }

    int GetWidth() const { return width; }
    int GetHeight() const { return height; }
    const std::vector<Pixel>& GetPixels() const { return pixels; }

    void Clear(const Pixel& color) { std::ranges::fill(pixels, color); }
    void DrawTriangles(const RasterTexture& texture, std::span<const RasterVertex> vertices,
                       std::span<const int> indices, const PixelArea& clip);

private:
    int width;
    int height;
    std::vector<Pixel> pixels;

    void DrawTriangle(const RasterTexture& texture, const RasterVertex& a, const RasterVertex& b, const RasterVertex& c,
                      const PixelArea& clip);
};

} // namespace engine
