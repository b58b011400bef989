#pragma once
#include "engine/canvas/Graphic.h"
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"

namespace engine
{

class Sprite;

/// From which side a picture fills.
enum class FillFrom
{
    Left,
    Right,
    Bottom,
    Top
};
ENUM_NAMES(FillFrom, Left, Right, Bottom, Top)

/// Shows a sprite, stretched to its rectangle, or a plain colour without one.
class Image : public Graphic
{
    REFLECT(Image, Graphic, sprite, border, fillAmount, fillFrom)

public:
    Ref<Sprite> sprite;
    float border = 0; ///< width of the sprite's edges, in its pixels, that keep their size when the rest is stretched
    float fillAmount = 1; ///< the part that is shown, from 0 to 1
    FillFrom fillFrom = FillFrom::Left;

    /// As large as the sprite: a unit for each pixel at 100 pixels per unit.
    void SetNativeSize();

    void Draw(const CanvasPainter& painter) const override;

private:
    friend class Selectable;

    Ref<Sprite> stateSprite; ///< what its control shows instead
};

} // namespace engine
