#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct NavMesh2DData : RememberData
{
    REFLECT_RECORD(NavMesh2DData, RememberData, _linkedIDs)

    std::string _linkedIDs; ///< constant IDs of the holes
};

/// Records the holes of a walkable area.
class RememberNavMesh2D : public Recorder<NavMesh2DData>
{
    REFLECT(RememberNavMesh2D, Remember)

protected:
    bool Fill(NavMesh2DData& data) override;
    void Apply(const NavMesh2DData& data) override;
};

} // namespace Vel
