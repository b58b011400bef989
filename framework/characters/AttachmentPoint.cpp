/*
 * Registers the reflected attachment point; its held object isn't among the reflected fields.
 */
#include "characters/AttachmentPoint.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AttachmentPoint)
