/*
 * Compares the position in each late frame with the one before, picks pictures by the direction of
 * the step, and scales the object by its distance below the horizon.
 */
#include "game/WalkingSprite.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/SpriteRenderer.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"

REGISTER_TYPE(WalkingSprite)

void WalkingSprite::OnCreated()
{
    renderer = GetComponent<engine::SpriteRenderer>();
    lastPosition = GetTransform().GetPosition();
    // With the horizon at 5, a start at y = 1 and a scale of 2, this is 0.5, so at y = 3 the size
    // is 1.
    sizePerDepth = GetTransform().GetLocalScale().x / (horizon - lastPosition.y);
}

void WalkingSprite::OnLateFrame()
{
    const engine::Vector3 position = GetTransform().GetPosition();
    const engine::Vector3 way = position - std::exchange(lastPosition, position);
    if (way == engine::Vector3())
    {
        if (timeWalked > 0) Show(0);
        timeWalked = 0;
        return;
    }
    ChooseDirection(way);
    timeWalked += engine::clock.GetFrameTime();
    // Picture 0 is left out of the cycle: with 5 pictures, step 4 gives 1 + 4 % 4 = 1.
    if (shown->size() > 1) Show(1 + static_cast<std::size_t>(timeWalked / stepTime) % (shown->size() - 1));

    const float size = sizePerDepth * (horizon - position.y);
    GetTransform().SetLocalScale({size, size, 1});
}

void WalkingSprite::ChooseDirection(const engine::Vector3& way)
{
    const bool isSideways = std::abs(way.x) > std::abs(way.y) / 2;
    shown = isSideways ? &side : way.y > 0 ? &back : &front;
    if (renderer) renderer->flipX = isSideways && way.x < 0;
}

void WalkingSprite::Show(std::size_t picture)
{
    if (renderer && shown && picture < shown->size()) renderer->sprite = (*shown)[picture];
}
