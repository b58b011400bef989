#pragma once
#include "engine/graphics/Picture.h"
#include "engine/graphics/Raster.h"
#include <functional>

struct _cairo;

namespace engine
{

/// What `draw` paints with cairo on clear ground, multiplied by alpha.
std::vector<Pixel> DrawPixels(int width, int height, const std::function<void(_cairo* canvas)>& draw);
/// The same as a picture.
Picture DrawPicture(int width, int height, const std::function<void(_cairo* canvas)>& draw);

} // namespace engine
