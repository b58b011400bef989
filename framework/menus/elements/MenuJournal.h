#pragma once
#include "menus/MenuTextElement.h"

namespace Vel
{

class ActionListAsset;
class DocumentInstance;
class JournalPage;

enum class JournalType
{
    NewJournal,             ///< with pages of its own
    DisplayExistingJournal, ///< another one of the same menu, for the second page of a spread
    DisplayActiveDocument
};
ENUM_NAMES(JournalType, NewJournal, DisplayExistingJournal, DisplayActiveDocument)

/// Shows a page of a document or of the player's own notes.
class MenuJournal : public MenuTextElement
{
    REFLECT(MenuJournal, MenuTextElement, journalType, pages, showPage, startFromPage, otherJournalTitle, pageOffset,
            actionListOnAddPage, uiComponentHideStyle)

public:
    JournalType journalType = JournalType::NewJournal;
    std::vector<std::shared_ptr<JournalPage>> pages; ///< a document's are its own
    int showPage = 1;                                ///< counts from 1; 0 when there is none
    bool startFromPage = false;                      ///< a game begins with that page, rather than the first
    engine::Ref<ActionListAsset> actionListOnAddPage;
    UIComponentHideStyle uiComponentHideStyle = UIComponentHideStyle::DisableObject;

    // For an existing journal
    std::string otherJournalTitle;
    int pageOffset = 0;

    std::shared_ptr<Vel::DocumentInstance> OverrideDocument; ///< rather than the open one

    MenuJournal();

    int GetCurrentPageNumber() const { return showPage; }
    JournalPage* GetCurrentPage() const;
    int GetTotalNumberOfPages() const { return static_cast<int>(pages.size()); }
    /// Of the current page; may be none.
    engine::Texture* GetPageTexture() const;
    /// Whose pages it would show; may be none.
    Vel::DocumentInstance* DocumentInstance() const;

    /// At the end, unless there is an index. A new one is not among the pages yet, by its line ID.
    void AddPage(std::shared_ptr<JournalPage> page, bool onlyAddNew = true, int index = -1);
    /// -1 for the last one.
    void RemovePage(int index = -1);
    void RemoveAllPages();

    using MenuTextElement::Shift;
    void Shift(Vel_ShiftInventory shiftType, bool doLoop, int amount);
    bool CanBeShifted(Vel_ShiftInventory shiftType) const override;

    void OnDuplicated() override;
    void Initialise(Menu* menu) override;
    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;
    void OnMenuTurnOn(Menu* menu) override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetTranslatableString(int index) const override;
    int GetTranslationID(int index) const override;

protected:
    std::string FindText(int slot, int language) override;

private:
    engine::Ref<MenuJournal> otherJournal;
    engine::Ref<Vel::DocumentInstance> ownDocumentInstance; ///< whose pages it has

    bool IsMirror() const { return journalType == JournalType::DisplayExistingJournal; }
    /// Also of the other journal.
    const JournalPage* FindShownPage() const;
    void BindDocument();
    /// After a warning that it can't be done to this one.
    bool Refuses(const std::string& change, const std::string& changeOther) const;
};

} // namespace Vel
