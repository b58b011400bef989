/*
 * Posts the chosen event with this step as its sender, or does nothing when none is found.
 */
#include "game/services/SendEvent.h"
#include "engine/reflect/Register.h"

REGISTER_TYPE(SendEvent)

float SendEvent::Run()
{
    if (const auto* event = FindEvent()) event->post(this);
    return 0;
}
