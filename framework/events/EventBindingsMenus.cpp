/*
 * Turns menu activity announced by EventManager into runs of user-configured events. Each binding
 * offers its variants, connects a handler in Listen, and lets that handler compare the menu with
 * the chosen settings before it calls Run. The values given to Run have to keep the order and
 * types that GetParameterReferences promises. Click and hover share one filter in their base
 * class, while turning menus on or off and journal pages are handled on their own.
 */
#include "engine/reflect/Register.h"
#include "events/EventBase.h"
#include "events/EventChoices.h"
#include "events/EventManager.h"
#include "kernel/Vel_OnOff.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"

namespace Vel
{

/// "menu 'Pause'", or "a menu" without a name.
static std::string DescribeMenu(const std::string& menuName)
{
    // The name is put in quotes only when there is one, so an unset filter reads as "a menu" and
    // not as "menu ''".
    return menuName.empty() ? "a menu" : "menu '" + menuName + "'";
}

/// What the pointer does on a menu: on any, on one, or on one of its elements.
class EventMenuElement : public EventBase
{
    REFLECT(EventMenuElement, EventBase, menuName, elementName)

protected:
    std::string menuName;
    std::string elementName; ///< only counts with a menu's name

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::String, "Menu name"},
                {ParameterType::String, "Element name"},
                {ParameterType::Integer, "Slot index"}};
    }

    // An element name without a menu name is ignored, both here and in the help text, so "Quit"
    // alone does not narrow anything down.
    bool NamesElement() const { return !menuName.empty() && !elementName.empty(); }

    // Shared filter for clicking and hovering. The menu must not be null, as its title is read on
    // each run, but the element may be.
    void React(Menu* menu, MenuElement* element, int slot)
    {
        if (!menuName.empty() && menu->title != menuName) return;
        // With menu "Pause" and element "Quit" set, a null element or one titled "Resume" stops
        // here. With only "Pause" set, both go through.
        if (NamesElement() && (!element || element->title != elementName)) return;

        // Three values in the order of GetParameterReferences. A null element becomes an empty
        // name, so the slot stays in third place.
        Run({menu->title, element ? element->title : "", slot});
    }
};

class EventMenuClick : public EventMenuElement
{
    REFLECT(EventMenuClick, EventMenuElement)

    std::vector<Variant> Variants() const override { return {{"Menu/Click", "OnMenuElementClick"}}; }

    std::string ConditionHelp() const override
    {
        // With "Pause" and "Quit" this gives "Whenever menu Pause's 'Quit' element is clicked
        // on."; with neither it gives "Whenever a menu's elements are clicked on."
        return "Whenever " + (menuName.empty() ? "a menu's " : "menu " + menuName + "'s ") +
               (NamesElement() ? "'" + elementName + "' element is" : "elements are") + " clicked on.";
    }

    void Listen(bool on) override { Hear<&Self::OnClick>(on, EventManager::OnMenuElementClick); }
    // Adapter for an event that also carries the mouse button, which is dropped because the shared
    // filter has no use for it.
    void OnClick(Menu* menu, MenuElement* element, int slot, int /*button*/) { React(menu, element, slot); }
};

class EventMenuHover : public EventMenuElement
{
    REFLECT(EventMenuHover, EventMenuElement)

    std::vector<Variant> Variants() const override { return {{"Menu/Hover", "OnMouseOverMenu"}}; }

    std::string ConditionHelp() const override
    {
        return "Whenever " + DescribeMenu(menuName) +
               (NamesElement() ? " has its '" + elementName + "' element hovered over." : " is hovered over");
    }

    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnMouseOverMenu); }
};

class EventMenuTurnOnOff : public EventBase
{
    REFLECT(EventMenuTurnOnOff, EventBase, onOff, menuName)

    Vel_OnOff onOff = Vel_OnOff::On;
    std::string menuName;

    std::vector<Variant> Variants() const override
    {
        return {{"Menu/Turn on", "OnMenuTurnOn"}, {"Menu/Turn off", "OnMenuTurnOff"}};
    }
    // Doubles as the index into Variants, so the order there has to follow the values of
    // Vel_OnOff.
    int Choice() const override { return static_cast<int>(onOff); }

    std::vector<ParameterReference> GetParameterReferences() const override
    {
        return {{ParameterType::String, "Menu name"}};
    }

    std::string ConditionHelp() const override
    {
        return "Whenever " + DescribeMenu(menuName) + " is turned " + Word(onOff) + ".";
    }

    // The events stand in the same order as in Variants: turning on first, turning off second.
    void Listen(bool on) override { Hear<&Self::React>(on, EventManager::OnMenuTurnOn, EventManager::OnMenuTurnOff); }

    void React(Menu* menu, bool /*isInstant*/)
    {
        // An empty name accepts any menu. The title is passed on even when the filter already
        // fixes it.
        if (menuName.empty() || menuName == menu->title) Run({menu->title});
    }
};

class EventMenuJournalPage : public EventBase
{
    REFLECT(EventMenuJournalPage, EventBase, addRemove)

    AddRemove addRemove = AddRemove::Add;

    std::vector<Variant> Variants() const override
    {
        return {{"Menu/Journal/Add page", "OnJournalPageAdd"}, {"Menu/Journal/Remove page", "OnJournalPageRemove"}};
    }
    int Choice() const override { return static_cast<int>(addRemove); }

    std::string ConditionHelp() const override
    {
        // The std::string is needed because two plain character pointers cannot be added.
        return std::string("Whenever a Journal page is ") + (addRemove == AddRemove::Add ? "added." : "removed.");
    }

    void Listen(bool on) override
    {
        Hear<&Self::React>(on, EventManager::OnJournalPageAdd, EventManager::OnJournalPageRemove);
    }
    // Takes the event's arguments only to match its signature; no parameters are declared, so Run
    // gets none.
    void React(MenuJournal*, JournalPage*, int /*index*/) { Run(); }
};

} // namespace Vel

REGISTER_TYPE(Vel::EventMenuElement)
REGISTER_TYPE(Vel::EventMenuClick)
REGISTER_TYPE(Vel::EventMenuHover)
REGISTER_TYPE(Vel::EventMenuTurnOnOff)
REGISTER_TYPE(Vel::EventMenuJournalPage)
