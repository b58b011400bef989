/*
 * Registers the record for reflection; it has no behaviour of its own.
 */
#include "persistence/AttachmentPointData.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::AttachmentPointData)
