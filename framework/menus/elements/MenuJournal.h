#pragma once
#include "menus/MenuTextElement.h"
#include <memory>

namespace Vel
{

class DocumentInstance;
class JournalPage;

/// Shows the pages of a document or of the player's own notes.
class MenuJournal : public MenuTextElement
{
    REFLECT(MenuJournal, MenuTextElement, pages, showPage)

public:
    std::vector<std::shared_ptr<JournalPage>> pages;
    int showPage = 1;                                   ///< counts from 1; 0 when there is none
    std::shared_ptr<DocumentInstance> OverrideDocument; ///< rather than the open one
};

} // namespace Vel
