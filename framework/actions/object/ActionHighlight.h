/*
 * Declares the step that makes a scene object or an inventory item glow. One field picks the kind
 * of target and another the effect, and each kind has a private helper that carries it out.
 */
#pragma once
#include "inventory/HighlightType.h"
#include "scripting/Action.h"

namespace Vel
{

class Highlight;

class ActionHighlight : public Action
{
public:
    // Decides which of highlightObject and invID is used, and how parameterID is read.
    enum class WhatToHighlight
    {
        SceneObject,
        InventoryItem
    };

private:
    REFLECT(ActionHighlight, Action, whatToHighlight, highlightObject, constantID, parameterID, invID, highlightType,
            isInstant)
    STEP(Object, "Highlight",
         "Gives a glow effect to any mesh object with the Highlight script component attached to it. Can also be used "
         "to make Inventory items glow, making it useful for tutorial sections.")

public:
    WhatToHighlight whatToHighlight = WhatToHighlight::SceneObject;
    engine::Ref<Highlight> highlightObject;
    int constantID = 0;
    int parameterID = -1; ///< names the object or the item
    int invID = 0;
    HighlightType highlightType = HighlightType::Enable;
    // Has no effect on PulseOnce and PulseContinually.
    bool isInstant = false; ///< without a fade

    static std::shared_ptr<ActionHighlight> CreateNew_SceneObject(Highlight* highlightObject,
                                                                  HighlightType highlightType, bool isInstant = false);
    // Sets the target kind as well, so the item ID is what counts and highlightObject stays empty.
    static std::shared_ptr<ActionHighlight> CreateNew_InventoryItem(int itemID, HighlightType highlightType,
                                                                    bool isInstant = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    // Filled in for scene objects only; items are reached by invID through the inventory.
    engine::Ref<Highlight> runtimeHighlightObject;

    // Does nothing if no Highlight was found.
    void HighlightObject() const;
    void HighlightItem() const;
};
ENUM_NAMES(ActionHighlight::WhatToHighlight, SceneObject, InventoryItem)

} // namespace Vel
