/*
 * Asks the scene system at start to keep the owner through later loads.
 */
#include "kernel/SurviveSceneChanges.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(Vel::SurviveSceneChanges)

namespace Vel
{

void SurviveSceneChanges::OnStarted()
{
    engine::scenes.KeepAcrossLoads(Owner());
}

} // namespace Vel
