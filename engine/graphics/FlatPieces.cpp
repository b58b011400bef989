/*
 * Orders flat pieces so that they can be drawn from the farthest to the nearest. SortFromBehind
 * gives a moderate number of them to Sorter, which picks one as divider, splits the others by its
 * plane and does the same again with both sides. It takes the side away from the eye first, then
 * what lies in the plane, then the side of the eye. Larger numbers go to SortByMiddles, which
 * compares the distances of the middles and cuts nothing.
 */
#include "engine/graphics/FlatPieces.h"
#include <algorithm>

namespace engine
{
namespace
{

struct Plane
{
    Vector3 normal;
    float offset;

    // Needs at least one corner. It adds up a fan of triangles from the first corner, so that a
    // few corners in one line don't spoil the normal. Without any area the normal and offset are
    // zero, every height becomes 0 and all other pieces count as within the plane.
    explicit Plane(const FlatPiece& piece)
    {
        Vector3 sum;
        const Vector3 start = piece.corners.front().position;
        for (std::size_t i = 1; i + 1 < piece.corners.size(); i++)
            sum += Cross(piece.corners[i].position - start, piece.corners[i + 1].position - start);
        const float length = sum.Length();
        normal = length > 0 ? sum / length : Vector3();
        offset = -Dot(normal, start);
    }

    float GetHeight(const Vector3& point) const { return Dot(normal, point) + offset; }
};

Vector3 FindMiddle(const FlatPiece& piece)
{
    Vector3 middle;
    for (const SolidVertex& corner : piece.corners)
        middle += corner.position / static_cast<float>(piece.corners.size());
    return middle;
}

/// What can't be divided divides the others, the largest first.
const FlatPiece& ChooseDivider(const std::vector<FlatPiece>& pieces)
{
    // Pieces that can be divided get -1, below any distance, so they win only when there is no
    // whole one. Then the one in the middle of the list is taken.
    const auto sizeIfWhole = [](const FlatPiece& piece)
    { return piece.isWhole ? Distance(piece.corners.front().position, FindMiddle(piece)) : -1; };
    const FlatPiece& largest = *std::ranges::max_element(pieces, {}, sizeIfWhole);
    return largest.isWhole ? largest : pieces[pieces.size() / 2];
}

class Sorter
{
public:
    explicit Sorter(const std::array<float, 4>& eye) : eye(eye) {}

    std::vector<FlatPiece> sorted;

    void Sort(std::vector<FlatPiece> pieces)
    {
        if (pieces.empty()) return;

        const FlatPiece& divider = ChooseDivider(pieces);
        // Worked out before the loop, which moves the pieces away, the divider among them.
        const Plane plane(divider);
        std::vector<FlatPiece> above, within, below;
        for (FlatPiece& piece : pieces)
        {
            // Far from the origin, rounding may put it beside its own plane.
            if (&piece == &divider) within.push_back(std::move(piece));
            else Divide(plane, piece, above, within, below);
        }

        // With a fourth part of 0 the offset drops out and only the direction counts. For the
        // normal (0, 0, 1), the offset -5 and an eye at (0, 0, 3, 1) this is -2: the eye is below,
        // so what is above comes first.
        const float eyeHeight = Dot(plane.normal, {eye[0], eye[1], eye[2]}) + plane.offset * eye[3];
        if (eyeHeight < 0) std::swap(above, below);
        // The divider itself is in `within`, so both further calls get fewer pieces than this one
        // and the recursion ends.
        Sort(std::move(below));
        std::ranges::stable_sort(within, {}, &FlatPiece::number);
        std::ranges::move(within, std::back_inserter(sorted));
        Sort(std::move(above));
    }

private:
    std::array<float, 4> eye;

    static void Divide(const Plane& plane, FlatPiece& piece, std::vector<FlatPiece>& above,
                       std::vector<FlatPiece>& within, std::vector<FlatPiece>& below)
    {
        constexpr float tolerance = 1e-4f;
        // Both start at 0, the plane itself, so a piece wholly on one side keeps 0 for the other.
        float lowest = 0, highest = 0;
        for (const SolidVertex& corner : piece.corners)
        {
            const float height = plane.GetHeight(corner.position);
            lowest = std::min(lowest, height);
            highest = std::max(highest, height);
        }
        const bool reachesAbove = highest > tolerance, reachesBelow = lowest < -tolerance;
        if (!reachesAbove && !reachesBelow) return within.push_back(std::move(piece));
        if (!reachesBelow) return above.push_back(std::move(piece));
        if (!reachesAbove) return below.push_back(std::move(piece));
        // A whole piece goes to the side into which it reaches farther: heights from -1 to 3 put
        // it above.
        if (piece.isWhole) return (highest > -lowest ? above : below).push_back(std::move(piece));

        FlatPiece upper{{}, piece.number}, lower{{}, piece.number};
        for (std::size_t i = 0; i < piece.corners.size(); i++)
        {
            const SolidVertex &corner = piece.corners[i], &next = piece.corners[(i + 1) % piece.corners.size()];
            const float height = plane.GetHeight(corner.position), nextHeight = plane.GetHeight(next.position);
            // A corner exactly in the plane belongs to both halves, and its edges need no cut.
            if (height >= 0) upper.corners.push_back(corner);
            if (height <= 0) lower.corners.push_back(corner);
            if (height * nextHeight >= 0) continue;

            // For the heights 3 and -1 this is 3 / 4, so the cut lies three quarters of the way to
            // the next corner.
            const float way = height / (height - nextHeight);
            const SolidVertex cut = {LerpUnclamped(corner.position, next.position, way),
                                     LerpUnclamped(corner.texturePosition, next.texturePosition, way)};
            upper.corners.push_back(cut);
            lower.corners.push_back(cut);
        }
        above.push_back(std::move(upper));
        below.push_back(std::move(lower));
    }
};

std::vector<FlatPiece> SortByMiddles(std::vector<FlatPiece> pieces, const std::array<float, 4>& eye)
{
    const Vector3 direction(eye[0], eye[1], eye[2]);
    const auto distanceOf = [&](const FlatPiece& piece)
    {
        const Vector3 middle = FindMiddle(piece);
        // For parallel sight the direction points towards the eye, so a larger product means
        // nearer. Otherwise the squared distance is enough to compare.
        return eye[3] == 0 ? -Dot(middle, direction) : (middle - direction / eye[3]).LengthSquared();
    };
    std::vector<std::pair<float, std::size_t>> order;
    // Negated, so that sorting upwards puts the farthest first; equal distances keep their order
    // by the index.
    for (std::size_t i = 0; i < pieces.size(); i++)
        order.emplace_back(-distanceOf(pieces[i]), i);
    std::ranges::sort(order);
    std::vector<FlatPiece> sorted;
    for (const auto& [distance, index] : order)
        sorted.push_back(std::move(pieces[index]));
    return sorted;
}

} // namespace

std::vector<FlatPiece> SortFromBehind(std::vector<FlatPiece> pieces, const std::array<float, 4>& eye)
{
    constexpr std::size_t mostDivided = 2000; // as each may be compared with all others
    if (pieces.size() > mostDivided) return SortByMiddles(std::move(pieces), eye);

    Sorter sorter(eye);
    sorter.Sort(std::move(pieces));
    return std::move(sorter.sorted);
}

} // namespace engine
