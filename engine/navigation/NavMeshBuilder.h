#pragma once
#include "engine/math/Vector3.h"
#include <cstdint>
#include <vector>

namespace engine
{

class NavMeshSurface;

/// The data of the walkable ground among these triangles, three corners each, for one who is as the surface says. Empty
/// when there is none. The library that reads it frees the memory.
struct NavMeshData
{
    unsigned char* bytes = nullptr;
    int size = 0;
};
NavMeshData BuildNavMesh(const std::vector<Vector3>& corners, const NavMeshSurface& surface);

} // namespace engine
