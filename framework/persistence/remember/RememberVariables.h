#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

class Variables;

struct VariablesData : RememberData
{
    REFLECT_RECORD(VariablesData, RememberData, variablesData)

    std::string variablesData;
};

/// Records the variables of an object.
class RememberVariables : public Recorder<VariablesData>
{
    REFLECT(RememberVariables, Remember, variablesToSave)

public:
    engine::Ref<Variables> variablesToSave; ///< the object's when none is set

protected:
    bool Fill(VariablesData& data) override;
    void Apply(const VariablesData& data) override;
};

} // namespace Vel
