#pragma once
#include "scripting/Action.h"

/// Lets the platform save what it keeps of the game.
class PlatformSave : public Vel::Action
{
    REFLECT(PlatformSave, Vel::Action)
    STEP(Custom, "Save Platform", "Save Platform")

public:
    float Run() override;
};
