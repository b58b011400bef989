#pragma once
#include "engine/graphics/Picture.h"
#include "engine/math/Color.h"
#include "engine/resources/Asset.h"
#include <array>
#include <memory>
#include <span>

namespace engine
{

class Drawing;
class PaintedTexture;

/// A picture that can be drawn. Its pixels can always be read; the painter makes a copy for each size at which it
/// is drawn.
class Texture : public Asset
{
    REFLECT(Texture, Asset)

public:
    Texture();
    ~Texture() override;

    int GetWidth() const { return picture.width; }
    int GetHeight() const { return picture.height; }

    const Picture& GetPicture() const { return picture; }
    void SetPicture(Picture newPicture);

    /// Four bytes a pixel (red, green, blue, alpha; not multiplied by alpha), rows from the top.
    const std::vector<std::uint8_t>& GetPixels() const { return picture.pixels; }
    void SetPixels(int width, int height, std::vector<std::uint8_t> pixels);
    /// Changes a part, which must lie within. Cheap, but what this frame has already drawn may show the change too.
    void SetPixels(int x, int y, int width, int height, std::span<const std::uint8_t> pixels);
    /// (0, 0) is the top left pixel; outside the picture it is clear.
    Color GetPixel(int x, int y) const;

    /// It has the drawing's own size here, and is drawn as finely as the screen can show it.
    void SetDrawing(std::shared_ptr<const Drawing> newDrawing);

private:
    friend class Painter;

    Picture picture;
    std::shared_ptr<const Drawing> drawing;
    /// From a quarter of its size up to 16 times, each twice as large as the one before.
    mutable std::array<std::shared_ptr<PaintedTexture>, 7> painted;
};

} // namespace engine
