/*
 * Registers ClipArea; Canvas::Collect does the clipping for its children.
 */
#include "engine/canvas/ClipArea.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::ClipArea)
