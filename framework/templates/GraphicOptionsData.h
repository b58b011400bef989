#pragma once
#include "engine/reflect/Reflect.h"
#include <vector>

namespace engine
{
struct Resolution;
}

namespace Vel::Templates::GraphicOptions
{

/// What the player has chosen for the picture, as it is stored.
struct GraphicOptionsData
{
    REFLECT_VALUE(GraphicOptionsData, screenResolutionIndex, isFullScreen, qualityPresetIndex, usingAdvancedOptions,
                  antiAliasingLevel, textureQualityLevel, vSyncCount)

    static constexpr int windowsOwnSize = -1;

    int screenResolutionIndex = 0; ///< among the offered ones, or the size that the window has
    bool isFullScreen = false;
    int qualityPresetIndex = 0;        ///< the engine's quality level
    bool usingAdvancedOptions = false; ///< the next three count, rather than those of the level
    int antiAliasingLevel = 0;         ///< the place in the list; see `IndexToAA`
    int textureQualityLevel = 0;       ///< how often textures are halved
    int vSyncCount = 0;

    bool UsingAdvancedOptions() const { return usingAdvancedOptions; }
    void Apply(const std::vector<engine::Resolution>& resolutions) const;
    /// The samples for each pixel: 1, 2, 4 or 8.
    static int IndexToAA(int index);
};

} // namespace Vel::Templates::GraphicOptions
