#pragma once
#include "engine/scene/Component.h"

namespace Vel
{
class Button;
class Hotspot;
} // namespace Vel

namespace Vel::Templates::NineVerbs
{

/// Chooses the verb for walking while the player points at something that has an interaction for it, unless another
/// verb or an item is chosen.
class AutoWalkTo : public engine::Component
{
    REFLECT(AutoWalkTo, engine::Component, walkToIconID)

public:
    int walkToIconID = 9; ///< the verb

protected:
    void OnEnabled() override;

private:
    void OnHotspotSelect(Hotspot* hotspot);
    void OnHotspotDeselect(Hotspot* hotspot);
    void OnHotspotInteract(Hotspot* hotspot, Button* button);
    bool HotspotHasWalkToInteraction(const Hotspot* hotspot) const;
};

} // namespace Vel::Templates::NineVerbs
