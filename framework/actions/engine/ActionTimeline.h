#pragma once
#include "scripting/Action.h"

namespace engine
{
class Timeline;
class TimelineDirector;
} // namespace engine

namespace Vel
{

class ActionTimeline : public Action
{
public:
    enum class ActionDirectorMethod
    {
        Play,
        Stop
    };

    /// What a track is for, rather than what the director has for it.
    struct BindingData
    {
        REFLECT_VALUE(BindingData, sceneObject, isPlayer, playerID, constantID, parameterID)

        engine::Ref<engine::SceneObject> sceneObject;
        bool isPlayer = false;
        int playerID = -1;
        int constantID = 0;
        int parameterID = -1;
    };

private:
    REFLECT(ActionTimeline, Action, director, directorParameterID, directorConstantID, method, restart, pause,
            disableCamera, newTimeline, updateBindings, newBindings)
    NEEDS(director)
    STEP(Engine, "Control Timeline", "Plays or stops a timeline, and perhaps waits until it has ended.")

public:
    engine::Ref<engine::TimelineDirector> director;
    int directorParameterID = -1;
    int directorConstantID = 0;
    ActionDirectorMethod method = ActionDirectorMethod::Play;
    bool restart = true;                       ///< otherwise it goes on where it was
    bool pause = false;                        ///< with Stop
    bool disableCamera = false;                ///< while the list waits, the timeline's own camera shows the scene
    engine::Ref<engine::Timeline> newTimeline; ///< none for the one that the director has
    bool updateBindings = false;
    std::vector<BindingData> newBindings; ///< by the track's number

    static std::shared_ptr<ActionTimeline> CreateNew_Play(engine::TimelineDirector* director,
                                                          engine::Timeline* timelineAsset = nullptr,
                                                          bool playFromBeginning = true, bool disableVelCamera = false,
                                                          bool waitUntilFinish = false);
    static std::shared_ptr<ActionTimeline> CreateNew_Stop(engine::TimelineDirector* director, bool pauseTimeline = true,
                                                          bool enableVelCamera = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    bool CanFinish() const override;
    void Skip() override;
    float SkippedTime() const override;
    void Reset(ActionList* actionList) override;

private:
    engine::Ref<engine::TimelineDirector> runtimeDirector;
    double lastFrameDuration = 0; ///< the director's time in the last frame

    void Begin();
    void Stop();
    bool HasEnded() const;
    void End();
    void PrepareDirector();
    void Bind(int track, const BindingData& binding);
    void PrepareDirectorEnd();
    /// Shows its last moment.
    void GoToEnd();
    void SetMainCamera(bool isOn) const;
};
ENUM_NAMES(ActionTimeline::ActionDirectorMethod, Play, Stop)

} // namespace Vel
