#pragma once
#include "engine/math/Vector3.h"
#include <memory>
#include <vector>

namespace engine
{

class NavMeshSurface;

/// The data of one tile's walkable ground, as the library takes it.
struct NavMeshData
{
    struct Free
    {
        void operator()(unsigned char* bytes) const;
    };
    std::unique_ptr<unsigned char, Free> bytes; ///< none where there is no ground
    int size = 0;
};

/// Works out the walkable ground among triangles, one square tile at a time.
class NavMeshBuilder
{
public:
    static constexpr int tileCells = 256; ///< along each side
    static constexpr int mostTiles = 1024;

    /// What the surface says, within what can be worked out. What had to be changed is told in the log.
    explicit NavMeshBuilder(const NavMeshSurface& surface);
    bool operator==(const NavMeshBuilder&) const = default;

    /// The triangles that reach into one tile, three corners each.
    struct Tile
    {
        int column = 0;
        int row = 0;
        std::vector<Vector3> corners;
    };
    /// Where there are too many, the cells become larger, which is told as well.
    std::vector<Tile> Divide(const std::vector<Vector3>& corners);
    /// Takes some time, on any thread.
    NavMeshData Build(const Tile& tile) const;

    float GetTileSize() const { return cellSize * tileCells; }
    float GetAgentRadius() const { return agentRadius; }
    /// The tile that a place lies in. The middle of the first one is the world's.
    int FindTile(float place) const { return static_cast<int>(std::floor(place / GetTileSize() + 0.5f)); }
    float GetTileStart(int tile) const { return (static_cast<float>(tile) - 0.5f) * GetTileSize(); }

private:
    std::string name;
    float agentRadius;
    float agentHeight;
    float agentClimb;
    float agentSlope;
    float cellSize;

    bool Divide(const std::vector<Vector3>& corners, std::vector<Tile>& tiles) const;
};

} // namespace engine
