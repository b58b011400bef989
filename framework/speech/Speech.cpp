#include "speech/Speech.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Speech)
