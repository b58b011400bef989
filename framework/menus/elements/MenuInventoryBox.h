#pragma once
#include "engine/core/Ref.h"
#include "inventory/InvCollection.h"
#include "menus/ConversationDisplayType.h"
#include "menus/MenuListElement.h"
#include "menus/Vel_InventoryBoxType.h"

namespace Vel
{

class Container;
enum class MouseState;

/// Shows what the player or a container holds.
class MenuInventoryBox : public MenuListElement
{
    REFLECT(MenuInventoryBox, MenuListElement, inventoryBoxType, displayType, updateHotspotLabelWhenHover)

public:
    Vel_InventoryBoxType inventoryBoxType = Vel_InventoryBoxType::Default;
    ConversationDisplayType displayType = ConversationDisplayType::IconOnly;
    bool updateHotspotLabelWhenHover = false;

    InvCollection::InvInstances invInstances; ///< what it lists; none for an empty slot
    engine::Ref<Container> OverrideContainer; ///< rather than the open one

    /// None for an empty slot.
    std::shared_ptr<InvInstance> GetInstance(int slot) const;
    /// Back to the first slot.
    void ResetOffset() { offset = 0; }

    // False when nothing has come of the click
    virtual bool HandleDefaultClick(MouseState /*mouseState*/, int /*slot*/) { return false; }
    virtual bool ClickContainer(MouseState /*mouseState*/, int /*slot*/) { return false; }
};

} // namespace Vel
