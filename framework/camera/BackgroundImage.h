#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Curve.h"
#include "engine/reflect/EnumNames.h"
#include "engine/scene/Component.h"

namespace engine
{
class Texture;
class VideoClip;
class VideoPlayer;
} // namespace engine

namespace Vel
{

/// The picture, or the film, behind the scene that belongs to a `GameCamera25D`.
class BackgroundImage : public engine::Component
{
    REFLECT(BackgroundImage, engine::Component, backgroundImageSource, backgroundVideo, videoPlayer, backgroundTexture)
    REFLECT_OPERATIONS(TurnOn, TurnOff)

public:
    enum class BackgroundImageSource
    {
        Texture,
        VideoClip
    };

    BackgroundImageSource backgroundImageSource = BackgroundImageSource::Texture;
    engine::Ref<engine::VideoClip> backgroundVideo;
    engine::Ref<engine::VideoPlayer> videoPlayer; ///< the one on this object, or a new one, when none is set
    engine::Ref<engine::Texture> backgroundTexture;

    void TurnOn();
    void TurnOff();
    void SetImage(engine::Texture* texture);
    void SetBackgroundTexture(engine::Texture* texture) { SetImage(texture); }
    /// Without a curve it calms down evenly.
    void Shake(float newShakeIntensity, float duration, const engine::Curve& newShakeCurve = {});

    void CancelVideoPlayback();

protected:
    void OnCreated() override { PrepareVideo(); }
    void OnEnabled() override;
    void OnStarted() override { OnEnabled(); }
    void OnDisabled() override;

private:
    double startTime = 0;
    float shakeDuration = 0;
    float startShakeIntensity = 0;
    float shakeIntensity = 0;
    engine::Curve shakeCurve;
    engine::RoutineRun shakeRoutine;

    engine::RoutineRun videoRoutine;

    bool IsVideo() const { return backgroundImageSource == BackgroundImageSource::VideoClip; }
    void PrepareVideo();
    engine::Routine PlayVideo();
    void SetLayer(const std::string& layerName);
    static void SetBackgroundCameraFarClipPlane(float value);
    engine::Routine UpdateShake();
};
ENUM_NAMES(BackgroundImage::BackgroundImageSource, Texture, VideoClip)

} // namespace Vel
