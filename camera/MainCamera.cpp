/*
 * Counts the main camera's overlay frames down to 0, one per late update.
 */
#include "camera/MainCamera.h"
#include "camera/_Camera.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MainCamera)

namespace Vel
{

void MainCamera::_LateUpdate()
{
    if (overlayFrames > 0) overlayFrames--;
}

} // namespace Vel
