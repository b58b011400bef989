#pragma once
#include "menus/MenuTextElement.h"
#include "menus/UISlot.h"

namespace Vel
{

/// An element with a list of entries, some of which show in its slots. On a canvas each slot is a button.
///
/// A kind of list tells how many entries it has (`MaxSlotsForOffset`), sets `numSlots` in `RecalculateSize`, and fills
/// `uiSlots` in `PreDisplay`. Scrolling, hiding and the ties to the canvas are done here.
class MenuListElement : public MenuTextElement
{
    REFLECT(MenuListElement, MenuTextElement, maxSlots, uiHideStyle, linkUIGraphic, uiSlots)

public:
    int maxSlots = 5; ///< at once
    UIHideStyle uiHideStyle = UIHideStyle::DisableObject;
    LinkUIGraphic linkUIGraphic = LinkUIGraphic::ImageComponent;
    std::vector<UISlot> uiSlots;

    /// With listeners, a click on a slot's button comes to `ProcessClickUI`.
    void LoadEngineUI(Menu* menu, engine::Canvas* canvas, bool addEventListeners) override;

    void Shift(Vel_ShiftInventory shiftType, int amount) override;
    bool CanBeShifted(Vel_ShiftInventory shiftType) const override;

    engine::Component* GetUIElement(int slot) const override;
    int GetSlotIndex(const engine::SceneObject* object) const override;
    bool ReferencesObjectOrID(const engine::SceneObject* object, int id) const override;
    void HideAllUISlots() override { ShowUISlots(0); }
    void SetUIInteractableState(bool state) override;

    /// Hides the slots on the canvas while the element is hidden.
    void RecalculateSize(MenuSource source) override;
    /// The text comes to the canvas. The picture is left to the kinds of lists.
    void PreDisplay(int slot, int language, bool isActive) override;
    ElementSource FindSource() const override;
    bool IsAsShown(int slot) const override;

protected:
    virtual bool ShowsText() const { return true; }
    std::string FindText(int slot, int language) override;
    /// What it shows beside the text; may be none.
    virtual engine::Texture* FindPicture(int /*slot*/) const { return nullptr; }
    /// Stands for the entry in the slot.
    virtual ElementSource FindEntry(int slot) const { return ElementSource(offset + slot); }
    /// Also to entries that don't show now, so that scrolling leaves the slots where they are. They can be asked for by
    /// negative slots, and by those after the last.
    void AutoSize() override;
    engine::Vector2 MeasureSlot(int slot) override;

    /// What an empty slot shows on the canvas; none for nothing.
    virtual engine::Texture* GetEmptySlotTexture() const { return nullptr; }
    /// What counts as a click there.
    virtual UIPointerState GetUIPointerState() const { return UIPointerState::PointerClick; }

    /// None when the canvas has no such slot.
    UISlot* GetUISlot(int slot);
    const UISlot* GetUISlot(int slot) const;

    /// The first ones. The others are hidden.
    virtual void ShowUISlots(int count) { LimitUISlotVisibility(count, uiHideStyle); }
    template <class HideStyle>
    void LimitUISlotVisibility(int count, HideStyle hideStyle)
    {
        if (count > 0 && !IsVisible()) return;

        for (int slot = 0; slot < std::ssize(uiSlots); ++slot)
        {
            if (slot < count) uiSlots[slot].ShowUIElement(hideStyle);
            else if (uiSlots[slot].HideUIElement(hideStyle)) OnHideSelected(slot);
        }
    }

private:
    std::vector<ElementSource> shownEntries; ///< by slot

    void OnHideSelected(int slot);
};

} // namespace Vel
