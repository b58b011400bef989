/*
 * Decides which parallax layers react to a transform. In OnStarted each controller adds the layer
 * on its own object to a list that all controllers share. SetTransform goes through that whole
 * list, while the offsets touch only the controller's own layer.
 */
#include "game/services/animation/ParallaxController.h"
#include "camera/Parallax2D.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(ParallaxController)

void ParallaxController::OnStarted()
{
    // The list is static and outlives the controllers, so entries whose layer is gone are dropped
    // before a new one is added.
    std::erase_if(parallaxes, [](const ParallaxStruct& layer) { return !layer.parallax; });

    parallax = GetComponent<Vel::Parallax2D>();
    if (parallax) parallaxes.push_back({sceneArray, parallax});
    else engine::LogError("Parallax not found. " + GetName());
}

void ParallaxController::SetTransform(bool inScene)
{
    const engine::SceneObject* player = inScene ? engine::scenes.FindObject("Player") : nullptr;
    SetTransform(player ? &player->transform : nullptr);
}

void ParallaxController::SetTransform(engine::Transform* target)
{
    for (const ParallaxStruct& layer : parallaxes)
    {
        if (!layer.parallax) continue;

        // With sceneNumber 2, a layer for places 1 and 2 gets the target, and one for place 3 gets
        // null.
        const bool follows =
            layer.sceneArray.empty() || std::ranges::find(layer.sceneArray, sceneNumber) != layer.sceneArray.end();
        layer.parallax->transformToReactTo = follows ? target : nullptr;
    }
}

void ParallaxController::SetXOffset(float xOffset)
{
    if (parallax) parallax->xOffset = xOffset;
}

void ParallaxController::SetYOffset(float yOffset)
{
    if (parallax) parallax->yOffset = yOffset;
}
