#include "speech/SpeechTrack.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "engine/timeline/TimelineDirector.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"
#include "persistence/ConstantID.h"
#include "persistence/Options.h"
#include "scripting/Action.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/Vel_TextType.h"
#include <algorithm>

REGISTER_TYPE(Vel::SpeechPlayableData)
REGISTER_TYPE(Vel::SpeechTrack)
REGISTER_TYPE(Vel::SpeechPlayableClip)
REGISTER_TYPE(Vel::SpeechPlayableBehaviour)
REGISTER_TYPE(Vel::SpeechPlayableMixer)

namespace Vel
{

// --- The track ---

Char* SpeechTrack::SpeakerTemplate() const
{
    return speakerObject ? speakerObject->GetComponent<Char>() : nullptr;
}

Char* SpeechTrack::AssignPlayer(int _playerID)
{
    Player* player = Action::AssignPlayer(_playerID, {}, -1);
    if (!player && _playerID >= 0 && KickStarter::settingsManager()->GetPlayerTemplate(_playerID))
    {
        VelDebug::LogWarning("Cannot assign Player with ID = " + std::to_string(_playerID) +
                             " because they are not currently in the scene.");
    }
    return player;
}

std::shared_ptr<engine::TimelineBehaviour> SpeechTrack::CreateMixer(engine::TimelineDirector& director)
{
    Char* speaker = isPlayerLine ? AssignPlayer(playerID) : ConstantID::GetComponent<Char>(speakerConstantID);
    if (!speaker && !isPlayerLine && speakerConstantID != 0)
    {
        VelDebug::LogWarning("Speech Track " + name +
                             " cannot find speaker with Constant ID = " + std::to_string(speakerConstantID));
    }
    for (engine::TimelineClip& clip : clips)
    {
        auto* line = engine::Cast<SpeechPlayableClip>(clip.shot.get());
        if (!line) continue;

        clip.name = line->GetDisplayName();
        line->speaker = speaker;
        line->speechTrackPlaybackMode = playbackMode;
        line->isPlayerLine = isPlayerLine;
        line->playerID = playerID;
    }
    auto mixer = std::make_shared<SpeechPlayableMixer>();
    mixer->playbackMode = playbackMode;
    mixer->director = &director;
    return mixer;
}

const SpeechPlayableData* SpeechTrack::GetLine(int index) const
{
    if (index < 0 || index >= std::ssize(clips)) return nullptr;

    const auto* line = engine::Cast<SpeechPlayableClip>(clips[index].shot.get());
    return line ? &line->speechPlayableData : nullptr;
}

std::string SpeechTrack::GetTranslatableString(int index) const
{
    const SpeechPlayableData* line = GetLine(index);
    return line ? line->messageText : std::string();
}

int SpeechTrack::GetTranslationID(int index) const
{
    const SpeechPlayableData* line = GetLine(index);
    return line ? line->lineID : -1;
}

// --- A line ---

std::string SpeechPlayableClip::GetDisplayName() const
{
    return speechPlayableData.messageText.empty() ? "Speech text" : speechPlayableData.messageText;
}

std::shared_ptr<engine::TimelineBehaviour> SpeechPlayableClip::CreateBehaviour(engine::TimelineDirector& /*director*/)
{
    auto behaviour = std::make_shared<SpeechPlayableBehaviour>();
    behaviour->Init(speechPlayableData, speaker, isPlayerLine, playerID, speechTrackPlaybackMode);
    return behaviour;
}

void SpeechPlayableBehaviour::Init(const SpeechPlayableData& data, Char* newSpeaker, bool isOfPlayer, int ofPlayerID,
                                   SpeechTrackPlaybackMode mode)
{
    speechPlayableData = data;
    speaker = newSpeaker;
    isPlayerLine = isOfPlayer;
    playerID = ofPlayerID;
    speechTrackPlaybackMode = mode;
}

void SpeechPlayableBehaviour::ProcessFrame(const engine::TimelineFrame& /*frame*/)
{
    Dialog* dialog = KickStarter::dialog();
    if (!std::exchange(isPlaying, false) || !dialog) return;

    const auto& [lineID, messageText, isBackground] = speechPlayableData;
    std::string text = KickStarter::runtimeLanguages()->GetTranslation(messageText, lineID, Options::GetLanguage(),
                                                                       Vel_TextType::Speech);
    if (speechTrackPlaybackMode == SpeechTrackPlaybackMode::ClipDuration) text += "[hold]";
    if (!speaker && isPlayerLine) speaker = SpeechTrack::AssignPlayer(playerID);
    speech = dialog->StartDialog(speaker, text, isBackground, lineID, false, true);
}

void SpeechPlayableBehaviour::EndSpeech()
{
    Dialog* dialog = KickStarter::dialog();
    const std::shared_ptr<Speech> ended = std::exchange(speech, nullptr);
    if (ended && dialog && std::ranges::count(dialog->SpeechList(), ended) > 0) dialog->KillDialog(ended.get());
}

// --- All lines ---

void SpeechPlayableMixer::ProcessFrame(const engine::TimelineFrame& frame)
{
    if (lines.empty())
    {
        for (const engine::TimelineInput& input : frame.inputs)
            lines.emplace_back(engine::Cast<SpeechPlayableBehaviour>(input.behaviour));
    }
    const bool isAtEnd = director && director->GetTime() >= director->GetDuration();
    hasPlayedToEnd = isAtEnd && (hasPlayedToEnd || frame.frameTime > 0);

    const bool isBetweenClips = std::ranges::none_of(frame.inputs, [](const auto& input) { return input.weight > 0; });
    const bool isSkipped = isAtEnd && !hasPlayedToEnd;
    if (isSkipped || (isBetweenClips && playbackMode == SpeechTrackPlaybackMode::ClipDuration)) EndSpeech();
}

void SpeechPlayableMixer::OnStop()
{
    // What is still being said at the end may take its time.
    if (!hasPlayedToEnd || playbackMode == SpeechTrackPlaybackMode::ClipDuration) EndSpeech();
}

void SpeechPlayableMixer::EndSpeech()
{
    for (const engine::Ref<SpeechPlayableBehaviour>& line : lines)
    {
        if (line) line->EndSpeech();
    }
}

} // namespace Vel
