#pragma once
#include "scripting/Action.h"

/// Scripts name it, but there is no such window on any platform.
class RateUsWindowOpen : public Vel::Action
{
    REFLECT(RateUsWindowOpen, Vel::Action)
    STEP(Custom, "Rate Us Window Open", "Open a rate us window on touch")
};
