#pragma once
#include "engine/shapes/Collider2D.h"

namespace engine
{

/// What the first path encloses, less what any of the later ones does: two holes that overlap stay a hole.
/// Paths of fewer than three points are allowed and enclose nothing.
class PolygonCollider : public Collider2D
{
    REFLECT(PolygonCollider, Collider2D, paths)

public:
    std::size_t GetPathCount() const { return paths.size(); }
    /// Drops the last paths, or adds empty ones.
    void SetPathCount(std::size_t count);
    /// Around the offset, in the object's own units.
    const Region::Path& GetPath(std::size_t index) const { return paths.at(index); }
    void SetPath(std::size_t index, Region::Path path);
    void SetPaths(std::vector<Region::Path> newPaths);

protected:
    Region MakeRegion(const Matrix4& localToWorld) const override;

private:
    std::vector<Region::Path> paths;
};

} // namespace engine
