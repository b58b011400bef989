#pragma once
#include "engine/graphics/Picture.h"
#include <functional>

struct _cairo;

namespace engine
{

/// A picture, clear at first, that `draw` paints with cairo.
Picture DrawPicture(int width, int height, const std::function<void(_cairo* canvas)>& draw);

} // namespace engine
