/*
 * Shows one page of a journal, taken from its own pages, from the active document or, as a mirror,
 * from another journal of the same menu. The field showPage counts from 1 and is 0 after all pages
 * are removed, while places in pages count from 0, so the two differ by one throughout. AddPage,
 * RemovePage and RemoveAllPages first ask Refuses, which lets just a journal of its own be
 * changed, and then keep showPage in step. Shift turns the pages and stores the place for a bound
 * document, where BindDocument picks it up again.
 */
#include "menus/elements/MenuJournal.h"
#include "engine/canvas/Label.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "inventory/Document.h"
#include "inventory/DocumentInstance.h"
#include "inventory/RuntimeDocuments.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/JournalPage.h"
#include "menus/Menu.h"
#include "scripting/ActionListAsset.h"
#include "scripting/AdvGame.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::MenuJournal)

namespace Vel
{

// A new journal starts with one blank page rather than none.
MenuJournal::MenuJournal() : pages{std::make_shared<JournalPage>()}
{
    slotSize = {10, 5};
}

void MenuJournal::OnDuplicated()
{
    if (!startFromPage) showPage = 1;
}

void MenuJournal::Initialise(Menu* menu)
{
    MenuTextElement::Initialise(menu);
    // The linked journal is looked up by name in this menu; it is null if there is none or the
    // element is of another type, so uses of it are tested.
    if (IsMirror()) otherJournal = engine::Cast<MenuJournal>(menu->GetElementWithName(otherJournalTitle));
}

void MenuJournal::LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners)
{
    MenuTextElement::LoadEngineUI(menu, canvas, addEventListeners);
    uiText = LinkUIElement<engine::Label>(canvas);
}

void MenuJournal::OnMenuTurnOn(Menu* menu)
{
    MenuTextElement::OnMenuTurnOn(menu);
    if (journalType == JournalType::DisplayActiveDocument) BindDocument();
}

// --- The pages ---

DocumentInstance* MenuJournal::DocumentInstance() const
{
    // A valid override comes before the document that is active in the game.
    if (DocumentInstance::IsValid(OverrideDocument.get())) return OverrideDocument.get();
    return KickStarter::runtimeDocuments()->ActiveDocumentInstance();
}

void MenuJournal::BindDocument()
{
    // The type needs its namespace here, because the method of the same name hides it within the
    // class.
    Vel::DocumentInstance* instance = DocumentInstance();
    // Without a valid document the pages bound before stay in place.
    if (!Vel::DocumentInstance::IsValid(instance)) return;

    ownDocumentInstance = instance;
    pages = instance->Document->pages;
    // The reader returns to the page that Shift stored for this document.
    showPage = RuntimeDocuments::GetLastOpenPage(instance);
}

JournalPage* MenuJournal::GetCurrentPage() const
{
    // Page 3 is at index 2. The result can be null, which the callers test.
    return RecordAt(pages, showPage - 1);
}

engine::Texture* MenuJournal::GetPageTexture() const
{
    if (journalType == JournalType::DisplayActiveDocument)
    {
        const Vel::DocumentInstance* instance = DocumentInstance();
        return instance ? instance->GetPageTexture(showPage - 1) : nullptr;
    }
    const JournalPage* page = GetCurrentPage();
    return page ? page->texture.Get() : nullptr;
}

const JournalPage* MenuJournal::FindShownPage() const
{
    if (!IsMirror()) return GetCurrentPage();
    // If the other journal is on page 4 and pageOffset is 1, the index is 4, which is its fifth
    // page.
    return otherJournal ? RecordAt(otherJournal->pages, otherJournal->showPage + pageOffset - 1) : nullptr;
}

bool MenuJournal::Refuses(const std::string& change, const std::string& changeOther) const
{
    // Mirrors and journals that show a document are refused, with a warning in the log; for a
    // mirror it also names the journal to change instead.
    if (journalType == JournalType::NewJournal) return false;

    const std::string other =
        IsMirror() ? " - instead its linked journal (" + otherJournalTitle + ") must be " + changeOther + " instead"
                   : std::string();
    VelDebug::LogWarning("The journal '" + title + "' cannot be " + change + other + ".");
    return true;
}

void MenuJournal::AddPage(std::shared_ptr<JournalPage> page, bool onlyAddNew, int index)
{
    if (!page || Refuses("added to", "modified")) return;
    // Pages are compared by line ID. One with a negative ID is added even when onlyAddNew is set,
    // since it can't be recognised.
    if (onlyAddNew && page->lineID >= 0 && FindRecord(pages, &JournalPage::lineID, page->lineID)) return;

    // An index out of range appends: with 4 pages, both -1 and 9 become 4.
    if (index < 0 || index > std::ssize(pages)) index = GetTotalNumberOfPages();
    pages.insert(pages.begin() + index, page);
    // Keeps the same page open. With page 3 shown, inserting at index 1 moves it to 4, while
    // inserting at index 3 comes after it and changes nothing. From 0, in an emptied journal, the
    // new page is opened.
    if (showPage > index || showPage == 0) ++showPage;

    EventManager::Call_OnModifyJournalPage(this, page.get(), index, true);
    AdvGame::RunActionListAsset(actionListOnAddPage);
}

void MenuJournal::RemovePage(int index)
{
    if (Refuses("modified", "modified") || pages.empty()) return;

    // A negative index stands for the last page.
    if (index < 0) index = GetTotalNumberOfPages() - 1;
    if (index >= std::ssize(pages))
    {
        VelDebug::LogWarning("The journal '" + title + "' cannot have it's " + std::to_string(index) +
                             " page removed, as it only has " + std::to_string(pages.size()) + " pages!");
        return;
    }
    // This reference keeps the page alive past the erase, for the event below.
    const std::shared_ptr<JournalPage> page = pages[index];
    pages.erase(pages.begin() + index);
    // With page 3 shown, removing index 0 makes it page 2, so the same text stays open.
    if (showPage > index) --showPage;

    EventManager::Call_OnModifyJournalPage(this, page.get(), index, false);
}

void MenuJournal::RemoveAllPages()
{
    if (Refuses("modified", "modified") || pages.empty()) return;

    pages.clear();
    // Zero says that no page is open, and AddPage looks for it to open the next page added.
    showPage = 0;
}

// --- Turning them ---

bool MenuJournal::CanBeShifted(Vel_ShiftInventory shiftType) const
{
    // A mirror follows the other journal and has no place of its own to shift.
    if (IsMirror() || pages.empty()) return false;
    return shiftType == Vel_ShiftInventory::ShiftPrevious ? showPage != 1 : showPage < GetTotalNumberOfPages();
}

void MenuJournal::Shift(Vel_ShiftInventory shiftType, bool doLoop, int amount)
{
    if (IsMirror())
    {
        Refuses("shifted", "shifted");
        return;
    }
    const int count = GetTotalNumberOfPages();
    showPage += shiftType == Vel_ShiftInventory::ShiftNext ? amount : -amount;
    // Looping lands on the far end and doesn't carry the rest over: on page 4 of 5, a shift by 3
    // gives 7, which becomes 1 with doLoop and 5 without.
    if (showPage <= 0) showPage = doLoop ? count : 1;
    else if (showPage > count) showPage = doLoop ? 1 : count;
    // In an empty journal the lines above can give 1, which this brings back to 0.
    showPage = std::min(showPage, count);

    // The instance is set by BindDocument, so a journal that has never shown a document stores
    // nothing.
    if (ownDocumentInstance) RuntimeDocuments::SetLastOpenPage(ownDocumentInstance, showPage);
    EventManager::Call_OnMenuElementShift(this, shiftType);
}

// --- Showing ---

std::string MenuJournal::GetLabel(int /*slot*/, int language) const
{
    const JournalPage* page = FindShownPage();
    if (!page) return {};
    return RuntimeLanguages::Translate(page->text, page->lineID, language, Vel_TextType::JournalEntry);
}

std::string MenuJournal::FindText(int slot, int language)
{
    // The last text stays while no page is open.
    const bool isShownNow = IsMirror() ? otherJournal != nullptr : pages.empty() || GetCurrentPage();
    // A journal without pages also goes to the base class, so it doesn't hold on to an old text. A
    // mirror needs just its linked journal for that.
    return isShownNow ? MenuTextElement::FindText(slot, language) : ShownText(slot);
}

void MenuJournal::PreDisplay(int slot, int language, bool isActive)
{
    // The active document can change while the menu is open. Binding comes before the base call,
    // so that the text is made from the new pages.
    if (journalType == JournalType::DisplayActiveDocument && DocumentInstance() != ownDocumentInstance) BindDocument();

    MenuTextElement::PreDisplay(slot, language, isActive);
    SetText(ShownText());
    UpdateUIElement(uiText, uiComponentHideStyle);
}

void MenuJournal::Display(engine::GuiStyle& style, int slot, float zoom, bool isActive)
{
    MenuTextElement::Display(style, slot, zoom, isActive);
    // A mirror's showPage says nothing about the page it shows, so it isn't held against the page
    // count.
    if (IsMirror() || showPage <= GetTotalNumberOfPages()) DrawText(relativeRect, ShownText(), style, zoom);
}

std::string MenuJournal::GetTranslatableString(int index) const
{
    // The index counts from 0 here, unlike showPage.
    const JournalPage* page = RecordAt(pages, index);
    return page ? page->text : std::string();
}

int MenuJournal::GetTranslationID(int index) const
{
    const JournalPage* page = RecordAt(pages, index);
    // The -1 for no page is negative, like the line IDs that AddPage takes as not set.
    return page ? page->lineID : -1;
}

} // namespace Vel
