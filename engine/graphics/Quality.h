#pragma once
#include "engine/resources/Asset.h"
#include <string>
#include <vector>

namespace engine
{

/// How much work goes into the picture.
struct QualityLevel
{
    REFLECT_VALUE(QualityLevel, name, antiAliasing, textureLimit, verticalSync)

    std::string name = "Standard";
    int antiAliasing = 1; ///< samples for each pixel: 1 for none, 2, 4 or 8
    int textureLimit = 0; ///< how often textures are halved: 0 to 2
    int verticalSync = 1; ///< 0 when pictures don't wait for the screen
};

/// The game's "Quality" asset, when it offers more than one level.
class QualityLevels : public Asset
{
    REFLECT(QualityLevels, Asset, levels)

public:
    std::vector<QualityLevel> levels; ///< from the fastest to the finest; the game starts with the last
};

/// The levels that the player can choose from, and what holds now. All of it changes after the frame.
class Quality
{
public:
    /// With those of the game's asset.
    void Open();
    /// Begins with the last one.
    void SetLevels(std::vector<QualityLevel> newLevels);
    const std::vector<QualityLevel>& GetLevels() const { return levels; }

    int GetLevel() const { return level; }
    /// Takes over its settings. Anti-aliasing makes the window anew, so it stays as it is without `alsoExpensive`.
    void SetLevel(int index, bool alsoExpensive = true);

    // Each by itself, until another level is chosen.

    int GetAntiAliasing() const { return present.antiAliasing; }
    void SetAntiAliasing(int samples);
    int GetTextureLimit() const { return present.textureLimit; }
    void SetTextureLimit(int halvings);
    int GetVerticalSync() const { return present.verticalSync; }
    void SetVerticalSync(int count);

private:
    std::vector<QualityLevel> levels = {{}};
    int level = 0;
    QualityLevel present;
};

extern Quality quality;

} // namespace engine
