#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"

namespace engine
{
class Canvas;
class RawImage;
class Texture;
} // namespace engine

namespace Vel
{

/// The canvas on which the background camera sees the picture of the active camera. It comes from the template of this
/// name, or is made when there is none.
class BackgroundImageUI : public engine::Component
{
    REFLECT(BackgroundImageUI, engine::Component, canvas, rawImage, emptyTexture)

public:
    engine::Ref<engine::Canvas> canvas;
    engine::Ref<engine::RawImage> rawImage; ///< fills the canvas
    engine::Ref<engine::Texture> emptyTexture;

    /// The one of the scene, made at first use.
    static BackgroundImageUI& Instance();

    void SetTexture(engine::Texture* texture);
    /// Unless it shows another one by now; none for whatever it shows.
    void ClearTexture(const engine::Texture* texture);
    void SetShakeIntensity(float intensity);

protected:
    void OnStarted() override { CorrectLayer(); }

private:
    inline static engine::Ref<BackgroundImageUI> instance;

    static BackgroundImageUI& Create();
    void CorrectLayer();
    void AssignCamera();
};

} // namespace Vel
