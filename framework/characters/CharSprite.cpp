/*
 * Chooses the picture of a character for the way it faces, and keeps the child object that carries
 * it mirrored and turned to match. PrepareSpriteChild goes first: it works out the angle against
 * the camera, then the direction suffix and whether the frames are mirrored. UpdateSpriteChild
 * then puts flipFrames into the sign of the child's scale and turns the child to the view. Scale
 * and sorting come from a FollowSortingMap where there is one.
 */
#include "characters/Char.h"
#include "characters/FollowSortingMap.h"
#include "characters/animation/AnimEngine.h"
#include "engine/graphics/Renderer.h"
#include "engine/scene/SceneObject.h"
#include "kernel/KickStarter.h"
#include "kernel/SceneSettings.h"
#include "scripting/CharDirection.h"
#include <algorithm>

namespace Vel
{

namespace
{

constexpr std::string_view suffixes[] = {"D", "L", "R", "U", "DL", "DR", "UL", "UR"}; ///< as animators number them

bool Has(const std::string& suffix, char side)
{
    return suffix.find(side) != std::string::npos;
}

} // namespace

// --- Which way it faces on the screen ---

void Char::PrepareSpriteChild(bool isTopDown, bool isEngine2D)
{
    // Top-down and 2D views, or a missing camera, measure against the world's axes. Otherwise the
    // camera's count, with forward levelled so that its pitch doesn't matter.
    engine::Vector3 forward = engine::Vector3::Forward;
    engine::Vector3 right = engine::Vector3::Right;
    const engine::Transform* camera = isTopDown || isEngine2D ? nullptr : KickStarter::CameraMainTransform();
    if (camera)
    {
        forward = camera->GetForward();
        forward.y = 0;
        forward = forward.Normalized();
        right = camera->GetRight();
    }
    const engine::Vector3 facing = TransformForward();
    // Both parts are negated, so 0 means facing the viewer: facing against forward gives atan2(0,
    // 1) = 0, and facing along right gives atan2(-1, 0), which is -90 degrees before it is
    // normalised.
    const float angle = std::atan2(-Dot(facing, right), -Dot(facing, forward)) * engine::radiansToDegrees;
    spriteAngle = engine::NormalizeAngle(angle);
    if (engine::Approximately(spriteAngle, 360)) spriteAngle = 0;

    // Custom animations that aren't to be flipped keep the last spriteDirection.
    if (charState == CharState::Custom && !flipCustomAnims) flipFrames = false;
    else
    {
        if (!lockDirection) spriteDirection = spriteDirectionData().GetDirectionalSuffix(spriteAngle);
        UpdateFrameFlipping();
    }
    // Snapped last, so that the suffix is chosen from the exact angle.
    spriteAngle = FlattenSpriteAngle(spriteAngle, angleSnapping);
}

float Char::FlattenSpriteAngle(float angle, AngleSnapping snapping)
{
    if (snapping == AngleSnapping::None) return angle;

    // Half-way belongs to the lower one.
    const float step = snapping == AngleSnapping::NinetyDegrees ? 90 : 45;
    // With a step of 90, an angle of 45 gives ceil(0.5 - 0.5) = 0, while 46 gives ceil(0.01) = 1
    // and so 90. Negative angles end at 0.
    return std::max(std::ceil(angle / step - 0.5f), 0.0f) * step;
}

SpriteDirectionData& Char::spriteDirectionData()
{
    // Who sets the record in data needn't say that it is upgraded.
    const bool isSet =
        _spriteDirectionData.isUpgraded || _spriteDirectionData.directions != SpriteDirectionData::Directions::Four;
    // A record that is neither marked as upgraded nor changed from four directions is built from
    // doDirections and doDiagonals.
    if (!isSet) _spriteDirectionData = SpriteDirectionData(doDirections, doDiagonals);
    return _spriteDirectionData;
}

void Char::UpdateFrameFlipping(bool ignoreLockDirectionOption)
{
    if (lockDirection && !ignoreLockDirectionOption) return;

    // The suffix is overwritten when it is mirrored: if left mirrors right, "UL" becomes "UR" with
    // flipFrames set. A second pass over that "UR" would find nothing to mirror and clear
    // flipFrames, so the suffix must be chosen anew before each pass.
    flipFrames = false;
    if (frameFlipping == Vel_2DFrameFlipping::None || !spriteDirectionData().HasDirections()) return;

    const bool mirrorsLeft = frameFlipping == Vel_2DFrameFlipping::LeftMirrorsRight;
    const char undrawn = mirrorsLeft ? 'L' : 'R';
    if (!Has(spriteDirection, undrawn)) return;

    std::ranges::replace(spriteDirection, undrawn, mirrorsLeft ? 'R' : 'L');
    flipFrames = true;
}

void Char::SetSpriteDirection(CharDirection direction)
{
    // The lock keeps PrepareSpriteChild from replacing the choice. UpdateFrameFlipping respects
    // the lock as well, so it is told below to ignore it.
    lockDirection = true;
    switch (direction)
    {
    case CharDirection::Up: spriteDirection = "U"; break;
    case CharDirection::Down: spriteDirection = "D"; break;
    case CharDirection::Left: spriteDirection = "L"; break;
    case CharDirection::Right: spriteDirection = "R"; break;
    case CharDirection::UpLeft: spriteDirection = "UL"; break;
    case CharDirection::DownLeft: spriteDirection = "DL"; break;
    case CharDirection::UpRight: spriteDirection = "UR"; break;
    case CharDirection::DownRight: spriteDirection = "DR"; break;
    }
    UpdateFrameFlipping(true);
}

std::string Char::GetSpriteDirectionSuffix(bool ignoreFrameFlipping) const
{
    std::string suffix = spriteDirection;
    if (!ignoreFrameFlipping || !flipFrames) return suffix;

    // Undoes the mirroring: a drawn "UR" that stands for the left comes back as "UL".
    if (Has(suffix, 'L')) std::ranges::replace(suffix, 'L', 'R');
    else std::ranges::replace(suffix, 'R', 'L');
    return suffix;
}

int Char::GetSpriteDirectionInt(bool ignoreFrameFlipping) const
{
    const auto* found = std::ranges::find(suffixes, GetSpriteDirectionSuffix(ignoreFrameFlipping));
    // "UL" gives 6. An unknown suffix gives 0, the same as "D".
    return found == std::end(suffixes) ? 0 : static_cast<int>(found - suffixes);
}

std::string Char::GetSpriteDirectionToSave() const
{
    // A locked direction is saved as it was before mirroring, a free one as it is drawn.
    return GetSpriteDirectionSuffix(lockDirection);
}

// --- The child that carries the sprite ---

void Char::InitSpriteChild()
{
    GetAnimEngine();
    PrepareSpriteChild(SceneSettings::IsTopDown(), SceneSettings::IsEngine2D());
    UpdateSpriteChild(SceneSettings::IsTopDown(), SceneSettings::IsEngine2D());
}

void Char::UpdateSpriteChild(bool isTopDown, bool isEngine2D)
{
    if (!spriteChild) return;

    if (frameFlipping != Vel_2DFrameFlipping::None)
    {
        engine::Vector3 scale = spriteChild->GetLocalScale();
        // Corrects just the sign, so the size stays and a repeated call changes nothing.
        if (flipFrames ? scale.x > 0 : scale.x < 0)
        {
            scale.x = -scale.x;
            spriteChild->SetLocalScale(scale);
        }
    }
    const auto turn = [this](const engine::Vector3& degrees)
    {
        if (spriteChild->GetEuler() != degrees) spriteChild->SetEuler(degrees);
    };
    if (isTopDown && animEngine && !animEngine->isSpriteBased)
    {
        spriteChild->SetRotation(TransformRotation());
        spriteChild->RotateAround(GetTransform().GetPosition(), engine::Vector3::Right, 90);
        return;
    }
    // The child's own turn about z survives in both flat views.
    if (isTopDown) return turn({90, 0, spriteChild->GetLocalEuler().z});
    if (isEngine2D) return turn({0, 0, spriteChild->GetLocalEuler().z});

    const engine::Transform* camera = KickStarter::CameraMainTransform();
    if (!camera) return;

    switch (rotateSprite3D)
    {
    case RotateSprite3D::CameraFacingDirection:
    {
        const engine::Vector3 euler = spriteChild->GetEuler();
        // Takes over the camera's heading alone; the other two angles stay the child's.
        return turn({euler.x, camera->GetEuler().y, euler.z});
    }
    case RotateSprite3D::RelativePositionToCamera:
    {
        const engine::Vector3 forward = (GetTransform().GetPosition() - camera->GetPosition()).Normalized();
        // Measured from the character rather than the child. At the very place of the camera there
        // is no direction to look in, so the rotation stays.
        if (forward != engine::Vector3::Zero) spriteChild->SetRotation(engine::Quaternion::LookRotation(forward));
        return;
    }
    case RotateSprite3D::FullCameraRotation: return turn(camera->GetEuler());
    }
}

// --- How large it is, and what covers it ---

void Char::UpdateScale()
{
    if (!followSortingMap) return;

    if (!lockScale) spriteScale = followSortingMap->GetLocalScale();
    // A map that leaves the scale alone gives 0, which must not shrink the character to nothing.
    // At 0.5 it stands at half its originalScale.
    if (spriteScale > 0) GetTransform().SetLocalScale(originalScale * spriteScale);
    // A locked scale serves as the speed factor, too, in place of the map's.
    sortingMapScale = lockScale ? spriteScale : followSortingMap->GetLocalSpeed();
}

void Char::SetSorting(int order)
{
    // An order written straight to the renderer could be replaced by the map's in the next late
    // frame, so the component is locked as well.
    if (followSortingMap) return followSortingMap->LockSortingOrder(order);
    if (auto* renderer = Owner().GetComponentInChildren<engine::Renderer>()) renderer->order = order;
}

void Char::SetSorting(const std::string& layer)
{
    if (followSortingMap) return followSortingMap->LockSortingLayer(layer);
    if (auto* renderer = Owner().GetComponentInChildren<engine::Renderer>()) renderer->SetSortingLayer(layer);
}

void Char::ReleaseSorting()
{
    // Nothing is restored here: the parts keep what was set until OnLateFrame next asks the map.
    if (followSortingMap) followSortingMap->lockSorting = false;
}

} // namespace Vel
