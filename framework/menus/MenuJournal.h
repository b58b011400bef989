#pragma once
#include "menus/MenuElement.h"
#include <memory>

namespace Vel
{

class DocumentInstance;

/// Shows the pages of a document or of the player's own notes.
class MenuJournal : public MenuElement
{
    REFLECT(MenuJournal, MenuElement)

public:
    std::shared_ptr<DocumentInstance> OverrideDocument; ///< rather than the open one
};

} // namespace Vel
