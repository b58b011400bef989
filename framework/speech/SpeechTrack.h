#pragma once
#include "engine/core/Ref.h"
#include "engine/reflect/EnumNames.h"
#include "engine/timeline/Timeline.h"
#include "speech/ITranslatable.h"

namespace engine
{
class SceneObject;
}

namespace Vel
{

class Char;
class Speech;

enum class SpeechTrackPlaybackMode
{
    Natural,     ///< a line takes its time
    ClipDuration ///< it stays as long as its clip
};
ENUM_NAMES(SpeechTrackPlaybackMode, Natural, ClipDuration)

struct SpeechPlayableData
{
    REFLECT_VALUE(SpeechPlayableData, lineID, messageText, isBackground)

    int lineID = -1;
    std::string messageText = {};
    bool isBackground = false; ///< the player may act meanwhile
};

/// What somebody says in a timeline; the narrator when it isn't a player and has no speaker.
class SpeechTrack : public engine::TimelineTrack, public ITranslatable
{
    REFLECT(SpeechTrack, engine::TimelineTrack, isPlayerLine, playerID, speakerObject, speakerConstantID, playbackMode)

public:
    bool isPlayerLine = false;
    int playerID = -1;                              ///< -1 for the active one
    engine::Ref<engine::SceneObject> speakerObject; ///< a template, for the designers
    int speakerConstantID = 0;                      ///< of the speaker in the scene
    SpeechTrackPlaybackMode playbackMode = SpeechTrackPlaybackMode::Natural;

    Char* SpeakerTemplate() const;
    /// None, after a warning, when that player isn't there.
    static Char* AssignPlayer(int _playerID);

    std::shared_ptr<engine::TimelineBehaviour> CreateMixer(engine::TimelineDirector& director) override;

    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

private:
    const SpeechPlayableData* GetLine(int index) const;
};

/// One line.
class SpeechPlayableClip : public engine::TimelineShot
{
    REFLECT(SpeechPlayableClip, engine::TimelineShot, speechPlayableData)

public:
    SpeechPlayableData speechPlayableData;

    // From its track, for each run
    bool isPlayerLine = false;
    int playerID = -1;
    engine::Ref<Char> speaker;
    SpeechTrackPlaybackMode speechTrackPlaybackMode = SpeechTrackPlaybackMode::Natural;

    std::string GetDisplayName() const;
    std::shared_ptr<engine::TimelineBehaviour> CreateBehaviour(engine::TimelineDirector& director) override;
};

class SpeechPlayableBehaviour : public engine::TimelineBehaviour
{
    REFLECT(SpeechPlayableBehaviour, engine::TimelineBehaviour)

public:
    void Init(const SpeechPlayableData& data, Char* newSpeaker, bool isOfPlayer, int ofPlayerID,
              SpeechTrackPlaybackMode mode);
    bool IsValid() const { return !speechPlayableData.messageText.empty(); }

    void OnPlay() override { isPlaying = IsValid(); }
    void ProcessFrame(const engine::TimelineFrame& frame) override;
    /// The line that it has begun, if that goes on.
    void EndSpeech();

private:
    SpeechPlayableData speechPlayableData;
    SpeechTrackPlaybackMode speechTrackPlaybackMode = SpeechTrackPlaybackMode::Natural;
    engine::Ref<Char> speaker;
    bool isPlayerLine = false;
    int playerID = -1;
    bool isPlaying = false; ///< its line is still to begin
    std::shared_ptr<Speech> speech;
};

class SpeechPlayableMixer : public engine::TimelineBehaviour
{
    REFLECT(SpeechPlayableMixer, engine::TimelineBehaviour)

public:
    SpeechTrackPlaybackMode playbackMode = SpeechTrackPlaybackMode::Natural;
    engine::Ref<engine::TimelineDirector> director;

    void ProcessFrame(const engine::TimelineFrame& frame) override;
    void OnStop() override;

private:
    std::vector<engine::Ref<SpeechPlayableBehaviour>> lines;
    bool hasPlayedToEnd = false; ///< rather than been stopped or skipped

    void EndSpeech();
};

} // namespace Vel
