/*
 * Plays a timeline through a TimelineDirector, or stops or pauses one, and can keep the list
 * waiting until it ends. AssignValues resolves the director and the objects for its tracks; the
 * first Run calls Begin or Stop, and later ones record the time in lastFrameDuration until
 * HasEnded lets End clean up. PrepareDirector and PrepareDirectorEnd tell the characters bound to
 * tracks that they enter or leave a timeline. Skip takes the timeline to its end without the wait,
 * unless it loops.
 */
#include "actions/engine/ActionTimeline.h"
#include "camera/MainCamera.h"
#include "characters/Player.h"
#include "engine/reflect/Register.h"
#include "engine/timeline/TimelineDirector.h"
#include "kernel/KickStarter.h"
#include "kernel/StateHandler.h"
#include "persistence/Serializer.h"
#include "scripting/FieldBinder.h"
#include "speech/SpeechTrack.h"

REGISTER_TYPE(Vel::ActionTimeline)
REGISTER_TYPE(Vel::ActionTimeline::BindingData)

namespace Vel
{

std::shared_ptr<ActionTimeline> ActionTimeline::CreateNew_Play(engine::TimelineDirector* director,
                                                               engine::Timeline* timelineAsset, bool playFromBeginning,
                                                               bool disableVelCamera, bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionTimeline>();
    step->director = director;
    step->newTimeline = timelineAsset;
    step->restart = playFromBeginning;
    step->disableCamera = disableVelCamera;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionTimeline> ActionTimeline::CreateNew_Stop(engine::TimelineDirector* director, bool pauseTimeline,
                                                               bool enableVelCamera)
{
    const auto step = Action::CreateNew<ActionTimeline>();
    step->director = director;
    step->method = ActionDirectorMethod::Stop;
    step->pause = pauseTimeline;
    // One field serves both ways: SetMainCamera acts only if it is set, and a Stop step uses it to
    // enable the camera.
    step->disableCamera = enableVelCamera;
    return step;
}

void ActionTimeline::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeDirector, director, directorConstantID, directorParameterID);
    if (!updateBindings) return;

    for (BindingData& binding : newBindings)
    {
        if (!binding.isPlayer)
        {
            bind(binding.sceneObject, binding.sceneObject, binding.constantID, binding.parameterID);
            continue;
        }
        const Player* player = AssignPlayer(binding.playerID, parameters, binding.parameterID);
        if (player) binding.sceneObject = &player->Owner();
        else LogWarning("Cannot bind timeline track to Player, because no Player was found!", runtimeDirector);
    }
}

float ActionTimeline::Run()
{
    if (isRunning)
    {
        // While the application is paused the end is not tested, so a director that stands still
        // then is not taken for a finished one.
        if (KickStarter::stateHandler()->ApplicationIsPaused() || !HasEnded())
        {
            lastFrameDuration = runtimeDirector->GetTime();
            return defaultPauseTime;
        }
        End();
        return 0;
    }
    if (!runtimeDirector) return 0;
    if (method == ActionDirectorMethod::Stop)
    {
        Stop();
        return 0;
    }
    Begin();
    if (!willWait) return 0;

    // Only a timeline that is waited for takes the camera away, because End, which gives it back,
    // is reached only while isRunning holds.
    SetMainCamera(false);
    lastFrameDuration = runtimeDirector->GetTime();
    isRunning = true;
    return defaultPauseTime;
}

bool ActionTimeline::CanFinish() const
{
    return IsDriven(runtimeDirector);
}

void ActionTimeline::Begin()
{
    // Without restart the director plays on from its present time with the timeline and bindings
    // it has; newTimeline and newBindings are not applied.
    if (restart)
    {
        PrepareDirector();
        runtimeDirector->SetTime(0);
    }
    runtimeDirector->Play();
}

void ActionTimeline::Stop()
{
    SetMainCamera(true);
    if (pause) return runtimeDirector->Pause();

    PrepareDirectorEnd();
    runtimeDirector->SetTime(runtimeDirector->GetDuration());
    runtimeDirector->Stop();
}

/// A timeline that begins again has come to its end as well.
bool ActionTimeline::HasEnded() const
{
    // lastFrameDuration is the time at the previous check, not a length. If it was 9.9 of 10
    // seconds and the time is now 0.1, the timeline has wrapped round and counts as ended.
    const double time = runtimeDirector->GetTime();
    return !runtimeDirector->IsPlaying() || time < lastFrameDuration ||
           lastFrameDuration >= runtimeDirector->GetDuration();
}

void ActionTimeline::End()
{
    SetMainCamera(true);
    PrepareDirectorEnd();
    isRunning = false;
}

void ActionTimeline::Skip()
{
    if (runtimeDirector || isRunning) SetMainCamera(true);
    if (!runtimeDirector) return;

    if (method == ActionDirectorMethod::Stop)
    {
        Stop();
        return;
    }
    // A loop has no final state to go to, so it is left playing, and started if need be.
    if (runtimeDirector->wrap == engine::TimelineWrap::Loop && IsDriven(runtimeDirector))
    {
        if (!isRunning) Begin();
        return;
    }
    // For a step that has not begun, this puts the new timeline and its bindings in place before
    // the end is sought, and lets characters enter before they exit.
    if (!isRunning) PrepareDirector();
    PrepareDirectorEnd();
    GoToEnd();
}

void ActionTimeline::GoToEnd()
{
    const bool holdsEnd = runtimeDirector->wrap == engine::TimelineWrap::Hold;
    if (holdsEnd) runtimeDirector->Play();
    runtimeDirector->SetTime(runtimeDirector->GetDuration());
    // Works on the time just set, so it has to stay between SetTime and Stop.
    runtimeDirector->Evaluate();
    if (!holdsEnd) runtimeDirector->Stop();
}

float ActionTimeline::SkippedTime() const
{
    // A timeline of 12.5 seconds that is waited for gives 12.5; one that is not waited for would
    // not hold up the list and gives 0.
    const bool isAwaited = runtimeDirector && method == ActionDirectorMethod::Play && willWait;
    return isAwaited ? static_cast<float>(runtimeDirector->GetDuration()) : 0;
}

void ActionTimeline::Reset(ActionList* actionList)
{
    if (isRunning) Skip();
    Action::Reset(actionList);
}

// --- The objects of the tracks ---

void ActionTimeline::PrepareDirector()
{
    // The director keeps the objects of its tracks, by their numbers.
    if (newTimeline) runtimeDirector->SetTimeline(newTimeline);
    if (!runtimeDirector->GetTimeline()) return;

    const int count = static_cast<int>(runtimeDirector->GetTimeline()->tracks.size());
    for (int track = 0; track < count; ++track)
    {
        // Entry n belongs to track n. With 3 tracks and 2 entries, the third track keeps the
        // object it had, as does a track whose entry has no object.
        const bool isBound = updateBindings && track < std::ssize(newBindings) && newBindings[track].sceneObject;
        if (isBound) Bind(track, newBindings[track]);

        const engine::SceneObject* bound = runtimeDirector->GetBinding(track);
        if (Char* character = bound ? bound->GetComponent<Char>() : nullptr)
            character->OnEnterTimeline(runtimeDirector, track);
    }
}

void ActionTimeline::Bind(int track, const BindingData& binding)
{
    auto* speech = engine::Cast<SpeechTrack>(runtimeDirector->GetTimeline()->tracks[track].get());
    // A speech track holds its speaker itself, so the lines below write into the timeline's track
    // and leave the director's binding alone.
    if (!speech) return runtimeDirector->SetBinding(track, binding.sceneObject);

    speech->isPlayerLine = binding.isPlayer;
    speech->playerID = binding.playerID;
    speech->speakerObject = binding.sceneObject;
    if (!binding.isPlayer) speech->speakerConstantID = Serializer::GetConstantID(binding.sceneObject);
}

void ActionTimeline::PrepareDirectorEnd()
{
    if (!runtimeDirector || !runtimeDirector->GetTimeline()) return;

    const int count = static_cast<int>(runtimeDirector->GetTimeline()->tracks.size());
    for (int track = 0; track < count; ++track)
    {
        const engine::SceneObject* bound = runtimeDirector->GetBinding(track);
        if (Char* character = bound ? bound->GetComponent<Char>() : nullptr)
            character->OnExitTimeline(runtimeDirector, track);
    }
}

void ActionTimeline::SetMainCamera(bool isOn) const
{
    MainCamera* camera = KickStarter::mainCamera();
    if (!disableCamera || !camera) return;

    if (isOn) camera->Enable();
    else camera->Disable();
}

} // namespace Vel
