/*
 * Collects one frame's mesh parts and quads as items, then hands them to a target as batches in
 * two passes. The first sends the meshes whose colour is opaque, in the order they were added; the
 * second sends the quads and the meshes that can be seen through, sorted from behind. Each item
 * keeps the rank that was current when it was added, which moves its depth slightly towards the
 * viewer. Batches refer to data that lives here, so a target must be done with them when its Draw
 * returns.
 */
#include "engine/graphics/SolidScene.h"
#include "engine/graphics/FlatPieces.h"
#include "engine/graphics/PaintedTexture.h"

namespace engine
{
namespace
{

/// Brings it a little nearer for each rank, which is far less than anybody sees.
Matrix4 BringNearer(Matrix4 projection, int rank, bool isSoft)
{
    // Taking a share of the fourth row from the third lowers the depth by that share after the
    // division, at any distance. Rank 3 gives 6e-6, or 7e-6 when soft, so what is soft lies
    // between its own rank and the next. Ranks above 50 move as far as 50 does.
    constexpr float step = 2e-6f;
    constexpr int mostRanks = 50;
    const float nearer = step * (static_cast<float>(std::min(rank, mostRanks)) + (isSoft ? 0.5f : 0));
    for (int column = 0; column < 4; column++)
        projection(2, column) -= nearer * projection(3, column);
    return projection;
}

/// The corners of what stands for all in a box: the cut through its middle that looks largest, which for a pane is the
/// pane. Seen from within, it is the side ahead. None when there is nothing to see.
std::vector<SolidVertex> FindStandIn(const Bounds& box, const Matrix4& toWorld, const std::array<float, 4>& eye,
                                     const Vector3& ahead)
{
    std::array<Vector3, 3> axes = {toWorld.MultiplyVector({box.extents.x, 0, 0}),
                                   toWorld.MultiplyVector({0, box.extents.y, 0}),
                                   toWorld.MultiplyVector({0, 0, box.extents.z})};
    // These are references, so after each swap `depth` is the axis that was chosen, and the other
    // two span the cut.
    auto& [depth, right, up] = axes;
    const auto turnTowards = [&axes](const Vector3& sight)
    {
        const auto areaOf = [&](int axis)
        { return std::abs(Dot(Cross(axes[(axis + 1) % 3], axes[(axis + 2) % 3]), sight)); };
        const int best = std::ranges::max({0, 1, 2}, {}, areaOf);
        const float area = areaOf(best);
        std::swap(axes[0], axes[best]);
        return area;
    };

    Vector3 middle = toWorld.MultiplyPoint(box.center);
    const float area = turnTowards(middle * eye[3] - Vector3(eye[0], eye[1], eye[2]));
    // This asks how far the eye is from the middle along each axis, in half edges. When even the
    // largest is below 1, the eye is within: 0.5 is inside, 1.5 is not. A parallel camera has 0 as
    // the eye's fourth number, so it is never within.
    const bool isSeenFromWithin = area < std::abs(Dot(Cross(right, up), depth) * eye[3]);
    if (isSeenFromWithin)
    {
        turnTowards(ahead);
        middle += Dot(depth, ahead) > 0 ? depth : -depth;
    }
    else if (!(area > 0)) return {};

    return {{middle - right - up, {}}, {middle + right - up, {}}, {middle + right + up, {}}, {middle - right + up, {}}};
}

} // namespace

// The texture must not be null. The count of its changes is kept so that surfaces made before and
// after a repainting compare as different.
SolidSurface::SolidSurface(std::shared_ptr<const PaintedTexture> newTexture, const Color& color)
    : texture(std::move(newTexture)), textureChanges(texture->GetChanges()), color(color)
{
}

bool SolidSurface::IsSoft() const
{
    return color.a < 1 || !texture->IsOpaque();
}

SolidScene::SolidScene(const Matrix4& cameraProjection, const Rect& area, const PixelArea& place) : place(place)
{
    // From the camera's area to whole pixels, and upside down.
    const auto width = static_cast<float>(GetWidth()), height = static_cast<float>(GetHeight());
    // The area may begin and end between pixels. If it starts at 10.5 and is 99.5 wide, in a place
    // that starts at 10 and is 100 wide, the scale is 0.995 and the shift 0.005: -1 lands at
    // -0.99, half a pixel in.
    Matrix4 toPlace;
    toPlace(0, 0) = area.width / width;
    toPlace(0, 3) = (2 * (area.x - static_cast<float>(place.left)) + area.width) / width - 1;
    toPlace(1, 1) = -area.height / height;
    toPlace(1, 3) = (2 * (area.y - static_cast<float>(place.top)) + area.height) / height - 1;
    projection = toPlace * cameraProjection;
}

void SolidScene::AddPart(const std::shared_ptr<const SolidMesh>& mesh, std::size_t part, const Matrix4& toWorld,
                         SolidSurface surface)
{
    const PixelArea all = {0, 0, GetWidth(), GetHeight()};
    if (surface.color.a > 0) items.push_back({std::move(surface), rank, all, mesh, part, toWorld});
}

void SolidScene::AddQuad(const std::array<Vector3, 4>& corners, const Rect& texturePart, SolidSurface surface,
                         const PixelArea& clip)
{
    if (surface.color.a <= 0) return;

    // The texture's y runs down, so the lower corners take the larger y.
    const float left = Clamp01(texturePart.XMin()), right = Clamp01(texturePart.XMax());
    const float top = Clamp01(texturePart.YMin()), bottom = Clamp01(texturePart.YMax());
    items.push_back(
        {.surface = std::move(surface),
         .rank = rank,
         .clip = {clip.left - place.left, clip.top - place.top, clip.right - place.left, clip.bottom - place.top},
         .corners = {{{corners[0], {left, bottom}},
                      {corners[1], {right, bottom}},
                      {corners[2], {right, top}},
                      {corners[3], {left, top}}}}});
}

void SolidScene::Draw(SolidTarget& target) const
{
    // A mesh with a soft texture comes here too if its colour is opaque. Only its wholly opaque
    // pixels show, and they hide what is soft behind them.
    for (const Item& item : items)
        if (item.mesh && item.surface.color.a >= 1) DrawPart(target, item, false);
    DrawSoft(target);
}

void SolidScene::DrawPart(SolidTarget& target, const Item& item, bool isSoft) const
{
    // In the soft pass, the opaque pixels of a mesh with an opaque colour are there already and
    // are skipped. One with a translucent colour had no first pass, so all of it is drawn.
    target.Draw({item.mesh->GetParts()[item.part].vertices, item.mesh,
                 BringNearer(projection * item.toWorld, item.rank, isSoft), item.surface, isSoft, item.clip,
                 isSoft && item.surface.color.a >= 1});
}

void SolidScene::DrawSoft(SolidTarget& target) const
{
    // The eye is where the depth alone leads.
    const Matrix4 toWorld = projection.Inverse();
    const std::array<float, 4> eye = {-toWorld(0, 2), -toWorld(1, 2), -toWorld(2, 2), -toWorld(3, 2)};
    const Vector3 ahead(projection(2, 0), projection(2, 1), projection(2, 2));

    std::vector<FlatPiece> pieces;
    for (int number = 0; number < std::ssize(items); number++)
    {
        const Item& item = items[number];
        if (!item.mesh) pieces.push_back({{item.corners.begin(), item.corners.end()}, number});
        if (!item.mesh || !item.surface.IsSoft()) continue;

        // The triangles of large meshes are too many to be sorted each time.
        constexpr std::size_t mostSorted = 3 * 500;
        const SolidMesh::Part& part = item.mesh->GetParts()[item.part];
        if (part.vertices.size() > mostSorted)
        {
            std::vector<SolidVertex> corners = FindStandIn(part.bounds, item.toWorld, eye, ahead);
            if (!corners.empty()) pieces.push_back({std::move(corners), number, true});
            continue;
        }
        // The vertices must come in threes. They are moved to the world here, so their batch needs
        // only the camera's projection.
        for (std::size_t first = 0; first < part.vertices.size(); first += 3)
        {
            FlatPiece& piece = pieces.emplace_back(FlatPiece{{}, number});
            for (const SolidVertex& vertex : part.vertices.subspan(first, 3))
                piece.corners.push_back({item.toWorld.MultiplyPoint(vertex.position), vertex.texturePosition});
        }
    }
    pieces = SortFromBehind(std::move(pieces), eye);

    std::vector<SolidVertex> vertices;
    for (std::size_t i = 0; i < pieces.size(); i++)
    {
        const Item& item = items[pieces[i].number];
        if (pieces[i].isWhole)
        {
            DrawPart(target, item, true);
            continue;
        }
        const std::vector<SolidVertex>& corners = pieces[i].corners;
        // A fan round the first corner: four corners give the triangles 0-1-2 and 0-2-3.
        for (std::size_t corner = 2; corner < corners.size(); corner++)
            vertices.insert(vertices.end(), {corners[0], corners[corner - 1], corners[corner]});

        // Only direct neighbours are joined, which keeps the sorted order. A whole mesh ends the
        // run, so no vertices are waiting when one is drawn above.
        const Item* next = i + 1 < pieces.size() && !pieces[i + 1].isWhole ? &items[pieces[i + 1].number] : nullptr;
        const bool goesOn = next && next->surface == item.surface && next->clip == item.clip &&
                            next->rank == item.rank && !next->mesh == !item.mesh;
        if (goesOn) continue;

        target.Draw({.vertices = vertices,
                     .mesh = nullptr,
                     .projection = BringNearer(projection, item.rank, true),
                     .surface = item.surface,
                     .isSoft = true,
                     .clip = item.clip,
                     .isSharp = !item.mesh});
        vertices.clear();
    }
}

} // namespace engine
