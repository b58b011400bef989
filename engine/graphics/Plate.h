#pragma once
#include "engine/graphics/Picture.h"

namespace engine
{

struct Color;

/// A square with round corners and a rim of one pixel.
Picture DrawPlate(int side, float radius, const Color& fill, const Color& rim);

} // namespace engine
