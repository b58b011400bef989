/*
 * Switches the engine's log off as soon as the component is created.
 */
#include "game/services/utility/LoggerProvider.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(LoggerProvider)

void LoggerProvider::OnCreated()
{
    engine::SetLogOn(false);
}
