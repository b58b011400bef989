#pragma once
#include "scripting/Action.h"
#include "speech/SpeechChoices.h"

namespace Vel
{

/// Ends at once what is being said.
class ActionSpeechStop : public Action
{
    REFLECT(ActionSpeechStop, Action, forceMenus, speechMenuLimit, speechMenuType, limitToCharacters)
    STEP(Dialogue, "Stop speech", "Ends any currently-playing speech instantly.")

public:
    bool forceMenus = false; ///< subtitles vanish without a transition
    SpeechMenuLimit speechMenuLimit = SpeechMenuLimit::All;
    SpeechMenuType speechMenuType = SpeechMenuType::All;
    std::string limitToCharacters; ///< their names, separated by ";"

    static std::shared_ptr<ActionSpeechStop> CreateNew(SpeechMenuLimit speechToStop, SpeechMenuType charactersToStop,
                                                       const std::string& specificCharacters = {},
                                                       bool forceOffSubtitles = false);

    float Run() override;
};

} // namespace Vel
