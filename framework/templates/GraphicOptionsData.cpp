/*
 * Hands the stored choices to the engine's screen and quality, then has the menus calculate
 * themselves anew if there are any. `Apply` needs the same list of resolutions that the stored
 * index was taken from.
 */
#include "templates/GraphicOptionsData.h"
#include "engine/graphics/Quality.h"
#include "engine/graphics/Screen.h"
#include "engine/reflect/Register.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "menus/PlayerMenus.h"

REGISTER_TYPE(Vel::Templates::GraphicOptions::GraphicOptionsData)

namespace Vel::Templates::GraphicOptions
{

void GraphicOptionsData::Apply(const std::vector<engine::Resolution>& resolutions) const
{
    if (screenResolutionIndex >= 0 && screenResolutionIndex < std::ssize(resolutions))
    {
        const engine::Resolution& resolution = resolutions[screenResolutionIndex];
        engine::Screen::SetResolution(resolution.width, resolution.height, isFullScreen);
    }
    else if (screenResolutionIndex == windowsOwnSize)
    {
        const engine::Resolution current = engine::Screen::GetResolution();
        engine::Screen::SetResolution(current.width, current.height, isFullScreen);
    }
    else VelDebug::LogWarning("Invalid resolution index.");

    // The level goes first and the player's own three values after it, so that his are the ones
    // that hold in the end.
    engine::quality.SetLevel(qualityPresetIndex);
    if (usingAdvancedOptions)
    {
        engine::quality.SetAntiAliasing(IndexToAA(antiAliasingLevel));
        engine::quality.SetTextureLimit(textureQualityLevel);
        engine::quality.SetVerticalSync(vSyncCount);
    }
    if (PlayerMenus* menus = KickStarter::playerMenus()) menus->RecalculateAll();
}

// Shifts 1 by the index, after holding it within 0 to 3: 2 gives 4, and both 3 and 7 give 8.
int GraphicOptionsData::IndexToAA(int index)
{
    return 1 << std::clamp(index, 0, 3);
}

} // namespace Vel::Templates::GraphicOptions
