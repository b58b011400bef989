/*
 * Provides the one canvas on which background pictures appear, in front of the background camera.
 * Instance finds it, copies it from a template or builds it, and sets its layer and camera before
 * handing it out, so callers can use it at once. SetTexture and ClearTexture swap what the picture
 * shows, while SetShakeIntensity moves and enlarges it.
 */
#include "camera/BackgroundImageUI.h"
#include "camera/BackgroundCamera.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/RectTransform.h"
#include "engine/core/Random.h"
#include "engine/graphics/Camera.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scenes.h"
#include "kernel/KickStarter.h"
#include "kernel/Resource.h"
#include "kernel/SettingsManager.h"
#include "kernel/VelDebug.h"

REGISTER_TYPE(Vel::BackgroundImageUI)

namespace Vel
{

BackgroundImageUI& BackgroundImageUI::Instance()
{
    if (!instance) instance = engine::scenes.FindFirst<BackgroundImageUI>();
    if (!instance) instance = &Create();
    instance->CorrectLayer();
    instance->AssignCamera();
    return *instance;
}

BackgroundImageUI& BackgroundImageUI::Create()
{
    if (const engine::SceneObject* original = Resource::BackgroundImageUI())
    {
        engine::SceneObject& object = engine::scenes.Instantiate(*original);
        object.name = original->name;
        // A copy is used only if it carries this component; otherwise a canvas is built below.
        if (auto* found = object.GetComponent<BackgroundImageUI>()) return *found;
    }
    engine::SceneObject& object = engine::scenes.CreateObject(Resource::backgroundImageUIName);
    auto& canvas = object.AddComponent<engine::Canvas>();
    canvas.mode = engine::CanvasMode::Camera;

    engine::SceneObject& picture = engine::scenes.CreateObject("Picture");
    picture.SetParent(&object, false);
    auto& place = picture.AddComponent<engine::RectTransform>();
    // Anchors in opposite corners and no extra size make the picture follow the size of the
    // canvas.
    place.SetAnchors({0, 0}, {1, 1});
    place.SetSizeDelta({0, 0});

    auto& created = object.AddComponent<BackgroundImageUI>();
    created.canvas = &canvas;
    created.rawImage = &picture.AddComponent<engine::RawImage>();
    created.emptyTexture = &engine::resources.Create<engine::Texture>("Empty background");
    // A single pixel with all components at 0, shown whenever there is no picture.
    created.emptyTexture->SetPixels(1, 1, {0, 0, 0, 0});
    created.rawImage->texture = created.emptyTexture;
    return created;
}

void BackgroundImageUI::CorrectLayer()
{
    const SettingsManager* settings = KickStarter::settingsManager();

    const int layer = engine::layers.Find(settings->backgroundImageLayer);
    if (layer >= 0)
    {
        Owner().layer = layer;
        // The picture is an object of its own, so it needs the layer as well as the canvas.
        if (rawImage) rawImage->Owner().layer = layer;
    }
    else
        VelDebug::LogWarning("No '" + settings->backgroundImageLayer +
                             "' layer exists - please define one in the Tags Manager.");
}

void BackgroundImageUI::AssignCamera()
{
    // A camera that is already set is kept, which makes repeated calls cheap.
    if (!canvas || canvas->camera) return;

    BackgroundCamera* background = BackgroundCamera::Instance();
    if (background) canvas->camera = background->Camera();
    else
        VelDebug::LogWarning("No 'BackgroundCamera' is in the scene. It can be added from the framework's folder of "
                             "automatic objects.",
                             this);
}

void BackgroundImageUI::SetTexture(engine::Texture* texture)
{
    if (!texture || !canvas || !rawImage) return;

    AssignCamera();
    // Has to lie between the near and far planes that BackgroundImage gives the camera, or the
    // picture is not drawn.
    canvas->planeDistance = 0.015f;
    rawImage->texture = texture;
}

void BackgroundImageUI::ClearTexture(const engine::Texture* texture)
{
    // A texture that is no longer shown is ignored, so turning off an old image after a new one
    // does no harm.
    if (rawImage && (!texture || rawImage->texture == texture)) rawImage->texture = emptyTexture;
}

void BackgroundImageUI::SetShakeIntensity(float intensity)
{
    if (!rawImage) return;

    // It is enlarged, so that no edge shows.
    engine::Transform& transform = rawImage->GetTransform();
    // An intensity of 5 gives a scale of 1.1 and shifts of up to 10 either way. At 0 the scale is
    // 1 and the shift 0, which is how a shake is brought to rest.
    const float scale = 1 + intensity / 50;
    const float x = 2 * engine::random.Range(-intensity, intensity);
    const float y = 2 * engine::random.Range(-intensity, intensity);
    transform.SetLocalScale({scale, scale, scale});
    transform.SetLocalPosition({x, y, 0});
}

} // namespace Vel
