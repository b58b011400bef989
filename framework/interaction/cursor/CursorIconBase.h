#pragma once
#include "engine/core/Ref.h"
#include "engine/math/Rect.h"
#include "engine/reflect/Reflect.h"
#include <string>
#include <vector>

namespace engine
{
class Sprite;
class Texture;
} // namespace engine

namespace Vel
{

/// A picture for cursors, menus and items. It may be animated: its frames then lie on one sheet, row by row from the
/// top. Animations go on while the game is paused.
class CursorIconBase : public engine::Object
{
    REFLECT(CursorIconBase, engine::Object, texture, isAnimated, numFrames, numRows, numCols, size, animSpeed,
            endAnimOnLastFrame, skipFirstFrameWhenLooping, clickOffset, frameSpeeds, alwaysAnimate)

public:
    engine::Ref<engine::Texture> texture;
    bool isAnimated = false;
    int numFrames = 1;
    int numRows = 1;
    int numCols = 1;
    float size = 0.015f; ///< of the width of the game's picture
    float animSpeed = 4; ///< frames per second
    bool endAnimOnLastFrame = false;
    bool skipFirstFrameWhenLooping = false;
    engine::Vector2 clickOffset;    ///< of the point that clicks, from the middle, in parts of the icon
    std::vector<float> frameSpeeds; ///< factors for single frames; 1 where there is none
    bool alwaysAnimate = false;     ///< also where others stand still

    CursorIconBase() = default;
    ~CursorIconBase() override;

    static bool IsValid(const CursorIconBase* icon) { return icon && icon->texture; }
    void Copy(const CursorIconBase& icon);
    void ReplaceTexture(engine::Texture* newTexture);
    /// Makes as many speeds as there are frames.
    void SyncFrameSpeeds() { frameSpeeds.resize(numFrames, 1); }

    /// Takes up changed settings of the animation, from its first frame on if so asked.
    void Reset(bool resetFrameIndex);
    /// Drops what was cut out of the sheet.
    virtual void ClearCache();
    void ClearSprites();

    // --- Drawing in the GUI pass ---

    /// Around a point in pixels from the lower left. Returns the picture drawn; none when there is none.
    engine::Texture* Draw(engine::Vector2 centre, bool canAnimate = true);
    /// Into a place on a menu.
    void DrawAsInteraction(const engine::Rect& place, bool isActive);

    // --- Frames. Whoever asks for the current one, the animation goes on once in each frame of the game. ---

    /// Where the frame lies on the sheet, from 0 to 1 and from the lower left. A negative one is the current one.
    engine::Rect GetAnimatedRect();
    engine::Rect GetAnimatedRect(int frame);
    engine::Texture* GetAnimatedTexture(bool canAnimate = true);
    engine::Sprite* GetSprite() { return GetAnimatedSprite(0); }
    engine::Sprite* GetAnimatedSprite(int frame);
    engine::Sprite* GetAnimatedSprite(bool isActive);

    /// Another text for each frame that shows.
    const std::string& GetName() const override { return uniqueIdentifier; }

private:
    std::string uniqueIdentifier;
    float frameIndex = 0;
    float frameWidth = -1; ///< of the sheet; negative until `Reset`
    float frameHeight = -1;
    long lastAdvance = -1; ///< the frame of the game in which the animation last went on
    // Cut out when first needed
    std::vector<engine::Ref<engine::Sprite>> sprites;
    std::vector<engine::Ref<engine::Texture>> textures;

    bool HasFrames() const { return isAnimated && numFrames > 0; }
    int CurrentFrame() const { return static_cast<int>(frameIndex); }
    void Advance();
    engine::Rect GetFrameRect(int frame) const;
    engine::Texture* GetFrameTexture(int frame);
};

} // namespace Vel
