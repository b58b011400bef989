/*
 * Runs configured events for conversations and for spoken lines. Conversation bindings share a
 * base class that holds the wanted conversation, filters by it and passes its object to Run.
 * Speech is filtered by whether a line has a speaker, which separates characters from narration.
 */
#include "characters/Char.h"
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventChoices.h"
#include "events/EventManager.h"
#include "speech/Conversation.h"
#include "speech/Speech.h"

namespace Vel
{

/// What happens in one conversation, or in any.
class EventConversation : public EventBase
{
    REFLECT(EventConversation, EventBase, conversation)

protected:
    // Left unset, it stands for any conversation.
    engine::Ref<Conversation> conversation;

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::SceneObject, "Conversation"}};
    }

    /// "Whenever Conversation 'Greeting' "
    std::string HelpBegin() const
    {
        // Ends with a space, so that derived classes can append their verb directly.
        return "Whenever " + Describe("Conversation", conversation, "a Converation") + " ";
    }

    void React(Conversation* which)
    {
        // Accepts compares the event's conversation with the chosen one, and what Run receives is
        // the object it belongs to, to fit the SceneObject parameter.
        if (Accepts(conversation, which)) Run({ObjectOf(which)});
    }
};

class EventConversationClick : public EventConversation
{
    REFLECT(EventConversationClick, EventConversation)

    std::vector<Variant> Variants() const override { return {{"Conversation/Click", "OnClickConversation"}}; }
    std::string ConditionHelp() const override { return HelpBegin() + "is clicked."; }

    void Listen(bool on) override { Hear<&Self::OnClick>(on, EventManager::OnClickConversation); }
    // Drops the option that was clicked: the binding only reports which conversation it was in.
    void OnClick(Conversation* which, int /*optionID*/) { React(which); }
};

// The order gives the index into Variants, and the names are also used as verbs in the help text.
enum class StartEnd
{
    Start,
    End
};
ENUM_NAMES(StartEnd, Start, End)

class EventConversationStart : public EventConversation
{
    REFLECT(EventConversationStart, EventConversation, startEnd)

    StartEnd startEnd = StartEnd::Start;

    std::vector<Variant> Variants() const override
    {
        return {{"Conversation/Begin", "OnStartConversation"}, {"Conversation/End", "OnEndConversation"}};
    }
    int Choice() const override { return static_cast<int>(startEnd); }
    // An "s" is appended to the enumerator's word, so a new entry has to be a verb that forms its
    // third person that way.
    std::string ConditionHelp() const override { return HelpBegin() + Word(startEnd) + "s."; }

    void Listen(bool on) override
    {
        // Both events carry just the conversation, so the inherited handler serves them directly,
        // start first and end second.
        Hear<&Self::React>(on, EventManager::OnStartConversation, EventManager::OnEndConversation);
    }
};

enum class SpeakerType
{
    Character,
    Narrator
};
ENUM_NAMES(SpeakerType, Character, Narrator)

class EventSpeechStart : public EventBase
{
    REFLECT(EventSpeechStart, EventBase, speakerType, startStop)

    SpeakerType speakerType = SpeakerType::Character;
    // Picks the variant, whereas speakerType only filters within it.
    StartStop startStop = StartStop::Start;

    std::vector<Variant> Variants() const override
    {
        return {{"Speech/Start", "OnStartSpeech"}, {"Speech/Stop", "OnStopSpeech"}};
    }
    int Choice() const override { return static_cast<int>(startStop); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        // Narration has no speaker, so no parameter is offered for it.
        if (speakerType == SpeakerType::Narrator) return {};
        return {{ParameterType::SceneObject, "Speaker"}};
    }

    std::string ConditionHelp() const override
    {
        return std::string("Whenever ") + (speakerType == SpeakerType::Character ? "speech " : "narration ") +
               Word(startStop) + ".";
    }

    void Listen(bool on) override
    {
        // The _Alt events are used because they carry the Speech itself, from which React learns
        // whether there is a speaker.
        Hear<&Self::React>(on, EventManager::OnStartSpeech_Alt, EventManager::OnStopSpeech_Alt);
    }

    void React(Speech* speech)
    {
        // The type is derived from the line: a speech without a speaker counts as narration. The
        // Speech itself must not be null.
        const SpeakerType type = speech->speaker ? SpeakerType::Character : SpeakerType::Narrator;
        if (type == speakerType) Run({ObjectOf(speech->speaker)});
    }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventConversation)
REGISTER_TYPE(Vel::EventConversationClick)
REGISTER_TYPE(Vel::EventConversationStart)
REGISTER_TYPE(Vel::EventSpeechStart)
