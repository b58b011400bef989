#include "speech/SpeechLine.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SpeechLine)
