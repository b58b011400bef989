/*
 * Registers the type for reflection; `LayoutGroup::FindChildren` reads its flag.
 */
#include "engine/canvas/LayoutElement.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::LayoutElement)
