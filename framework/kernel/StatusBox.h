#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"

namespace engine
{
class GuiSkin;
}

namespace Vel
{

/// A window for designers and testers that lists the game's state, what runs and what is blocked. The settings show it.
class StatusBox
{
public:
    /// Where it is; it stays where it was dragged, also in the next scene.
    inline static engine::Rect debugWindowRect = {0, 0, 260, 500};
    inline static engine::Ref<engine::GuiSkin> sceneManagerSkin;

    /// In the GUI pass.
    static void DrawDebugWindow();
    static void StatusWindow(int windowID);
};

} // namespace Vel
