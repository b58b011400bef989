/*
 * Plays a film in place of the game. `Play` makes the playback, whose existence is what counts as
 * playing, and `RunFrame` then updates sound and input, draws and presents by itself until the
 * film ends or is skipped. `Stop` drops the playback and clears the mark in the audio.
 */
#include "engine/video/Movie.h"
#include "engine/audio/Audio.h"
#include "engine/core/Log.h"
#include "engine/graphics/Painter.h"
#include "engine/graphics/Texture.h"
#include "engine/input/Input.h"
#include "engine/resources/Resources.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayback.h"
#include <algorithm>
#include <filesystem>

namespace engine
{

Movie movie;

// Both are defined here because the header only declares `VideoPlayback`, and the `unique_ptr`
// needs the whole type to delete it.
Movie::Movie() = default;
Movie::~Movie() = default;

bool Movie::Play(std::string_view file, bool mayBeSkipped)
{
    // Clips are loaded without their extension, so "films/a.mp4" is looked up as "films/a".
    const auto* clip = resources.Load<VideoClip>(std::filesystem::path(file).replace_extension().generic_string());
    if (!clip)
    {
        LogError("There is no film '" + std::string(file) + "'");
        return false;
    }
    playback = std::make_unique<VideoPlayback>(*clip);
    playback->isMovie = true;
    playback->Play();
    audio.isMovieShown = true;
    canSkip = mayBeSkipped;
    return true;
}

void Movie::Stop()
{
    playback.reset();
    audio.isMovieShown = false;
}

void Movie::RunFrame(double seconds)
{
    audio.Update();
    input.Update();
    playback->Update(seconds);
    painter.Clear(Color::Black);
    const Rect screen(0, 0, static_cast<float>(painter.GetWidth()), static_cast<float>(painter.GetHeight()));
    // Until the first picture is ready the screen stays black.
    if (playback->IsPrepared()) DrawOnScreen(playback->GetTexture(), 1, screen);
    input.script.SaveScreenshots();
    painter.Present();

    const bool isTouched =
        std::ranges::any_of(input.GetTouches(), [](const Touch& touch) { return touch.phase == TouchPhase::Began; });
    const bool isSkipped = canSkip && (input.WentAnyDown() || isTouched);
    // This comes last, because `Stop` destroys the playback used above.
    if (isSkipped || !playback->IsPlaying()) Stop();
}

void Movie::DrawOnScreen(const Texture& texture, float alpha, const Rect& area)
{
    const Vector2 size(static_cast<float>(texture.GetWidth()), static_cast<float>(texture.GetHeight()));
    if (size.x <= 0 || size.y <= 0) return;

    // The smaller ratio keeps all of the picture visible: 1920x1080 in an area of 1024x768 becomes
    // 1024x576, with 96 free above and below.
    const Vector2 shown = size * std::min(area.width / size.x, area.height / size.y);
    const Vector2 corner = area.Center() - shown / 2;
    painter.DrawRect(&texture, {corner.x, corner.y, shown.x, shown.y}, Color::White.WithAlpha(alpha));
}

} // namespace engine
