#include "speech/Conversation.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Conversation)
