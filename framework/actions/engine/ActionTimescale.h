#pragma once
#include "engine/math/Curve.h"
#include "scripting/Action.h"

namespace Vel
{

class ActionTimescale : public Action
{
    REFLECT(ActionTimescale, Action, timeScale, parameterID, useTimeCurve, timeCurve, affectFixedDeltaTime)
    STEP(Engine, "Change timescale",
         "Changes the timescale to a value between 0 and 1. This allows for slow-motion effects.")

public:
    float timeScale = 0; ///< has to be above 0
    int parameterID = -1;
    bool useTimeCurve = false; ///< follows the curve, in real time
    engine::Curve timeCurve;
    bool affectFixedDeltaTime = false; ///< the physics step keeps its share of it

    static std::shared_ptr<ActionTimescale> CreateNew(float newTimeScale);
    static std::shared_ptr<ActionTimescale> CreateNew(const engine::Curve& timeCurve, bool waitUntilFinish = false);

    void AssignValues(const ActionParameters& parameters) override;
    float Run() override;
    float SkippedTime() const override;

private:
    bool HasCurve() const { return useTimeCurve && !timeCurve.keys.empty(); }
};

} // namespace Vel
