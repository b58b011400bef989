/*
 * Registers SpeechManager, whose fields are speech settings, with engine reflection.
 */
#include "speech/SpeechManager.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SpeechManager)
