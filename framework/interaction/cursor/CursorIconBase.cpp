/*
 * Plays animated cursor pictures from a sheet and draws them, or hands out single frames as
 * textures and sprites. Requests for the current frame go through Advance, which moves the
 * animation at most once per game frame however many callers there are. GetFrameRect then finds
 * the frame on the sheet, in parts of its size. Frame textures and sprites are made on first use,
 * kept by frame number, and destroyed when the cache is cleared.
 */
#include "interaction/cursor/CursorIconBase.h"
#include "camera/MainCamera.h"
#include "engine/core/Clock.h"
#include "engine/graphics/Sprite.h"
#include "engine/graphics/Texture.h"
#include "engine/gui/Gui.h"
#include "engine/reflect/Register.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Lifecycle.h"
#include "interaction/cursor/CursorManager.h"
#include "kernel/KickStarter.h"
#include "kernel/VelDebug.h"
#include "kernel/VelScreen.h"
#include "scripting/AdvGame.h"

REGISTER_TYPE(Vel::CursorIconBase)

namespace Vel
{

CursorIconBase::~CursorIconBase()
{
    CursorIconBase::ClearCache();
}

void CursorIconBase::Copy(const CursorIconBase& icon)
{
    // Goes first, since a different sheet makes the frames cut from the old one useless.
    ReplaceTexture(icon.texture);
    isAnimated = icon.isAnimated;
    numFrames = icon.numFrames;
    numRows = icon.numRows;
    numCols = icon.numCols;
    size = icon.size;
    animSpeed = icon.animSpeed;
    endAnimOnLastFrame = icon.endAnimOnLastFrame;
    skipFirstFrameWhenLooping = icon.skipFirstFrameWhenLooping;
    clickOffset = icon.clickOffset;
    frameSpeeds = icon.frameSpeeds;
    alwaysAnimate = icon.alwaysAnimate;
    Reset(true);
}

void CursorIconBase::ReplaceTexture(engine::Texture* newTexture)
{
    if (texture == newTexture) return;

    texture = newTexture;
    ClearCache();
}

// Destroys only what this icon made itself; the sheet is never in these lists and stays alive.
// Pointers handed out earlier for frames or sprites must not be used afterwards.
void CursorIconBase::ClearCache()
{
    for (engine::Texture* frame : textures)
        engine::Destroy(frame);
    textures.clear();
    ClearSprites();
}

void CursorIconBase::ClearSprites()
{
    for (engine::Sprite* sprite : sprites)
        engine::Destroy(sprite);
    sprites.clear();
}

// --- The animation ---

void CursorIconBase::Reset(bool resetFrameIndex)
{
    if (!isAnimated) return;
    if (numFrames < 1) return VelDebug::LogWarning("Cannot have an animated cursor with less than one frame!", texture);

    // A sheet of 4 columns gives a width of 0.25. Counts below 1 are taken as 1, which avoids
    // dividing by zero.
    frameWidth = 1 / static_cast<float>(std::max(numCols, 1));
    frameHeight = 1 / static_cast<float>(std::max(numRows, 1));
    if (resetFrameIndex || frameIndex < 0) frameIndex = 0;
    animSpeed = std::max(animSpeed, 0.0f);
}

void CursorIconBase::Advance()
{
    // A negative width means that the frame sizes haven't been worked out yet.
    if (frameWidth < 0) Reset(true);

    const bool isOver = endAnimOnLastFrame && CurrentFrame() >= numFrames - 1;
    const long now = engine::clock.GetFrameCount();
    // Without the check on the game frame, an icon asked for twice in one frame would run at
    // double speed.
    if (!isOver && lastAdvance != now)
    {
        const auto frame = static_cast<std::size_t>(frameIndex);
        const float speed = frame < frameSpeeds.size() ? frameSpeeds[frame] : 1;
        // The index is a fraction that adds up over time: at 4 frames per second and 0.05 seconds
        // per game frame it grows by 0.2, so a picture stays for about five game frames. A factor
        // of 0.5 makes that ten.
        frameIndex += engine::clock.GetRealFrameTime() * animSpeed * speed;
    }
    lastAdvance = now;

    if (CurrentFrame() >= numFrames)
    {
        // With 4 frames the index stays at 3 when the animation ends there. Otherwise it runs 0 1
        // 2 3 0, or 0 1 2 3 1 when the first frame is skipped; a single frame goes back to 0, as
        // there is no frame 1.
        if (endAnimOnLastFrame) frameIndex = static_cast<float>(numFrames - 1);
        else frameIndex = skipFirstFrameWhenLooping && numFrames > 1 ? 1 : 0;
    }
}

engine::Rect CursorIconBase::GetFrameRect(int frame) const
{
    const int columns = std::max(numCols, 1);
    const auto column = static_cast<float>(frame % columns);
    const auto row = static_cast<float>(frame / columns % std::max(numRows, 1)); // there may be fewer than was said
    // Rows count from the top but y from the bottom. On a sheet of 4 columns and 2 rows, frame 5
    // is in column 1 and row 1, so x is 0.25 and y is 1 - 0.5 * 2 = 0.
    return {frameWidth * column, 1 - frameHeight * (row + 1), frameWidth, frameHeight};
}

engine::Rect CursorIconBase::GetAnimatedRect()
{
    Advance();

    const int columns = std::max(numCols, 1);
    const int frame = CurrentFrame();
    // Column and row are counted from 1 here: frame 5 of a sheet with 4 columns adds "22" to the
    // texture's name.
    uniqueIdentifier = (texture ? texture->GetName() : std::string()) + std::to_string(frame % columns + 1) +
                       std::to_string(frame / columns + 1);
    return GetFrameRect(frame);
}

// Asking for a frame by number leaves the animation where it is. Numbers past the last frame give
// the first.
engine::Rect CursorIconBase::GetAnimatedRect(int frame)
{
    if (frame < 0) return GetAnimatedRect();

    if (frameWidth < 0) Reset(true);
    return GetFrameRect(frame < numFrames ? frame : 0);
}

// --- Pictures of single frames ---

namespace
{

/// In pixels from the upper left.
engine::Rect ToPixels(const engine::Rect& part, const engine::Texture& texture)
{
    const auto width = static_cast<float>(texture.GetWidth()), height = static_cast<float>(texture.GetHeight());
    // Edges are rounded, not sizes, so that neighbours meet without gaps or overlaps. Three
    // columns on 100 pixels have edges at 0, 33, 67 and 100, and so widths of 33, 34 and 33.
    const float left = std::round(part.x * width), right = std::round(part.XMax() * width);
    const float top = std::round((1 - part.YMax()) * height), bottom = std::round((1 - part.y) * height);
    return {left, top, right - left, bottom - top};
}

// Copies the place row by row into a new texture that the caller has to destroy. The place must
// lie within the sheet, as nothing is clipped.
engine::Texture& CutOut(const engine::Texture& sheet, const engine::Rect& place)
{
    constexpr std::size_t pixelSize = 4;
    const auto width = static_cast<std::size_t>(place.width), height = static_cast<std::size_t>(place.height);
    const auto left = static_cast<std::size_t>(place.x), top = static_cast<std::size_t>(place.y);

    std::vector<std::uint8_t> pixels;
    pixels.reserve(width * height * pixelSize);
    for (std::size_t row = top; row < top + height; ++row)
    {
        // Pixels lie row after row at 4 bytes each: on a sheet 8 wide, row 2 and left 3 start at
        // byte (2 * 8 + 3) * 4 = 76.
        const auto start = sheet.GetPixels().begin() + (row * sheet.GetWidth() + left) * pixelSize;
        pixels.insert(pixels.end(), start, start + width * pixelSize);
    }
    auto& frame = engine::resources.Create<engine::Texture>(sheet.GetName());
    frame.SetPixels(static_cast<int>(width), static_cast<int>(height), std::move(pixels));
    return frame;
}

} // namespace

// Needs a texture, a frame that isn't negative and known frame sizes. The list grows to fit the
// number, leaving empty places for frames not cut yet.
engine::Texture* CursorIconBase::GetFrameTexture(int frame)
{
    const auto index = static_cast<std::size_t>(frame);
    if (textures.size() <= index) textures.resize(index + 1);
    if (!textures[index]) textures[index] = &CutOut(*texture, ToPixels(GetFrameRect(frame), *texture));
    return textures[index];
}

engine::Texture* CursorIconBase::GetAnimatedTexture(bool canAnimate)
{
    if (!texture || !HasFrames()) return texture;

    // Called for its effects, not its result: the first moves the animation on, the second only
    // sees to it that the frame sizes are known before cutting.
    if (canAnimate || alwaysAnimate) GetAnimatedRect();
    else GetAnimatedRect(0);
    return GetFrameTexture(canAnimate || alwaysAnimate ? CurrentFrame() : 0);
}

engine::Sprite* CursorIconBase::GetAnimatedSprite(int frame)
{
    if (!texture || frame < 0) return nullptr;

    const auto index = static_cast<std::size_t>(HasFrames() && frame < numFrames ? frame : 0);
    if (sprites.size() <= index) sprites.resize(index + 1);
    if (!sprites[index])
    {
        auto& sprite = engine::resources.Create<engine::Sprite>(texture->GetName() + "_" + std::to_string(index));
        sprite.texture = texture;
        // The index is never negative here, so this reads the frame's place without advancing the
        // animation.
        if (HasFrames()) sprite.part = ToPixels(GetAnimatedRect(static_cast<int>(index)), *texture);
        sprites[index] = &sprite;
    }
    return sprites[index];
}

engine::Sprite* CursorIconBase::GetAnimatedSprite(bool isActive)
{
    // The literal 0 picks the overload for a frame number, not this one for a bool.
    if (!HasFrames() || (!isActive && !alwaysAnimate)) return GetAnimatedSprite(0);

    GetAnimatedRect();
    return GetAnimatedSprite(CurrentFrame());
}

// --- Drawing ---

engine::Texture* CursorIconBase::Draw(engine::Vector2 centre, bool canAnimate)
{
    if (!texture) return nullptr;

    const MainCamera* camera = KickStarter::mainCamera();
    const CursorManager* manager = KickStarter::cursorManager();
    float width = size;
    if (manager->cursorRendering == CursorRendering::Hardware)
    {
        // As large as the system draws it
        const float playableWidth =
            camera ? camera->GetPlayableScreenArea(false, false).width : static_cast<float>(VelScreen::width());
        // Turns pixels into a part of the playable width: a texture 64 wide on 1280 gives 0.05.
        // This replaces the icon's own size.
        width = static_cast<float>(texture->GetWidth()) / playableWidth;
    }
    if (camera) width *= camera->GetPlayableScreenArea(true, false).width;

    engine::Rect place = AdvGame::GUIBox(centre, width);
    // Shifts the picture so that its clicking point, not its middle, lands on the given centre. An
    // offset of 0.5 moves a picture 40 wide by 20 to the left.
    place.x -= clickOffset.x * place.width;
    place.y -= clickOffset.y * place.height;

    engine::Texture* picture = texture;
    if (HasFrames())
    {
        const bool isMoving = canAnimate || alwaysAnimate;
        // A still icon is rewound, so its next animation starts from the beginning.
        if (!isMoving) frameIndex = 0;
        // Keeps the first frame for the still icon: movement begins at frame 1 at once, not just
        // after the first loop.
        if (isMoving && skipFirstFrameWhenLooping) frameIndex = std::max(frameIndex, 1.0f);
        picture = GetAnimatedTexture(isMoving);
    }
    engine::gui.DrawTexture(place, picture, engine::TextureFit::KeepShape);
    return picture;
}

void CursorIconBase::DrawAsInteraction(const engine::Rect& place, bool isActive)
{
    if (!texture) return;
    if (!HasFrames()) return engine::gui.DrawTexture(place, texture);

    const bool isMoving = isActive || alwaysAnimate;
    const engine::Rect part = isMoving ? GetAnimatedRect() : GetAnimatedRect(0);
    if (!isMoving) frameIndex = 0;
    // The part is measured from the bottom, but is passed on from the top: in a sheet of two rows,
    // the upper one has y 0.5 and YMax 1, which gives 0.
    engine::gui.DrawTexturePart(place, texture, {part.x, 1 - part.YMax(), part.width, part.height});
}

} // namespace Vel
