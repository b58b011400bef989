/*
 * Registers DialogueOption for reflection; what it does comes from ActionList.
 */
#include "scripting/DialogueOption.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::DialogueOption)
