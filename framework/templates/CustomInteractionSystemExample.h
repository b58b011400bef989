#pragma once
#include "engine/core/Ref.h"
#include "engine/scene/Component.h"
#include <vector>

namespace Vel
{

class Hotspot;

/// Shows how a game can have a way of its own to use hotspots and items: here, a panel of buttons.
class CustomInteractionSystemExample : public engine::Component
{
    REFLECT(CustomInteractionSystemExample, engine::Component)

public:
    void SetNextHotspot();
    void SetNextInventoryItem();

protected:
    void OnStarted() override;
    void OnGui() override;

private:
    std::vector<engine::Ref<Hotspot>> sceneHotspots;
    engine::Ref<Hotspot> selectedHotspot;
    int hotspotIndex = 0;
    int inventoryItemIndex = 0;

    void ShowHotspotGUI();
    void ShowInventoryGUI();
    void SelectHotspot(Hotspot* hotspot);
};

} // namespace Vel
