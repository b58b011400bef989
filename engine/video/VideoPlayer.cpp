/*
 * Lets a scene object play a clip through a `VideoPlayback`, which exists from `Prepare` until
 * `Stop`. Settings made before that are kept here and handed over by `Prepare`. `OnFrame` drives
 * the playback and sets the renderer's texture, while `OnGui` draws on the screen.
 */
#include "engine/video/VideoPlayer.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Renderer.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/video/Movie.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayback.h"

REGISTER_TYPE(engine::VideoPlayer)

namespace engine
{

VideoPlayer::VideoPlayer() = default;
// Defined here, where `VideoPlayback` is a complete type, as the `unique_ptr` needs one to delete
// it.
VideoPlayer::~VideoPlayer() = default;

void VideoPlayer::SetClip(VideoClip* newClip)
{
    if (newClip == clip) return;

    // This also sets the start time back to 0, so a time for the new clip has to be set
    // afterwards.
    Stop();
    clip = newClip;
}

void VideoPlayer::Prepare()
{
    // A playback that has failed stays too, so the film is tried again only after `Stop`.
    if (playback || !clip) return;

    playback = std::make_unique<VideoPlayback>(*clip);
    playback->SetTime(startTime);
    // A new playback begins with every volume at 1.
    for (const auto& [track, volume] : volumes)
        playback->SetVolume(track, volume);
    isAnnounced = false;
}

bool VideoPlayer::IsPrepared() const
{
    return playback && playback->IsPrepared();
}

void VideoPlayer::Play()
{
    Prepare();
    if (playback) playback->Play();
}

void VideoPlayer::Pause()
{
    if (playback) playback->Pause();
}

void VideoPlayer::Stop()
{
    playback.reset();
    startTime = 0;
}

bool VideoPlayer::IsPlaying() const
{
    return playback && playback->IsPlaying();
}

bool VideoPlayer::HasFilm() const
{
    return playback && !playback->HasFailed();
}

double VideoPlayer::GetTime() const
{
    return playback ? playback->GetTime() : startTime;
}

void VideoPlayer::SetTime(double seconds)
{
    if (playback) playback->SetTime(seconds);
    else startTime = seconds;
}

// At 25 pictures a second, a time of 0.2799 gives 6.9975, and the added 0.01 makes that picture 7
// rather than 6.
long VideoPlayer::GetFrame() const
{
    // Times of pictures are rounded.
    return clip ? static_cast<long>(GetTime() * clip->GetFrameRate() + 0.01) : 0;
}

void VideoPlayer::SetVolume(int soundTrack, float volume)
{
    volumes[soundTrack] = volume;
    if (playback) playback->SetVolume(soundTrack, volume);
}

Texture* VideoPlayer::GetTexture() const
{
    return IsPrepared() ? &playback->GetTexture() : nullptr;
}

void VideoPlayer::OnEnabled()
{
    if (playOnStart) Play();
}

void VideoPlayer::OnDisabled()
{
    // The playback and its time are kept, but enabling resumes it only with `playOnStart`.
    Pause();
}

void VideoPlayer::OnFrame()
{
    if (!playback) return;

    // Copied each frame, so that a change counts while the film plays.
    playback->loop = loop;
    playback->Update(clock.GetRealFrameTime());
    if (!playback->IsPrepared()) return;

    auto* renderer = target == VideoTarget::Renderer ? GetComponent<Renderer>() : nullptr;
    Material* material = renderer ? renderer->GetOwnMaterial() : nullptr;
    if (material) material->texture = &playback->GetTexture();
    // Once for each preparation, and last: a listener may call `Stop`, which destroys the
    // playback.
    if (!std::exchange(isAnnounced, true)) prepared(*this);
}

void VideoPlayer::OnGui()
{
    if (target != VideoTarget::Screen || !IsPrepared()) return;

    // Where the game is seen: there may be bars beside it.
    const Camera* camera = Camera::GetMain();
    const auto height = static_cast<float>(painter.GetHeight());
    Rect area = camera ? camera->GetPixelRect() : Rect(0, 0, static_cast<float>(painter.GetWidth()), height);
    // Turns a distance from the bottom into one from the top: with a height of 1080 and an upper
    // edge at 940, the area begins at 140.
    area.y = height - area.YMax();
    Movie::DrawOnScreen(playback->GetTexture(), alpha, area);
}

} // namespace engine
