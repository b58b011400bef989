#pragma once
#include "engine/reflect/EnumNames.h"
#include "engine/reflect/Reflect.h"
#include <string>
#include <string_view>
#include <vector>

namespace Vel
{

/// A direction in which a character was drawn. Angles are in degrees and clockwise: 0 faces the player, 90 left.
struct SpriteDirection
{
    std::string_view suffix;
    float angle = 0;
    float maxAngle = 0; ///< up to which it shows
};

/// In which directions a character was drawn.
struct SpriteDirectionData
{
    REFLECT_VALUE(SpriteDirectionData, directions, down, left, right, up, downLeft, upLeft, upRight, downRight,
                  isUpgraded)

    enum class Directions
    {
        None,
        Four,
        Eight,
        Custom
    };

    Directions directions = Directions::Four;
    bool down = true;
    bool left = true;
    bool right = true;
    bool up = true;
    bool downLeft = false;
    bool upLeft = false;
    bool upRight = false;
    bool downRight = false;
    bool isUpgraded = false; ///< false where a character's older settings hold

    SpriteDirectionData() { CalcDirections(); }
    SpriteDirectionData(bool doDirections, bool doDiagonals);

    void SetDirections(bool newDown, bool newLeft, bool newRight, bool newUp, bool newDownLeft, bool newUpLeft,
                       bool newUpRight, bool newDownRight);
    /// After a change of the fields.
    void CalcDirections();

    const std::vector<SpriteDirection>& SpriteDirections() const { return spriteDirections; }
    bool HasDirections() const { return !spriteDirections.empty(); }
    /// Of the direction that shows at this angle.
    std::string GetDirectionalSuffix(float angle) const;

    // As eight letters, "1" for each direction that there is
    std::string SaveData() const;
    void LoadData(const std::string& data);

private:
    std::vector<SpriteDirection> spriteDirections; ///< by their angles
};
ENUM_NAMES(SpriteDirectionData::Directions, None, Four, Eight, Custom)

} // namespace Vel
