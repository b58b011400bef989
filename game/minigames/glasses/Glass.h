/*
 * Holds one glass's model and the canvas parts that show it, so that stands can compare sizes and
 * materials.
 */
#pragma once
#include "engine/scene/Component.h"
#include "game/minigames/glasses/GlassesStartConfig.h"

namespace engine
{
class Image;
class LayoutElement;
class RectTransform;
} // namespace engine

namespace Tinmoor2::MiniGames::GlassesPuzzle
{

class Glass : public engine::Component
{
    REFLECT(Glass, engine::Component)
    NEEDS(_layoutElement, _rectTransform, _glassImage)

public:
    // The return type needs its namespace, because inside the class this method hides the type of
    // the same name.
    const GlassesPuzzle::GlassModel& GlassModel() const { return _glassModel; }

    void Initialize(const GlassesPuzzle::GlassModel& model);
    /// Out of the stack's layout.
    void PickUpSelectedGlass();
    /// Back into it.
    void Deselect();

private:
    GlassesPuzzle::GlassModel _glassModel;
    engine::Ref<engine::LayoutElement> _layoutElement;
    engine::Ref<engine::RectTransform> _rectTransform;
    engine::Ref<engine::Image> _glassImage;
};

} // namespace Tinmoor2::MiniGames::GlassesPuzzle
