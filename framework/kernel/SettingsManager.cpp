/*
 * Turns the fields that a designer has set into answers about how the game behaves, since one
 * setting can cancel or bend another. IsTouchDirect, CanSelectItems and SelectInteractionMethod
 * are the base on which further interaction queries build, so a change in one of them spreads to
 * clicking, dragging and giving items. The movement method can be swapped for the session and put
 * back. Two getters write to their fields: AspectRatioEnforcement carries an old flag over, and
 * SavePrefix fills in a missing name.
 */
#include "kernel/SettingsManager.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "characters/PlayerTemplate.h"
#include "characters/Surface.h"
#include "engine/app/Application.h"
#include "engine/core/Text.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "events/EventBase.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/input/ActiveInput.h"
#include "inventory/InvVar.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "scripting/Records.h"
#include "sound/MusicStorage.h"

REGISTER_TYPE(Vel::SettingsManager)

namespace Vel
{

SettingsManager::SettingsManager() : hotspotIconGraphic(std::make_shared<CursorIconBase>()) {}

bool SettingsManager::IsTouchDirect() const
{
    // First person ignores offsetTouchCursor, so touch is direct there in either case. With
    // PointAndClick and the offset on, a touch screen is not direct.
    return IsTouchScreen() && (!offsetTouchCursor || movementMethod == MovementMethod::FirstPerson);
}

// --- Interaction ---

Vel::SeeInteractions SettingsManager::SeeInteractions() const
{
    return IsTouchDirect() ? Vel::SeeInteractions::ClickOnHotspot : seeInteractions;
}

bool SettingsManager::CanUseCursor() const
{
    return !IsTouchDirect();
}

bool SettingsManager::CanSelectItems(bool showError) const
{
    // Items are out of reach only if both hold: a cursor that cycles through a hotspot's
    // interactions, and inventory items in that cycle. The designer's choice counts here, not
    // SelectInteractionMethod(), so a touch screen doesn't change the answer.
    if (!IsSetToGoThroughCursors() || !cycleInventoryCursors) return true;

    if (showError)
    {
        VelDebug::LogWarning("Inventory items cannot be selected with this combination of settings - they are included "
                             "in Interaction cycles instead.");
    }
    return false;
}

Vel::RightClickInventory SettingsManager::RightClickInventory() const
{
    // Looks at the stored drag setting, so a right click does nothing as soon as dragging is asked
    // for, even where InventoryDragDrop() says no.
    if (!CanSelectItems(false) || inventoryDragDrop) return Vel::RightClickInventory::DoesNothing;

    const bool hasMultiple = !IsContextSensitive() && inventoryInteractions != Vel::InventoryInteractions::Single;
    if (!hasMultiple) return rightClickInventory;

    const SettingsManager* active = KickStarter::settingsManager();
    const bool cyclesItems = active->cycleInventoryCursors && active->ChoosesVerbFirst();
    // With several interactions per item, ChooseInteractionThenHotspot and cycleInventoryCursors
    // together pass over the designer's setting; the same method without the cycling lets it
    // count.
    const bool isTaken = interactionMethod == Vel_InteractionMethod::CustomScript || cyclesItems;
    return isTaken ? Vel::RightClickInventory::DoesNothing : rightClickInventory;
}

SelectInteractions SettingsManager::SelectInteractionMethod() const
{
    const bool isChoosing = ChoosesHotspotFirst();
    return isChoosing && !IsTouchScreen() ? selectInteractions : SelectInteractions::ClickingMenu;
}

Vel::InventoryInteractions SettingsManager::InventoryInteractions() const
{
    const bool hasVerbs = !IsContextSensitive();
    return hasVerbs ? inventoryInteractions : Vel::InventoryInteractions::Single;
}

bool SettingsManager::InventoryDragDrop() const
{
    if (!CanSelectItems(false)) return false;

    if (ChoosesVerbFirst() && cycleInventoryCursors) return false;

    const SelectInteractions selection = SelectInteractionMethod();
    // CanSelectItems has already turned away this cursor mode with items in the cycle; here it is
    // turned away for items outside the cycle too.
    if (selection == SelectInteractions::CyclingCursorAndClickingHotspot) return false;

    const bool isCyclingMenu = selection == SelectInteractions::CyclingMenuAndClickingHotspot;
    if (isCyclingMenu && inventoryInteractions == Vel::InventoryInteractions::Multiple) return false;

    return inventoryDragDrop;
}

bool SettingsManager::AutoDisableUnhandledHotspots() const
{
    return CanSelectItems(false) && autoDisableUnhandledHotspots;
}

bool SettingsManager::CanGiveItems() const
{
    return !IsContextSensitive() && CanSelectItems(false);
}

bool SettingsManager::CanClickOffInteractionMenu() const
{
    return cancelInteractions == CancelInteractions::ClickOffMenu || IsTouchDirect();
}

bool SettingsManager::MouseOverForInteractionMenu() const
{
    return seeInteractions == Vel::SeeInteractions::CursorOverHotspot && !IsTouchDirect();
}

bool SettingsManager::CanDragCursor() const
{
    return IsTouchScreen() && !IsTouchDirect();
}

bool SettingsManager::ShowHoverInteractionInHotspotLabel() const
{
    return ChoosesVerbFirst() && showHoverInteractionInHotspotLabel;
}

bool SettingsManager::ReleaseClickInteractions() const
{
    // On a touch screen the setting counts under every interaction method; with other input it
    // needs a menu that is opened from a hotspot and clicked.
    if (IsTouchScreen()) return clickUpInteractions;

    return ChoosesHotspotFirst() && selectInteractions == SelectInteractions::ClickingMenu && clickUpInteractions;
}

// --- Movement ---

void SettingsManager::ChangeMovement(MovementMethod method)
{
    // Only the first change keeps the old method: from PointAndClick to Direct and then to Drag,
    // the stored one is still PointAndClick.
    if (!designedMovement) designedMovement = movementMethod;
    movementMethod = method;
}

void SettingsManager::ReturnToDesignedMovement()
{
    // Emptying the store makes a second call do nothing and lets the next ChangeMovement record
    // anew.
    if (designedMovement) movementMethod = *std::exchange(designedMovement, std::nullopt);
}

bool SettingsManager::PlayerCanReverse() const
{
    const bool isTank =
        movementMethod == MovementMethod::Direct && directMovementType == DirectMovementType::TankControls;
    return isTank || movementMethod == MovementMethod::FirstPerson;
}

bool SettingsManager::IsFirstPersonDragRotation() const
{
    return movementMethod == MovementMethod::FirstPerson && IsTouchScreen() &&
           firstPersonTouchScreen == FirstPersonTouchScreen::TouchControlsTurningOnly;
}

bool SettingsManager::IsFirstPersonDragMovement() const
{
    return movementMethod == MovementMethod::FirstPerson && IsTouchScreen() &&
           firstPersonTouchScreen == FirstPersonTouchScreen::OneTouchToMoveAndTurn;
}

bool SettingsManager::IsFirstPersonDragComplex() const
{
    return movementMethod == MovementMethod::FirstPerson && IsTouchScreen() &&
           firstPersonTouchScreen == FirstPersonTouchScreen::OneTouchToTurnAndTwoTouchesToMove;
}

bool SettingsManager::CanDragPlayer()
{
    const SettingsManager* settings = KickStarter::settingsManager();

    switch (settings->movementMethod)
    {
    case MovementMethod::Drag:
    case MovementMethod::StraightToCursor: return true;
    case MovementMethod::PointAndClick:
    case MovementMethod::None: return false;
    case MovementMethod::Direct:
    case MovementMethod::FirstPerson: return settings->IsTouchScreen();
    }
    return false;
}

bool SettingsManager::IsInFirstPerson() const
{
    if (movementMethod == MovementMethod::FirstPerson) return true;

    Player* player = KickStarter::player();
    // Another movement method still counts as first person while the main camera is attached to
    // the player's own first-person camera; the transforms are compared by address.
    const engine::Transform* view = player ? player->FirstPersonCamera() : nullptr;
    const MainCamera* mainCamera = KickStarter::mainCamera();
    const _Camera* attached = mainCamera ? mainCamera->attachedCamera() : nullptr;
    return view && attached && &attached->GetTransform() == view;
}

float SettingsManager::GetDestinationThreshold(float offset) const
{
    // With an offset of 0.1 and the accuracy at 0.8 this gives 0.3; full accuracy leaves the bare
    // offset.
    return offset + 1 - destinationAccuracy;
}

// --- Screen, scenes and saves ---

bool SettingsManager::IsInLoadingScene() const
{
    const engine::Scene* scene = engine::scenes.GetActive();
    return scene && IsLoadingScene(*scene);
}

bool SettingsManager::IsLoadingScene(const engine::Scene& scene) const
{
    if (!useLoadingScreen) return false;

    return loadingSceneIs == ChooseSceneBy::Number ? scene.GetBuildIndex() == loadingScene
                                                   : scene.name == loadingSceneName;
}

Vel::AspectRatioEnforcement SettingsManager::AspectRatioEnforcement()
{
    if (forceAspectRatio)
    {
        // Clearing the old flag makes the carry-over happen once; otherwise it would overwrite
        // each later choice with Fixed.
        forceAspectRatio = false;
        aspectRatioEnforcement = Vel::AspectRatioEnforcement::Fixed;
    }
    return aspectRatioEnforcement;
}

float SettingsManager::AspectRatio()
{
    return AspectRatioEnforcement() == Vel::AspectRatioEnforcement::NoneEnforced ? -1 : wantedAspectRatio;
}

const std::string& SettingsManager::SavePrefix()
{
    const engine::Application* application = engine::Application::GetCurrent();
    // A name once found is kept in the field, so the path is split only while the field is empty.
    // Without a current application the empty name is returned and the next call tries again.
    if (saveFileName.empty() && application)
    {
        const std::vector<std::string> folders = engine::Split(application->GetDataPath(), "/");
        // Takes the folder that holds the last one: Games/Demo/Data gives Demo.
        saveFileName = folders[folders.size() - 2];
    }
    return saveFileName;
}

// --- Records by ID ---

ActiveInput* SettingsManager::GetActiveInput(int ID) const
{
    return FindRecord(activeInputs, &ActiveInput::ID, ID);
}

Surface* SettingsManager::GetSurface(int ID) const
{
    return FindRecord(surfaces, &Surface::ID, ID);
}

Surface* SettingsManager::GetSurface(const std::string& label) const
{
    if (Surface* named = FindRecord(surfaces, &Surface::label, label)) return named;

    for (const auto& surface : surfaces)
    {
        const bool isUnnamed = surface && surface->label.empty();
        // A surface without a label answers to its number, as in Surface3 for ID 3; one that
        // really bears that label has been found before.
        if (isUnnamed && label == "Surface" + std::to_string(surface->ID)) return surface.get();
    }
    return nullptr;
}

int SettingsManager::GetNextAvailableEventID() const
{
    std::vector<int> usedIDs;
    for (const auto& event : events)
    {
        // Empty entries have no ID and are passed over.
        if (event) usedIDs.push_back(event->ID());
    }
    return FindFreeID(usedIDs);
}

} // namespace Vel
