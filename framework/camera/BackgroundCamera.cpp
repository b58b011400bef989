/*
 * Keeps a camera that sees only the background layer and fills the same part of the screen as the
 * main camera. Instance finds the component once, remembers it and corrects its layer at each
 * call, so a changed setting is picked up.
 */
#include "camera/BackgroundCamera.h"
#include "engine/graphics/Camera.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/SettingsManager.h"
#include "kernel/StateHandler.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::BackgroundCamera)

namespace Vel
{

BackgroundCamera* BackgroundCamera::Instance()
{
    if (!instance) instance = engine::scenes.FindFirst<BackgroundCamera>();
    if (instance) instance->SetCorrectLayer();
    return instance;
}

engine::Camera* BackgroundCamera::Camera()
{
    if (!ownCamera) ownCamera = GetComponent<engine::Camera>();
    return ownCamera;
}

void BackgroundCamera::OnCreated()
{
    UpdateRect();
    SetCorrectLayer();
}

void BackgroundCamera::OnEnabled()
{
    // OnStarted calls this again, so a component enabled before there was a state handler still
    // gets registered; Register can therefore receive the same one twice.
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Register(this);
}

void BackgroundCamera::OnDisabled()
{
    if (StateHandler* stateHandler = KickStarter::stateHandler()) stateHandler->Unregister(this);
}

void BackgroundCamera::UpdateRect()
{
    engine::Camera* camera = Camera();
    const engine::Camera* main = KickStarter::CameraMain();
    if (camera && main) camera->viewport = main->viewport;
}

void BackgroundCamera::SetCorrectLayer()
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const std::string& layer = settings->backgroundImageLayer;
    // A negative index means that the layer is unknown; the camera then keeps the layers it had.
    if (engine::layers.Find(layer) < 0)
        VelDebug::LogWarning("No '" + layer + "' layer exists - please define one in the Tags Manager.");
    else if (engine::Camera* camera = Camera()) camera->visibleLayers = engine::layers.GetMask(layer);
}

} // namespace Vel
