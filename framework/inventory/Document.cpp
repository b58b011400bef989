/*
 * Gives a document's title and pages in the wanted language, and lists them with the property
 * texts under one running index for translation. The three index methods must agree on that order,
 * so a change to one needs the same change in the others.
 */
#include "inventory/Document.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "inventory/InventoryManager.h"
#include "kernel/KickStarter.h"
#include "scripting/Records.h"
#include "speech/RuntimeLanguages.h"

REGISTER_TYPE(Vel::Document)

namespace Vel
{

Document::Document(const std::vector<int>& usedIDs) : ID(FindFreeID(usedIDs)) {}

const std::string& Document::Title()
{
    // The placeholder is stored, not just returned, so the title is no longer empty afterwards.
    if (title.empty()) title = "(Untitled)";
    return title;
}

void Document::RebuildProperties()
{
    const InventoryManager* manager = KickStarter::inventoryManager();
    // Properties depend on the category; one that isn't for documents leaves none.
    vars = manager->IsInDocumentsCategory(binID) ? InvVar::Rebuild(vars, binID) : InvVars();
}

std::string Document::GetTitleText(int languageNumber) const
{
    return RuntimeLanguages::Translate(title, titleLineID, languageNumber, Vel_TextType::Document);
}

std::string Document::GetPageText(int pageIndex, int languageNumber) const
{
    const JournalPage* page = RecordAt(pages, pageIndex);
    return page ? RuntimeLanguages::Translate(page->text, page->lineID, languageNumber, Vel_TextType::Document) : "";
}

std::string Document::GetTranslatableString(int index) const
{
    if (index == 0) return title;
    if (const JournalPage* page = RecordAt(pages, index - 1)) return page->text;

    // With 2 pages, index 0 is the title, 1 and 2 are pages, and 3 gives 3 - 2 - 1 = 0, the first
    // property.
    const InvVar* property = RecordAt(vars, index - static_cast<int>(pages.size()) - 1);
    return property ? property->textVal : std::string();
}

int Document::GetTranslationID(int index) const
{
    if (index == 0) return titleLineID;
    if (const JournalPage* page = RecordAt(pages, index - 1)) return page->lineID;

    const InvVar* property = RecordAt(vars, index - static_cast<int>(pages.size()) - 1);
    return property ? property->textValLineID : -1;
}

Vel_TextType Document::GetTranslationType(int index) const
{
    return index <= std::ssize(pages) ? Vel_TextType::Document : Vel_TextType::InventoryProperty;
}

} // namespace Vel
