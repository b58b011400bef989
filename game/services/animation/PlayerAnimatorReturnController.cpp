/*
 * Only registers the type, as the class overrides nothing.
 */
#include "game/services/animation/PlayerAnimatorReturnController.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(PlayerAnimatorReturnController)
