/*
 * Hands stored parameter values to a trigger on the same object when its run event arrives,
 * provided that the trigger uses an asset with parameters.
 */
#include "scripting/SetTriggerParameters.h"
#include "engine/reflect/Register.h"
#include "engine/scene/SceneObject.h"
#include "events/EventManager.h"
#include "scripting/ActionListAsset.h"
#include "scripting/Vel_Trigger.h"

REGISTER_TYPE(Vel::SetTriggerParameters)

namespace Vel
{

void SetTriggerParameters::OnEnabled()
{
    ownTrigger = GetComponent<Vel_Trigger>();
    Listen(EventManager::OnRunTrigger, &SetTriggerParameters::OnRunTrigger);
}

void SetTriggerParameters::OnRunTrigger(Vel_Trigger* trigger, engine::SceneObject* /*collidingObject*/)
{
    if (&trigger->Owner() != &Owner() || trigger->source != ActionListSource::AssetFile) return;
    if (!trigger->assetFile || trigger->assetFile->NumParameters() == 0) return;

    // Another trigger's asset may be of another kind.
    const ActionListAsset* ownAsset = ownTrigger ? ownTrigger->assetFile : nullptr;
    // The number of parameters serves as the test: if the asset of ownTrigger has 2, one with 3 is
    // turned away. Without an asset there, the test is passed over.
    if (ownAsset && ownAsset->NumParameters() != trigger->assetFile->NumParameters()) return;

    AssignParameterValues(*trigger);
}

} // namespace Vel
