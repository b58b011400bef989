#pragma once
#include <cstdint>
#include <vector>

namespace engine
{

/// How much of each pixel a shape covers, from 0 to 255, in rows from the top.
struct ShapeMask
{
    int width = 0;
    int height = 0;
    std::vector<std::uint8_t> coverage;
};

/// The shape with a round rim of so many pixels, as far as that lies within the mask. Takes the longer the wider the
/// rim is, whatever the shape.
ShapeMask GrowShape(ShapeMask shape, float rim);

} // namespace engine
