/*
 * Declares a step that waits for speech to end, with three ways to say which speech. The fields
 * for one way are ignored by the others: lineID counts only for LineID, and the speaker and player
 * fields only for Speaker.
 */
#pragma once
#include "scripting/Action.h"

namespace Vel
{

class Char;

/// Waits until a speaker, a line or everybody has finished.
class ActionSpeechWait : public Action
{
public:
    // IsPlaying has a case for each of these; a value without one would count as not playing.
    enum class SpeechWaitMethod
    {
        Speaker,
        LineID,
        AnySpeech
    };

private:
    REFLECT(ActionSpeechWait, Action, speechWaitMethod, lineID, lineIDParameterID, isPlayer, playerID,
            playerParameterID, speaker, parameterID, constantID)
    STEP(Dialogue, "Wait for speech", "Waits until a particular character has stopped speaking.")

public:
    SpeechWaitMethod speechWaitMethod = SpeechWaitMethod::Speaker;
    int lineID = 0;
    int lineIDParameterID = -1;
    bool isPlayer = false;
    int playerID = -1; ///< -1 for the active one
    int playerParameterID = -1;
    engine::Ref<Char> speaker; ///< none for the narrator
    int parameterID = -1;
    int constantID = 0;

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    // The step only waits and changes nothing, so a skip has nothing to carry out.
    void Skip() override {}

private:
    engine::Ref<Char> runtimeSpeaker;

    bool IsPlaying() const;
};
ENUM_NAMES(ActionSpeechWait::SpeechWaitMethod, Speaker, LineID, AnySpeech)

} // namespace Vel
