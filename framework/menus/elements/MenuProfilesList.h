#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

class ActionListAsset;

/// Lists the profiles of the device's players, to switch to one.
class MenuProfilesList : public MenuListElement
{
    REFLECT(MenuProfilesList, MenuListElement, showActive, fixedOption, optionToShow, autoHandle, actionListOnClick,
            parameterID)

public:
    bool showActive = true;   ///< among the others
    bool fixedOption = false; ///< only the profile with this ID
    int optionToShow = 0;

    bool autoHandle = true; ///< a click switches to it; otherwise it only runs the list
    engine::Ref<ActionListAsset> actionListOnClick;
    int parameterID = -1; ///< of the list, for the slot; -1 for none

    MenuProfilesList();

    int GetMaxOffset() const { return std::max(MaxSlotsForOffset() - maxSlots, 0); }

    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    int MaxSlotsForOffset() const override;
    std::string GetLabel(int slot, int language) const override;
};

} // namespace Vel
