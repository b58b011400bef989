#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Container;

struct ContainerData : RememberData
{
    REFLECT_RECORD(ContainerData, RememberData, _linkedIDs, _counts, _IDs, collectionData)

    // Of older saves
    std::string _linkedIDs; ///< the items
    std::string _counts;
    std::string _IDs;

    std::string collectionData;
};

/// Records what is in a container.
class RememberContainer : public Recorder<ContainerData>
{
    REFLECT(RememberContainer, Remember, containerToSave)

public:
    engine::Ref<Container> containerToSave; ///< the object's when none is set

protected:
    bool Fill(ContainerData& data) override;
    void Apply(const ContainerData& data) override;
};

} // namespace Vel
