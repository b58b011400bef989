#include "persistence/remember/RememberConversation.h"
#include "engine/reflect/Register.h"
#include "speech/Conversation.h"

REGISTER_TYPE(Vel::ConversationData)
REGISTER_TYPE(Vel::RememberConversation)

namespace Vel
{

namespace
{

template <class T>
std::string Collect(const Conversation& conversation, T ButtonDialog::*field)
{
    std::vector<T> values;
    for (const auto& option : conversation.options)
        values.push_back((*option).*field);
    return ConstantID::ArrayToString(values);
}

/// Options that have come since keep what they are designed with.
template <class T>
void Distribute(const std::vector<T>& values, Conversation& conversation, T ButtonDialog::*field)
{
    for (std::size_t index = 0; index < std::min(values.size(), conversation.options.size()); ++index)
        (*conversation.options[index]).*field = values[index];
}

} // namespace

bool RememberConversation::Fill(ConversationData& data)
{
    const Conversation* conversation = Find(conversationToSave);
    if (!conversation) return false;

    data._optionStates = Collect(*conversation, &ButtonDialog::isOn);
    data._optionLocks = Collect(*conversation, &ButtonDialog::isLocked);
    data._optionChosens = Collect(*conversation, &ButtonDialog::hasBeenChosen);
    data.lastOption = conversation->lastOption;
    data._optionLabels = Collect(*conversation, &ButtonDialog::label);
    data._optionLineIDs = Collect(*conversation, &ButtonDialog::lineID);
    return true;
}

void RememberConversation::Apply(const ConversationData& data)
{
    Conversation* conversation = Find(conversationToSave);
    if (!conversation) return;

    Distribute(StringToBoolArray(data._optionStates), *conversation, &ButtonDialog::isOn);
    Distribute(StringToBoolArray(data._optionLocks), *conversation, &ButtonDialog::isLocked);
    Distribute(StringToBoolArray(data._optionChosens), *conversation, &ButtonDialog::hasBeenChosen);
    Distribute(StringToStringArray(data._optionLabels), *conversation, &ButtonDialog::label);
    Distribute(StringToIntArray(data._optionLineIDs), *conversation, &ButtonDialog::lineID);
    conversation->lastOption = data.lastOption;
}

} // namespace Vel
