#pragma once
#include "menus/MenuListElement.h"

namespace Vel
{

class Button;
class CursorIcon;
class InvInstance;

enum class Vel_DisplayType
{
    IconOnly,
    TextOnly,
    IconAndText
};
ENUM_NAMES(Vel_DisplayType, IconOnly, TextOnly, IconAndText)

/// Offers a verb, or a list of them.
class MenuInteraction : public MenuListElement
{
    REFLECT(MenuInteraction, MenuListElement, fixedIcon, iconID, displayType, overrideTexture, activeTexture,
            uiPointerState, uiSelectableHideStyle)

public:
    bool fixedIcon = true; ///< one verb, rather than a list
    int iconID = -1;       ///< the verb
    Vel_DisplayType displayType = Vel_DisplayType::IconOnly;
    UIPointerState uiPointerState = UIPointerState::PointerClick; ///< of a single verb
    UISelectableHideStyle uiSelectableHideStyle = UISelectableHideStyle::DisableObject;

    // Where the framework draws a single verb: its picture while it is chosen
    bool overrideTexture = false;
    engine::Ref<engine::Texture> activeTexture;

    MenuInteraction();

    /// What a click on the hotspot or the item of its menu would do.
    bool IsDefaultIcon() const { return fixedIcon && isDefaultIcon; }

    /// The verb in the slot; -1 for none.
    int GetIconIDAtSlot(int slot) const;
    CursorIcon* GetIconAtSlot(int slot) const;

    // A fixed verb shows when it is offered.
    void MatchInteractions(const std::vector<std::shared_ptr<Button>>& buttons);
    void MatchInteractions(const InvInstance& invInstance);
    // These only show it.
    void MatchUseInteraction(const Button& button);
    void MatchInteraction(int matchingIconID);

    void OnDuplicated() override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;
    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;

    std::string GetLabel(int slot, int language) const override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;
    int MaxSlotsForOffset() const override { return fixedIcon ? 0 : static_cast<int>(iconIDs.size()); }

protected:
    bool ShowsText() const override { return displayType != Vel_DisplayType::IconOnly; }
    engine::Texture* FindPicture(int slot) const override;
    ElementSource FindEntry(int slot) const override { return ElementSource(GetIconIDAtSlot(slot)); }
    void ShowUISlots(int count) override { LimitUISlotVisibility(IsVisible() ? count : 0, uiSelectableHideStyle); }
    UIPointerState GetUIPointerState() const override;

private:
    std::vector<int> iconIDs; ///< all that it offers
    bool isDefaultIcon = false;

    std::vector<int> FindIconIDs() const;
    bool FindIsDefaultIcon() const;
    void SelectActiveIcon(int slot) const;
    std::string GetLabelOfMenu(const std::string& verb, int language) const;
};

} // namespace Vel
