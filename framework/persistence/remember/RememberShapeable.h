#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct ShapeableData : RememberData
{
    REFLECT_RECORD(ShapeableData, RememberData, _activeKeyIDs, _values)

    // One for each group
    std::string _activeKeyIDs;
    std::string _values;
};

/// Records the looks that a figure has taken on.
class RememberShapeable : public Recorder<ShapeableData>
{
    REFLECT(RememberShapeable, Remember)

protected:
    bool Fill(ShapeableData& data) override;
    void Apply(const ShapeableData& data) override;
};

} // namespace Vel
