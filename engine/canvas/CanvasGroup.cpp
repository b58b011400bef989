/*
 * Registers CanvasGroup for reflection; Canvas::Collect reads its alpha and blocksRaycasts.
 */
#include "engine/canvas/CanvasGroup.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::CanvasGroup)
