#pragma once
#include "engine/graphics/Picture.h"
#include "engine/graphics/Raster.h"
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <vector>

struct SDL_Renderer;
struct SDL_Window;

namespace engine
{

class PaintedTexture;
class SolidCard;
class SolidScene;
class RenderTexture;
class Texture;

/// A corner of a triangle in pixels from the top left, with its place in the texture from 0 to 1.
/// A colour above 1 brightens the texture, up to twice as bright.
struct PaintVertex
{
    Vector2 position;
    Vector2 texturePosition;
    Color color = Color::White;
};

/// What a camera with depth has shown last, so that it isn't drawn again while it stays as it is.
struct SolidPicture
{
    std::shared_ptr<const SolidScene> scene;
    std::shared_ptr<PaintedTexture> painted;
};

/// Draws triangles onto the window, or into memory by the same calls when there is no window.
/// Neighbours with the same texture go to the graphics card in one call.
class Painter
{
public:
    Painter();
    ~Painter();

    /// False, after an error in the log, when there is no screen.
    bool OpenWindow(const char* title, int width, int height);
    /// Belongs between the window and its first frame. It takes long, while pictures can already be read for the
    /// window.
    void StartCard();
    void OpenInMemory(int width, int height);
    void Close();
    bool IsOpen() const { return width > 0; }

    int GetWidth() const { return width; } ///< in pixels; follows the window from one frame to the next
    int GetHeight() const { return height; }

    /// After this frame.
    void SetSize(int newWidth, int newHeight, bool isFullScreen);
    bool IsFullScreen() const { return isFullScreen; }
    /// Which of the player's screens it is on; -1 without a window.
    int GetScreenIndex() const;
    void FollowQuality() { isQualityNew = true; } ///< after this frame

    /// Every frame begins black.
    void Clear(const Color& color);
    /// Without a texture the triangles have their plain colours. The magnification tells how fine the texture must be,
    /// in pixels of the screen for one of its own; as large as the triangles show it, unless it is given.
    void DrawTriangles(const Texture* texture, std::span<const PaintVertex> vertices, std::span<const int> indices,
                       float magnification = 0);
    void DrawRect(const Texture* texture, const Rect& place, const Color& color = Color::White,
                  const Rect& part = {0, 0, 1, 1});
    /// Nothing is drawn outside; none ends it.
    void SetClip(const Rect* area);
    const PixelArea& GetClip() const { return clip; }

    /// Lays it over what is there.
    void DrawScene(SolidScene scene, SolidPicture& picture);
    /// As scenes show it; without a texture it is white. None when there is nothing to show.
    std::shared_ptr<const PaintedTexture> FindPainted(const Texture* texture, float magnification);

    /// At which scale a picture that is still to be read will probably be shown.
    float ExpectScale(const Texture& texture) const;
    /// Makes ready what the first frame that shows the texture would have to wait for.
    void Prepare(const Texture& texture);

    /// From here to `FinishTexture` everything is drawn into the texture, over what it holds or on clear ground.
    void StartTexture(const RenderTexture& texture, bool isCleared);
    void FinishTexture();
    /// What has been drawn into it.
    Picture ReadTexture(const RenderTexture& texture) const;

    /// What has been drawn so far, or the whole last frame when the next has not begun. As `Texture` keeps pixels;
    /// empty when nothing is open.
    std::vector<std::uint8_t> ReadPixels();
    /// A part of the same, drawn anew in another size: cheaper than to shrink it, as for a small picture of the game.
    Picture DrawAgain(const Rect& area, int pictureWidth, int pictureHeight);
    /// Shows the frame. One that looks like the last one costs next to nothing.
    void Present();
    /// Whether the last frame that was shown had to be painted.
    bool HasPainted() const { return hasPainted; }
    /// The system has lost what the window showed.
    void ShowAgain() { isWindowStale = true; }

    /// Which also holds the frames that it paints back to the pace of the screen.
    bool HasCard() const { return card != nullptr; }

    /// Draw calls of the last frame that was shown.
    int GetDrawCalls() const { return lastDrawCalls; }

private:
    static constexpr Pixel black = {0, 0, 0, 255};

    struct Batch
    {
        std::shared_ptr<const PaintedTexture> texture;
        PixelArea clip;
        std::size_t firstVertex;
        std::size_t firstIndex;
        int textureChanges; ///< when the frame was shown

        bool operator==(const Batch&) const = default;
    };
    struct Frame
    {
        std::vector<RasterVertex> vertices;
        std::vector<int> indices;
        std::vector<Batch> batches;
        Pixel ground = black; ///< which the frame begins with

        bool operator==(const Frame& other) const;
    };

    int width = 0;
    int height = 0;
    bool isFullScreen = false;
    struct Size
    {
        int width;
        int height;
        bool isFullScreen;
    };
    std::optional<Size> newSize;
    bool isQualityNew = false;
    int samples = 1; ///< that the window was opened with
    int askedHeight = 0;
    std::string title;
    SDL_Window* window = nullptr;
    std::shared_ptr<SDL_Renderer> card;
    std::unique_ptr<Raster> raster;       ///< without a graphics card
    std::shared_ptr<SolidCard> solidCard; ///< for scenes with depth, once there are any
    bool isDepthMissing = false;          ///< The card can't draw them; after this frame

    // The frame is kept until the next one begins. In memory it is only painted when somebody looks at it.
    Frame frame;
    Frame lastFrame;
    std::size_t paintedBatches = 0;
    bool isShown = false;
    bool isWindowStale = true;
    bool hasPainted = false;
    PixelArea clip;
    int lastDrawCalls = 0;
    int maxSide = Picture::maxSide; ///< of a texture
    float drawingScale = 1;         ///< of drawings; in other sizes they are larger or smaller by powers of two
    float usualMagnification = 1;   ///< of large pictures, as they were shown last

    /// The frame of the screen, while a texture is drawn into.
    struct Interrupted
    {
        Frame frame;
        std::size_t paintedBatches = 0;
        bool isShown = false;
        PixelArea clip = {};
        int width = 0;
        int height = 0;
    };
    Interrupted screen;
    std::shared_ptr<PaintedTexture> target; ///< none for the screen
    bool isTargetCleared = false;

    bool MakeWindow(int newWidth, int newHeight);
    void StartCardWithDepth();
    void Open(int newWidth, int newHeight);
    void FindDrawingScale();
    void ApplySettings();
    void ApplySize(const Size& size);
    void FollowWindow();
    void Begin();
    bool HidesAll(const Rect& place, const Color& color) const;
    const std::shared_ptr<PaintedTexture>& GetShown(const Texture& texture, float magnification);
    const std::shared_ptr<PaintedTexture>& GetPainted(const Texture& texture, int size) const;
    int FindSize(const Texture& texture, float magnification) const;
    void DrawAnew(const Texture& texture, int size) const;
    float FindScale(const Texture& texture, int size) const;
    const std::shared_ptr<PaintedTexture>* FindOther(const Texture& texture) const;
    void AddBatch(const std::shared_ptr<PaintedTexture>& painted);
    void Add(std::span<const PaintVertex> added, std::span<const int> addedIndices, bool isExtraLight);
    std::shared_ptr<PaintedTexture>& GetTarget(const RenderTexture& texture) const;
    void Paint();
    void PaintBatches();
    void ClearScreen(int screenWidth, int screenHeight);
    void PaintBatch(const Batch& batch, std::span<const RasterVertex> corners, std::span<const int> order);
    void ShowRaster() const;
};

extern Painter painter;

} // namespace engine
