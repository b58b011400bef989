#pragma once
#include "engine/math/Rect.h"
#include <memory>
#include <string_view>

namespace engine
{

class Texture;
class VideoPlayback;

/// A film that fills the screen. The game stands still, with its sounds, until it has ended.
class Movie
{
public:
    Movie();
    ~Movie();

    /// By the name of its file. False, after an error in the log, when there is no such film.
    bool Play(std::string_view file, bool canSkip);
    void Stop();
    bool IsPlaying() const { return playback != nullptr; }

    /// In the place of the game's frame.
    void RunFrame(double seconds);

    /// In the middle, as large as fits.
    static void DrawOnScreen(const Texture& texture, float alpha, const Rect& area);

private:
    std::unique_ptr<VideoPlayback> playback;
    bool canSkip = false;
};

extern Movie movie;

} // namespace engine
