#pragma once
#include "engine/scene/Component.h"
#include "game/services/NamedVariable.h"

/// Lets an animation tell that the blue can may hide, by a global variable.
class BlueCanHideEventCaller : public engine::Component
{
    REFLECT(BlueCanHideEventCaller, engine::Component, _blueCanHideGVarName)
    REFLECT_OPERATIONS(BlueCanHide)

public:
    void BlueCanHide() { _blueCanHideGVar.Set(true); }

protected:
    void OnStarted() override { _blueCanHideGVar = NamedVariable(_blueCanHideGVarName); }

private:
    std::string _blueCanHideGVarName;
    NamedVariable _blueCanHideGVar;
};
