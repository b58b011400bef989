/*
 * Sets which page a journal element of a menu shows. AssignValues fills in the two names and the
 * page number. Run then finds the element, makes sure that it is a journal with pages, and sets
 * showPage by setJournalPage.
 */
#include "actions/menu/ActionMenuJournal.h"
#include "engine/reflect/Register.h"
#include "menus/PlayerMenus.h"
#include "menus/elements/MenuJournal.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionMenuJournal)

namespace Vel
{

std::shared_ptr<ActionMenuJournal> ActionMenuJournal::CreateNew(const std::string& menuName,
                                                                const std::string& journalElementName, int pageNumber)
{
    const auto step = Action::CreateNew<ActionMenuJournal>();
    step->menuToChange = menuName;
    step->elementToChange = journalElementName;
    step->pageNumber = pageNumber;
    // So 0 gives FirstPage, -1 gives LastPage, and 3 gives SetHere with page 3.
    if (pageNumber == 0) step->setJournalPage = SetJournalPage::FirstPage;
    else step->setJournalPage = pageNumber == -1 ? SetJournalPage::LastPage : SetJournalPage::SetHere;
    return step;
}

void ActionMenuJournal::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(menuToChange, menuToChangeParameterID);
    bind(elementToChange, elementToChangeParameterID);
    bind(pageNumber, pageNumberParameterID);
}

float ActionMenuJournal::Run()
{
    MenuElement* element = PlayerMenus::GetElementWithName(menuToChange, elementToChange);
    auto* journal = engine::Cast<MenuJournal>(element);
    if (!element)
        LogWarning("Could not find menu element of name '" + elementToChange + "' inside '" + menuToChange + "'");
    else if (!journal) LogWarning(element->title + " is not a journal!");
    // Both warnings above end here, and so does a journal without pages, quietly; its showPage
    // isn't touched.
    if (!journal || journal->pages.empty()) return 0;

    const int count = journal->GetTotalNumberOfPages();
    switch (setJournalPage)
    {
    case SetJournalPage::FirstPage: journal->showPage = 1; break;
    case SetJournalPage::LastPage: journal->showPage = count; break;
    // With 6 pages, a pageNumber of 9 opens page 6 and a pageNumber of 4 opens page 4.
    case SetJournalPage::SetHere: journal->showPage = std::min(count, pageNumber); break;
    }
    return 0;
}

} // namespace Vel
