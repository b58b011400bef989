#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

class Button;
class InvInstance;

/// Offers a verb, or a list of them.
class MenuInteraction : public MenuListElement
{
    REFLECT(MenuInteraction, MenuListElement, fixedIcon, iconID, uiPointerState)

public:
    bool fixedIcon = true; ///< one verb, rather than a list
    int iconID = -1;       ///< the verb
    UIPointerState uiPointerState = UIPointerState::PointerClick;

    /// What a click on the hotspot or the item of its menu would do.
    bool IsDefaultIcon() const { return fixedIcon && isDefaultIcon; }

    /// The verb in the slot; -1 for none.
    int GetIconIDAtSlot(int /*slot*/) const { return iconID; }

    // A fixed verb shows when it is offered.
    void MatchInteractions(const std::vector<std::shared_ptr<Button>>& buttons);
    void MatchInteractions(const InvInstance& invInstance);
    // These only show it.
    void MatchUseInteraction(const Button& button);
    void MatchInteraction(int matchingIconID);

private:
    bool isDefaultIcon = false;
};

} // namespace Vel
