#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector2.h"
#include "engine/scene/Component.h"

namespace engine
{
class CanvasScaler;
class RectTransform;
} // namespace engine

namespace Vel
{

/// On the canvas of a menu: keeps it within the part of the screen that the game uses.
class AutoCorrectUIDimensions : public engine::Component
{
    REFLECT(AutoCorrectUIDimensions, engine::Component, transformToControl, minAnchorPoint, maxAnchorPoint,
            updatePosition, updateScale)

public:
    engine::Ref<engine::RectTransform> transformToControl; ///< what bounds the menu when there is none
    // In parts of the picture, from the lower left
    engine::Vector2 minAnchorPoint = {0.5f, 0.5f};
    engine::Vector2 maxAnchorPoint = {0.5f, 0.5f};
    bool updatePosition = true;
    bool updateScale = true;

protected:
    void OnCreated() override;
    void OnEnabled() override;

private:
    engine::Ref<engine::CanvasScaler> canvasScaler;
    engine::Vector2 originalReferenceResolution;

    engine::Routine UpdateAfterFrame();
    void OnUpdatePlayableScreenArea();
};

} // namespace Vel
