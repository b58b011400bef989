#pragma once
#include "persistence/remember/Recorder.h"

namespace Vel
{

struct ActionListParamData : RememberData
{
    REFLECT_RECORD(ActionListParamData, RememberData, paramData)

    std::string paramData;
};

/// Records the parameters of its object's action list.
class RememberActionListParameters : public Recorder<ActionListParamData>
{
    REFLECT(RememberActionListParameters, Remember)

protected:
    bool Fill(ActionListParamData& data) override;
    void Apply(const ActionListParamData& data) override;
};

} // namespace Vel
