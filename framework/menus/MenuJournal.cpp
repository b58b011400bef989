/*
 * Registers the journal type with reflection, with DocumentInstance complete here.
 */
#include "menus/MenuJournal.h"
#include "engine/reflect/Register.h"
#include "inventory/DocumentInstance.h"

REGISTER_TYPE(Vel::MenuJournal)
