/*
 * Plays, prepares, pauses or stops a film, either full-screen or through a VideoPlayer. The
 * full-screen way needs two calls of Run, one to play and one to finish. With a VideoPlayer the
 * first Run goes to Begin, which acts at once or starts playback through Play; while isRunning
 * holds, further calls go to GoOn, which polls the player until the film has ended, been skipped
 * or been prepared. The skipMovieKey of PlayerInput is shared state: Play fills it, and GoOn takes
 * its being empty as the request to skip.
 */
#include "actions/engine/ActionMovie.h"
#include "engine/reflect/Register.h"
#include "engine/video/Movie.h"
#include "engine/video/VideoClip.h"
#include "engine/video/VideoPlayer.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionMovie)

namespace Vel
{

ActionMovie::Pointer ActionMovie::Create(engine::VideoPlayer* videoPlayer, MovieMaterialMethod method)
{
    const auto step = Action::CreateNew<ActionMovie>();
    step->movieClipType = MovieClipType::VideoPlayer;
    step->videoPlayer = videoPlayer;
    step->movieMaterialMethod = method;
    return step;
}

ActionMovie::Pointer ActionMovie::CreateNew_Play(engine::VideoPlayer* videoPlayer, bool waitUntilFinish,
                                                 bool pauseWhenGameDoes, const std::string& inputButtonToSkip)
{
    const auto step = Create(videoPlayer, MovieMaterialMethod::PlayMovie);
    step->willWait = waitUntilFinish;
    step->pauseWithGame = pauseWhenGameDoes;
    step->canSkip = !inputButtonToSkip.empty();
    step->skipKey = inputButtonToSkip;
    return step;
}

ActionMovie::Pointer ActionMovie::CreateNew_Prepare(engine::VideoPlayer* videoPlayer)
{
    const auto step = Create(videoPlayer, MovieMaterialMethod::PlayMovie);
    step->prepareOnly = true;
    return step;
}

ActionMovie::Pointer ActionMovie::CreateNew_Stop(engine::VideoPlayer* videoPlayer, bool pauseOnly)
{
    return Create(videoPlayer, pauseOnly ? MovieMaterialMethod::PauseMovie : MovieMaterialMethod::StopMovie);
}

void ActionMovie::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeVideoPlayer, videoPlayer, videoPlayerConstantID, videoPlayerParameterID);
    bind(newClip, newClipParameterID);
    // Left over from an earlier run, these would make GoOn resume a player that it had not paused,
    // or drop the extra wait at the start.
    isPaused = waitedAtLeastOneFrame = false;
}

float ActionMovie::Run()
{
    if (movieClipType != MovieClipType::VideoPlayer) return RunFullScreen();
    if (isRunning) return GoOn();
    if (runtimeVideoPlayer) return Begin();

    LogWarning("Cannot play video - no Video Player found!");
    return 0;
}

bool ActionMovie::CanFinish() const
{
    return movieClipType != MovieClipType::VideoPlayer ||
           (IsDriven(runtimeVideoPlayer) && runtimeVideoPlayer->HasFilm());
}

float ActionMovie::Finish()
{
    isRunning = false;
    return 0;
}

float ActionMovie::RunFullScreen()
{
    // On the second call isRunning is already set, so nothing is played again and 0 is returned.
    // An empty path, or a Play that returns false, ends the step on the first call.
    isRunning = !isRunning && !filePath.empty() && engine::movie.Play(filePath, canSkip);
    return isRunning ? defaultPauseTime : 0;
}

float ActionMovie::Begin()
{
    engine::VideoPlayer& player = *runtimeVideoPlayer;
    switch (movieMaterialMethod)
    {
    case MovieMaterialMethod::StopMovie: player.Stop(); return 0;
    case MovieMaterialMethod::PauseMovie: player.Pause(); return 0;
    case MovieMaterialMethod::PlayMovie: break;
    }
    if (player.IsPlaying())
        Log("The VideoPlayer '" + player.GetName() + "' is already playing - playback will be replaced", &player);
    if (newClip) player.SetClip(newClip);
    if (!player.GetClip())
    {
        LogWarning("Cannot play video - '" + player.GetName() + "' has no film!", &player);
        return 0;
    }
    if (!prepareOnly) return Play();

    player.Prepare();
    isRunning = willWait;
    return isRunning ? defaultPauseTime : 0;
}

float ActionMovie::Play()
{
    engine::VideoPlayer& player = *runtimeVideoPlayer;
    PlayerInput* input = KickStarter::playerInput();
    // A key left by an earlier film must not stay in force for this one, which may not be
    // skippable.
    if (input) input->skipMovieKey.clear();
    player.Play();
    if (!willWait) return 0;
    // A loop does not come to an end by itself, so waiting could hold up the list for good.
    if (player.loop)
    {
        LogWarning("Cannot wait for " + player.GetName() + " to finish because it is looping!", &player);
        return 0;
    }
    if (input && CanBeSkipped()) input->skipMovieKey = skipKey;
    isRunning = true;
    return defaultPauseTime;
}

float ActionMovie::GoOn()
{
    engine::VideoPlayer& player = *runtimeVideoPlayer;
    if (prepareOnly) return player.IsPrepared() ? Finish() : defaultPauseTime;

    if (pauseWithGame)
    {
        const bool isGamePaused = KickStarter::stateHandler()->gameState() == GameState::Paused;
        if (isGamePaused && !isPaused) player.Pause();
        if (!isGamePaused && isPaused) player.Play();
        isPaused = isGamePaused;
        // Returning here keeps the player, now paused, from being taken for one that has reached
        // its end further down.
        if (isGamePaused) return defaultPauseTime;
    }
    const PlayerInput* input = KickStarter::playerInput();
    if (CanBeSkipped() && input && input->skipMovieKey.empty())
    {
        if (holdLastFrame && player.GetClip()) player.SetTime(player.GetClip()->GetLength());
        else player.Stop();
        return Finish();
    }
    // Prepared but not playing means either ended or not yet started. The first such call only
    // sets waitedAtLeastOneFrame and waits; the second finishes the step.
    if (!player.IsPrepared() || player.IsPlaying()) return defaultPauseTime;

    // It may only just be starting.
    if (!std::exchange(waitedAtLeastOneFrame, true)) return defaultPauseTime;
    if (!holdLastFrame) player.Stop();
    return Finish();
}

void ActionMovie::Skip()
{
    if (movieClipType != MovieClipType::VideoPlayer || !runtimeVideoPlayer) return;

    engine::VideoPlayer& player = *runtimeVideoPlayer;
    // Stopping and pausing involve no wait, so skipping does the same as running. A looping film
    // has no end to jump to and is started instead, unless the step already runs.
    if (movieMaterialMethod != MovieMaterialMethod::PlayMovie) Begin();
    else if (prepareOnly) player.Prepare();
    else if (!player.loop) player.Stop();
    else if (!isRunning) Begin();
}

} // namespace Vel
