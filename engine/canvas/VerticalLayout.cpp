#include "engine/canvas/VerticalLayout.h"
#include "engine/reflect/Register.h"

// Makes the layout known to reflection by its type.
REGISTER_TYPE(engine::VerticalLayout)
