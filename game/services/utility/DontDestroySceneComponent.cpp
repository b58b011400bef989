/*
 * Asks the engine on creation to keep its owner across scene loads.
 */
#include "game/services/utility/DontDestroySceneComponent.h"
#include "engine/reflect/Register.h"
#include "engine/scene/Scenes.h"

REGISTER_TYPE(DontDestroySceneComponent)

void DontDestroySceneComponent::OnCreated()
{
    engine::scenes.KeepAcrossLoads(Owner());
}
