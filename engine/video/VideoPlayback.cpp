/*
 * Plays one film: it keeps the time, feeds a texture and restarts the sound. The constructor opens
 * the file through `opening`, and `Update` takes the result, advances the time and asks for
 * pictures through `reading`. The first picture sets `isPrepared`; until then the time stands
 * still and no sound starts, even after `Play`.
 */
#include "engine/video/VideoPlayback.h"
#include "engine/audio/Audio.h"
#include "engine/audio/Voice.h"
#include "engine/core/Log.h"
#include "engine/graphics/Texture.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Lifecycle.h"
#include "engine/video/FilmSound.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoStream.h"
#include <algorithm>

namespace engine
{

// The task gets copies of the path and the track count, so it doesn't touch the clip.
VideoPlayback::VideoPlayback(const VideoClip& clip)
    : opening([file = clip.GetFile().string(), tracks = clip.GetSoundTrackCount()] { return Open(file, tracks); }),
      texture(&resources.Create<Texture>(clip.GetName())),
      volumes(static_cast<std::size_t>(clip.GetSoundTrackCount()), 1.0f),
      length(clip.GetLength()),
      pictureLength(1 / clip.GetFrameRate())
{
}

VideoPlayback::~VideoPlayback()
{
    Destroy(texture);
}

VideoPlayback::Opened VideoPlayback::Open(const std::string& file, int soundTracks)
{
    Opened opened;
    opened.stream = VideoStream::Open(file, opened.fault);
    for (int track = 0; opened.stream && track < soundTracks; ++track)
        opened.sounds.push_back(FilmSound::Open(file, track));
    return opened;
}

void VideoPlayback::Play()
{
    if (isPlaying || hasFailed) return;

    // At the end it starts over. `isPlaying` is still false here, so `SetTime` starts no sound and
    // `StartSound` runs once.
    if (time >= length) SetTime(0);
    isPlaying = true;
    if (isPrepared) StartSound();
}

void VideoPlayback::Pause()
{
    isPlaying = false;
    voices.clear();
}

void VideoPlayback::SetTime(double newTime)
{
    time = std::clamp(newTime, 0.0, length);
    if (isPlaying && isPrepared) StartSound();
}

void VideoPlayback::SetVolume(int soundTrack, float volume)
{
    if (soundTrack < 0 || soundTrack >= static_cast<int>(volumes.size())) return;

    const auto track = static_cast<std::size_t>(soundTrack);
    volumes[track] = volume;
    if (track < voices.size() && voices[track]) voices[track]->volume = volume;
}

void VideoPlayback::StartSound()
{
    // Held until the function returns, over the removal of the old voices and the adding of all
    // new ones.
    const auto hold = audio.Hold();
    voices.clear();
    for (std::size_t track = 0; track < opened.sounds.size(); ++track)
    {
        const std::shared_ptr<FilmSound>& sound = opened.sounds[track];
        // A track that can't be read keeps an empty entry, so that an index means the same track
        // in `voices` and in `volumes`.
        std::shared_ptr<Voice>& voice = voices.emplace_back();
        if (!sound) continue;

        voice = std::make_shared<Voice>(sound, static_cast<int>(time * Audio::frequency));
        voice->volume = volumes[track];
        voice->isOfMovie = isMovie;
        audio.Add(voice);
    }
}

void VideoPlayback::Update(double seconds)
{
    const bool isOpen = background.isAwaited || opening.IsReady();
    if (opening.HasResult() && isOpen)
    {
        opened = opening.Take();
        hasFailed = !opened.stream;
        if (hasFailed) LogError("The film '" + texture->name + "' can't be played: " + opened.fault);
        // `Play` may have been called before the file was open.
        if (hasFailed) Pause();
    }
    if (!opened.stream) return;

    if (isPlaying && isPrepared) Advance(seconds);
    ReadPicture();
}

void VideoPlayback::Advance(double seconds)
{
    time += seconds;
    if (time < length) return;

    if (loop)
    {
        // Keeps what ran past the end: 10.02 in a film of 10 seconds goes on at 0.02. The `max`
        // prevents a division by zero when the length is 0.
        SetTime(std::fmod(time, std::max(length, pictureLength)));
        return;
    }
    time = length;
    Pause();
}

void VideoPlayback::Show(Picture picture)
{
    // No pixels means that the picture is still the same, so the texture stays as it is.
    const bool isNew = !picture.pixels.empty();
    const bool isSameSize = picture.width == texture->GetWidth() && picture.height == texture->GetHeight();
    if (isNew && isSameSize) texture->SetPixels(0, 0, picture.width, picture.height, picture.pixels);
    else if (isNew) texture->SetPicture(std::move(picture));
}

void VideoPlayback::ReadPicture()
{
    const bool isRead = background.isAwaited || reading.IsReady();
    if (reading.HasResult() && isRead)
    {
        Show(reading.Take());
        if (!std::exchange(isPrepared, true) && isPlaying) StartSound();
    }
    // At 25 pictures a second, a new one is read once the time is 0.02 or more away. The initial
    // `readTime` of -1 makes the first read happen at time 0.
    const bool isShown = std::abs(time - readTime) < pictureLength / 2;
    if (reading.HasResult() || isShown) return;

    readTime = time;
    // Only one read is under way at a time, as the stream allows just one thread. The task shares
    // ownership of the stream.
    reading = Deferred<Picture>([stream = opened.stream, time = time] { return stream->Read(time); });
}

} // namespace engine
