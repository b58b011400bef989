/*
 * Describes a single change to a menu, an element or a journal. changeType decides which of the
 * other fields count: the element's name matters for visibility and journals, doFade for turning
 * off, on and locking, and the journal fields for pages. The factories fill in what their kind of
 * change needs. The private runtime fields hold the names and the page's text with tokens
 * expanded; AssignValues fills them before Run, Skip or SkippedTime use them.
 */
#pragma once
#include "actions/menu/ScriptedText.h"
#include "engine/reflect/EnumNames.h"
#include "scripting/Action.h"
#include "speech/ITranslatable.h"

namespace Vel
{

class Menu;
class MenuElement;
class MenuJournal;

/// Turns menus on and off, locks them, and changes which of their elements show and which pages a journal has.
class ActionMenuState : public Action, public ITranslatable
{
public:
    // The order counts: SkippedTime takes everything up to TurnOffMenu for a change with a
    // transition, so new values must not be put before it.
    enum class MenuChangeType
    {
        TurnOnMenu,
        TurnOffMenu,
        HideMenuElement,
        ShowMenuElement,
        // Turns the menu off as well.
        LockMenu,
        // Lifts the lock without turning the menu on.
        UnlockMenu,
        AddJournalPage,
        RemoveJournalPage
    };
    enum class RemoveJournalPageMethod
    {
        RemoveSinglePage,
        RemoveAllPages
    };

private:
    REFLECT(ActionMenuState, Action, changeType, menuToChange, menuToChangeParameterID, elementToChange,
            elementToChangeParameterID, doFade, journalText, lineID, journalPageIndex, journalPageIndexParameterID,
            onlyAddNewJournal, preprocessTextTokens, removeJournalPageMethod)
    STEP(Menu, "Change state", "Provides various options to show and hide both menus and menu elements.")

public:
    MenuChangeType changeType = MenuChangeType::TurnOnMenu;
    std::string menuToChange; ///< both names may hold text tokens
    int menuToChangeParameterID = -1;
    std::string elementToChange;
    int elementToChangeParameterID = -1;
    // Skip ignores it and makes the change without a transition.
    bool doFade = false;

    // Of a journal
    std::string journalText; ///< of the new page
    int lineID = -1;         ///< of its translations
    // The place for a new page, or the page to remove. RemoveAllPages doesn't read it.
    int journalPageIndex = -1;
    int journalPageIndexParameterID = -1;
    // Has no effect together with preprocessTextTokens.
    bool onlyAddNewJournal = false;    ///< unless the page is there already
    bool preprocessTextTokens = false; ///< the page keeps what they stand for now
    // Read for RemoveJournalPage alone.
    RemoveJournalPageMethod removeJournalPageMethod = RemoveJournalPageMethod::RemoveSinglePage;

    // With unlockMenu the menu is unlocked instead of turned on, and the last two arguments make
    // no difference.
    static std::shared_ptr<ActionMenuState> CreateNew_TurnOnMenu(const std::string& menuToTurnOn,
                                                                 bool unlockMenu = false, bool doTransition = true,
                                                                 bool waitUntilFinish = false);
    // With lockMenu the menu is both turned off and locked.
    static std::shared_ptr<ActionMenuState> CreateNew_TurnOffMenu(const std::string& menuToTurnOff,
                                                                  bool lockMenu = false, bool doTransition = true,
                                                                  bool waitUntilFinish = false);
    static std::shared_ptr<ActionMenuState>
    CreateNew_SetElementVisibility(const std::string& menuName, const std::string& elementToAffect, bool makeVisible);
    static std::shared_ptr<ActionMenuState>
    CreateNew_AddJournalPage(const std::string& menuName, const std::string& journalElementName,
                             const std::string& newPageText, int newPageTranslationID = -1,
                             int pageIndexToInsertInto = -1, bool avoidDuplicates = true);
    static std::shared_ptr<ActionMenuState> CreateNew_RemoveJournalPage(const std::string& menuName,
                                                                        const std::string& journalElementName,
                                                                        RemoveJournalPageMethod removeJournalPageMethod,
                                                                        int pageIndexToRemove = -1);

    // Has to come before AssignValues, which expands the names with the list's local variables.
    void AssignParentList(ActionList* list) override;
    void AssignValues(const ActionParameters& parameters) override;
    // Returns the seconds to wait, or 0 when the step is done. After a wait it is called once more
    // to finish.
    float Run() override;
    void Skip() override;
    // The seconds a transition could have taken, or 0 if the step wouldn't wait for one.
    float SkippedTime() const override;

    // There is one text to translate, the page's, whatever the index.
    std::string GetTranslatableString(int /*index*/) const override { return journalText; }
    int GetTranslationID(int /*index*/) const override { return lineID; }

private:
    engine::Ref<LocalVariables> localVariables;
    // Both names as they are after parameters and tokens; lookups and warnings use these.
    std::string runtimeMenuToChange;
    std::string runtimeElementToChange;
    // Parameter tokens are already replaced, while others stay until AddPage.
    ScriptedText runtimeJournalText;

    static std::shared_ptr<ActionMenuState> Create(MenuChangeType changeType, const std::string& menuName,
                                                   const std::string& elementName = {});
    /// The seconds that the menu needs for it.
    float ChangeMenu(Menu& menu, bool fades);
    /// All that a menu needs no time for.
    void RunInstant(Menu& menu);
    // Also brings the menu's layout and the selected element up to date.
    void SetVisibility(Menu& menu, bool isVisible) const;
    // Warns if the named element is missing or isn't a journal.
    void ChangeJournal(Menu& menu) const;
    void AddPage(MenuJournal& journal) const;
};
ENUM_NAMES(ActionMenuState::MenuChangeType, TurnOnMenu, TurnOffMenu, HideMenuElement, ShowMenuElement, LockMenu,
           UnlockMenu, AddJournalPage, RemoveJournalPage)
ENUM_NAMES(ActionMenuState::RemoveJournalPageMethod, RemoveSinglePage, RemoveAllPages)

} // namespace Vel
