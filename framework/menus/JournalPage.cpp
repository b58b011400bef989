/*
 * Registers the page type with reflection; its data needs no further code.
 */
#include "menus/JournalPage.h"
#include "engine/graphics/Texture.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::JournalPage)
