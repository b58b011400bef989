/*
 * Builds the text that lists which inputs the framework answers to under the current settings.
 * GetInputList walks through the settings and puts each name that applies into an InputList, which
 * drops repeats and joins the rest into lines at the end. AddIcons and AddMenus add the names that
 * come from the cursor and menu managers. A note for the type help is also registered here, at
 * static initialisation.
 */
#include "engine/app/TypeHelp.h"
#include "engine/input/NamedInput.h"
#include "interaction/input/ActiveInput.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "menus/Menu.h"
#include "menus/MenuManager.h"
#include "speech/SpeechManager.h"
#include <algorithm>

namespace Vel
{
namespace
{

// A constant at namespace scope makes AddNote run during static initialisation, without a caller.
// The names are written out by hand, so a change in GetInputList does not reach this text.
const bool areInputsExplained = engine::TypeHelp::AddNote(
    &engine::NamedInput::StaticType,
    "The framework listens to these names: Horizontal, Vertical, Run, ToggleRun and Jump to move; InteractionA, "
    "InteractionB, DefaultInteraction, FlashHotspots, CycleHotspots, CycleInteractions and CycleCursors to use things; "
    "SkipSpeech, EndCutscene and EndConversation; CursorHorizontal, CursorVertical and ToggleCursor.");

/// The names in their order, each once.
class InputList
{
public:
    void Add(std::initializer_list<std::string> names)
    {
        for (const std::string& name : names)
        {
            // The whole text is compared, suffix included. In first person with mouse and
            // keyboard, "CursorHorizontal (Axis)" is asked for twice and listed once, so callers
            // need not check for overlaps.
            if (!std::ranges::count(lines, name)) lines.push_back(name);
        }
    }
    void AddButton(const std::string& name) { Add({name + " (Button)"}); }

    std::string ToText() const
    {
        std::string text;
        // The break goes before each line, so a filled list starts with one and an empty list
        // gives an empty text.
        for (const std::string& line : lines)
            text += "\n" + line;
        return text;
    }

private:
    std::vector<std::string> lines;
};

void AddIcons(InputList& list)
{
    const CursorManager* cursor = KickStarter::cursorManager();
    if (!cursor->allowIconInput) return;

    if (cursor->allowMainCursor && cursor->allowWalkCursor) list.AddButton("Icon_Walk");
    for (const auto& icon : cursor->cursorIcons)
    {
        // An empty slot and an icon without a button both end up as an empty name, so one test
        // skips them. Otherwise a bare " (Button)" would be listed.
        const std::string button = icon ? icon->GetButtonName() : std::string();
        if (!button.empty()) list.AddButton(button);
    }
}

void AddMenus(InputList& list)
{
    const MenuManager* manager = KickStarter::menuManager();

    for (const Menu* menu : manager->menus)
    {
        // The null check has to stay first, as the other two tests read the menu.
        const bool isToggled = menu && menu->appearType == AppearType::OnInputKey && !menu->toggleKey.empty();
        if (isToggled) list.AddButton(menu->toggleKey);
    }
}

} // namespace

std::string SettingsManager::GetInputList() const
{
    InputList list;
    if (!IsTouchScreen())
    {
        list.Add(
            {"InteractionA (Button)", "InteractionB (Button)", "CursorHorizontal (Axis)", "CursorVertical (Axis)"});
    }
    list.AddButton("ToggleCursor");

    const bool isDirect = movementMethod == MovementMethod::Direct || movementMethod == MovementMethod::FirstPerson;
    if (isDirect && !IsTouchScreen())
    {
        list.Add({"Horizontal (Axis)", "Vertical (Axis)", "Run (Button/Axis)", "ToggleRun (Button)", "Jump (Button)"});
        // Touch screens never get here, so the two cursor axes are already listed and only the
        // scroll wheel is new.
        if (movementMethod == MovementMethod::FirstPerson && inputMethod == InputMethod::MouseAndKeyboard)
        {
            list.Add({"Mouse ScrollWheel (Axis)", "CursorHorizontal (Axis)", "CursorVertical (Axis)"});
        }
    }
    if (!isDirect && inputMethod == InputMethod::KeyboardOrController)
    {
        list.Add({"Horizontal (Axis)", "Vertical (Axis)"});
    }
    if (isDirect && hotspotDetection == HotspotDetection::PlayerVicinity &&
        hotspotsInVicinity == HotspotsInVicinity::CycleMultiple)
    {
        list.Add({"CycleHotspotsLeft (Button)", "CycleHotspotsRight (Button)", "CycleHotspots (Axis)"});
    }

    switch (SelectInteractionMethod())
    {
    case SelectInteractions::ClickingMenu: break;
    case SelectInteractions::CyclingMenuAndClickingHotspot:
        list.Add({"CycleInteractionsLeft (Button)", "CycleInteractionsRight (Button)", "CycleInteractions (Axis)"});
        break;
    case SelectInteractions::CyclingCursorAndClickingHotspot:
        list.Add({"CycleCursors (Button)", "CycleCursorsBack (Button)"});
        break;
    }
    // May ask for the same cursor buttons as the switch above; InputList keeps one of each.
    if (ChoosesVerbFirst())
    {
        list.Add({"CycleCursors (Button)", "CycleCursorsBack (Button)"});
        // The default for items needs all three conditions, but it is enough by itself to list the
        // button, even with allowDefaultinteractions off.
        const bool hasItemDefault = inventoryInteractions == Vel::InventoryInteractions::Multiple &&
                                    CanSelectItems(false) && allowDefaultInventoryInteractions;
        if (allowDefaultinteractions || hasItemDefault) list.AddButton("DefaultInteraction");
        AddIcons(list);
    }
    if (ChoosesHotspotFirst() && allowDefaultinteractions)
    {
        list.AddButton("DefaultInteraction");
    }

    list.AddButton("FlashHotspots");
    const SpeechManager* speech = KickStarter::speechManager();
    if (speech->allowSpeechSkipping || speech->displayForever || speech->displayNarrationForever)
    {
        list.AddButton("SkipSpeech");
    }
    list.Add({"EndCutscene (Button)", "EndConversation (Button)"});
    AddMenus(list);
    for (const auto& activeInput : activeInputs)
    {
        if (activeInput && !activeInput->inputName.empty()) list.AddButton(activeInput->inputName);
    }
    // One line stands for the whole range of numbered options.
    if (runConversationsWithKeys) list.Add({"DialogueOption[1-9] (Buttons)"});
    return list.ToText();
}

} // namespace Vel
