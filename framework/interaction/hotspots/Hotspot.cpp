/*
 * Keeps track of whether an object can be used at the moment, and passes its selection on to its
 * highlight and icon. The answer for others is the object's layer: near, distant or deactivated.
 * Beside it, isOn remembers what was asked for by hand, so a camera limit can take the hotspot
 * away and bring it back without losing that. Manual calls, camera switches and the proximity
 * updates of each frame all change the layer through SetLayer. Turning off or disabling also makes
 * the player's interaction let go of the hotspot.
 */
#include "interaction/hotspots/Hotspot.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "characters/Player.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Layers.h"
#include "engine/scene/Lifecycle.h"
#include "engine/shapes/Collider.h"
#include "events/EventManager.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIconBase.h"
#include "interaction/hotspots/DetectHotspots.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/InteractiveBoundary.h"
#include "interaction/cursor/PlayerCursor.h"
#include "interaction/input/PlayerInput.h"
#include "interaction/hotspots/PlayerInteraction.h"
#include "inventory/InvInstance.h"
#include "inventory/InvItem.h"
#include "inventory/RuntimeInventory.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "navigation/Marker.h"

REGISTER_TYPE(Vel::Hotspot)

namespace Vel
{

Hotspot::Hotspot()
    : useButton(std::make_shared<Button>()),
      lookButton(std::make_shared<Button>()),
      unhandledUseButton(std::make_shared<Button>()),
      unhandledInvButton(std::make_shared<Button>())
{
}

void Hotspot::OnCreated()
{
    // Goes before FindFirstInteractionIndex, because it may add a button to the list that the
    // index refers to.
    UpgradeSelf();
    collider = GetComponent<engine::Collider>();
    if (!highlight) highlight = GetComponent<Highlight>();
    FindFirstInteractionIndex();

    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->hotspotIconGraphic) return;
    // The hotspot gets an icon of its own, so that Reset in Select and Flash is not called on the
    // one in the settings. Without a graphic it stays null, which both of them check.
    hotspotIcon = std::make_shared<CursorIconBase>();
    hotspotIcon->Copy(*settings->hotspotIconGraphic);
}

void Hotspot::UpgradeSelf()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->IsContextSensitive()) return;
    // Only a use button that somebody has filled in is moved to the list. A fresh one takes its
    // place, so the interaction is held in useButtons alone.
    if (!useButton || !useButton->IsButtonModified()) return;

    auto upgraded = std::make_shared<Button>();
    upgraded->CopyButton(*useButton);
    useButtons.push_back(std::move(upgraded));
    useButton = std::make_shared<Button>();
    provideUseInteraction = true;
    VelDebug::Log("Hotspot '" + GetName() +
                      "' has been temporarily upgraded - please view its Inspector when the game "
                      "ends and save the scene.",
                  this);
}

void Hotspot::OnEnabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
    Listen(EventManager::OnSwitchCamera, &Hotspot::OnSwitchCamera);
    Listen(EventManager::OnChangeLanguage, &Hotspot::OnChangeLanguage);

    // Both may have changed while it was hidden.
    cachedLabel.clear();
    if (const MainCamera* camera = KickStarter::mainCamera()) LimitToActiveCamera(camera->attachedCamera());
}

void Hotspot::OnStarted()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Register(this);
}

void Hotspot::OnDisabled()
{
    if (StateHandler* state = KickStarter::stateHandler()) state->Unregister(this);

    if (iconRenderer) engine::Destroy(&iconRenderer->Owner());
    LetPlayerGo();
}

/// The player may be on the way to it, and on a touch screen the last one that was tapped stays selected.
void Hotspot::LetPlayerGo()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    if (!interaction) return;

    if (interaction->GetHotspotMovingTo() == this) interaction->StopMovingToHotspot();
    if (interaction->GetActiveHotspot() == this) interaction->DeselectHotspot(true);
}

// --- On and off. The object's layer tells everybody else. ---

bool Hotspot::IsOnLayer(const std::string& layerName) const
{
    return engine::layers.GetName(Owner().layer) == layerName;
}

void Hotspot::SetLayer(const std::string& layerName)
{
    // A name that the project does not have leaves the object on its present layer, without a
    // message.
    if (const int layer = engine::layers.Find(layerName); layer >= 0) Owner().layer = layer;
}

void Hotspot::TurnOn(bool manualSet)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // The layer is set for both kinds of call, but isOn and orderCount change only by hand. As
    // tooFarAway is remembered, a distant hotspot comes back on the distant layer.
    SetLayer(tooFarAway ? settings->distantHotspotLayer : settings->hotspotLayer);
    if (!manualSet) return;

    ++orderCount;
    // The event is sent only when the state changes, whereas orderCount goes up with each manual
    // call, even a repeated one.
    if (!std::exchange(isOn, true)) EventManager::Call_OnTurnHotspot(this, true);
    // If another camera is active, this puts the hotspot back on the deactivated layer. isOn stays
    // true, so it appears once its own camera takes over.
    if (const MainCamera* camera = KickStarter::mainCamera()) LimitToActiveCamera(camera->attachedCamera());
}

void Hotspot::TurnOff(bool manualSet)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    SetLayer(settings->deactivatedLayer);
    // SetLayer ignores unknown names, so the layer is read back to find out whether the change
    // took place.
    if (!IsOnLayer(settings->deactivatedLayer))
    {
        VelDebug::LogWarning("Cannot turn off the Hotspot " + GetName() + ", because the project has no layer '" +
                                 settings->deactivatedLayer + "'.",
                             this);
    }
    if (manualSet)
    {
        ++orderCount;
        if (std::exchange(isOn, false)) EventManager::Call_OnTurnHotspot(this, false);

        const Player* player = KickStarter::player();
        if (player && player->hotspotDetector) player->hotspotDetector->ForceRemoveHotspot(this);
    }
    LetPlayerGo();
}

bool Hotspot::IsOn() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Stays true for a hotspot that only a camera limit has deactivated. It is false only when it
    // was turned off by hand and is on the deactivated layer.
    return isOn || !IsOnLayer(settings->deactivatedLayer);
}

void Hotspot::SetLimitToCamera(_Camera* camera)
{
    _limitToCamera = camera;
    if (const MainCamera* mainCamera = KickStarter::mainCamera()) LimitToActiveCamera(mainCamera->attachedCamera());
}

void Hotspot::LimitToActiveCamera(const _Camera* activeCamera)
{
    if (!_limitToCamera || !activeCamera) return;

    // The check of isOn keeps a camera switch from reviving what was turned off by hand. Both
    // calls pass false, so the manual state outlasts any number of switches.
    if (activeCamera == _limitToCamera && isOn) TurnOn(false);
    else TurnOff(false);
}

void Hotspot::OnSwitchCamera(_Camera* /*oldCamera*/, _Camera* newCamera, float /*transitionTime*/)
{
    LimitToActiveCamera(newCamera);
}

void Hotspot::PlaceOnHotspotLayer()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    // Moves only from the distant layer, so that a deactivated hotspot is not turned on by coming
    // near. PlaceOnDistantLayer keeps to the same rule.
    if (IsOnLayer(settings->distantHotspotLayer)) SetLayer(settings->hotspotLayer);
}

void Hotspot::PlaceOnDistantLayer()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (IsOnLayer(settings->hotspotLayer)) SetLayer(settings->distantHotspotLayer);
}

void Hotspot::UpdateProximity(const DetectHotspots* detectHotspots)
{
    if (!detectHotspots) return PlaceOnHotspotLayer();

    // Stored even while the hotspot is deactivated and its layer cannot move, because TurnOn
    // chooses the layer by it later.
    tooFarAway = !detectHotspots->IsHotspotInTrigger(this);
    if (tooFarAway) PlaceOnDistantLayer();
    else PlaceOnHotspotLayer();
}

void Hotspot::OnExitPlayerVicinityMode()
{
    if (!IsOn()) return;

    // Has to be cleared first, or TurnOn would choose the distant layer again.
    tooFarAway = false;
    TurnOn(false);
}

bool Hotspot::UpdateUnhandledVisibility()
{
    const RuntimeInventory* inventory = KickStarter::runtimeInventory();
    const InvItem* item = inventory->SelectedItem();
    const PlayerCursor* cursor = KickStarter::playerCursor();
    // While an item is selected, it alone decides and the verb of the cursor does not count. With
    // neither an item nor a cursor, the hotspot counts as unhandled.
    const bool isHandled =
        item ? HasEnabledInvInteraction(item->id) : cursor && HasEnabledUseInteraction(cursor->GetSelectedCursorID());

    if (isHandled) PlaceOnHotspotLayer();
    else PlaceOnDistantLayer();
    return isHandled;
}

bool Hotspot::PlayerIsWithinBoundary() const
{
    // The boundary restricts only when one is set and there is a player to test.
    return !interactiveBoundary || !KickStarter::player() || interactiveBoundary->PlayerIsPresent();
}

void Hotspot::SetProximity(bool isGameplay)
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const PlayerInput* input = KickStarter::playerInput();
    if (!highlight || !input) return;
    // IsOn is still true under a camera limit, so the layer is checked as well. A minimum of 0 is
    // the normal look.
    if (!isGameplay || !IsOn() || IsOnLayer(settings->deactivatedLayer)) return highlight->SetMinHighlight(0);

    const engine::Vector2 distance = engine::Vector2(GetIconScreenPosition()) - input->GetMousePosition();
    const engine::Rect screen = VelScreen::safeArea();
    const float diagonal = engine::Vector2(screen.width, screen.height).Length();
    // The nearer the pointer, the brighter. At 200 pixels, with a diagonal of 2000 and a factor of
    // 3, this gives 1 - 0.1 * 3 = 0.7. Beyond about 667 pixels it is negative, which
    // SetMinHighlight raises to 0.
    highlight->SetMinHighlight(1 - distance.Length() / diagonal * settings->highlightProximityFactor);
}

// --- Selection ---

void Hotspot::SetAsActive()
{
    if (PlayerInteraction* interaction = KickStarter::playerInteraction()) interaction->SetActiveHotspot(this);
}

void Hotspot::SetAsInactive()
{
    PlayerInteraction* interaction = KickStarter::playerInteraction();
    // Clears the selection only if it is this hotspot, so that another one's is left alone.
    if (interaction && interaction->GetActiveHotspot() == this) interaction->SetActiveHotspot(nullptr);
}

void Hotspot::Select()
{
    EventManager::Call_OnChangeHotspot(this, true);
    if (highlight && highlight->highlightWhenSelected) highlight->HighlightOn();
    if (hotspotIcon) hotspotIcon->Reset(true);
}

void Hotspot::Deselect()
{
    EventManager::Call_OnChangeHotspot(this, false);
    if (highlight && highlight->highlightWhenSelected) highlight->HighlightOff();
}

void Hotspot::DeselectInstant()
{
    EventManager::Call_OnChangeHotspot(this, false);
    // Unlike Deselect, this does not ask for highlightWhenSelected, so it also ends a highlight
    // that was started in another way.
    if (highlight) highlight->HighlightOffInstant();
}

void Hotspot::Flash()
{
    if (highlight)
    {
        const PlayerInteraction* interaction = KickStarter::playerInteraction();
        const bool isSelected = interaction && interaction->GetActiveHotspot() == this;
        // The selection already controls the highlight then, and a flash would end by fading it
        // out. The icon is not reset either.
        if (isSelected && highlight->highlightWhenSelected) return;

        highlight->Flash();
    }
    if (hotspotIcon) hotspotIcon->Reset(true);
}

} // namespace Vel
