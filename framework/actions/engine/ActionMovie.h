#pragma once
#include "scripting/Action.h"

namespace engine
{
class VideoClip;
class VideoPlayer;
} // namespace engine

namespace Vel
{

enum class MovieClipType
{
    FullScreen, ///< the game stands still until it has ended
    OnMaterial, ///< plays as FullScreen does
    VideoPlayer
};
ENUM_NAMES(MovieClipType, FullScreen, OnMaterial, VideoPlayer)

enum class MovieMaterialMethod
{
    PlayMovie,
    PauseMovie,
    StopMovie
};
ENUM_NAMES(MovieMaterialMethod, PlayMovie, PauseMovie, StopMovie)

class ActionMovie : public Action
{
    REFLECT(ActionMovie, Action, movieClipType, movieMaterialMethod, filePath, canSkip, skipKey, videoPlayer,
            videoPlayerParameterID, videoPlayerConstantID, newClip, newClipParameterID, prepareOnly, pauseWithGame,
            holdLastFrame)
    STEP(Engine, "Play movie clip", "Plays movie clips either on a Texture, or full-screen on mobile devices.")

public:
    MovieClipType movieClipType = MovieClipType::FullScreen;
    std::string filePath; ///< of the film, with FullScreen
    bool canSkip = false;
    std::string skipKey; ///< the named input that ends it

    // With VideoPlayer
    MovieMaterialMethod movieMaterialMethod = MovieMaterialMethod::PlayMovie;
    engine::Ref<engine::VideoPlayer> videoPlayer;
    int videoPlayerParameterID = -1;
    int videoPlayerConstantID = 0;
    engine::Ref<engine::VideoClip> newClip; ///< none for the one that it has
    int newClipParameterID = -1;
    bool prepareOnly = false; ///< so that it starts without delay later
    bool pauseWithGame = false;
    bool holdLastFrame = false; ///< which stays, rather than that the player stops

    using Pointer = std::shared_ptr<ActionMovie>;
    static Pointer CreateNew_Play(engine::VideoPlayer* videoPlayer, bool waitUntilFinish = true,
                                  bool pauseWhenGameDoes = true, const std::string& inputButtonToSkip = {});
    static Pointer CreateNew_Prepare(engine::VideoPlayer* videoPlayer);
    static Pointer CreateNew_Stop(engine::VideoPlayer* videoPlayer, bool pauseOnly = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;

private:
    engine::Ref<engine::VideoPlayer> runtimeVideoPlayer;
    bool isPaused = false; ///< by this step
    bool waitedAtLeastOneFrame = false;

    static Pointer Create(engine::VideoPlayer* videoPlayer, MovieMaterialMethod method);
    float RunFullScreen();
    float Begin();
    float Play();
    float GoOn();
    bool CanBeSkipped() const { return canSkip && !skipKey.empty(); }
    float Finish();
};

} // namespace Vel
