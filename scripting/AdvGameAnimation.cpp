// Clip animation
#include "scripting/AdvGame.h"
#include "scripting/AnimLayer.h"

namespace Vel
{

int AdvGame::GetAnimLayerInt(AnimLayer animLayer)
{
    // The layer before the head's is for looking up and down.
    const int layer = static_cast<int>(animLayer);
    return animLayer > AnimLayer::Neck ? layer + 1 : layer;
}

} // namespace Vel
