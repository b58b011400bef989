#pragma once
#include "engine/graphics/Raster.h"
#include "engine/graphics/SolidMesh.h"
#include "engine/math/Color.h"
#include "engine/math/Matrix4.h"
#include "engine/math/Rect.h"

namespace engine
{

class PaintedTexture;

struct SolidSurface
{
    std::shared_ptr<const PaintedTexture> texture;
    int textureChanges; ///< when it was shown
    Color color;        ///< Above 1 it brightens, up to twice as bright.

    SolidSurface(std::shared_ptr<const PaintedTexture> texture, const Color& color);
    /// Whether something may be seen behind it.
    bool IsSoft() const;
    bool operator==(const SolidSurface&) const = default;
};

/// Triangles that are drawn by one call. The projection leads to a picture whose first row is that of -1.
struct SolidBatch
{
    static constexpr float leastAlpha = 0.99f; ///< of what counts as opaque

    std::span<const SolidVertex> vertices;
    const std::shared_ptr<const SolidMesh>& mesh; ///< to which they belong; none when they are new each time
    Matrix4 projection;
    const SolidSurface& surface;
    /// Lies softly over what is there, and hides nothing that comes later. Otherwise only what is wholly opaque shows.
    bool isSoft;
    PixelArea clip;
    bool skipsOpaque = false; ///< as that is there already, and may have been covered since
    /// Takes a smaller copy of the texture only from half its size on, as a camera without depth does.
    bool isSharp = false;
};

/// Draws with a depth for each pixel.
class SolidTarget
{
public:
    virtual ~SolidTarget() = default;
    virtual void Draw(const SolidBatch& batch) = 0;
};

/// All that a camera with depth shows in one frame.
class SolidScene
{
public:
    /// The area is that of the camera, and the place the pixels that it covers.
    SolidScene(const Matrix4& projection, const Rect& area, const PixelArea& place);

    int GetWidth() const { return place.right - place.left; }
    int GetHeight() const { return place.bottom - place.top; }
    const PixelArea& GetPlace() const { return place; }

    // What comes later covers what came before where both have the same depth.

    void AddPart(const std::shared_ptr<const SolidMesh>& mesh, std::size_t part, const Matrix4& toWorld,
                 SolidSurface surface);
    /// The corners go round from the lower left one; the clip is on the screen.
    void AddQuad(const std::array<Vector3, 4>& corners, const Rect& texturePart, SolidSurface surface,
                 const PixelArea& clip);
    /// What is added from now on has a higher place in the order.
    void BeginRank() { rank++; }

    void Draw(SolidTarget& target) const;
    /// Whether it looks the same.
    bool operator==(const SolidScene&) const = default;

private:
    /// A part of a mesh, or four corners.
    struct Item
    {
        SolidSurface surface;
        int rank;
        PixelArea clip;
        std::shared_ptr<const SolidMesh> mesh = nullptr;
        std::size_t part = 0;
        Matrix4 toWorld = {};
        std::array<SolidVertex, 4> corners = {};

        bool operator==(const Item&) const = default;
    };

    Matrix4 projection;
    PixelArea place;
    std::vector<Item> items;
    int rank = 0;

    void DrawSoft(SolidTarget& target) const;
    void DrawPart(SolidTarget& target, const Item& item, bool isSoft) const;
};

} // namespace engine
