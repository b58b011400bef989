// The options of conversations
#include "engine/core/Clock.h"
#include "engine/gui/Gui.h"
#include "events/EventManager.h"
#include "interaction/input/PlayerInput.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/elements/MenuDialogList.h"
#include "speech/Conversation.h"
#include "speech/Dialog.h"
#include <array>
#include <utility>

namespace Vel
{

// Keeps track of the conversation whose options show and of the one that will show them again, and
// turns keys into choices. Named inputs and digit keys are two ways to the same end: both ask
// CanChooseOptionsByKey first, then hand a position counted from 0 to ChooseOption. That order
// matters, as ChooseOption uses activeConversation without a check of its own.
bool PlayerInput::IsInConversation(bool alsoPendingOption) const
{
    return activeConversation || (alsoPendingOption && pendingOptionConversation);
}

Conversation* PlayerInput::PendingOptionConversation() const
{
    return pendingOptionConversation;
}

void PlayerInput::SetPendingOptionConversation(Conversation* conversation)
{
    pendingOptionConversation = conversation;
}

void PlayerInput::EndConversation()
{
    // A listener may begin another one, or the same once more.
    const engine::Ref<Conversation> ended = std::exchange(activeConversation, nullptr);
    if (ended) EventManager::Call_OnEndConversation(ended);
}

engine::Routine PlayerInput::DelayConversation(engine::Ref<Conversation> conversation, std::function<void()> callback)
{
    pendingOptionConversation = conversation;

    const Dialog* dialog = KickStarter::dialog();
    const float delay = dialog ? dialog->conversationDelay : 0;
    // Whole frames are waited, so the callback can come a little late; with no dialog or a delay
    // of 0 it comes without a wait.
    for (float elapsed = 0; elapsed < delay; elapsed += engine::clock.GetFrameTime())
        co_await engine::EndOfFrame();

    if (callback) callback();
    // The callback may have set another conversation as pending; that one has to stay.
    if (pendingOptionConversation == conversation) pendingOptionConversation = nullptr;
}

// --- Keys ---

void PlayerInput::DetectConversationInputs()
{
    constexpr std::array names = {"DialogueOption1", "DialogueOption2", "DialogueOption3",
                                  "DialogueOption4", "DialogueOption5", "DialogueOption6",
                                  "DialogueOption7", "DialogueOption8", "DialogueOption9"};
    if (!CanChooseOptionsByKey()) return;

    // The first input that went down wins, so one call runs at most one option.
    for (std::size_t index = 0; index < names.size(); ++index)
    {
        if (InputGetButtonDown(names[index])) return ChooseOption(static_cast<int>(index));
    }
}

void PlayerInput::DetectConversationNumerics()
{
    const engine::GuiEvent& event = engine::gui.GetEvent();
    if (event.kind != engine::GuiEventKind::KeyDown || !CanChooseOptionsByKey()) return;

    for (int index = 0; index < 9; ++index)
    {
        // Index 2 stands for the third option and matches Alpha3 and Keypad3; the digit 0 chooses
        // nothing.
        const std::string digit = std::to_string(index + 1);
        if (event.key == "Alpha" + digit || event.key == "Keypad" + digit) return ChooseOption(index);
    }
}

bool PlayerInput::CanChooseOptionsByKey() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    return activeConversation && settings->runConversationsWithKeys;
}

void PlayerInput::ChooseOption(int index)
{
    // The numbers are those that the player sees: unless all options are numbered through, they begin with the first
    // one that shows.
    const MenuDialogList* list = activeConversation->linkedDialogList;
    const bool isScrolled = list && list->elementSlotMapping == ElementSlotMapping::List &&
                            list->indexPrefixDisplay != IndexPrefixDisplay::GlobalOrder;
    // In a list scrolled by 3, the key 2 gives index 1 and runs option 1 + 3 = 4, the fifth of
    // all.
    activeConversation->RunOption(index + (isScrolled ? list->offset : 0), false);
}

} // namespace Vel
