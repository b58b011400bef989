#pragma once
#include "engine/scene/Component.h"
#include "inventory/ContainerItem.h"
#include "inventory/InvCollection.h"
#include "speech/ITranslatable.h"

namespace Vel
{

enum class Vel_TextType;

/// Something in the scene that holds items: a chest, a shelf, a shop counter. Menus show the one that is open.
class Container : public engine::Component, public ITranslatable
{
    REFLECT(Container, engine::Component, items, limitToCategory, categoryIDs, maxSlots, swapIfFull, label, labelLineID)
    REFLECT_OPERATIONS(Interact)

public:
    std::vector<ContainerItem> items; ///< what it holds at first
    bool limitToCategory = false;
    std::vector<int> categoryIDs; ///< the only ones that may enter, with `limitToCategory`
    int maxSlots = 0;             ///< 0 for no limit
    bool swapIfFull = false;      ///< with a limit, a stack that is dropped on another one changes places with it
    std::string label;
    int labelLineID = -1; ///< of the translations

    std::shared_ptr<InvCollection> invCollection = std::make_shared<InvCollection>();

    void Interact() { Open(); }
    void Open();
    void Close();

    // A stack counts with all that are in it.
    int Count() const { return invCollection->GetCount(true); }
    int GetCount(int itemID) const { return invCollection->GetCount(itemID); }
    int FilledSlots() const { return invCollection->GetCount(false); }
    bool IsFull() const { return maxSlots > 0 && FilledSlots() >= maxSlots; }

    std::shared_ptr<InvInstance> Add(int itemID, int amount);
    std::shared_ptr<InvInstance> Add(std::shared_ptr<InvInstance> invInstance);
    /// As many of the stack as the amount says; 0 for all.
    std::shared_ptr<InvInstance> InsertAt(std::shared_ptr<InvInstance> invInstance, int index, int amountOverride = 0);
    void Remove(int itemID, int amount) { invCollection->Delete(itemID, amount); }
    void Remove(std::shared_ptr<InvInstance> invInstance) { invCollection->Delete(std::move(invInstance)); }
    void Remove(int itemID) { invCollection->DeleteAllOfType(itemID); }
    void RemoveAll() { invCollection->DeleteAll(); }

    std::string GetLabel(int languageNumber) const;
    std::string GetTranslatableString(int /*index*/) const override { return label; }
    int GetTranslationID(int /*index*/) const override { return labelLineID; }
    Vel_TextType GetTranslationType(int index) const;

protected:
    void OnCreated() override;
    void OnEnabled() override;
    void OnStarted() override;
    void OnDisabled() override;
};

} // namespace Vel
