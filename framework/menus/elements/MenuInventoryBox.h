#pragma once
#include "inventory/InvCollection.h"
#include "inventory/ObjectiveState.h"
#include "menus/Vel_InventoryBoxType.h"
#include "menus/elements/IndexPrefixDisplay.h"
#include "menus/elements/MenuItemListElement.h"
#include <optional>

namespace engine
{
class Button;
}

namespace Vel
{

class Container;
class Document;
class Objective;
class ObjectiveInstance;

enum class ObjectiveSorting
{
    ByStartTime,
    ByUpdateTime,
    ByID
};
ENUM_NAMES(ObjectiveSorting, ByStartTime, ByUpdateTime, ByID)

/// Lists what the player or a container holds, or the player's documents or objectives.
class MenuInventoryBox : public MenuItemListElement
{
    REFLECT(MenuInventoryBox, MenuItemListElement, inventoryBoxType, actionListOnClick, categoryID,
            limitToDefinedInteractions, preventInteractions, preventSelection, limitMaxScroll, highlightEmptySlots,
            canBeLooped, markAlreadyRead, alreadyReadFontColour, alreadyReadFontHighlightedColour,
            updateHotspotLabelWhenHover, hoverSoundOverEmptySlots, autoOpenDocument, indexPrefixDisplay,
            objectiveDisplayType, objectiveSorting, uiPointerState)

public:
    Vel_InventoryBoxType inventoryBoxType = Vel_InventoryBoxType::Default;
    IndexPrefixDisplay indexPrefixDisplay = IndexPrefixDisplay::None;
    bool limitMaxScroll = true; ///< the last page is full; otherwise it may end with empty slots
    bool canBeLooped = false;   ///< after the last comes the first
    bool updateHotspotLabelWhenHover = false;
    bool highlightEmptySlots = false;
    bool hoverSoundOverEmptySlots = true;
    UIPointerState uiPointerState = UIPointerState::PointerClick;

    // Items
    bool limitToDefinedInteractions = true; ///< only those that the hotspot or the item has an interaction for
    bool preventInteractions = false;       ///< clicks use nothing
    bool preventSelection = false;

    // Documents and objectives
    bool autoOpenDocument = true; ///< by a click; an objective is selected
    engine::Ref<ActionListAsset> actionListOnClick;
    bool markAlreadyRead = false;
    engine::Color alreadyReadFontColour = engine::Color::White;
    engine::Color alreadyReadFontHighlightedColour = engine::Color::White;
    ObjectiveDisplayType objectiveDisplayType = ObjectiveDisplayType::All;
    ObjectiveSorting objectiveSorting = ObjectiveSorting::ByStartTime;

    int categoryID = -1; ///< of older data

    MenuInventoryBox();

    // --- What it lists. An empty slot has none. ---

    const InvCollection::InvInstances& InvInstances() const { return invInstances; }
    std::shared_ptr<InvInstance> GetInstance(int slot) const override;
    /// With `doLimit`, only those of its categories.
    InvCollection::InvInstances GetItemList(bool doLimit);
    engine::Button* GetUIButtonWithItem(int itemID) const;

    Document* GetDocument(int slot) const;
    int GetDocumentSlot(int documentID) const; ///< -1 when it doesn't show
    std::vector<std::shared_ptr<ObjectiveInstance>> GetObjectives() const;
    std::shared_ptr<ObjectiveInstance> GetObjective(int slot) const;
    int GetObjectiveSlot(int objectiveID) const; ///< -1 when it doesn't show

    Container* OverrideContainer() const { return overrideContainer; }
    /// Rather than the open one.
    void SetOverrideContainer(Container* container);
    Objective* OverrideMainObjective() const { return overrideMainObjective; }
    /// Whose sub-objectives show, rather than those of the selected one.
    void SetOverrideMainObjective(Objective* objective);

    /// Back to the first slot.
    void ResetOffset() { offset = 0; }
    int MaxSlotsForOffset() const override;
    bool CanBeShifted(Vel_ShiftInventory shiftType) const override;
    void Shift(Vel_ShiftInventory shiftType, int amount) override;

    void OnDuplicated() override;
    void OnMenuTurnOn(Menu* menu) override;
    void RecalculateSize(MenuSource source) override;
    ElementSource FindSource() const override;

    // --- MenuInventoryBoxDisplay.cpp ---

    void PreDisplay(int slot, int language, bool isActive) override;
    void Display(engine::GuiStyle& style, int slot, float zoom, bool isActive) override;
    std::string GetLabel(int slot, int language) const override;
    std::string GetHotspotLabelOverride(int slot, int language) const override;
    engine::AudioClip* GetHoverSound(int slot) const override;

    // --- MenuInventoryBoxClicks.cpp: false when nothing has come of the click ---

    void ProcessClickUI(Menu* menu, int slot, MouseState mouseState) override;
    bool ProcessClick(Menu* menu, int slot, MouseState mouseState) override;
    bool HandleDefaultClick(MouseState mouseState, int slot);
    bool ClickContainer(MouseState mouseState, int slot);
    bool AllowInteractions() const { return !CanPreventClicks() || !preventInteractions; }
    bool AllowSelection() const { return !CanPreventClicks() || !preventSelection; }

protected:
    std::string FindText(int slot, int language) override;
    bool ShowsText() const override { return ShowsItems() || displayType != ConversationDisplayType::IconOnly; }
    engine::Texture* FindPicture(int slot) const override;
    ElementSource FindEntry(int slot) const override;
    engine::Texture* GetEmptySlotTexture() const override;
    UIPointerState GetUIPointerState() const override;

private:
    struct LimitedItemList
    {
        InvCollection::InvInstances limitedInvInstances;
        int offset = 0; ///< how many are gone before the given one
    };

    InvCollection::InvInstances invInstances;
    std::vector<int> documentIDs;
    std::vector<std::shared_ptr<ObjectiveInstance>> objectives;
    engine::Ref<Container> overrideContainer;
    engine::Ref<Container> lastContainer; ///< whose items still show while its menu fades out
    engine::Ref<Objective> overrideMainObjective;

    bool ShowsDocuments() const { return inventoryBoxType == Vel_InventoryBoxType::CollectedDocuments; }
    bool ShowsItems() const { return inventoryBoxType < Vel_InventoryBoxType::CollectedDocuments; }
    bool ShowsOneItem() const;
    bool CanBeLimitedByCategory() const;
    static bool ForceLimitByReference();
    std::optional<std::vector<int>> GetCategoryLimit() const;

    InvCollection::InvInstances FindItems();
    InvCollection::InvInstances FindUsableItems() const;
    /// None while no container is open.
    Container* FindOpenContainer() const;
    Container* FindContainer();
    void FillPages(InvCollection::InvInstances& list) const;
    LimitedItemList LimitByCategory(const InvCollection::InvInstances& list, int reverseItemIndex) const;

    void ListItems();
    void ListDocuments();
    void ListObjectives();
    void SetNumSlots(int count);
    /// Of a document or an objective.
    std::string GetTitle(int slot, int language) const;
    void MarkRead();

    // Display
    engine::Texture* GetTexture(const InvInstance& invInstance, bool isActive) const;
    void PreDisplayItem(UISlot& uiSlot, int slot, bool isActive);
    void SelectActiveItem(int slot) const;
    void DisplayDocument(engine::GuiStyle& style, int slot, float zoom, bool isActive) const;
    void DisplayItem(engine::GuiStyle& style, int slot, float zoom, bool isActive) const;
    std::string GetLabelOfMenu(const InvInstance& item, int language) const;
    static std::string GetLabelOfItem(const InvInstance& item, int language);

    // Clicks
    bool CanPreventClicks() const;
    bool ClickEntry(Menu* menu, int slot, MouseState mouseState);
    std::optional<bool> ClickCycled(MouseState mouseState, int slot);
    static bool ClickInvItemToInteract(const std::shared_ptr<InvInstance>& invInstance);
    bool PlaceSelected(int index, bool isFromElsewhere);
    bool SelectSlot(int slot) const;
    bool ClickContextSensitive(MouseState mouseState, int slot);
    bool ClickWithVerb(int slot);
    bool ClickForInteraction(MouseState mouseState, int slot);
};

} // namespace Vel
