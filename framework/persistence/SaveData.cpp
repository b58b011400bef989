/*
 * Registers `SaveData`, with its main data and player records, for reflection.
 */
#include "persistence/SaveData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SaveData)
