/*
 * Records the changeable fields of a conversation's options as parallel lists, one list for each
 * field, along with the last option chosen. The option IDs are saved too, so that Apply can find
 * each recorded option again when the designed list has grown, shrunk or been reordered. It first
 * resolves each place in the record to a present option, and then hands out the lists by place.
 */
#include "persistence/remember/RememberConversation.h"
#include "engine/reflect/Register.h"
#include "persistence/remember/FindRecorded.h"
#include "speech/Conversation.h"
#include <algorithm>

REGISTER_TYPE(Vel::ConversationData)
REGISTER_TYPE(Vel::RememberConversation)

namespace Vel
{

namespace
{

template <class T>
std::string Collect(const Conversation& conversation, T ButtonDialog::*field)
{
    // Values follow the order of the options, so the same place in each list belongs to the same
    // option.
    std::vector<T> values;
    for (const auto& option : conversation.options)
        values.push_back((*option).*field);
    return ConstantID::ArrayToString(values);
}

/// Options that have come since keep what they are designed with.
template <class T>
void Distribute(const std::vector<T>& values, const std::vector<ButtonDialog*>& options, T ButtonDialog::*field)
{
    for (std::size_t index = 0; index < std::min(values.size(), options.size()); ++index)
    {
        // Null stands for a recorded option that is gone; its value is dropped.
        if (options[index]) options[index]->*field = values[index];
    }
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
    data._optionIDs = Collect(*conversation, &ButtonDialog::ID);
    return true;
}

void RememberConversation::Apply(const ConversationData& data)
{
    Conversation* conversation = Find(conversationToSave);
    if (!conversation) return;

    const std::vector<int> ids = StringToIntArray(data._optionIDs);
    const auto idOf = [](const ButtonDialog& option) { return option.ID; };
    std::vector<ButtonDialog*> options;
    // Without IDs the list's own size sets the number of places. With recorded IDs 1, 2 and
    // present options 3, 1, 2, the places resolve to option 1, option 2 and null, so the new
    // option 3 is left alone.
    for (std::size_t place = 0; place < std::max(ids.size(), conversation->options.size()); ++place)
        options.push_back(FindRecorded(conversation->options, ids, place, idOf));

    Distribute(StringToBoolArray(data._optionStates), options, &ButtonDialog::isOn);
    Distribute(StringToBoolArray(data._optionLocks), options, &ButtonDialog::isLocked);
    Distribute(StringToBoolArray(data._optionChosens), options, &ButtonDialog::hasBeenChosen);
    Distribute(StringToStringArray(data._optionLabels), options, &ButtonDialog::label);
    Distribute(StringToIntArray(data._optionLineIDs), options, &ButtonDialog::lineID);
    const bool isThere = data.lastOption >= 0 && data.lastOption < std::ssize(options);
    // Turns the recorded place into a present index: in the example above, a lastOption of 1 means
    // the option with ID 2, which now stands at index 2. An option that is gone gives -1.
    const auto last = std::ranges::find(conversation->options, isThere ? options[data.lastOption] : nullptr,
                                        &std::shared_ptr<ButtonDialog>::get);
    conversation->lastOption =
        last == conversation->options.end() ? -1 : static_cast<int>(last - conversation->options.begin());
}

} // namespace Vel
