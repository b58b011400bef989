/*
 * Logs when the platform is created; its answers are given in the class itself.
 */
#include "game/services/platform/NintendoSwitchPlatform.h"
#include "engine/core/Log.h"

namespace Systems::Platforms
{

NintendoSwitchPlatform::NintendoSwitchPlatform()
{
    engine::LogInfo("Inside NintendoSwitchPlatform.ctor()");
}

} // namespace Systems::Platforms
