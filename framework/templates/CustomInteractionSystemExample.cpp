/*
 * Draws a panel with which the player steps through hotspots and inventory items and runs their
 * interactions. OnStarted gathers the hotspots and warns about settings that don't suit this.
 * OnGui then draws the two halves, and their buttons act at once. The chosen hotspot is kept here
 * and passed on to PlayerInteraction, while the chosen item is kept by RuntimeInventory alone.
 * Both halves meet in using the selected item on the selected hotspot.
 */
#include "templates/CustomInteractionSystemExample.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "interaction/hotspots/Hotspot.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "persistence/Options.h"

REGISTER_TYPE(Vel::CustomInteractionSystemExample)

namespace Vel
{

void CustomInteractionSystemExample::OnStarted()
{
    // Gathered once, so hotspots that are added to the scene later don't appear in the panel.
    for (Hotspot* hotspot : engine::scenes.FindAll<Hotspot>())
        sceneHotspots.push_back(hotspot);

    const SettingsManager& settings = *KickStarter::settingsManager();
    // Both checks only warn; the settings stay as they are and the panel still works with them.
    if (settings.interactionMethod != Vel_InteractionMethod::CustomScript)
    {
        VelDebug::LogWarning("This script works best when the Settings Manager's 'Interaction method' field is set to "
                             "'Custom Script'.");
    }
    if (settings.inventoryDisableLeft)
    {
        VelDebug::LogWarning("This script works best when the Settings Manager's 'Left-click deselects active item?' "
                             "field is unchecked.");
    }
}

void CustomInteractionSystemExample::OnGui()
{
    // Outside normal play, nothing is drawn and so no button can be pressed.
    if (KickStarter::stateHandler()->gameState() != GameState::Normal) return;

    const auto width = static_cast<float>(VelScreen::width()), height = static_cast<float>(VelScreen::height());
    // The left 30% of the screen, below the top fifth: at 1000 by 500 it starts at y = 100 and is
    // 300 wide and 400 high.
    engine::gui.Area({0, 0.2f * height, 0.3f * width, 0.8f * height},
                     [this]
                     {
                         // The skin's button style serves as the background for both columns.
                         const engine::GuiStyle panel = engine::gui.GetSkin().button;
                         engine::gui.Column([this] { ShowHotspotGUI(); }, &panel);
                         engine::gui.Space(10);
                         engine::gui.Column([this] { ShowInventoryGUI(); }, &panel);
                     });
}

// --- Hotspots ---

void CustomInteractionSystemExample::ShowHotspotGUI()
{
    engine::gui.Label("Hotspots: " + std::to_string(sceneHotspots.size()) + " found");
    if (engine::gui.Button("Select next")) SetNextHotspot();
    if (!selectedHotspot) return;

    engine::gui.Label("Selected Hotspot: " + selectedHotspot->GetName(Options::GetLanguage()));
    // All three buttons are drawn before any result is acted on. Calling them inside the if chain
    // would leave out the later ones in the pass in which an earlier one is pressed.
    const bool isDeselected = engine::gui.Button("Deselect");
    const bool isUsed = engine::gui.Button("Use");
    const bool isExamined = engine::gui.Button("Examine");
    if (isDeselected) SelectHotspot(nullptr);
    else if (isUsed) selectedHotspot->RunUseInteraction(-1);
    else if (isExamined) selectedHotspot->RunExamineInteraction();
}

void CustomInteractionSystemExample::SetNextHotspot()
{
    hotspotIndex++;
    // With no hotspots the index goes to 1 and straight back to 0, which selects null below
    // without reading the empty list.
    if (hotspotIndex >= std::ssize(sceneHotspots)) hotspotIndex = 0;
    SelectHotspot(hotspotIndex == 0 ? nullptr : sceneHotspots[hotspotIndex].Get());
}

void CustomInteractionSystemExample::SelectHotspot(Hotspot* hotspot)
{
    selectedHotspot = hotspot;
    // The choice is kept here even if there is no PlayerInteraction to tell.
    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->SetActiveHotspot(hotspot);
}

// --- Items ---

void CustomInteractionSystemExample::ShowInventoryGUI()
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    engine::gui.Label("Inventory: " + std::to_string(inventory.localItems().size()) + " found");
    if (engine::gui.Button("Select next")) SetNextInventoryItem();

    // A copy of the pointer, so the lines below keep to the same instance even if an interaction
    // changes the inventory's selection.
    const auto selected = inventory.selectedInstance;
    if (!InvInstance::IsValid(selected.get())) return;

    engine::gui.Label("Selected item: " + selected->invItem->GetLabel(Options::GetLanguage()));
    const bool isDeselected = engine::gui.Button("Deselect");
    const bool isUsed = engine::gui.Button("Use");
    const bool isExamined = engine::gui.Button("Examine");
    // The button is drawn only while a hotspot is selected, as the chain below relies on when it
    // uses selectedHotspot.
    const bool isUsedOnHotspot = selectedHotspot && engine::gui.Button("Use on selected Hotspot");
    if (isDeselected) inventory.SetNull();
    else if (isUsed) selected->invItem->RunUseInteraction(-1);
    else if (isExamined) selected->Examine();
    else if (isUsedOnHotspot) selectedHotspot->RunInventoryInteraction(selected);
}

void CustomInteractionSystemExample::SetNextInventoryItem()
{
    RuntimeInventory& inventory = *KickStarter::runtimeInventory();
    const std::vector<InvItem*> items = inventory.localItems();
    // Also keeps the remainder below from dividing by zero.
    if (items.empty()) return;

    // With three items, presses from index 0 give 1, 2, 0. The list is fetched anew each time and
    // may have shrunk: index 4 with three items left gives 5 % 3 = 2, still in range.
    inventoryItemIndex = (inventoryItemIndex + 1) % static_cast<int>(items.size());
    inventory.SelectItem(std::make_shared<InvInstance>(items[inventoryItemIndex]->id, 1), SelectItemMode::Use);
}

} // namespace Vel
