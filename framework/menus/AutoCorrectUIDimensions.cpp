/*
 * Fits a menu's canvas to the playable part of the screen by moving the anchors of one transform
 * and adapting the reference resolution of the canvas scaler. OnCreated records the scaler's
 * original resolution, from which later passes start. OnEnabled then arranges a first pass and one
 * for each change that EventManager reports.
 */
#include "menus/AutoCorrectUIDimensions.h"
#include "camera/MainCamera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasScaler.h"
#include "engine/canvas/RectTransform.h"
#include "engine/reflect/Register.h"
#include "events/EventManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/Menu.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::AutoCorrectUIDimensions)

namespace Vel
{

void AutoCorrectUIDimensions::OnCreated()
{
    canvasScaler = GetComponent<engine::CanvasScaler>();
    if (canvasScaler) originalReferenceResolution = canvasScaler->referenceResolution;
    else if (updateScale)
    {
        VelDebug::LogWarning("The AutoCorrectUIDimensions component on '" + GetName() +
                                 "' must be on the root canvas object, which has a CanvasScaler component.",
                             this);
    }
}

void AutoCorrectUIDimensions::OnEnabled()
{
    Listen(EventManager::OnUpdatePlayableScreenArea, &AutoCorrectUIDimensions::OnUpdatePlayableScreenArea);
    // The first pass waits for the end of the frame and does not depend on the event.
    StartRoutine(UpdateAfterFrame());
}

engine::Routine AutoCorrectUIDimensions::UpdateAfterFrame()
{
    co_await engine::EndOfFrame();
    OnUpdatePlayableScreenArea();
}

void AutoCorrectUIDimensions::OnUpdatePlayableScreenArea()
{
    const MainCamera* camera = KickStarter::mainCamera();
    if (!camera) return;

    // Looked up only while nothing is assigned; what is found is kept for later passes.
    if (!transformToControl && KickStarter::playerMenus())
    {
        const Menu* menu = KickStarter::playerMenus()->GetMenuWithCanvas(GetComponent<engine::Canvas>());
        if (menu) transformToControl = menu->GetRectTransform();
    }
    const engine::Rect area = camera->GetPlayableScreenArea(true, false);
    if (updatePosition && transformToControl)
    {
        // With an area that starts at 0.1 and is 0.8 wide, an anchor of 0.25 lands at 0.1 + 0.25 *
        // 0.8 = 0.3.
        transformToControl->SetAnchors(area.Position() + minAnchorPoint * area.Size(),
                                       area.Position() + maxAnchorPoint * area.Size());
    }
    else if (updatePosition)
    {
        VelDebug::LogWarning("Cannot find which Transform to reposition with the AutoCorrectUIDimensions component - "
                             "either assign the Transform To Control field, or link the Canvas to a Menu with a "
                             "RectTransform boundary.",
                             this);
    }
    if (updateScale && canvasScaler)
    {
        // Divides the original and not the current value, so repeated passes do not add up: 1920
        // over a width of 0.8 gives 2400 each time.
        canvasScaler->referenceResolution = {originalReferenceResolution.x / area.width,
                                             originalReferenceResolution.y / area.height};
    }
}

} // namespace Vel
