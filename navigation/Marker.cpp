/*
 * Registers Marker, which adds no data to Component, with engine reflection.
 */
#include "navigation/Marker.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(Vel::Marker)
