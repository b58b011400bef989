#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Conversation;

struct ConversationData : RememberData
{
    REFLECT_RECORD(ConversationData, RememberData, _optionStates, _optionLocks, _optionChosens, lastOption,
                   _optionLabels, _optionLineIDs, _optionIDs)

    // One entry for each option
    std::string _optionStates;
    std::string _optionLocks;
    std::string _optionChosens;
    int lastOption = 0;
    std::string _optionLabels;
    std::string _optionLineIDs;
    std::string _optionIDs;
};

/// Records what can be said in a conversation, and what has been.
class RememberConversation : public Recorder<ConversationData>
{
    REFLECT(RememberConversation, Remember, conversationToSave)

public:
    engine::Ref<Conversation> conversationToSave; ///< the object's when none is set

protected:
    bool Fill(ConversationData& data) override;
    void Apply(const ConversationData& data) override;
};

} // namespace Vel
