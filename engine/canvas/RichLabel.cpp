/*
 * Registers the type for reflection; drawing is inherited from `Label`.
 */
#include "engine/canvas/RichLabel.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::RichLabel)
