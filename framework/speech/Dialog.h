#pragma once
#include "engine/scene/Component.h"

namespace Vel
{

/// Shows and times the speech of the scene.
class Dialog : public engine::Component
{
    REFLECT(Dialog, engine::Component)

public:
    float conversationDelay = 0.3f; ///< seconds between the choice of an option and what follows

    void OnInitialiseScene() {}
    // Called by the frame driver
    void _Update() {}
    void _LateUpdate() {}

    /// Ends every line.
    void KillDialog(bool /*stopCharacter*/, bool /*forceMenusOff*/) {}
};

} // namespace Vel
