/*
 * Asks the platform manager to save, through the instance that all callers share.
 */
#include "game/services/PlatformSave.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/PlatformManager.h"

REGISTER_TYPE(PlatformSave)

float PlatformSave::Run()
{
    Systems::Platforms::PlatformManager::Instance().Save();
    return 0;
}
