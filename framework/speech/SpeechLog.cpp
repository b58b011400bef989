#include "speech/SpeechLog.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::SpeechLog)
