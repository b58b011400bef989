#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct NameData : RememberData
{
    REFLECT_RECORD(NameData, RememberData, newName)

    std::string newName;
};

/// Records the name of its object.
class RememberName : public Recorder<NameData>
{
    REFLECT(RememberName, Remember)

protected:
    bool Fill(NameData& data) override;
    void Apply(const NameData& data) override;
};

} // namespace Vel
