/*
 * Sets up a split screen or a box overlay on the main camera, or takes it away. The factory
 * methods fill in a step through a shared private one. At run time AssignValues resolves both
 * cameras into the runtime references, and Run reads only those, so it needs AssignValues first.
 * The step is over at once, since Run returns 0 on every path.
 */
#include "actions/camera/ActionCameraSplit.h"
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(Vel::ActionCameraSplit)

namespace Vel
{

// --- Making steps ---

ActionCameraSplit::Pointer ActionCameraSplit::Create(CameraSplitOrientation orientation, _Camera* camera1,
                                                     _Camera* camera2)
{
    const auto step = Action::CreateNew<ActionCameraSplit>();
    step->orientation = orientation;
    step->cam1 = camera1;
    step->cam2 = camera2;
    return step;
}

ActionCameraSplit::Pointer ActionCameraSplit::CreateNew_Overlay(_Camera* underlayCamera, _Camera* overlayCamera,
                                                                const engine::Rect& overlayRect)
{
    const auto step = Create(CameraSplitOrientation::Overlay, underlayCamera, overlayCamera);
    step->overlayRect = overlayRect;
    return step;
}

ActionCameraSplit::Pointer ActionCameraSplit::CreateNew_AboveAndBelow(_Camera* topCamera, _Camera* bottomCamera,
                                                                      bool topIsActive, float topCameraSpace,
                                                                      float bottomCameraSpace)
{
    const auto step = Create(CameraSplitOrientation::Horizontal, topCamera, bottomCamera);
    // The first camera is the top one here and the left one in a side-by-side step, so one flag
    // serves both layouts.
    step->mainIsTopLeft = topIsActive;
    step->splitAmount1 = topCameraSpace;
    step->splitAmount2 = bottomCameraSpace;
    return step;
}

ActionCameraSplit::Pointer ActionCameraSplit::CreateNew_SideBySide(_Camera* leftCamera, _Camera* rightCamera,
                                                                   bool leftIsActive, float leftCameraSpace,
                                                                   float rightCameraSpace)
{
    // Both layouts use the same fields, so only the orientation has to change afterwards.
    const auto step = CreateNew_AboveAndBelow(leftCamera, rightCamera, leftIsActive, leftCameraSpace, rightCameraSpace);
    step->orientation = CameraSplitOrientation::Vertical;
    return step;
}

// --- Its run ---

void ActionCameraSplit::AssignValues(const ActionParameters& parameters)
{
    const FieldBinder bind(parameters);
    bind(runtimeCam1, cam1, constantID1, parameterID1);
    bind(runtimeCam2, cam2, constantID2, parameterID2);
}

float ActionCameraSplit::Run()
{
    MainCamera* mainCamera = KickStarter::mainCamera();
    if (!mainCamera) return 0;

    // The old split goes first, whatever follows. A step that turns the split off, or that lacks
    // one of its cameras, therefore still leaves a single picture.
    mainCamera->RemoveSplitScreen();
    if (turnOff || !runtimeCam1 || !runtimeCam2) return 0;

    if (orientation == CameraSplitOrientation::Overlay)
    {
        mainCamera->SetBoxOverlay(runtimeCam1, runtimeCam2, overlayRect);
        return 0;
    }
    // The two parts may leave a gap but not overlap: 0.7 and 0.5 add up to 1.2, so the second
    // becomes 0.3, while 0.49 and 0.49 stay as they are. The result is kept in the field.
    if (splitAmount1 + splitAmount2 > 1) splitAmount2 = 1 - splitAmount1;
    // The camera that takes the clicks is passed first, wherever it stands on the screen;
    // mainIsTopLeft then tells which side it has.
    mainCamera->SetSplitScreen(mainIsTopLeft ? runtimeCam1 : runtimeCam2, mainIsTopLeft ? runtimeCam2 : runtimeCam1,
                               orientation, mainIsTopLeft, splitAmount1, splitAmount2);
    return 0;
}

} // namespace Vel
