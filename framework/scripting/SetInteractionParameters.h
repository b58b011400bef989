#pragma once
#include "engine/core/Ref.h"
#include "scripting/SetParametersBase.h"

namespace Vel
{

class Button;
class Hotspot;

/// Gives its values to the list that a hotspot's interaction is about to run.
class SetInteractionParameters : public SetParametersBase
{
public:
    enum class InteractionType
    {
        Use,
        Examine,
        Inventory,
        UnhandledInventory
    };

private:
    REFLECT(SetInteractionParameters, SetParametersBase, hotspot, interactionType, buttonIndex)

public:
    engine::Ref<Hotspot> hotspot;
    InteractionType interactionType = InteractionType::Use;
    int buttonIndex = 0; ///< among the hotspot's interactions of this type

protected:
    void OnEnabled() override;

private:
    void OnHotspotInteract(Hotspot* changedHotspot, Button* button);
    bool IsMeant(const Button* button) const;
};
ENUM_NAMES(SetInteractionParameters::InteractionType, Use, Examine, Inventory, UnhandledInventory)

} // namespace Vel
