/*
 * Changes a menu, one of its elements or a journal in it, as changeType says. AssignParentList has
 * to come before AssignValues, which uses the local variables to expand the names into the runtime
 * fields that the rest works with. Run and Skip test whether the menu may be switched, then both
 * go through ChangeMenu, which leaves changes without a transition to RunInstant and
 * ChangeJournal. If Run has to wait, it returns the seconds and sets isRunning, and the next Run
 * ends the step.
 */
#include "actions/menu/ActionMenuState.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "menus/JournalPage.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuJournal.h"
#include "persistence/Options.h"
#include "scripting/AdvGame.h"
#include "scripting/FieldBinder.h"
#include "scripting/LocalVariables.h"
#include "scripting/Records.h"

REGISTER_TYPE(Vel::ActionMenuState)

namespace Vel
{

// --- Making ---

std::shared_ptr<ActionMenuState> ActionMenuState::Create(MenuChangeType changeType, const std::string& menuName,
                                                         const std::string& elementName)
{
    const auto step = Action::CreateNew<ActionMenuState>();
    step->changeType = changeType;
    step->menuToChange = menuName;
    step->elementToChange = elementName;
    return step;
}

std::shared_ptr<ActionMenuState> ActionMenuState::CreateNew_TurnOnMenu(const std::string& menuToTurnOn, bool unlockMenu,
                                                                       bool doTransition, bool waitUntilFinish)
{
    // Unlocking takes the place of turning on: the menu may appear again but isn't switched on
    // here. The transition and the waiting then have no effect, as unlocking takes no time.
    const auto step = Create(unlockMenu ? MenuChangeType::UnlockMenu : MenuChangeType::TurnOnMenu, menuToTurnOn);
    step->doFade = doTransition;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionMenuState> ActionMenuState::CreateNew_TurnOffMenu(const std::string& menuToTurnOff, bool lockMenu,
                                                                        bool doTransition, bool waitUntilFinish)
{
    // Locking includes turning off, so the transition and the waiting count for both choices.
    const auto step = Create(lockMenu ? MenuChangeType::LockMenu : MenuChangeType::TurnOffMenu, menuToTurnOff);
    step->doFade = doTransition;
    step->willWait = waitUntilFinish;
    return step;
}

std::shared_ptr<ActionMenuState> ActionMenuState::CreateNew_SetElementVisibility(const std::string& menuName,
                                                                                 const std::string& elementToAffect,
                                                                                 bool makeVisible)
{
    return Create(makeVisible ? MenuChangeType::ShowMenuElement : MenuChangeType::HideMenuElement, menuName,
                  elementToAffect);
}

std::shared_ptr<ActionMenuState>
ActionMenuState::CreateNew_AddJournalPage(const std::string& menuName, const std::string& journalElementName,
                                          const std::string& newPageText, int newPageTranslationID,
                                          int pageIndexToInsertInto, bool avoidDuplicates)
{
    const auto step = Create(MenuChangeType::AddJournalPage, menuName, journalElementName);
    step->journalText = newPageText;
    step->lineID = newPageTranslationID;
    step->journalPageIndex = pageIndexToInsertInto;
    step->onlyAddNewJournal = avoidDuplicates;
    return step;
}

std::shared_ptr<ActionMenuState>
ActionMenuState::CreateNew_RemoveJournalPage(const std::string& menuName, const std::string& journalElementName,
                                             RemoveJournalPageMethod removeJournalPageMethod, int pageIndexToRemove)
{
    const auto step = Create(MenuChangeType::RemoveJournalPage, menuName, journalElementName);
    step->removeJournalPageMethod = removeJournalPageMethod;
    // Not read when all pages are removed.
    step->journalPageIndex = pageIndexToRemove;
    return step;
}

// --- Running ---

void ActionMenuState::AssignParentList(ActionList* list)
{
    // Kept for two later uses: expanding the names in AssignValues and the page's tokens in
    // AddPage.
    localVariables = LocalVariablesOf(list);
}

void ActionMenuState::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuToChange, menuToChangeParameterID);
    bind(elementToChange, elementToChangeParameterID);
    bind(journalPageIndex, journalPageIndexParameterID);

    // The names must be bound by now, as a parameter may supply one that holds tokens itself. The
    // result goes into separate fields, so that the tokens are still there to be expanded at the
    // next AssignValues.
    runtimeMenuToChange = ExpandName(menuToChange, localVariables, parameters);
    runtimeElementToChange = ExpandName(elementToChange, localVariables, parameters);
    // The type must be set before ReplaceTokens, which looks the translation up under it. Just the
    // parameters' tokens are filled in here; AddPage may convert the others.
    runtimeJournalText = {journalText, lineID, Vel_TextType::JournalEntry};
    runtimeJournalText.ReplaceTokens(
        [&](const std::string& text)
        { return AdvGame::ConvertParameterTokens(text, parameters, Options::GetLanguage()); });
}

float ActionMenuState::Run()
{
    // The call after a wait: it clears the flag and ends the step, so that a later start makes the
    // change again.
    if (std::exchange(isRunning, false)) return 0;

    Menu* menu = PlayerMenus::GetMenuWithName(runtimeMenuToChange);
    if (!menu) return 0;

    if (changeType == MenuChangeType::TurnOnMenu && !menu->IsManualControlled())
    {
        LogWarning("Can only turn on Menus with an Appear Type of Manual, OnInputKey, OnContainer or OnViewDocument - "
                   "did you mean 'Unlock Menu'?");
        return 0;
    }
    // One more kind of menu passes here than above: one that appears on interaction can be turned
    // off by this step, but not on.
    if (changeType == MenuChangeType::TurnOffMenu && !menu->IsManualControlled() &&
        menu->appearType != AppearType::OnInteraction)
    {
        LogWarning("Can only turn off Menus with an Appear Type of Manual, OnInputKey, OnContainer or OnViewDocument - "
                   "did you mean 'Lock Menu'?");
        return 0;
    }
    const float duration = ChangeMenu(*menu, doFade);
    // The flag is set just for a real wait. If it were set with a duration of 0, the next start of
    // the step would be taken for the end of a wait and change nothing.
    isRunning = willWait && duration > 0;
    return isRunning ? duration : 0;
}

void ActionMenuState::Skip()
{
    Menu* menu = PlayerMenus::GetMenuWithName(runtimeMenuToChange);
    if (!menu) return;

    const bool turnsOff = changeType == MenuChangeType::TurnOffMenu;
    // The same conditions as in Run, but a refusal stays silent.
    const bool isAllowed = menu->IsManualControlled() || (turnsOff && menu->appearType == AppearType::OnInteraction);
    // Changes other than turning on or off need no permission. Passing false skips the transition,
    // so the menu reaches its final state at once.
    if (isAllowed || (changeType != MenuChangeType::TurnOnMenu && !turnsOff)) ChangeMenu(*menu, false);
}

float ActionMenuState::SkippedTime() const
{
    // Relies on the order of the enumerators: TurnOnMenu (0) and TurnOffMenu (1) pass the
    // comparison, HideMenuElement (2) doesn't. LockMenu (4) lies further down and is named
    // separately.
    const bool changesMenu = changeType <= MenuChangeType::TurnOffMenu || changeType == MenuChangeType::LockMenu;
    const Menu* menu = willWait && doFade && changesMenu ? PlayerMenus::GetMenuWithName(runtimeMenuToChange) : nullptr;
    // The longest that Run could have waited. Unlike ChangeMenu, this doesn't know whether the
    // menu would really have changed.
    return menu && menu->HasTransition() ? menu->fadeSpeed : 0;
}

float ActionMenuState::ChangeMenu(Menu& menu, bool fades)
{
    bool hasChanged = false;
    switch (changeType)
    {
    case MenuChangeType::TurnOnMenu: hasChanged = menu.TurnOn(fades); break;
    case MenuChangeType::TurnOffMenu: hasChanged = menu.TurnOff(fades); break;
    case MenuChangeType::LockMenu:
        // Just the fading branch reports a change; after ForceOff hasChanged stays false, and the
        // result is 0 seconds.
        if (fades) hasChanged = menu.TurnOff(true);
        else menu.ForceOff(false);
        // Set at once, even while the menu is still fading out.
        menu.isLocked = true;
        break;
    default: RunInstant(menu);
    }
    // A wait needs all three: a menu that was already in the wanted state has no transition to
    // wait for, even if fading is asked for.
    return hasChanged && fades && menu.HasTransition() ? menu.fadeSpeed : 0;
}

void ActionMenuState::RunInstant(Menu& menu)
{
    switch (changeType)
    {
    case MenuChangeType::HideMenuElement: return SetVisibility(menu, false);
    case MenuChangeType::ShowMenuElement: return SetVisibility(menu, true);
    case MenuChangeType::UnlockMenu: menu.isLocked = false; return;
    // ChangeMenu has dealt with turning on, turning off and locking, so the two journal changes
    // are left. A new MenuChangeType without a case would end up here too.
    default: ChangeJournal(menu);
    }
}

void ActionMenuState::SetVisibility(Menu& menu, bool isVisible) const
{
    MenuElement* element = menu.GetElementWithName(runtimeElementToChange);
    if (!element)
    {
        LogWarning("Could not find element of name '" + runtimeElementToChange + "' on menu '" + runtimeMenuToChange +
                   "'");
        return;
    }
    PlayerMenus& menus = *KickStarter::playerMenus();
    element->SetIsVisible(isVisible);
    // A hidden input box must not stay selected.
    if (!isVisible) menus.DeselectInputBox(element);

    // These calls follow SetIsVisible, so that the layout and the selection are worked out from
    // the new visibility.
    menu.ResetVisibleElements();
    menu.Recalculate();
    menus.FindFirstSelectedElement();
}

// --- Journals ---

void ActionMenuState::ChangeJournal(Menu& menu) const
{
    MenuElement* element = menu.GetElementWithName(runtimeElementToChange);
    // Null both for a missing element and for one of another type. The tests below therefore ask
    // about the element first, to give the fitting warning and not to read the title of a null
    // element.
    auto* journal = engine::Cast<MenuJournal>(element);
    if (!element)
        LogWarning("Could not find menu element of name '" + runtimeElementToChange + "' inside '" +
                   runtimeMenuToChange + "'");
    else if (!journal) LogWarning(element->title + " is not a journal!");
    else if (changeType == MenuChangeType::AddJournalPage) AddPage(*journal);
    else if (removeJournalPageMethod == RemoveJournalPageMethod::RemoveAllPages) journal->RemoveAllPages();
    else journal->RemovePage(journalPageIndex);

    menu.Recalculate();
}

void ActionMenuState::AddPage(MenuJournal& journal) const
{
    if (journalText.empty())
    {
        LogWarning("No journal text to add!");
        return;
    }
    // A copy, so that the tokens stay in runtimeJournalText and are converted anew each time the
    // step runs.
    ScriptedText text = runtimeJournalText;
    if (preprocessTextTokens)
    {
        text.ReplaceTokens([this](const std::string& part)
                           { return AdvGame::ConvertTokens(part, Options::GetLanguage(), localVariables); });
    }
    // The journal itself knows its pages by their line IDs. A text may have none, or has lost it with its tokens.
    const bool onlyAddNew = onlyAddNewJournal && !preprocessTextTokens;
    // Pages without a line ID are compared by their text. With "Found the key" and ID -1, a page
    // of the same text ends the method here; with ID 7 this test is passed over and the journal
    // decides by onlyAddNew. Once tokens are preprocessed, neither test applies and the page is
    // added even if it is there already.
    if (onlyAddNew && text.lineID < 0 && FindRecord(journal.pages, &JournalPage::text, text.text)) return;

    // A new object for each run, so that pages added by the same step don't share their text.
    const auto page = std::make_shared<JournalPage>();
    page->lineID = text.lineID;
    page->text = text.text;
    journal.AddPage(page, onlyAddNew, journalPageIndex);
}

} // namespace Vel
