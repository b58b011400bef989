// The options of a conversation
#include "engine/core/Text.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "speech/Conversation.h"
#include "speech/RuntimeLanguages.h"
#include <algorithm>

namespace Vel
{

// --- By slot ---

int Conversation::ConvertSlotToOption(int slot, bool force) const
{
    // Only options that count use up a slot. With the first and third of three able to show, slot
    // 1 gives index 2, but index 1 when forced. A negative slot ends the loop at once.
    for (int index = 0; index < std::ssize(options) && slot >= 0; ++index)
    {
        if ((force || options[index]->CanShow()) && slot-- == 0) return index;
    }
    return -1;
}

ButtonDialog* Conversation::GetOption(int slot) const
{
    // A slot that isn't there falls back to index 0, even if that option can't show. Callers that
    // need to know the difference ask SlotIsAvailable first, as GetOptionID does.
    return RecordAt(options, std::max(ConvertSlotToOption(slot), 0));
}

int Conversation::GetOptionID(int slot) const
{
    return SlotIsAvailable(slot) ? GetOption(slot)->ID : -1;
}

std::string Conversation::GetOptionName(int slot) const
{
    return NameOf(GetOption(slot));
}

std::string Conversation::NameOf(const ButtonDialog* option)
{
    if (!option) return {};

    const int language = Options::GetLanguage();
    const RuntimeLanguages* languages = KickStarter::runtimeLanguages();
    const std::string label =
        languages ? languages->GetTranslation(option->label, option->lineID, language, Vel_TextType::DialogueOption)
                  : option->label;
    // A backslash and an n typed into a label become a real line break. This comes after the
    // tokens, so that text put in by them is converted too.
    return engine::ReplaceAll(AdvGame::ConvertTokens(label, language), "\\n", "\n");
}

CursorIconBase* Conversation::GetOptionIcon(int slot) const
{
    const ButtonDialog* option = GetOption(slot);
    return option ? option->cursorIcon.get() : nullptr;
}

bool Conversation::OptionHasBeenChosen(int slot) const
{
    const ButtonDialog* option = GetOption(slot);
    return option && option->hasBeenChosen;
}

int Conversation::GetCount() const
{
    return static_cast<int>(std::ranges::count_if(options, [](const auto& option) { return option->CanShow(); }));
}

int Conversation::GetNumEnabledOptions() const
{
    // Asks for isOn alone, where GetCount asks CanShow, so the two numbers may differ.
    return static_cast<int>(std::ranges::count_if(options, [](const auto& option) { return option->isOn; }));
}

// --- By ID ---

ButtonDialog* Conversation::GetOptionWithID(int ID) const
{
    return FindRecord(options, &ButtonDialog::ID, ID);
}

std::string Conversation::GetOptionNameWithID(int ID) const
{
    return NameOf(GetOptionWithID(ID));
}

CursorIconBase* Conversation::GetOptionIconWithID(int ID) const
{
    const ButtonDialog* option = GetOptionWithID(ID);
    return option ? option->cursorIcon.get() : nullptr;
}

bool Conversation::OptionWithIDHasBeenChosen(int ID) const
{
    const ButtonDialog* option = GetOptionWithID(ID);
    return option && option->hasBeenChosen;
}

bool Conversation::OptionWithIDIsActive(int ID) const
{
    const ButtonDialog* option = GetOptionWithID(ID);
    return option && option->CanShow();
}

std::vector<int> Conversation::GetIDArray() const
{
    std::vector<int> ids;
    for (const auto& option : options)
        ids.push_back(option->ID);
    // The order is that of the IDs, not of the options: 4, 1, 3 becomes 1, 3, 4, so a position in
    // the result is no index into the options.
    std::ranges::sort(ids);
    return ids;
}

// --- Their states ---

void Conversation::TurnOptionOn(int ID)
{
    ButtonDialog* option = GetOptionWithID(ID);
    if (!option) return;

    // A locked option keeps its state and the refusal is logged; an unknown ID is ignored without
    // a word.
    if (!option->isLocked) option->isOn = true;
    else VelDebug::Log(GetName() + "'s option '" + option->label + "' cannot be turned on as it is locked.", this);
}

void Conversation::TurnOptionOff(int ID)
{
    ButtonDialog* option = GetOptionWithID(ID);
    if (!option) return;

    if (!option->isLocked) option->isOn = false;
    else
        VelDebug::LogWarning(GetName() + "'s option '" + option->label + "' cannot be turned off as it is locked.",
                             this);
}

void Conversation::SetOptionState(int ID, bool flag, bool isLocked)
{
    ButtonDialog* option = GetOptionWithID(ID);
    if (!option) return;

    // The lock is tested as it was before the call, so one call can switch an option and lock it.
    // Once locked, it can't be unlocked this way; TurnAllOptionsOn can do it.
    if (!option->isLocked)
    {
        option->isLocked = isLocked;
        option->isOn = flag;
    }
    // The menus are refreshed even when the lock has kept the option as it was.
    KickStarter::playerMenus()->RefreshDialogueOptions();
}

void Conversation::TurnAllOptionsOn(bool includingLocked)
{
    for (const auto& option : options)
    {
        // With includingLocked the locks are lifted too, not just passed over.
        if (option->isLocked && !includingLocked) continue;
        option->isOn = true;
        option->isLocked = false;
    }
}

void Conversation::RenameOption(int ID, const std::string& newLabel, int newLineID)
{
    ButtonDialog* option = GetOptionWithID(ID);
    if (!option) return;

    // Label and line ID change together, because NameOf looks up the translation with both.
    option->label = newLabel;
    option->lineID = newLineID;
}

void Conversation::UnmarkAsChosen(int ID)
{
    if (ButtonDialog* option = GetOptionWithID(ID)) option->hasBeenChosen = false;
}

void Conversation::UnmarkAllAsChosen()
{
    for (const auto& option : options)
        option->hasBeenChosen = false;
}

bool Conversation::AllOptionsBeenChosen(bool onlyEnabled) const
{
    // With one option chosen and another off and never chosen, the result is true for onlyEnabled
    // and false without it. No options at all also give true.
    return std::ranges::all_of(options, [&](const auto& option)
                               { return option->hasBeenChosen || (onlyEnabled && !option->isOn); });
}

// --- Their texts ---

std::string Conversation::GetTranslatableString(int index) const
{
    // This index counts all options, unlike a slot, so hidden ones have their texts translated as
    // well.
    const ButtonDialog* option = RecordAt(options, index);
    return option ? option->label : std::string();
}

int Conversation::GetTranslationID(int index) const
{
    const ButtonDialog* option = RecordAt(options, index);
    return option ? option->lineID : -1;
}

} // namespace Vel
