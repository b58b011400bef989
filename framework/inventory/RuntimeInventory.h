#pragma once
#include "engine/scene/Component.h"
#include "inventory/InvCollection.h"

namespace Vel
{

class InvItem;
enum class SelectItemMode;

/// What the player carries.
class RuntimeInventory : public engine::Component
{
    REFLECT(RuntimeInventory, engine::Component)

public:
    std::shared_ptr<InvCollection> playerInvCollection = std::make_shared<InvCollection>();
    std::shared_ptr<InvInstance> selectedInstance; ///< what the player holds to use it
    std::shared_ptr<InvInstance> hoverInstance;    ///< under the cursor, in a menu
    std::vector<std::shared_ptr<InvInstance>> localItems;

    void OnInitPersistentEngine() { SetNull(); }
    void OnInitialiseScene() {}
    /// Deselects.
    void SetNull() { selectedInstance = nullptr; }
    InvItem* SelectedItem() const;
    /// From what the player carries, unless told to take a new one.
    void SelectItemByID(int id, SelectItemMode mode, bool ignoreInventory = false);
    bool IsCarryingItem(const InvInstance* invInstance) const { return playerInvCollection->Contains(invInstance); }
    /// Selects what was selected last, when the player still has it.
    void ReselectLastItem() {}
    /// Takes back what lies among the ingredients of a recipe.
    void RemoveRecipes() {}
    void AssignPlayerInventory(std::shared_ptr<InvCollection> collection)
    {
        playerInvCollection = std::move(collection);
    }

    /// Beside a cursor that the framework does not draw itself.
    virtual void DrawSelectedInventoryCount() {}
};

} // namespace Vel
