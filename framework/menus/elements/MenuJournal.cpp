#include "menus/elements/MenuJournal.h"
#include "engine/reflect/Register.h"
#include "inventory/DocumentInstance.h"
#include "menus/JournalPage.h"

REGISTER_TYPE(Vel::MenuJournal)
