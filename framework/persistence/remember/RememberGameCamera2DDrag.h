#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class GameCamera2DDrag;

struct GameCamera2DDragData : RememberData
{
    REFLECT_RECORD(GameCamera2DDragData, RememberData, positionX, positionY, deltaPositionX, deltaPositionY)

    float positionX = 0, positionY = 0;
    float deltaPositionX = 0, deltaPositionY = 0;
};

/// Records where the player has dragged the view.
class RememberGameCamera2DDrag : public Recorder<GameCamera2DDragData>
{
    REFLECT(RememberGameCamera2DDrag, Remember, dragCamera)

public:
    engine::Ref<GameCamera2DDrag> dragCamera; ///< the object's when none is set

protected:
    bool Fill(GameCamera2DDragData& data) override;
    void Apply(const GameCamera2DDragData& data) override;
};

} // namespace Vel
