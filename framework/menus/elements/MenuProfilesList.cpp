#include "menus/elements/MenuProfilesList.h"
#include "engine/graphics/Font.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::MenuProfilesList)
