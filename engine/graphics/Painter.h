#pragma once
#include "engine/math/Color.h"
#include "engine/math/Rect.h"
#include "engine/math/Vector2.h"
#include <cstdint>
#include <span>
#include <vector>

struct SDL_Renderer;
struct SDL_Surface;
struct SDL_Window;

namespace engine
{

class Texture;

/// A corner of a triangle in pixels from the top left, with its place in the texture from 0 to 1.
struct PaintVertex
{
    Vector2 position;
    Vector2 texturePosition;
    Color color = Color::White;
};

/// Draws triangles onto the window, or into memory by the same calls when there is no window.
/// Neighbours with the same texture go to the graphics card in one call.
class Painter
{
public:
    bool OpenWindow(const char* title, int width, int height);
    void OpenInMemory(int width, int height);
    void Close();
    bool IsOpen() const { return renderer != nullptr; }

    int GetWidth() const;   ///< in pixels; follows the window
    int GetHeight() const;

    void Clear(const Color& color);
    /// Without a texture the triangles have their plain colours.
    void DrawTriangles(const Texture* texture, std::span<const PaintVertex> vertices, std::span<const int> indices);
    void DrawRect(const Texture* texture, const Rect& place, const Color& color = Color::White,
                  const Rect& part = {0, 0, 1, 1});
    /// Nothing is drawn outside; none ends it.
    void SetClip(const Rect* area);

    /// What has been drawn so far, as `Texture` keeps pixels. Empty when nothing is open.
    std::vector<std::uint8_t> ReadPixels();
    /// Shows the frame.
    void Present();

    /// Draw calls of the last frame that was shown.
    int GetDrawCalls() const { return lastDrawCalls; }

private:
    friend class Texture;

    SDL_Window* window = nullptr;
    SDL_Surface* surface = nullptr;   ///< without a window
    SDL_Renderer* renderer = nullptr;
    const Texture* batchTexture = nullptr;
    std::vector<PaintVertex> batchVertices;
    std::vector<int> batchIndices;
    int drawCalls = 0;
    int lastDrawCalls = 0;

    void Flush();
};

extern Painter painter;

} // namespace engine
