#pragma once
#include "camera/CameraSplitOrientation.h"
#include "engine/math/Rect.h"
#include "scripting/Action.h"

namespace Vel
{

class _Camera;

/// Shows two game cameras at a time, or one again.
class ActionCameraSplit : public Action
{
    REFLECT(ActionCameraSplit, Action, cam1, constantID1, parameterID1, cam2, constantID2, parameterID2, turnOff,
            orientation, mainIsTopLeft, splitAmount1, splitAmount2, overlayRect)
    STEP(Camera, "Split-screen",
         "Displays two cameras on the screen at once, arranged either horizontally or vertically. Which camera is the "
         "'main' (i.e. which one responds to mouse clicks) can also be set.")

public:
    engine::Ref<_Camera> cam1; ///< at the top or left, or below the box
    int constantID1 = 0;
    int parameterID1 = -1;
    engine::Ref<_Camera> cam2;
    int constantID2 = 0;
    int parameterID2 = -1;
    bool turnOff = false;
    CameraSplitOrientation orientation = CameraSplitOrientation::Horizontal;
    bool mainIsTopLeft = false; ///< clicks go to the first camera
    float splitAmount1 = 0.49f; ///< the main camera's part of the screen
    float splitAmount2 = 0.49f;
    engine::Rect overlayRect = {0.5f, 0.5f, 0.5f, 0.5f}; ///< the box, from its centre, in parts of the screen

    using Pointer = std::shared_ptr<ActionCameraSplit>;
    static Pointer CreateNew_Overlay(_Camera* underlayCamera, _Camera* overlayCamera, const engine::Rect& overlayRect);
    static Pointer CreateNew_AboveAndBelow(_Camera* topCamera, _Camera* bottomCamera, bool topIsActive = true,
                                           float topCameraSpace = 0.49f, float bottomCameraSpace = 0.49f);
    static Pointer CreateNew_SideBySide(_Camera* leftCamera, _Camera* rightCamera, bool leftIsActive = true,
                                        float leftCameraSpace = 0.49f, float rightCameraSpace = 0.49f);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;

private:
    engine::Ref<_Camera> runtimeCam1;
    engine::Ref<_Camera> runtimeCam2;

    static Pointer Create(CameraSplitOrientation orientation, _Camera* camera1, _Camera* camera2);
};

} // namespace Vel
