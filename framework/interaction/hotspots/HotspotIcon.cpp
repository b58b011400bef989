/*
 * Places, fades and draws the icon that marks a hotspot. CanDisplayHotspotIcon() decides whether
 * it may be seen and works out iconAlpha on the way; DrawHotspotIcon() then reads that value, so
 * the first has to run before the second for a fade to move on. Drawing goes either through the
 * GUI or through a sprite object that stays in the scene. Both take their picture from
 * GetShownIcon() and their place from GetIconPosition().
 */
#include "camera/MainCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/gui/Gui.h"
#include "engine/math/Bounds.h"
#include "engine/scene/Scenes.h"
#include "engine/shapes/Collider.h"
#include "interaction/hotspots/Button.h"
#include "interaction/cursor/CursorIcon.h"
#include "interaction/cursor/CursorManager.h"
#include "interaction/hotspots/Highlight.h"
#include "interaction/hotspots/Hotspot.h"
#include "kernel/EngineVersionHandler.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"

namespace Vel
{

// --- Places ---

engine::Vector3 Hotspot::GetIconPosition(bool inLocalSpace) const
{
    // The argument names the override the icon does not listen to: a centrePoint kept for facing
    // is passed over, and the collider's centre serves instead.
    return GetCentre(CentrePointOverrides::FacingPositionOnly, inLocalSpace);
}

engine::Vector3 Hotspot::GetFacingPosition(bool inLocalSpace) const
{
    return GetCentre(CentrePointOverrides::IconPositionOnly, inLocalSpace);
}

// Tries centrePoint first, then the collider's centre, then the hotspot's own position. The local
// result is a plain difference along the world's axes, with rotation and scale left in: a hotspot
// at (2, 0, 0) with its centre at (2, 1, 0) gives (0, 1, 0).
engine::Vector3 Hotspot::GetCentre(CentrePointOverrides exception, bool inLocalSpace) const
{
    const engine::Vector3 position = GetTransform().GetPosition();
    engine::Vector3 centre = position;
    if (centrePoint && centrePointOverrides != exception) centre = centrePoint->GetPosition();
    else if (collider) centre = collider->GetBounds().center;
    return inLocalSpace ? centre - position : centre;
}

engine::Vector3 Hotspot::GetIconScreenPosition() const
{
    const engine::Camera* camera = KickStarter::CameraMain();
    return camera ? camera->WorldToScreen(GetIconPosition()) : engine::Vector3();
}

// --- What the icon shows ---

CursorIcon* Hotspot::GetMainIcon()
{
    // Made on first need and then kept. While no icon is found mainIcon stays null, so the next
    // call tries again and callers must expect null.
    if (!mainIcon) GenerateMainIcon();
    return mainIcon.get();
}

void Hotspot::GenerateMainIcon()
{
    const CursorManager* cursorManager = KickStarter::cursorManager();

    // A runnable examine button wins over the use buttons; -1 stands for no verb yet.
    int verb = HasContextLook() ? lookButton->iconID : -1;
    if (verb < 0 && provideUseInteraction)
    {
        verb = GetFirstUseIcon();
        // The single useButton counts only when nothing in useButtons can run.
        if (!GetFirstUseButton() && useButton && !useButton->isDisabled) verb = useButton->iconID;
    }
    const CursorIcon* icon = verb >= 0 ? cursorManager->GetCursorIconFromID(verb) : nullptr;
    if (!icon) return;

    mainIcon = std::make_shared<CursorIcon>();
    mainIcon->Copy(*icon, true);
}

CursorIconBase* Hotspot::GetShownIcon()
{
    return KickStarter::settingsManager()->hotspotIcon == HotspotIcon::Texture ? hotspotIcon.get() : GetMainIcon();
}

void Hotspot::SetIconVisibility(bool makeVisible, float speed)
{
    // GetWantedIconAlpha() reads both values in ViaScriptOnly mode, where a speed of 0 or less
    // switches the icon at once instead of fading it.
    manuallyShowIcon = makeVisible;
    manualShowIconSpeed = speed;
}

// --- How much of it is seen ---

bool Hotspot::CanDisplayHotspotIcon()
{
    const SettingsManager* settings = KickStarter::settingsManager();
    const StateHandler* state = KickStarter::stateHandler();

    if (IsOnLayer(settings->deactivatedLayer)) return HideIcon();
    // Has to come before IsBehindCamera() and IsIconOccluded(), which use the main camera without
    // testing it.
    if (!KickStarter::mainCamera()) return false;
    if (IsBehindCamera() || IsIconOccluded() || !state->IsInGameplay()) return HideIcon();

    const PlayerMenus* menus = KickStarter::playerMenus();
    const bool isUnderMenu = settings->hideIconUnderInteractionMenu && menus->interactionMenuIsOn;
    // An open menu fades the icon step by step instead of hiding it at once, so the answer is true
    // even while iconAlpha falls to 0.
    iconAlpha = isUnderMenu ? iconAlphaLerp.Update(iconAlpha, 0, 5) : GetWantedIconAlpha();
    return true;
}

bool Hotspot::HideIcon()
{
    iconAlpha = 0;
    return false;
}

bool Hotspot::IsBehindCamera() const
{
    const engine::Transform& camera = KickStarter::mainCamera()->GetTransform();
    // With the camera at the origin looking along (0, 0, 1), a hotspot at (0, 0, -3) gives -3 and
    // is behind; one exactly beside the camera gives 0 and is not.
    return Dot(camera.GetForward(), GetTransform().GetPosition() - camera.GetPosition()) < 0;
}

bool Hotspot::IsIconOccluded() const
{
    const SettingsManager* settings = KickStarter::settingsManager();
    if (!settings->occludeIcons || SceneSettings::CameraPerspective() == CameraPerspective::TwoD) return false;

    const engine::Vector3 origin = KickStarter::mainCamera()->GetTransform().GetPosition();
    const engine::Ray ray = {origin, (GetIconPosition() - origin).Normalized()};
    // The mask lets only objects on the hotspot layer hide an icon. The first hit decides: the
    // icon is free when that is the hotspot's own object or when nothing is hit.
    const std::vector<engine::BodyHit> hits = EngineVersionHandler::Perform3DRaycasts(
        ray, settings->hotspotRaycastLength, engine::layers.GetMask(settings->hotspotLayer));
    return !hits.empty() && &hits.front().collider->Owner() != &Owner();
}

float Hotspot::GetWantedIconAlpha()
{
    const HotspotIconDisplay display = KickStarter::settingsManager()->hotspotIconDisplay;
    switch (display)
    {
    case HotspotIconDisplay::Never: return 0;
    case HotspotIconDisplay::Always: return 1;
    case HotspotIconDisplay::ViaScriptOnly:
    {
        const float target = manuallyShowIcon ? 1 : 0;
        return manualShowIconSpeed <= 0 ? target : iconAlphaLerp.Update(iconAlpha, target, manualShowIconSpeed);
    }
    case HotspotIconDisplay::OnlyWhenHighlighting:
    case HotspotIconDisplay::OnlyWhenFlashing: break;
    }
    if (highlight)
    {
        return display == HotspotIconDisplay::OnlyWhenHighlighting ? highlight->GetHighlightAlpha()
                                                                   : highlight->GetFlashAlpha(iconAlpha);
    }
    VelDebug::LogWarning("Cannot display correct Hotspot Icon alpha on " + GetName() +
                             " because it has no associated Highlight object.",
                         this);
    return iconAlpha;
}

// --- Drawing ---

void Hotspot::DrawHotspotIcon(bool inWorldSpace)
{
    if (iconAlpha <= 0)
    {
        // The sprite object outlasts the frame, so its alpha must be lowered too, or the last
        // visible picture would remain.
        if (inWorldSpace && iconRenderer) iconRenderer->color.a = iconAlpha;
        return;
    }

    const engine::Vector2 place(GetIconScreenPosition());
    const MainCamera* camera = KickStarter::mainCamera();
    if (!camera || !camera->IsPointInCamera(place)) return;
    if (inWorldSpace) return DrawInScene();

    // A sprite left over from drawing in the scene would show the icon twice.
    if (iconRenderer) engine::Destroy(&iconRenderer->Owner());
    CursorIconBase* icon = GetShownIcon();
    if (!icon) return;

    // The GUI colour is shared with whatever is drawn next, so its alpha is put back after the
    // draw. The null test stands above so that no return falls between change and undoing.
    const float guiAlpha = std::exchange(engine::gui.color.a, iconAlpha);
    const PlayerMenus* menus = KickStarter::playerMenus();
    icon->Draw(place, !menus->isMouseOverInteractionMenu);
    engine::gui.color.a = guiAlpha;
}

void Hotspot::DrawInScene()
{
    // Scale, sorting layer and order are set only on creation; later changes to them do not reach
    // an existing renderer.
    if (!iconRenderer)
    {
        engine::SceneObject& object = engine::scenes.CreateObject(ToString() + " - icon");
        const float scale = KickStarter::settingsManager()->hotspotIconSize * 25;
        object.transform.SetLocalScale({scale, scale, scale});
        iconRenderer = &object.AddComponent<engine::SpriteRenderer>();
        if (!iconSortingLayer.empty()) iconRenderer->SetSortingLayer(iconSortingLayer);
        iconRenderer->order = iconSortingOrder;
    }

    CursorIconBase* icon = GetShownIcon();
    // Fetched at each draw so that an animated icon moves on; having no icon clears the sprite.
    iconRenderer->sprite = icon ? icon->GetAnimatedSprite(true) : nullptr;
    iconRenderer->color.a = iconAlpha;

    engine::Transform& transform = iconRenderer->GetTransform();
    const engine::Transform& camera = KickStarter::mainCamera()->GetTransform();
    transform.SetPosition(GetIconPosition());
    // Looking along the camera's forward direction, not towards the camera, keeps the icon
    // parallel to the picture plane wherever it stands.
    transform.LookAt(transform.GetPosition() + camera.GetForward(), camera.GetUp());
}

} // namespace Vel
