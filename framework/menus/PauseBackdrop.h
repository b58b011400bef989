#pragma once
#include "engine/core/Ref.h"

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

    /// Just behind the canvases of that order; an alpha of 0 hides it.
    void Show(engine::Texture* texture, float alpha, int order);
    bool IsShown() const;

private:
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::RawImage> image;

    void Make();
};

} // namespace Vel
