#pragma once
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"

namespace Vel
{

enum class SetJournalPage
{
    FirstPage,
    LastPage,
    SetHere
};
ENUM_NAMES(SetJournalPage, FirstPage, LastPage, SetHere)

/// Opens a journal at a page.
class ActionMenuJournal : public Action
{
    REFLECT(ActionMenuJournal, Action, menuToChange, menuToChangeParameterID, elementToChange,
            elementToChangeParameterID, setJournalPage, pageNumber, pageNumberParameterID)
    STEP(Menu, "Set Journal page", "Set which page of a Journal is currently open.")

public:
    std::string menuToChange; ///< both names may hold text tokens
    int menuToChangeParameterID = -1;
    std::string elementToChange;
    int elementToChangeParameterID = -1;
    SetJournalPage setJournalPage = SetJournalPage::FirstPage;
    int pageNumber = 1; ///< counts from 1
    int pageNumberParameterID = -1;

    /// 0 for the first page, -1 for the last one.
    static std::shared_ptr<ActionMenuJournal> CreateNew(const std::string& menuName,
                                                        const std::string& journalElementName, int pageNumber);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
};

} // namespace Vel
