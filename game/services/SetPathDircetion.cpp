/*
 * Gives a path another path type. AssignValues settles which path is meant, and Run then writes
 * pathDirection to it, or logs a warning when there is none.
 */
#include "game/services/SetPathDircetion.h"
#include "engine/core/Log.h"
#include "engine/reflect/Register.h"
#include "navigation/Paths.h"
#include "scripting/FieldBinder.h"

REGISTER_TYPE(SetPathDircetion)

void SetPathDircetion::AssignValues(const Vel::ActionParameters& parameters)
{
    const Vel::FieldBinder bind(parameters);
    bind(runtimeMovePath, movePath, movePathID, movePathParameterID);
}

float SetPathDircetion::Run()
{
    if (runtimeMovePath) runtimeMovePath->pathType = pathDirection;
    else engine::LogWarning("There is no path whose direction could be set.");
    return 0;
}
