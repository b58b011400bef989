/*
 * Copies a dragged camera's position and delta position into four floats and sets them again on
 * load; without a camera, Fill returns false and Apply changes nothing.
 */
#include "persistence/remember/RememberGameCamera2DDrag.h"
#include "camera/GameCamera2DDrag.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::GameCamera2DDragData)
REGISTER_TYPE(Vel::RememberGameCamera2DDrag)

namespace Vel
{

bool RememberGameCamera2DDrag::Fill(GameCamera2DDragData& data)
{
    const GameCamera2DDrag* camera = Find(dragCamera);
    if (!camera) return false;

    data.positionX = camera->GetPosition().x;
    data.positionY = camera->GetPosition().y;
    data.deltaPositionX = camera->DeltaPosition().x;
    data.deltaPositionY = camera->DeltaPosition().y;
    return true;
}

void RememberGameCamera2DDrag::Apply(const GameCamera2DDragData& data)
{
    GameCamera2DDrag* camera = Find(dragCamera);
    if (!camera) return;

    camera->SetPosition({data.positionX, data.positionY});
    // The delta has its own fields and is set by itself, not derived from the position.
    camera->SetDeltaPosition({data.deltaPositionX, data.deltaPositionY});
}

} // namespace Vel
