/*
 * Shifts the vanishing point of a fixed camera by its perspectiveOffset, where the main camera
 * allows it, and switches the scene's background images so that only its own is on.
 */
#include "camera/GameCamera25D.h"
#include "camera/BackgroundImage.h"
#include "camera/MainCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::GameCamera25D)

namespace Vel
{

void GameCamera25D::SetProjection()
{
    engine::Camera* camera = Camera();
    if (!camera || !MainCamera::AllowProjectionShifting(camera)) return;

    camera->SetProjection(AdvGame::SetVanishingPoint(*camera, perspectiveOffset));
}

void GameCamera25D::SetActiveBackground()
{
    // A camera without a picture leaves the images as they are.
    if (!backgroundImage) return;

    for (BackgroundImage* image : engine::scenes.FindAll<BackgroundImage>())
    {
        if (image == backgroundImage) image->TurnOn();
        else image->TurnOff();
    }
    if (MainCamera* mainCamera = KickStarter::mainCamera()) mainCamera->PrepareForBackground();
}

} // namespace Vel
