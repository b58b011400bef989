/*
 * Ties a menu to the canvas that shows it: finds or instantiates the canvas, looks up the parts
 * that the menu needs and switches the canvas on and off. `LoadEngineUI` runs `FindCanvas`,
 * `EnableUI` and `FindCanvasParts` in that order and then lets the elements link their own
 * controls. Where templates are loaded by name, `AwaitCanvas` holds the menu back and
 * `ComeWhenLoaded` takes the same path later. `runtimeCanvas` is the shared state, and without it
 * there is nothing to show or hide.
 */
#include "engine/animation/Animator.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Background.h"
#include "engine/graphics/Camera.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/MenuElement.h"
#include "menus/MenuManager.h"
#include "menus/PlayerMenus.h"
#include "persistence/ConstantID.h"
#include <utility>

namespace Vel
{

engine::Canvas* Menu::FindCanvas() const
{
    // Looked up anew on each call, while a canvas made from a template is made once and then found
    // in `runtimeCanvas`.
    if (menuSource == MenuSource::EngineUiInScene) return ConstantID::GetComponent<engine::Canvas>(canvasID);
    if (runtimeCanvas) return runtimeCanvas;

    const MenuManager* manager = KickStarter::menuManager();
    const engine::SceneObject* original = canvas ? &canvas->Owner() : nullptr;
    // With a name set, the loaded template replaces the linked one, even when the load yields
    // nothing.
    if (manager->useAddressables && !canvasAssetKey.empty()) original = engine::resources.LoadTemplate(canvasAssetKey);
    if (!original) return nullptr;

    engine::SceneObject& object = engine::scenes.Instantiate(*original);
    object.name = original->name;
    engine::scenes.KeepAcrossLoads(object);
    return object.GetComponent<engine::Canvas>();
}

/// True while the pictures of a canvas that is loaded by its name are on their way. The menu comes when they are there.
bool Menu::AwaitCanvas(bool doFade)
{
    const bool isByName = KickStarter::menuManager()->useAddressables && !canvasAssetKey.empty();
    // A wait that is already under way answers true here, so that a second call starts no second
    // routine.
    if (!isByName || awaitingAddressable > 0) return isByName;

    engine::resources.LoadTemplate(canvasAssetKey);
    // Counted after the load has been asked for, so that the reads it has started are among those
    // waited for. When none is open, the menu can come at once.
    const std::uint64_t lastRead = engine::background.GetCount();
    if (engine::background.CountOpen(lastRead) == 0) return false;

    awaitingAddressable = doFade ? 2 : 1;
    KickStarter::playerMenus()->StartRoutine(ComeWhenLoaded(lastRead));
    return true;
}

engine::Routine Menu::ComeWhenLoaded(std::uint64_t lastRead)
{
    // The menu may be gone when the routine resumes, so a `Ref` is asked before any member is
    // touched.
    const engine::Ref<Menu> self = this;
    co_await engine::Until([=] { return engine::background.CountOpen(lastRead) == 0; });
    if (!self || awaitingAddressable == 0) co_return;

    // Cleared before `TurnOn`, because `AwaitCanvas` reports a wait for as long as the number is
    // above 0.
    const bool doFade = std::exchange(awaitingAddressable, 0) == 2;
    LoadEngineUI(true);
    if (runtimeCanvas) TurnOn(doFade);
}

void Menu::LoadEngineUI(bool addEventListeners)
{
    if (!IsEngineUI()) return;

    // When the search finds nothing, a canvas from an earlier load stays in use.
    if (engine::Canvas* found = FindCanvas()) runtimeCanvas = found;
    if (!runtimeCanvas)
    {
        return VelDebug::LogWarning("The menu '" + title + "' has its source set to " +
                                        std::string(engine::NameOf(menuSource)) +
                                        ", but no linked canvas can be found!",
                                    this);
    }
    EnableUI();
    FindCanvasParts();

    // Elements add their listeners once for each canvas. Loading the same canvas again passes
    // false, since a second set would make one click count twice; another canvas passes true.
    const bool areNewListeners = addEventListeners && heardCanvas != runtimeCanvas;
    if (areNewListeners) heardCanvas = runtimeCanvas;
    for (const auto& element : elements)
        element->LoadEngineUI(this, runtimeCanvas, areNewListeners);

    if (isLocked && fadeSpeed > 0 && canvasGroup) canvasGroup->alpha = 0;
    // `EnableUI` has switched the canvas on for the linking, so a menu that is off has to be
    // hidden again. Copies are left on.
    if (!isDuplicate && !isEnabled) DisableUI();
}

void Menu::FindCanvasParts()
{
    // A canvas that is not an overlay is drawn through a camera, so one without its own gets the
    // main camera.
    if (runtimeCanvas->mode != engine::CanvasMode::Overlay && !runtimeCanvas->camera)
        runtimeCanvas->camera = KickStarter::CameraMain();

    const engine::SceneObject* boundary = MenuElement::FindOnCanvas(runtimeCanvas, rectTransformID);
    rectTransform = boundary ? boundary->GetComponent<engine::RectTransform>() : nullptr;
    // This only warns: the canvas's own rectangle is still used as the boundary.
    if (boundary == &runtimeCanvas->Owner())
    {
        VelDebug::LogWarning("The menu '" + title +
                                 "' uses its Canvas for its RectTransform boundary. The RectTransform boundary should "
                                 "instead be a child object of the Canvas.",
                             runtimeCanvas);
    }
    canvasGroup = runtimeCanvas->GetComponent<engine::CanvasGroup>();
    canvasAnimator = runtimeCanvas->GetComponent<engine::Animator>();
    if (canvasAnimator && uiTransitionType == UITransition::CustomAnimationStates) canvasAnimator->usesRealTime = true;
    if (uiTransitionType == UITransition::CanvasGroupFade && !canvasGroup)
    {
        VelDebug::LogWarning("The canvas of the menu '" + title +
                                 "' has no CanvasGroup component, so the menu cannot fade.",
                             runtimeCanvas);
    }
}

void Menu::EnableUI()
{
    if (!runtimeCanvas) return;

    runtimeCanvas->Owner().SetActive(true);
    runtimeCanvas->SetEnabled(true);
}

void Menu::DisableUI()
{
    // A canvas hidden for a screenshot is inactive already, yet still has to be deselected and
    // perhaps destroyed below. Clearing the mark also keeps `PostScreenshotBackup` from bringing
    // back a menu that was turned off meanwhile.
    const bool isHidden = std::exchange(isDisabledForScreenshot, false);
    if (!runtimeCanvas || !(runtimeCanvas->Owner().IsActiveSelf() || isHidden)) return;

    PlayerMenus* menus = KickStarter::playerMenus();
    // The selection is released while the canvas is still active. Another is looked for only if
    // this menu held it, and only once its objects are hidden.
    const bool wasSelected = menus->DeselectEventSystemMenu(this);
    runtimeCanvas->Owner().SetActive(false);
    if (wasSelected) menus->FindFirstSelectedElement(this);

    if (!deleteUIWhenTurnOff) return;

    engine::Destroy(&runtimeCanvas->Owner());
    menus->UnregisterCustomMenu(this, false);
}

void Menu::ClearParent()
{
    if (!runtimeCanvas || menuSource != MenuSource::EngineUiTemplate || GetsDuplicated()) return;

    // Only a canvas directly under the object named "_UI" is moved; under another parent it stays
    // where it is.
    const engine::SceneObject* parent = runtimeCanvas->Owner().GetParent();
    if (parent && parent->name == "_UI") engine::scenes.KeepAcrossLoads(runtimeCanvas->Owner());
}

void Menu::UpdateInteractability()
{
    if (!IsEngineUI()) return;

    const bool isClickable = IsClickable();
    for (const auto& element : elements)
        element->SetUIInteractableState(isClickable);
}

void Menu::PreScreenshotBackup()
{
    // A canvas that is inactive already gets no mark, so that `PostScreenshotBackup` shows again
    // only what was hidden here.
    if (!hideDuringSaveScreenshots || !runtimeCanvas || !runtimeCanvas->Owner().IsActiveSelf()) return;

    runtimeCanvas->Owner().SetActive(false);
    isDisabledForScreenshot = true;
}

void Menu::PostScreenshotBackup()
{
    if (isDisabledForScreenshot && runtimeCanvas) runtimeCanvas->Owner().SetActive(true);
    isDisabledForScreenshot = false;
}

} // namespace Vel
