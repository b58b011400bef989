/*
 * Divides the picture between the main camera and a second one and turns the division into
 * rectangles. GetRect measures from the lower left, GetGap from the upper left, so their heights
 * can't be mixed. SetCamera switches the split on and off, and SaveData copies it into the
 * player's data.
 */
#include "camera/SplitScreen.h"
#include "camera/_Camera.h"
#include "persistence/PlayerData.h"
#include "persistence/Serializer.h"

namespace Vel
{

void SplitScreen::SetCamera(_Camera* newCamera)
{
    // Setting the same camera again leaves it drawing.
    if (camera && camera != newCamera) camera->RemoveSplitScreen();
    camera = newCamera;
    // Kept apart from the reference, so that HasLostCamera can tell a destroyed camera from a
    // split that was ended.
    isOn = newCamera != nullptr;
}

engine::Rect SplitScreen::GetRect(bool isMainCamera, const engine::Rect& picture) const
{
    engine::Rect rect = picture;
    if (IsBox())
    {
        if (!isMainCamera) return rect;
        return {rect.x + rect.width * box.x, rect.y + rect.height * box.y, rect.width * box.width,
                rect.height * box.height};
    }
    const float amount = isMainCamera ? amountMain : amountOther;
    const bool isFirst = isMainCamera == isTopLeft;
    if (orientation == CameraSplitOrientation::Horizontal)
    {
        // y grows upwards: with an amount of 0.49 the upper part begins at 0.51 of the height, the
        // lower one at 0.
        if (isFirst) rect.y += rect.height * (1 - amount);
        rect.height *= amount;
    }
    else
    {
        if (!isFirst) rect.x += rect.width * (1 - amount);
        rect.width *= amount;
    }
    return rect;
}

engine::Rect SplitScreen::GetGap(engine::Vector2 size) const
{
    // Two parts of 0.49 leave 0.02: in an area 100 high the gap begins at 49 and is 2 high.
    const float gap = 1 - amountOther - amountMain;
    if (!isOn || IsBox() || gap <= 0) return {};

    const float firstAmount = isTopLeft ? amountMain : amountOther;
    if (orientation == CameraSplitOrientation::Horizontal) return {0, size.y * firstAmount, size.x, size.y * gap};
    return {size.x * firstAmount, 0, size.x * gap, size.y};
}

void SplitScreen::SaveData(PlayerData& playerData) const
{
    playerData.isSplitScreen = isOn;
    // Without a split only the flag is written; the other fields keep what they held.
    if (!isOn) return;

    const engine::Rect savedBox = IsBox() ? box : engine::Rect();
    playerData.isTopLeftSplit = !IsBox() && isTopLeft;
    playerData.splitIsVertical = orientation == CameraSplitOrientation::Vertical;
    playerData.overlayRectX = savedBox.x;
    playerData.overlayRectY = savedBox.y;
    playerData.overlayRectWidth = savedBox.width;
    playerData.overlayRectHeight = savedBox.height;
    // With a box this field carries the main camera's former depth, not a share.
    playerData.splitAmountMain = IsBox() ? depthBefore : amountMain;
    playerData.splitAmountOther = IsBox() ? 0 : amountOther;
    playerData.splitCameraID = camera ? Serializer::GetConstantID(&camera->Owner(), false) : 0;
}

} // namespace Vel
