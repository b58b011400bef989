#pragma once
#include "persistence/remember/Recorder.h"

namespace engine
{
class Renderer;
}

namespace Vel
{

struct MaterialData : RememberData
{
    REFLECT_RECORD(MaterialData, RememberData, _materialIDs)

    std::string _materialIDs; ///< the asset of each part
};

/// Records what an object is made of.
class RememberMaterial : public Recorder<MaterialData>
{
    REFLECT(RememberMaterial, Remember, rendererToSave)

public:
    engine::Ref<engine::Renderer> rendererToSave; ///< the object's when none is set

protected:
    bool Fill(MaterialData& data) override;
    void Apply(const MaterialData& data) override;
};

} // namespace Vel
