#pragma once
#include "engine/graphics/SolidScene.h"

namespace engine
{

/// Draws solid scenes in memory, as a graphics card does.
class SolidRaster : public SolidTarget
{
public:
    SolidRaster(int width, int height);

    const std::vector<Pixel>& GetPixels() const { return pixels; }
    void Draw(const SolidBatch& batch) override;

private:
    int width;
    int height;
    std::vector<Pixel> pixels;
    std::vector<float> depths; ///< from -1 to 1

    struct Corner;
    void DrawTriangle(const std::array<Corner, 3>& corners, const SolidBatch& batch);
};

} // namespace engine
