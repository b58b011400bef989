/*
 * Has a character or the narrator say a text, whole or line by line, and holds the list until it
 * is done. AssignParentList and AssignValues first settle the variables, parameters and speaker.
 * Run is then called again and again: the first call starts the speech, later ones poll it, move
 * to the next line, add a final wait and end in Finish. StartSpeech translates the text and passes
 * it to Dialog, while Skip stops the dialogue and records what was not said. The members
 * splitIndex, splitDelay and stopAction carry the progress from one call to the next.
 */
#include "actions/dialogue/ActionSpeech.h"
#include "characters/Char.h"
#include "characters/Player.h"
#include "characters/animation/AnimEngine.h"
#include "engine/animation/AnimationClip.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "persistence/Options.h"
#include "scripting/ActionList.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"
#include "scripting/RuntimeVariables.h"
#include "speech/Dialog.h"
#include "speech/RuntimeLanguages.h"
#include "speech/Speech.h"
#include "speech/SpeechManager.h"

REGISTER_TYPE(Vel::ActionSpeech)

namespace Vel
{
namespace
{

/// Designers may write a line break as "\n".
std::string WithLineBreaks(const std::string& text)
{
    // The search text is a backslash followed by the letter n, two characters, which become one
    // real line break.
    return engine::ReplaceAll(text, "\\n", "\n");
}

} // namespace

ActionSpeech::~ActionSpeech() = default;

std::shared_ptr<ActionSpeech> ActionSpeech::CreateNew(Char* speaker, const std::string& text, int translationID,
                                                      bool waitUntilFinish)
{
    const auto step = Action::CreateNew<ActionSpeech>();
    step->speaker = speaker;
    step->messageText = text;
    step->lineID = translationID;
    step->isBackground = !waitUntilFinish;
    return step;
}

std::shared_ptr<ActionSpeech> ActionSpeech::CreateNew(Char* speaker, const std::string& text,
                                                      const std::vector<int>& translationIDs, bool waitUntilFinish)
{
    // The first ID belongs to the whole text or its first line, the rest to the lines after it:
    // {10, 11, 12} gives lineID 10 and multiLineIDs {11, 12}. An empty list gives -1.
    const auto step = CreateNew(speaker, text, translationIDs.empty() ? -1 : translationIDs.front(), waitUntilFinish);
    if (translationIDs.size() > 1) step->multiLineIDs.assign(translationIDs.begin() + 1, translationIDs.end());
    return step;
}

std::shared_ptr<ActionSpeech> ActionSpeech::CreateNew_Player(const std::string& text, int translationID,
                                                             bool waitUntilFinish)
{
    const auto step = CreateNew(nullptr, text, translationID, waitUntilFinish);
    step->isPlayer = true;
    return step;
}

std::shared_ptr<ActionSpeech>
ActionSpeech::CreateNew_Player(const std::string& text, const std::vector<int>& translationIDs, bool waitUntilFinish)
{
    const auto step = CreateNew(nullptr, text, translationIDs, waitUntilFinish);
    step->isPlayer = true;
    return step;
}

// --- Before it runs ---

void ActionSpeech::AssignParentList(ActionList* actionList)
{
    if (actionList)
    {
        // The list's own variables come first; the general ones below are only a fallback.
        localVariables = LocalVariablesOf(actionList);
        runActionListInBackground = actionList->actionListType == ActionListType::RunInBackground;
    }
    if (!localVariables) localVariables = KickStarter::localVariables();
    Action::AssignParentList(actionList);
}

void ActionSpeech::AssignValues(const ActionParameters& parameters)
{
    // Kept because Run and Skip, which get no parameters, need them to convert tokens.
    ownParameters = parameters;
    const FieldBinder bind(parameters);
    bind(messageText, messageParameterID);
    if (isPlayer) runtimeSpeaker = AssignPlayer(playerID, parameters, parameterID);
    else
    {
        bind(runtimeSpeaker, speaker, constantID, parameterID);
        // With no constant ID set, an empty speaker means the narrator and deserves no warning.
        if (!runtimeSpeaker && constantID != 0 && parameterID < 0)
            LogWarning("Cannot find speaker with Constant ID = " + std::to_string(constantID));
    }
    splitIndex = 0;
}

// --- Its text ---

std::vector<std::string> ActionSpeech::GetSpeechArray() const
{
    return engine::Split(WithLineBreaks(messageText), "\n");
}

bool ActionSpeech::IsSeparated() const
{
    // A text with a single line counts as whole even when the setting is on, so its callers then
    // use messageText and lineID.
    const SpeechManager* manager = KickStarter::speechManager();
    return manager->separateLines && GetSpeechArray().size() >= 2;
}

std::string ActionSpeech::Translate(const std::string& text, int id) const
{
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    return WithLineBreaks(languages->GetTranslation(text, id, Options::GetLanguage()));
}

std::string ActionSpeech::GetTranslatableString(int index) const
{
    const std::vector<std::string> parts = GetSpeechArray();
    // An index outside the lines, or a text that is not separated, gives the whole message.
    return IsSeparated() && index >= 0 && index < std::ssize(parts) ? parts[index] : messageText;
}

int ActionSpeech::GetTranslationID(int index) const
{
    if (index == 0) return lineID;
    // Index 0 is lineID, so the list is shifted by one: with multiLineIDs {11, 12}, index 2 gives
    // 12 and index 3 gives -1.
    return index > 0 && index <= std::ssize(multiLineIDs) ? multiLineIDs[index - 1] : -1;
}

// --- Its run ---

void ActionSpeech::StartSpeech()
{
    Dialog* dialog = KickStarter::dialog();
    const bool isPart = IsSeparated();
    const int id = isPart ? GetTranslationID(splitIndex) : lineID;
    const std::string text = Translate(isPart ? GetSpeechArray()[splitIndex] : messageText, id);
    // Nothing is started for an empty text, and speech keeps its former value. On the first line
    // that is null, so the next Run finds nothing alive and moves on.
    if (text.empty() || !dialog) return;

    speech = dialog->StartDialog(runtimeSpeaker,
                                 AdvGame::ConvertTokens(text, Options::GetLanguage(), localVariables, ownParameters),
                                 isBackground || runActionListInBackground, id, noAnimation);

    AnimEngine* animation = runtimeSpeaker && !noAnimation && speech ? runtimeSpeaker->GetAnimEngine() : nullptr;
    if (animation) animation->ActionSpeechRun(*this);
}

float ActionSpeech::Run()
{
    const SpeechManager* manager = KickStarter::speechManager();
    // The first call clears what an earlier run of the same step may have left behind.
    if (!isRunning)
    {
        speech = nullptr;
        stopAction = false;
        splitDelay = false;
        splitIndex = 0;
        isRunning = true;
        if (manager->referenceSpeechFiles == ReferenceSpeechFiles::ByAddressable && lineID >= 0)
            LogWarning("Addressable speech audio is not available in this build");

        StartSpeech();
        if (!isBackground) return defaultPauseTime;

        if (IsSeparated())
        {
            LogWarning(
                "Cannot separate multiple speech lines when 'Play in background?' is checked - will only play '" +
                GetSpeechArray().front() + "'");
        }
        // In the background nobody polls the speech, so the step ends now; left set, the flag
        // would make the next run skip its start.
        isRunning = false;
        return 0;
    }

    // Ends the step either after the final wait or as soon as the speech asks the list to
    // continue, even while it is still being said.
    if (stopAction || (speech && speech->continueState == ContinueState::Pending)) return Finish();
    if (speech && speech->isAlive) return defaultPauseTime;

    if (IsSeparated())
    {
        // With two lines and a pause of 0.5, the end of the first raises splitIndex to 1, sets
        // splitDelay and returns 0.5. The next call finds splitDelay set, so it leaves the index
        // alone, clears the flag and says the second line. Without a pause both happen in one
        // call.
        if (!splitDelay) ++splitIndex;
        if (splitIndex < std::ssize(GetSpeechArray()))
        {
            splitDelay = !splitDelay && manager->separateLinePause > 0;
            if (splitDelay) return manager->separateLinePause;

            StartSpeech();
            return defaultPauseTime;
        }
    }

    // The two offsets add up, so a negative one shortens the other: 0.5 and -0.2 leave 0.3
    // seconds. A sum of zero or less ends the step at once.
    const float extra = waitTimeOffset + manager->waitTimeOffset;
    if (extra <= 0) return Finish();
    // Tells the next call that the wait is over; without it the same wait would be returned again.
    stopAction = true;
    return extra;
}

float ActionSpeech::Finish()
{
    // Takes the speech out of Pending, as its request has now been met.
    if (speech) speech->continueState = ContinueState::Continued;
    isRunning = false;
    stopAction = false;
    return 0;
}

void ActionSpeech::Skip()
{
    if (Dialog* dialog = KickStarter::dialog()) dialog->KillDialog(true, true);

    SpeechLog record;
    record.fullText = messageText;
    record.lineID = lineID;
    if (runtimeSpeaker)
    {
        record.speakerName = runtimeSpeaker->GetName();
        AnimEngine* animation = noAnimation ? nullptr : runtimeSpeaker->GetAnimEngine();
        if (animation) animation->ActionSpeechSkip(*this);
    }

    const std::string text = Translate(messageText, lineID);
    if (!text.empty())
    {
        // The skipped speech gets the whole translated text, even if its lines would have been
        // said one by one.
        Speech::CreateSkippedSpeech(runtimeSpeaker,
                                    AdvGame::ConvertTokens(text, Options::GetLanguage(), localVariables, ownParameters),
                                    lineID);
    }
    RuntimeVariables* variables = KickStarter::runtimeVariables();
    // A step that is not running has the whole message logged as one entry.
    if (!isRunning) return variables->AddToSpeechLog(record);

    // What has begun stands there already.
    const std::vector<std::string> parts = IsSeparated() ? GetSpeechArray() : std::vector<std::string>();
    for (int part = splitDelay ? splitIndex : splitIndex + 1; part < std::ssize(parts); ++part)
    {
        record.fullText = parts[part];
        record.lineID = GetTranslationID(part);
        variables->AddToSpeechLog(record);
    }
}

} // namespace Vel
