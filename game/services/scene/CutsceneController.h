#pragma once
#include "engine/scene/Component.h"

/// Declares a cutscene where no script of the framework does. Meanwhile the player can't save.
class CutsceneController : public engine::Component
{
    REFLECT(CutsceneController, engine::Component)
    REFLECT_OPERATIONS(CutsceneOn, CutsceneOff)

public:
    void CutsceneOn();
    /// The global variable "Is Save Enable?" tells whether the player can save again.
    void CutsceneOff();

private:
    static constexpr const char* IS_SAVE_ENABLE_GVAR_NAME = "Is Save Enable?";
};
