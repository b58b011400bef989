#pragma once
#include "scripting/Action.h"

/// Lets the platform load what it keeps of the game.
class PlatformLoad : public Vel::Action
{
    REFLECT(PlatformLoad, Vel::Action)
    STEP(Custom, "Load Platform", "Load platform")

public:
    float Run() override;
};
