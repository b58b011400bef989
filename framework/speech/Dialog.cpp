#include "speech/Dialog.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Dialog)
