#pragma once
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace engine
{
class AnimationClip;
}

namespace Vel
{

class Char;
class Speech;

/// A character, or the narrator, says a line. The list waits for it, unless it plays in the background or lets the list
/// go on by its token "[continue]".
class ActionSpeech : public Action, public ITranslatable
{
    REFLECT(ActionSpeech, Action, isPlayer, playerID, parameterID, constantID, speaker, messageText, messageParameterID,
            lineID, multiLineIDs, isBackground, noAnimation, headClip, mouthClip, play2DHeadAnim, headClip2D, headLayer,
            play2DMouthAnim, mouthClip2D, mouthLayer, waitTimeOffset)
    STEP(
        Dialogue, "Play speech",
        "Makes a Character talk, or – if no Character is specified – displays a message. Subtitles only appear if they "
        "are enabled from the Options menu.")

public:
    bool isPlayer = false;
    int playerID = -1;    ///< -1 for the active one
    int parameterID = -1; ///< for the speaker, or the player's ID
    int constantID = 0;
    engine::Ref<Char> speaker; ///< none for the narrator
    std::string messageText;   ///< its lines may be said one after the other
    int messageParameterID = -1;
    int lineID = -1;
    std::vector<int> multiLineIDs; ///< of the second line and those after it
    bool isBackground = false;
    bool noAnimation = false; ///< as for a thought
    float waitTimeOffset = 0; ///< seconds after the line

    // What the speaker's `AnimEngine` shows meanwhile
    engine::Ref<engine::AnimationClip> headClip;
    engine::Ref<engine::AnimationClip> mouthClip;
    bool play2DHeadAnim = false;
    std::string headClip2D;
    int headLayer = 0;
    bool play2DMouthAnim = false;
    std::string mouthClip2D;
    int mouthLayer = 0;

    ~ActionSpeech() override;

    static std::shared_ptr<ActionSpeech> CreateNew(Char* speaker, const std::string& text, int translationID = -1,
                                                   bool waitUntilFinish = true);
    static std::shared_ptr<ActionSpeech> CreateNew(Char* speaker, const std::string& text,
                                                   const std::vector<int>& translationIDs, bool waitUntilFinish = true);
    static std::shared_ptr<ActionSpeech> CreateNew_Player(const std::string& text, int translationID = -1,
                                                          bool waitUntilFinish = true);
    static std::shared_ptr<ActionSpeech>
    CreateNew_Player(const std::string& text, const std::vector<int>& translationIDs, bool waitUntilFinish = true);

    /// Who says it in this run.
    Char* Speaker() const { return runtimeSpeaker; }

    void AssignParentList(ActionList* actionList) override;
    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    void Skip() override;

    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

private:
    engine::Ref<Char> runtimeSpeaker;
    std::shared_ptr<Speech> speech; ///< the last one
    int splitIndex = 0;             ///< which of its lines is being said
    bool splitDelay = false;        ///< pauses between two of them
    bool stopAction = false;        ///< waits after the last one
    engine::Ref<LocalVariables> localVariables;
    bool runActionListInBackground = false;
    ActionParameters ownParameters;

    std::vector<std::string> GetSpeechArray() const;
    bool IsSeparated() const;
    std::string Translate(const std::string& text, int id) const;
    void StartSpeech();
    float Finish();
};

} // namespace Vel
