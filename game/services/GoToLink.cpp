/*
 * Passes the step's link on to ShareLink when the step runs.
 */
#include "game/services/GoToLink.h"
#include "engine/reflect/Register.h"
#include "game/services/ShareLink.h"

REGISTER_TYPE(GoToLink)

float GoToLink::Run()
{
    ShareLink::GoToLink(LinkPath);
    return 0;
}
