#pragma once
#include "engine/core/Ref.h"
#include "scripting/SetParametersBase.h"

namespace Vel
{

class Vel_Trigger;

/// Gives its values to the asset that a trigger on the same object is about to run.
class SetTriggerParameters : public SetParametersBase
{
    REFLECT(SetTriggerParameters, SetParametersBase)

protected:
    void OnEnabled() override;

private:
    engine::Ref<Vel_Trigger> ownTrigger;

    void OnRunTrigger(Vel_Trigger* trigger, engine::SceneObject* collidingObject);
};

} // namespace Vel
