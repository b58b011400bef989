/*
 * Works out which directions a sprite has, and which suffix fits an angle. The constructor and
 * SetDirections settle the mode and the eight flags with the help of CalcDirections, which also
 * builds the list of directions and the angle where each one ends. GetDirectionalSuffix reads only
 * that list, so a changed flag has no effect on it until CalcDirections has run.
 */
#include "characters/animation/SpriteDirectionData.h"
#include "engine/math/Angles.h"
#include "engine/reflect/Register.h"
#include <array>

REGISTER_TYPE(Vel::SpriteDirectionData)

namespace Vel
{

SpriteDirectionData::SpriteDirectionData(bool doDirections, bool doDiagonals)
    : directions(!doDirections ? Directions::None
                 : doDiagonals ? Directions::Eight
                               : Directions::Four),
      isUpgraded(true)
{
    CalcDirections();
}

void SpriteDirectionData::SetDirections(bool newDown, bool newLeft, bool newRight, bool newUp, bool newDownLeft,
                                        bool newUpLeft, bool newUpRight, bool newDownRight)
{
    down = newDown;
    left = newLeft;
    right = newRight;
    up = newUp;
    downLeft = newDownLeft;
    upLeft = newUpLeft;
    upRight = newUpRight;
    downRight = newDownRight;

    // Adding the flags counts them. All eight, just the four straight ones, or none have a mode of
    // their own; another mix, such as left and right alone, stays Custom.
    const int straight = down + left + right + up;
    const int diagonal = downLeft + upLeft + upRight + downRight;
    directions = Directions::Custom;
    if (straight == 4 && diagonal == 4) directions = Directions::Eight;
    if (straight == 4 && diagonal == 0) directions = Directions::Four;
    if (straight == 0 && diagonal == 0) directions = Directions::None;
    CalcDirections();
}

void SpriteDirectionData::CalcDirections()
{
    if (directions != Directions::Custom)
    {
        down = left = right = up = directions != Directions::None;
        downLeft = upLeft = upRight = downRight = directions == Directions::Eight;
    }
    const std::array<std::pair<bool, std::string_view>, 8> all{{{down, "D"},
                                                                {downLeft, "DL"},
                                                                {left, "L"},
                                                                {upLeft, "UL"},
                                                                {up, "U"},
                                                                {upRight, "UR"},
                                                                {right, "R"},
                                                                {downRight, "DR"}}};
    spriteDirections.clear();
    for (std::size_t index = 0; index < all.size(); ++index)
    {
        // Angles go round the circle from down in steps of 45: down is 0, left 90, up 180 and
        // right 270. The bounds below rely on the list being in this order.
        if (all[index].first) spriteDirections.push_back({all[index].second, index * 45.0f});
    }
    // A lone direction needs no bound, since GetDirectionalSuffix returns it for every angle.
    if (spriteDirections.size() < 2) return;

    for (std::size_t index = 0; index < spriteDirections.size(); ++index)
    {
        SpriteDirection& direction = spriteDirections[index];
        const float next = spriteDirections[(index + 1) % spriteDirections.size()].angle;
        // Each direction ends halfway to the next. With four, down ends at 45, and right, whose
        // next is down at 0, ends at (270 + 0 + 360) / 2 = 315.
        direction.maxAngle = (direction.angle + next + (next < direction.angle ? 360 : 0)) / 2;
        if (direction.maxAngle > 360) direction.maxAngle -= 360;
    }
}

std::string SpriteDirectionData::GetDirectionalSuffix(float angle) const
{
    if (spriteDirections.empty()) return {};

    // The next bound on the circle, from the angle on. One at 360 ends the circle, and doesn't begin it.
    const float from = engine::NormalizeAngle(angle);
    const auto distance = [from](const SpriteDirection& direction)
    { return direction.maxAngle - from + (direction.maxAngle < from ? 360 : 0); };
    const SpriteDirection* nearest = &spriteDirections.front();
    for (const SpriteDirection& direction : spriteDirections)
    {
        // With four directions and an angle of 350, down's bound of 45 is 55 ahead and right's
        // bound of 315 is 325 ahead, so down is chosen.
        if (distance(direction) < distance(*nearest)) nearest = &direction;
    }
    return std::string(nearest->suffix);
}

std::string SpriteDirectionData::SaveData() const
{
    std::string data;
    // This order isn't that of the circle, and LoadData reads the places by it. The four straight
    // directions alone give 11110000.
    for (const bool exists : {down, left, right, up, downLeft, upLeft, upRight, downRight})
        data += exists ? '1' : '0';
    return data;
}

void SpriteDirectionData::LoadData(const std::string& data)
{
    // Data of another length is ignored, and the directions stay as they were.
    if (data.size() != 8) return;

    isUpgraded = true;
    const auto has = [&](int index) { return data[index] == '1'; };
    SetDirections(has(0), has(1), has(2), has(3), has(4), has(5), has(6), has(7));
}

} // namespace Vel
