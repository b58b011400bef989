#pragma once
#include "engine/core/Ref.h"
#include <optional>

namespace engine
{
class Canvas;
class RawImage;
class Texture;
} // namespace engine

namespace Vel
{

/// Covers the game behind menus on canvases. One picture serves all of them, so that it stays while one menu makes room
/// for another.
class PauseBackdrop
{
public:
    ~PauseBackdrop();

    /// Just behind the canvases of that order, and without one where it was; an alpha of 0 hides it.
    void Show(engine::Texture* texture, float alpha, std::optional<int> canvasOrder);
    bool IsShown() const;
    void SetHiddenForScreenshot(bool isHidden);

private:
    std::optional<int> order;
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::RawImage> image;

    void Make();
};

} // namespace Vel
