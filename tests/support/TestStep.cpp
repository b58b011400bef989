/*
 * Makes the test action and the test check known to reflection.
 */
#include "tests/support/TestStep.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(TestStep)
REGISTER_TYPE(TestCheck)
