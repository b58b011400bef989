/*
 * Makes the spawn record's type known to the engine's reflection.
 */
#include "persistence/SceneItemSpawnData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SceneItemSpawnData)
