/*
 * Keeps one picture on a canvas of its own behind the menus. Show makes it when there is first
 * something to see, and afterwards only switches and updates it. The last canvas order is
 * remembered between calls until an alpha of 0 clears it.
 */
#include "menus/PauseBackdrop.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/RawImage.h"
#include "engine/canvas/RectTransform.h"
#include "engine/graphics/Texture.h"
#include "engine/scene/Lifecycle.h"
#include "engine/scene/Scenes.h"

namespace Vel
{

PauseBackdrop::~PauseBackdrop()
{
    if (canvas) engine::Destroy(&canvas->Owner());
}

void PauseBackdrop::Show(engine::Texture* texture, float alpha, std::optional<int> canvasOrder)
{
    if (alpha <= 0) order.reset();
    else if (canvasOrder) order = canvasOrder;
    const bool isSeen = texture && order;
    if (isSeen && !canvas) Make();
    if (!canvas) return;

    canvas->SetEnabled(isSeen);
    // Menus on order 5 put the backdrop on 4.
    if (order) canvas->order = *order - 1;
    image->texture = texture;
    image->color.a = alpha;
}

bool PauseBackdrop::IsShown() const
{
    return canvas && canvas->IsEnabled();
}

void PauseBackdrop::SetHiddenForScreenshot(bool isHidden)
{
    // This switches the object and leaves the canvas's own enabled flag as Show set it.
    if (canvas) canvas->Owner().SetActive(!isHidden);
}

void PauseBackdrop::Make()
{
    engine::SceneObject& object = engine::scenes.CreateObject("Pause backdrop");
    engine::scenes.KeepAcrossLoads(object);
    canvas = &object.AddComponent<engine::Canvas>();
    canvas->takesPointer = false;

    engine::SceneObject& picture = engine::scenes.CreateObject("Picture");
    picture.SetParent(&object, false);
    image = &picture.AddComponent<engine::RawImage>();
    // Anchors in opposite corners and no extra size stretch the picture over the whole canvas.
    image->GetRectTransform().SetAnchors({0, 0}, {1, 1});
    image->GetRectTransform().SetSizeDelta({});
}

} // namespace Vel
