/*
 * Asks the platform manager to load, through the instance that all callers share.
 */
#include "game/services/PlatformLoad.h"
#include "engine/reflect/Register.h"
#include "game/services/platform/PlatformManager.h"

REGISTER_TYPE(PlatformLoad)

float PlatformLoad::Run()
{
    Systems::Platforms::PlatformManager::Instance().Load();
    return 0;
}
