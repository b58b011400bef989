#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Vector3.h"
#include "engine/scene/Component.h"
#include <vector>

namespace engine
{
class Sprite;
class SpriteRenderer;
} // namespace engine

/// Shows the pictures of somebody who walks, the way he goes, and lets him grow smaller towards the horizon.
class WalkingSprite : public engine::Component
{
    REFLECT(WalkingSprite, engine::Component, front, side, back, stepTime, horizon)

public:
    // The first of each is for standing, the others for walking. The side looks to the right.
    using Pictures = std::vector<engine::Ref<engine::Sprite>>;
    Pictures front;
    Pictures side;
    Pictures back;
    float stepTime = 0.14f; ///< seconds for each picture
    float horizon = 0;      ///< its height in the scene

protected:
    void OnCreated() override;
    void OnLateFrame() override;

private:
    engine::Ref<engine::SpriteRenderer> renderer;
    engine::Vector3 lastPosition;
    float sizePerDepth = 0;
    float timeWalked = 0;
    const Pictures* shown = nullptr;

    void ChooseDirection(const engine::Vector3& way);
    void Show(std::size_t picture);
};
