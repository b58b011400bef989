/*
 * Registers the text style for reflection, with Font fully declared.
 */
#include "engine/graphics/TextStyle.h"
#include "engine/graphics/Font.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(engine::TextStyle)
